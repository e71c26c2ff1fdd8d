/*
 * Holds a table of Costa Rican economic activities and turns an activity code into text for
 * display. The table is written as plain text, cut into code and label pairs once when the module
 * loads, and kept in a shared array that is also exported for direct use. The display function
 * normalises its input to a string, looks it up in that array through `labelOf`, and joins code
 * and name. Both sides of the lookup are strings, so the way codes are written in the table
 * decides which inputs find a name.
 */
import { type CodeRow, labelOf } from './labelOf';
import { lines } from './lines';

/** Costa Rica's economic activities. Codes have no leading 0. */
export const economicActivityNamesCRI: CodeRow[] = lines(`
  11101 Cultivo de otros productos n.c.p.
  11102 Cultivo de palma africana y otros frutos oleaginosos
  11103 Cultivo y comercialización de césped
  11201 Cultivo hortalizas legumbres especialidades hortícolas productos de vivero exento de ventas
  11218 Producción de minivegetales
  11231 Cultivo hortalizas legumbres especialidades hortícolas productos vivero gravados ventas
  11301 Cultivo de especias de todo tipo
  11302 Cultivo de frutas
  11322 Cultivo de semillas comestibles y germinación de semillas oleaginosas
  11329 Cultivo de plantas para preparar bebidas y medicinas
  11340 Cultivo de piña
  11349 Cultivo de cacao
  11401 Cultivo de café
  11501 Cultivo de banano
  11701 Cultivo de caña de azúcar
  11802 Cultivo de cereales (inclusive el arroz), legumbres y granos básicos
  11901 Cultivo de flores de todo tipo
  11903 Viveros
  12101 Cría de caballos y otros equinos
  12102 Producción de semen bovino, venta de semen congelado y diluyente para semen
  12103 Cría de animales domésticos como: ganado vacuno, ovejas y cabras
  12201 Cría de cerdos
  12202 Cría de animales domesticados (aves de corral)
  12203 Cría de mariposas
  12204 Cría y venta de otros animales semidomesticados o salvajes
  12303 Producción de queso y otros productos lácteos exentos del impuesto sobre las ventas
  12401 Producción y venta de huevos de cualquier tipo, excepto los de gallina
  12402 Producción y venta de miel de abeja natural
  12403 Producción de huevos de gallina incluidos en la canasta básica
  13001 Cultivo de productos agrícolas en combinación con la cría de animales (explotación mixta)
  14001 Servicio de jardinería y/o diseño paisajista
  14002 Recolección de cosechas y actividades conexas
  14003 Fumigación de cultivos
  14004 Servicio de plantación de árboles y similares
  14005 Manejo e instalación de sistemas de riego
  15001 Caza ordinaria mediante trampas, y repoblación de animales de caza, incluso las actividades de servicios conexas
  20001 Venta de árboles en pie (árboles de reforestación)
  20002 Extracción y/o venta de madera
  20005 Actividades de conservación de bosques (servicios ambientales, venta de oxígeno)
  50001 Pescadores artesanales en peq. escala
  50002 Pescadores artesanales medios
  50003 Criadero de peces, crustáceos o moluscos. Comercialización de larvas de especies marinas
  50005 Pescadores en gran escala
  101001 Extracción y aglomeración de carbón de piedra
  111001 Extracción de petróleo crudo y gas natural
  120001 Extracción de minerales de uranio y torio
  141001 Extracción de piedra, arena y arcilla
  142101 Extracción de minerales y sustancias para la fabricación de abonos
  142201 Extracción de sal
  142901 Explotación de otras minas y canteras n.c.p.
  142902 Venta de asfalto/mezcla asfáltica
  151101 Producción, procesamiento y conservación de carnes y embutidos (sin envasar)
  151103 Producción de cueros y pieles sin curtir
  151105 Producción de embutidos empacados, envasado y enlatado
  151201 Elaboración y conservación de pescado y sus derivados
  151301 Elaboración y conservación de frutas, legumbres y hortalizas
  151304 Producción de concentrados para jugos (citricultura)
  151401 Elaboración de aceites y grasas de origen vegetal y animal
  152001 Producción de helados y otros productos similares
  152002 Elaboración de productos lácteos gravados con ventas
  152003 Elaboración de productos lácteos exentos de imp. ventas
  153101 Servicio de molienda
  153102 Elaboración de harinas premezcladas y preparadas para la fabricación de productos de panadería y repostería
  153103 Procesamiento del arroz
  153104 Fabricación de harinas finas y gruesas
  153201 Elaboración de productos derivados de almidón
  153301 Elaboración de alimentos para animales destinados al consumo humano
  153302 Elaboración de pacas de heno
  154101 Venta de pan y otros productos similares gravados con ventas
  154102 Pastelería, repostería o ambas
  154104 Venta de pan y otros productos similares exentos de ventas
  154201 Elaboración de azúcar y sus derivados
  154202 Elaboración de productos derivados de la caña de azúcar
  154301 Elaboración de cacao
  154302 Elaboración de chocolate
  154303 Elaboración de dulces, golosinas y conservas en azúcar
  154401 Elaboración de macarrones, fideos, alcuzcuz y productos farináceos similares
  154902 Fabricación de productos alimenticios preparados n.c.p. (no contemplados en otra parte)
  154903 Fabricación de hielo
  154904 Fabricación de café (excepto el envasado, enlatado, soluble y el descafeinado)
  154905 Elaboración de productos de maíz exentos de ventas
  154908 Elaboración de productos de maíz gravados con ventas
  155101 Elaborac. rectificac mezcla bebidas alcohólicas/prod. de alcohol etílico (sustan fermentadas)
  155103 Elaboración de bebidas con porcentaje de alcohol por volumen menor al 15%
  155301 Elaboración de bebidas malteadas y de malta no artesanales
  155403 Elaboración de bebidas no alcohólicas / gaseosas / agua mineral y de manantial
  155404 Elaboración de concentrado para bebidas naturales y gaseosas
  160001 Elaboración de productos de tabaco
  171101 Fabricación de todo tipo de telas y/o hilos
  171201 Maquila de productos textiles
  171202 Hidrofugado/impermeabilizado
  172101 Fabricación de artículos confeccionados de materiales textiles, excepto prendas de vestir
  172103 Diseño artístico para costura (moldes)
  172201 Fabricación de tapices y alfombras
  172301 Fabricación de cuerdas, cordeles, bramantes y redes
  172302 Fabricación de hilos y cuerdas para uso agrícola y pesca
  172902 Servicio de bordado a mano o a máquina
  173001 Fabricación de tejidos y artículos de punto y ganchillo
  181001 Servicios de costura y sastrería (costureras y sastres)
  181002 Fabricación de prendas de vestir (ropa de todo tipo)
  182001 Adobo y teñido de pieles; fabricación de artículos de piel natural o artificial
  191101 Fabricación de maletas, bolsos de mano y artículos similares
  192001 Fabricación de todo tipo de zapatos excepto el ortopédico
  201002 Aserrado y acepilladura de madera
  202101 Fabricación de hojas de madera para enchapado y tableros como plywood, durpanel y similares
  202201 Fabricación de partes y piezas de carpintería para edificios y construcciones
  202301 Fabricación de tarimas
  202902 Fabricación y/o venta de ataúdes (cajas mortuorias, féretros)
  210101 Fabricación de papel y cartón y envases de papel y cartón
  210201 Fabricación de otros artículos de papel y cartón
  221101 Edición de libros de textos
  221201 Edición de periódicos, revistas y otras publicaciones periódicas
  221901 Artes gráficas
  222102 Tipografía y/o litografía (imprenta)
  222104 Impresión digital
  222105 Serigrafía
  223001 Reproducción de grabaciones
  232001 Refinerías de petróleo
  232002 Fabricación de productos diversos derivados del petróleo
  232005 Elaboración de biocombustibles
  241101 Fabricación de sustancias químicas y gases industriales excepto abonos
  241201 Fabricación de abonos y compuestos de nitrógeno
  241301 Fabricación de plásticos y caucho sintético en formas primarias
  241302 Fabricación de resinas
  242101 Fabricación de plaguicidas y otros productos químicos de uso agropecuario
  242201 Fabricación de pinturas, barnices y productos de revestimiento similares
  242202 Fabricación de tintas de imprentas
  242301 Fabricación productos farmacéuticos, sustancias químicas y productos botánicos
  242401 Fabricación jabones, detergentes, preparados de tocador, para limpiar pulir y perfumes
  242404 Fabricación de jabones de tocador
  242405 Fabricación de jabones para lavar (excepto preparaciones tensoactivas usadas como jabón)
  242406 Fabricación de ceras, abrillantadores, lustradores y preparaciones similares
  242901 Fabricación de otros productos químicos
  242902 Fabricación de pegamentos y adhesivos
  242903 Reparación de armas de fuego
  243001 Fabricación de fibras sintéticas
  251101 Fabricación de llantas y cubiertas para equipo y maquinaria móvil
  251102 Reencauchadora de llantas
  251901 Fabricación de otros productos de caucho
  252001 Fabricación de artículos de plástico
  261001 Fabricación de vidrio y productos de vidrio
  269101 Fabricación productos de cerámica barro loza y/o porcelana no refractaria uso no estructural
  269201 Fabricación de productos de cerámica refractaria
  269301 Fabricación de productos de arcilla y cerámica no refractarias para uso estructural
  269401 Fabricación y/o venta de cemento, cal y yeso
  269501 Fabricación de artículos de cemento, yeso y hormigón para la construcción
  269601 Corte, tallado y acabado de la piedra
  269901 Fabricación de otros productos minerales no metálicos n.c.p.
  271001 Industrias básicas de hierro y acero
  272001 Fabricación de productos primarios de metales preciosos y metales no ferrosos
  273101 Fundición de hierro y acero
  273201 Fundición de metales no ferrosos
  281101 Fabricación de productos metálicos para uso estructural
  281201 Fabricación de tanques, depósitos y recipientes de metal
  281301 Fabricación generadores de vapor, excepto calderas de agua caliente para calefacción central
  289201 Servicios de soldadura
  289202 Servicio de tratamiento y revestimiento de todo tipo de materiales
  289302 Hojalatería
  289304 Taller de mecánica de precisión
  289305 Fabricación de piezas, artículos y accesorios de metal incluye las cerrajerías
  289306 Servicios de torno (mecánica de precisión)
  289902 Fabricación de otros productos elaborados de metal n.c.p.
  290001 Servicio de reparación de maquinaria y equipo
  290003 Servicio de mantenimiento de maquinaria y equipo
  291101 Fabricación de motores y turbinas, excepto motores para aeronaves, vehículos automotores y motocicletas
  291201 Fabricación de bombas, compresores, grifos y válvulas
  291202 Venta de bombas de agua
  291401 Fabricación de hornos y quemadores
  291901 Reparación de equipo de refrigeración y congelación
  291903 Instalación y/o mantenimiento de equipo de refrigeración y congelación
  292101 Fabricación de maquinaria agrícola
  292201 Fabricación de máquinas herramienta
  292301 Fabricación de maquinaria metalúrgica
  292401 Fabricación de maquinaria para la explotación de minas y canteras y para obras de construcción
  292402 Perforación de pozos
  292501 Fabricación de maquinaria para la elaboración de alimentos, bebidas y tabaco
  292601 Fabricación maquinaria para la elaboración de productos textiles, prendas de vestir y cueros
  292701 Fabricación de armas y municiones
  292901 Fabricación de otros tipos de maquinaria de uso especial
  293001 Fabricación de aparatos de uso doméstico n.c.p.
  300001 Fabricación de maquinaria de oficina, contabilidad e informática
  311001 Fabricación de motores, generadores y transformadores eléctricos, partes y accesorios
  313001 Fabricación de hilos y cables aislados
  314001 Fabricación de pilas, baterías y acumuladores
  315001 Fabricación de lámparas eléctricas y equipo de iluminación
  319001 Fabricación de otros tipos de equipo eléctrico n.c.p.
  321001 Manufactura o fabricación de otros componentes electrónicos
  321002 Diseño de componentes electrónicos
  322001 Fabricación de transmisores y receptores de radio y televisión
  331101 Fabricación y comercialización de prótesis
  331102 Fabricación y comercialización de equipo médico
  331103 Fabricación y comercialización de zapatos ortopédicos
  331201 Fabricación de equipos para medir, verificar, y navegar y de equipos de control
  332001 Fabricación de instrumentos ópticos y equipo fotográfico
  333001 Fabricación de relojes de todo tipo
  341001 Fabricación de vehículos automotores
  342001 Fabricación de carrocerías para vehículos automotores, remolques y semirremolques
  342002 Fabricación de carrocerías para camiones de las partidas arancelarias 870790002 y 870790500029
  343001 Fabricación de partes, piezas y accesorios para vehículos automotores
  351101 Servicio de reparación de embarcaciones y sus partes y/o estructuras flotantes
  351102 Construcción de embarcaciones y estructuras flotantes
  351103 Venta de embarcaciones de motor y vela
  352001 Fabricación de locomotoras y material rodante para ferrocarriles y tranvías
  353001 Fabricación de aeronaves y naves espaciales y maquinaria conexa
  359101 Fabricación de motocicletas, partes, piezas y sus accesorios
  359201 Fabricación de bicicletas y sillas de ruedas, partes, piezas y sus accesorios
  359901 Fabricación de otros tipos de equipo de transporte n.c.p.
  361001 Fabricación y/o reparación de muebles y accesorios (incluye colchones)
  361002 Reparación de tapicería
  361004 Maquila de muebles
  369101 Fabricación de joyas, bisutería y artículos conexos
  369201 Fabricación de instrumentos musicales, partes y piezas y sus accesorios
  369301 Fabricación de artículos de deporte
  369401 Fabricación de juegos y juguetes
  369901 Fabricación de escobas
  369902 Fabricación de velas (candelas) excepto las perfumadas, coloreadas y decoradas
  369903 Fabricación de velas coloreadas, perfumadas y decoradas
  369904 Fabricación de sellos de mano, metal o hule (caucho)
  371001 Reciclaje de desperdicios y desechos metálicos
  372001 Reciclaje de otro tipo de materiales n.c.p.
  372003 Reciclaje de papel y plástico y materiales relacionados
  401002 Generación y/o distribución de energía eléctrica (hidráulica, convencional, térmica, etc)
  401004 Fabricación, ensamble y venta de sistemas para el aprovechamiento de energías renovables
  402001 Fabricación de gas; distribución de combustibles gaseosos por tuberías
  402002 Instalación y venta de tanques para gas
  403001 Suministro de vapor y aire acondicionado
  410001 Captación, tratamiento y distribución de agua
  451001 Demolición de edificios y otras estructuras
  451002 Preparación de terrenos
  452002 Construcción de edificios, apartamentos, condominios y casas de habitación
  452003 Mantenimiento, reparación y ampliaciones de edificios, apartamentos, condominios y casas
  452005 Construcción y mantenimiento de carreteras y otras vías
  452006 Actividades de construcción especiales
  453001 Reparación de aire acondicionado
  453002 Reparación de ascensores (elevadores)
  453003 Venta e instalación de alarmas y otros sistemas eléctricos
  453004 Reparación de cableado de comunicaciones
  453005 Instalación de alarmas y otros sistemas de seguridad
  453006 Instalación y mantenimiento de aire acondicionado
  453007 Instalación y mantenimiento de ascensores (elevadores)
  453008 Instalación y mantenimiento de cableado de comunicaciones y/o energía eléctrica
  453009 Reparación de portones eléctricos
  453010 Instalación y mantenimiento de portones eléctricos
  453011 Instalación y mantenimiento de conmutadores y otros sistemas para telecomunicaciones
  454001 Servicios de terminación y acabado de edificios
  455001 Alquiler de equipo de construcción o demolición con operadores
  501001 Venta al por mayor y menor de vehículos nuevos y/o usados
  502001 Lavado, encerado y pulido de automóviles (lava car)
  502002 Servicios de alineamiento y reparación de llantas
  502003 Servicio de reparación de toda clase de vehículos y sus partes
  502004 Servicio de enderezado y pintura para toda clase de vehículo
  502007 Autodecoración
  502008 Servicio de revisión técnica vehicular (diagnósticos por escáner)
  503002 Venta de repuestos usados para automóviles
  503004 Venta de repuestos nuevos para automóviles
  503005 Comercialización de llantas (neumáticas) para vehículos automotores
  503006 Actividades de desarme de vehículos y venta de repuestos
  504001 Venta de motocicletas
  504003 Venta de partes o accesorios de motocicletas
  504004 Servicio de reparación de toda clase de motocicletas y sus partes
  505001 Venta de combustibles (conocidas como gasolineras o bombas)
  505002 Venta de lubricantes, aceites, grasas y productos de limpieza para automotores
  505003 Comercio de combustible sin punto fijo (peddler)
  511001 Comisionistas, agentes de ventas, organizadores de subastas, tiqueteras, etc.
  512102 Venta al por mayor de flores y plantas de todo tipo
  512201 Comercio al por mayor de alimentos, granos básicos, carnes y demás comestibles y artículos de la canasta básica
  512202 Venta al por mayor de frutas, verduras frescas y legumbres y hortalizas exenta de ventas
  512204 Comercio al por mayor de productos lácteos
  512208 Comercio al por mayor de productos de confitería
  512209 Comercio al por mayor de productos de tabaco
  512210 Comercio al por mayor de bebidas con contenido alcohólico (importadores)
  512211 Comercio al por mayor de otros alimentos n.c.p. gravados con ventas
  512213 Comercio al por mayor de bebidas gaseosas y carbonatadas
  512214 Venta al por mayor de café (excepto el envasado, enlatado, soluble, descafeinado)
  512217 Comercio al por mayor de vinos, bebidas fermentadas y no fermentadas
  512225 Comercio al por mayor de bebidas no alcohólicas (jugos de frutas, vegetales) y agua embotellada
  512232 Comercio al por mayor de productos sustitutos del azúcar
  512233 Comercio al por mayor de carnes de todo tipo (preparadas sazonadas condimentadas empanizadas)
  512234 Comercio al por mayor de cerveza importada
  512235 Venta al por mayor de legumbres y hortalizas gravadas en ventas
  512237 Comercio al por mayor de alimentos y productos n.c.p. exentos de ventas
  513101 Venta al por mayor de calzado, productos textiles; prendas de vestir
  513501 Venta al por mayor de preparados y/o artículos para la limpieza de uso general
  513601 Venta al por mayor equipo médico accesorios medicamentos produc farmacéutico exentos de ventas
  513602 Comercio al por mayor de productos de veterinaria
  513604 Venta al por mayor equipo médico accesorio medicamento produc farmacéutico gravados con ventas
  513710 Venta al por mayor de libros y textos educativos
  513901 Venta al por menor de artículos deportivos
  513904 Venta al por mayor de suministros y artículos de librería
  513906 Venta al por mayor de artículos, artefactos, discos y muebles para el hogar
  513907 Venta al por mayor de discos compactos y otros dispositivos de grabación
  513910 Venta al por mayor de todo tipo de artículos por catálogo
  514101 Venta al por mayor de combustibles sólidos (leña y similares)
  514103 Venta al por mayor de combustibles sólidos (carbón)
  514201 Venta al por mayor de metales y minerales metalíferos
  514304 Venta al por mayor de equipo de aire acondicionado y calentadores (eléctricos, solares, etc.)
  514308 Venta al por mayor de materiales para la construcción, artículos de ferretería, equipo y materiales de fontanería y calefacción
  514701 Venta al por mayor de productos, sustancias o reactivos químicos y solventes en general
  514901 Venta al por mayor y al por menor de chatarra
  514903 Venta al por mayor de productos para uso agropecuario y venta desechos orgánicos e inorgánicos
  515001 Venta al por mayor de maquinaria y equipo industrial, de construcción, ingeniería civil y otros, así como sus accesorios
  515002 Venta al por mayor de repuestos y/o accesorios para maquinaria y equipo agropecuario
  515003 Venta al por mayor de maquinaria y equipo agropecuario
  515004 Venta al por mayor de extintores y equipo similar
  515201 Venta al por mayor de equipo de cómputo, sus partes y accesorios
  515203 Venta al por mayor de equipo y suministros de oficina
  519003 Venta al por mayor de equipo, artículos y accesorios de belleza, cosméticos e higiene personal
  519005 Venta al por mayor de equipo para campo de juegos (play)
  519006 Distribución y comercialización al por mayor de material de empaque
  519010 Comercialización y distribución al por mayor de alimentos preparados para animales
  519011 Comercio al por mayor de equipo y accesorios para pesca deportiva o artesanal
  519013 Comercialización al por mayor de suplementos alimenticios
  519014 Venta al por mayor de polen y/o semillas para uso agrícola
  519015 Venta al por mayor de otros productos no especializados
  519016 Venta al por mayor de artículos y accesorios electrónicos
  521101 Supermercados y almacenes de abarrotes en cadena
  521102 Venta al por menor de especias, salsas y condimentos
  521201 Abastecedores, pulperías o mini-súper
  521202 Pulperías (mini-súper) (sin cantina)
  521901 Tiendas o almacenes por departamentos
  522001 Comercio al por menor de confites y otros productos relacionados (confitería)
  522002 Venta de carnes (res, pollo, cerdo) incluidas en la canasta básica
  522003 Macrobióticas
  522004 Venta de verduras y frutas exentas de ventas
  522005 Venta de mariscos y/o pescado (pescaderías o marisquerías) incluidos en la canasta básica
  522007 Licorerías y/o depósito de licores (venta al por menor)
  522008 Venta al por menor de huevos de gallina incluidos en la canasta básica
  522009 Venta de frutas gravadas con ventas
  522010 Venta de embutidos y carnes (res, pollo, cerdo) incluidas en la canasta básica
  522011 Preparación, servicio y venta de frutas picadas y bebidas de frutas y/o legumbres
  522012 Comercio al por menor de bebidas gaseosas y carbonatadas
  522013 Comercio al por menor de agua embotellada
  522014 Venta de frutas incluidas en la nueva canasta básica
  522015 Venta al por menor de café (excepto el envasado, enlatado, soluble, descafeinado)
  522016 Comercio al por menor de productos de tabaco
  522017 Venta de embutidos y carnes (res, pollo, cerdo, caballo, etc) gravadas en ventas
  522018 Venta de pescados y/o mariscos (pescaderías o marisquerías) gravados en ventas
  523101 Farmacias
  523102 Venta al por menor de cosméticos y perfumería
  523201 Bazares
  523202 Venta al por menor de ropa (boutique)
  523203 Venta al por menor de calzado (zapaterías)
  523204 Pasamanerías
  523205 Venta al por menor de prendas de vestir, ropa y zapatos (tiendas)
  523206 Servicio de fotocopiadora
  523207 Venta al por menor de artículos de cuero (excepto calzado)
  523208 Venta al por menor de productos textiles (telas)
  523209 Venta al por menor de materiales para calzado
  523301 Comercio al por menor de objetos de cerámica y porcelana
  523302 Venta al por menor de cristalería
  523303 Venta al por menor de discos, CDs y otros similares
  523304 Venta al por menor de electrodomésticos, muebles y artículos para el hogar
  523306 Venta al por menor de antigüedades
  523308 Venta al por menor de instrumentos musicales, partes y accesorios
  523309 Venta de cuadros pinturas hechas por pintores nacionales y extranjeros producidos en el país
  523401 Venta al por menor de depósito de madera
  523402 Venta al por menor artículos de ferretería pinturas madera y materiales para la construcción
  523403 Venta de pinturas
  523404 Venta al por menor de vidrio para la construcción
  523405 Venta al por menor de materiales para la construcción
  523406 Venta al por mayor y menor de artículos electrónicos, eléctricos y similares
  523407 Venta al por menor de plywood
  523501 Venta al por menor realizada dentro del depósito libre comercial de Golfito
  523601 Comercio al por menor de computadoras, accesorios, microcomponentes y paquetes de cómputo
  523701 Librerías
  523702 Venta al por menor de revistas/periódicos en puestos de ventas o mercados
  523703 Venta al por menor de libros y textos educativos exentos de ventas
  523801 Venta al por menor de armas (armerías)
  523803 Venta al por menor de maquinaria y equipo de todo tipo y artículos conexos
  523805 Venta al por menor de purificadores de agua, sus partes y repuestos
  523806 Venta al por menor de maquinaria industrial usada
  523807 Venta al por menor de repuestos nuevos para maquinaria, equipo y otros
  523808 Venta al por menor de repuestos usados para maquinaria, equipo y otros
  523901 Venta al por menor de otros productos en almacenes especializados
  523902 Venta al por menor de suministros y/o equipo de oficina
  523903 Venta al por menor de flores
  523904 Servicios de reparación de joyería y relojería en general
  523905 Venta al por menor de joyería, relojería y bisutería
  523906 Venta al por menor celulares accesorios equipo y art para comunicaciones incluye la reparación
  523907 Floristería
  523908 Comercio al por menor de animales domésticos para consumo humano
  523909 Venta de productos de artesanía y souvenir
  523910 Venta al por menor de juguetes y/o artículos de esparcimiento
  523911 Venta al por menor de pañales desechables, artículos de limpieza y otros (pañalera)
  523912 Venta al por menor y mayor de productos e insumos agropecuarios
  523913 Venta al por menor de animales domésticos para mascotas
  523915 Distribución y venta de gas en cilindro
  523916 Comercio al por menor de alimentos y productos n.c.p. exentos de ventas
  523917 Venta al por menor de bicicletas y sus accesorios
  523918 Venta al por menor de equipo de audio y video
  523919 Venta al por menor de artículos y accesorios ortopédicos
  523920 Venta al por menor de anteojos y artículos ópticos (óptica)
  523921 Venta al por menor de cajas registradoras, calculadoras o máquinas de contabilidad
  523922 Venta al por menor de polen y semillas
  523923 Venta al por menor de repuestos para electrodomésticos
  523925 Venta al por menor de extintores
  523926 Mantenimiento de extintores
  523927 Reparación equipo de audio y video
  523929 Venta de perros entrenados para seguridad
  523930 Venta al por menor de piezas de bambú
  524001 Venta de todo tipo de artículos usados
  524002 Casa de empeño y afín
  524004 Venta de libros usados
  524005 Venta de monedas, billetes, estampillas (nuevas y usadas) para colección y especies fiscales
  525101 Venta al por menor de todo tipo de artículos por catálogo
  525201 Venta de revistas/periódicos (puestos callejeros)
  525301 Venta de lotería en agencias o al detalle
  525303 Emisión de la lotería nacional y similares
  525901 Venta de alfombras y tapices
  525902 Venta ambulante de artículos para el hogar
  525903 Venta de libros a domicilio
  525904 Trabajos de manualidades
  525905 Venta al por menor de tarjetas telefónicas, pines, tiempo aire y similares
  526001 Servicios de reparación de zapatos
  526002 Reparación de muebles y accesorios domésticos
  526003 Reparación de bicicletas
  526005 Electricista, servicios
  526006 Reparación de artículos eléctricos
  526008 Reparación y mantenimiento de persianas y cortinas
  526010 Instalación y mantenimiento de persianas y cortinas
  526011 Reparación y mantenimiento de equipo para telecomunicaciones
  526012 Instalación y mantenimiento de piscinas, jacuzzis y similares
  551001 Alquiler de bienes inmuebles de uso habitacional por periodos inferiores a un mes (casas de estancia transitoria, casa de huéspedes, cabinas, campamentos, entre otros)
  551002 Hotel
  551004 Motel y/o servicio de habitación ocasional, albergues, posadas y similares
  551005 Servicio de salas VIP y premium en aeropuertos
  552001 Bares, cantinas o tabernas
  552002 Cafeterías
  552003 Servicios de catering service
  552004 Servicio de restaurante, cafeterías, sodas y otros expendios de comida
  552005 Sodas
  552007 Otros expendios de comidas
  601001 Servicio de transporte por vía férrea
  602001 Servicio de transporte de carga por vía terrestre
  602002 Transporte de productos derivados del petróleo
  602101 Transporte de estudiantes y empleados
  602102 Servicio de transporte regular de personas por vía terrestre
  602201 Servicios de bus/microbús (excursiones)
  602202 Servicio de taxi
  602203 Servicio especial estable de taxi
  602301 Servicio de acarreo y distribución de todo tipo de mercancía (incluye la mudanza nacional)
  602302 Servicios de grúa
  602304 Servicio de mudanza internacional
  603001 Servicio de transporte por tuberías
  611001 Servicio de transporte de carga y/o cabotaje de pasajeros por vía acuática
  621001 Servicio de transporte de carga por vía aérea
  621002 Servicio de transporte aéreo regulado de pasajeros (líneas aéreas)
  621003 Servicio de pilotaje
  622001 Servicio de transporte aéreo no regular de pasajeros
  630001 Prestación de servicios de tránsito aéreo
  630101 Servicio de consolidación de carga y descarga
  630201 Servicios de almacenaje
  630301 Parqueos/estacionamiento de vehículos
  630302 Funcionamiento de instalaciones terminales como puertos, muelles y aeropuertos
  630303 Permiso de paso por propiedades privadas (peaje)
  630401 Agencias de viajes y excursiones
  630403 Guía de turismo y servicio de asesoría en viajes y turismo
  630405 Explotación de actividades turísticas (cuya prestación no sea realizada por un centro de recreo)
  630901 Agencias aduanales, almacenes fiscales y estacionamientos transitorios
  630903 Agencia de transporte (naviera)
  630904 Agente aduanero físico o jurídico
  641101 Actividades postales y de correo
  642001 Servicios de radio-mensajes, radiolocalizadores y similares
  642002 Servicio de televisión por cable, satélite u otros sistemas similares
  642003 Mantenimiento de redes de telecomunicación
  642004 Servicio de radiofrecuencia
  642005 Servicios telefónicos, telegráficos y por télex
  642007 Venta de espacio en el cable submarino
  642008 Servicio de transmisión de datos, texto, sonido, voz y video por medio de la red de internet
  651101 Banca central
  651901 Cooperativas de ahorro y crédito
  651903 Bancos estatales (excepto el banco central)
  651904 Entidades financieras privadas (bancos)
  651905 Servicio de envío y recibo de dinero
  651906 Instituciones de ahorro y crédito para vivienda
  659101 Arrendamiento operativo en función financiera con opción de compra o renovación (leasing operativo)
  659201 Entidades financieras distintas al sistema bancario nacional
  659202 Emisoras y procesadoras de tarjetas de crédito
  659901 Servicio de préstamo (prestamistas)
  659902 Fideicomisos y/o administradores de fondos de inversión
  659903 Sociedades de inversión mobiliaria
  659904 Servicio recuperación de deudas (factoreo)
  659905 Fondos de inversión
  659906 Actividades de sociedades de cartera (holding)
  659907 Ingresos por intereses diferentes al comercio del préstamo
  659908 Fondos de la ley del sistema de banca para el desarrollo
  659909 Fideicomisos de la ley del sistema de banca para el desarrollo
  660101 Planes de seguros de vida
  660201 Operadora de pensiones
  660202 Fondos de operadoras de pensiones exentos del 8%
  660301 Agentes de seguros
  660302 Comercializadores de seguros
  660303 Planes de seguros generales
  671101 Administración de mercados financieros
  671201 Corredores de bolsa
  671202 Puestos de bolsa
  671901 Puestos y/o casas de cambio de moneda extranjera
  671902 Asesores financieros y actividades auxiliares de la intermediación financiera
  672001 Actividades auxiliares de la financiación de planes de seguros y de pensiones
  701002 Alquiler de locales comerciales y centros comerciales
  701003 Compra y venta de propiedades (inversionistas)
  701004 Alquiler de edificios y propiedades diferentes a casas de habitación
  701005 Alquiler de marcas registradas
  701006 Alquiler de patentes (de licores, únicamente)
  701007 Explotación de franquicias
  702001 Agentes o corredores de bienes raíces
  702002 Arrendamiento o alquiler de bienes inmuebles mediante contrato verbal o escrito
  702003 Administración, mantenimiento, reparación y limpieza de los servicios y bienes comunes de la propiedad en condominio
  711101 Alquiler de automóviles de todo tipo
  711102 Alquiler de motocicleta/servicio
  711103 Alquiler de equipo de transporte por vía terrestre, acuática o aérea
  711105 Alquiler de carritos de golf y otros
  712101 Alquiler de maquinaria y equipo para uso agrícola
  712201 Alquiler de maquinaria y equipo de construcción e ingeniería civil
  712301 Servicios de internet en locales públicos (café internet)
  712302 Alquiler de maquinaria y equipo de oficina
  712901 Alquiler de máquinas expendedoras de alimentos y otros
  712902 Alquiler de máquinas de entretenimiento (con monedas)
  712904 Alquiler de películas cinematográficas (videoclub) y/o videojuegos
  712905 Alquiler de equipo para radio, televisión y comunicaciones
  712906 Alquiler de equipo para dispensar billetes (cajero automático)
  712907 Alquiler maquinaria y equipo para la elaboración y/o mantenimiento de productos alimenticios
  712909 Alquiler de otros tipos de maquinaria y equipo para uso comercial
  712910 Alquiler de maquinaria y/o equipo para uso industrial
  712911 Alquiler de rampas y similares
  713001 Alquiler de menaje
  713002 Alquiler de equipo recreativo y deportivo
  713003 Alquiler de equipo médico y artículos conexos
  713012 Alquiler de trajes de todo tipo
  713013 Alquiler de equipo y utensilios para eventos especiales
  713053 Alquiler de animales (caballos, serpientes, etc)
  721001 Consultores informáticos
  722003 Diseñador gráfico, de software y páginas web
  723001 Procesamiento de datos
  724001 Actividades relacionadas con bases de datos
  725001 Reparación de equipo de cómputo
  725002 Mantenimiento de equipo de cómputo
  725003 Reparación cajas registradoras, calculadoras, máquinas de contabilidad y equipo de oficina
  725004 Mantenimiento de cajas registradoras, calculadoras, máquinas de contabilidad
  729001 Otras actividades de informática
  731001 Investigación y desarrollo experimental en el campo de las ciencias naturales y la ingeniería
  731003 Meteorólogo por cuenta propia
  732001 Investigaciones y desarrollo experimental en el campo de las ciencias sociales y las humanidades
  741101 Bufete de abogado, notario, asesor legal
  741203 Actividad de contabilidad (contadores), teneduría de libros, auditoría y asesor fiscal
  741301 Asesores en mercadeo y ventas
  741302 Encuestas de opinión pública
  741401 Economistas
  741402 Asesoramiento empresarial y en materia de gestión (handling)
  741407 Asesor aduanero
  741408 Corresponsal de radio, televisión y prensa escrita
  742102 Actividades de arquitectura e ingeniería
  742105 Servicios de consultoría en mantenimiento industrial y mecánico
  742107 Químicos
  742108 Actividades de geografía y/o geología
  742110 Biólogo por cuenta propia
  742112 Dibujante arquitectónico y/o planos de construcción
  742201 Ensayos y análisis técnicos
  742202 Profesionales en tecnología de alimentos
  743001 Publicidad
  743004 Servicios de publicidad
  743005 Alquiler de espacios publicitarios
  743006 Publicidad a través de medios electrónicos
  749101 Servicios de administración de personal
  749102 Servicios de bibliotecología
  749201 Servicios de investigación, seguridad privada, agencias y consultores
  749204 Instructor de tiro (manejo de armas)
  749301 Servicios de fumigación (no agrícola)
  749302 Servicios de limpieza (interiores y exteriores)
  749401 Estudios fotográficos
  749402 Servicio de fotografía (fotógrafo)
  749501 Servicios de envase y empaque
  749901 Servicio de fotocopiado y otros
  749902 Servicios de levantado de texto y/o corrección de textos y otros
  749903 Servicios secretariales y/o oficinista
  749904 Servicio de diseño o decoración de interiores (por cuenta propia)
  749905 Servicio de contestación de teléfonos (call center)
  749906 Servicios de traductor
  749907 Servicio de inspección de todo tipo de mercaderías (incluye drogas)
  749908 Servicio de recolección de monedas de los teléfonos públicos
  749911 Agencias fotográficas por catálogo
  749914 Servicio de cobranza de recibos públicos y otros
  749917 Modelaje profesional (modelo)
  749918 Agencias de cobro y calificación crediticia
  751101 Actividades de la administración pública en general
  751102 Actividades de la administración pública en general, no sujetas al impuesto sobre la renta
  751201 Juntas de educación, comedores escolares, patronatos, cooperativas escolares, colegiales, vocacionales
  751202 Comités cantonales de deportes y recreación
  751301 Actividades del sector público relacionadas con la infraestructura
  751302 Fondos públicos (actividades del sector público)
  751401 Actividades de servicios auxiliares para la administración pública en general
  752101 Relaciones exteriores
  752201 Actividades de defensa
  752301 Actividades de mantenimiento del orden público y de seguridad
  752302 Servicios de vigilancia o control portuaria, costera, aérea, y fronteriza
  753001 Actividades de planes de seguridad social de afiliación obligatoria
  801001 Enseñanza preescolar y primaria privada
  802101 Enseñanza secundaria privada
  802201 Enseñanza secundaria de formación técnica y profesional
  803002 Enseñanza superior privada (universidades)
  809001 Escuelas comerciales (no estatales)
  809004 Profesor por cuenta propia
  809005 Enseñanza cultural
  809006 Enseñanza de la seguridad privada
  809007 Escuela y agencia de modelos
  851101 Clínica, centros médicos, hospitales privados y otros
  851201 Ginecólogo
  851202 Servicios de médico general
  851203 Neurólogos
  851204 Servicios de oftalmólogo u oculista, optometrista y/o óptico
  851206 Ortopedista (consulta privada)
  851207 Servicios de odontólogo y conexos
  851208 Otorrinolaringología, audiología y servicios conexos
  851209 Farmacéutico o boticario
  851210 Cardiólogos
  851212 Oncólogos
  851213 Reumatólogo
  851901 Medicina alternativa
  851902 Físico terapista
  851905 Psicólogo
  851906 Psiquiatría
  851907 Servicios de enfermería
  851908 Laboratorios médicos - clínicos
  851909 Servicios de radiología, anestesiología y otros
  851910 Transporte en ambulancia terrestre y aéreo (servicio privado)
  851911 Profesionales en salud ocupacional
  851912 Nutricionista
  851913 Profesionales en educación especial
  851914 Servicios de paramédicos
  851915 Servicios de esterilización de productos médicos y farmacéuticos
  851916 Otras actividades relacionadas con la salud humana (banco de sangre, banco de piel, etc)
  852001 Servicios veterinarios con venta de productos gravados con ventas
  852002 Servicios médicos veterinarios
  853101 Fundaciones de bien social
  853102 Fundaciones de servicio social (privadas)
  853103 Residencias universitarias con servicios integrados
  853201 Guarderías/centros infantiles y servicios sociales
  853301 Asociaciones declaradas de utilidad pública por el poder ejecutivo, incluye las ASADAS
  900001 Asesoramiento y eliminación de desperdicios, saneamiento (excepto limpieza de tanques sépticos)
  900002 Limpieza de tanques sépticos y aguas residuales
  911101 Actividades de organizaciones empresariales y de empleadores
  911102 Cámaras de comercio
  911201 Actividades de organizaciones profesionales
  912001 Asociaciones solidaristas
  912002 Actividades de sindicatos
  919101 Actividades de organizaciones religiosas
  919201 Actividades de organizaciones políticas
  919901 Asociación de desarrollo comunal y/o servicios comunitarios
  919902 Asociaciones de clubes sociales
  919903 Asociaciones o entidades con fines culturales, sociales, recreativos, artesanales, etc.
  919905 Asociación proayuda a personas adictas a drogas e indigentes
  921101 Actividades producción postproducción y distribución de películas cinematográficas (videos)
  921201 Exhibición de filmes y videocintas (salas de cine)
  921301 Radioemisoras
  921302 Programación y transmisiones de radio y televisión
  921401 Teatros (explotación)
  921402 Actividades musicales y artísticas (servicios)
  921403 Periodista por cuenta propia
  921501 Canales de televisión
  921902 Venta al por menor de discos, grabaciones de música y de video
  921903 Salón de baile y discoteca
  921904 Salón de patines
  922001 Actividades de agencias de noticias
  923101 Actividades de bibliotecas y archivos
  923201 Galerías de arte
  923202 Servicios de restauración de obras de arte
  923301 Actividades de jardines botánicos, zoológicos, parques nacionales y reservas nacionales
  924101 Gimnasios
  924102 Explotación de piscinas o albercas de baño
  924103 Entrenador, instructores y/o preparadores físicos por cuenta propia
  924104 Actividades de escuelas y clubes deportivos
  924105 Explotación de instalaciones y campos deportivos
  924106 Actividades deportivas y otras por cuenta propia
  924107 Espectáculos deportivos
  924901 Night club/cabaret
  924902 Casinos y salas de juegos
  924903 Pesca deportiva
  924904 Actividades de juegos de billar, pool y otros similares
  924905 Sala de videojuegos
  924906 Grabación de sonido (música, etc.) en discos gramofónicos y en cinta magnetofónica
  924907 Servicio de enlace de llamadas y casas de apuestas electrónicas (sportbooks)
  924908 Espectáculos públicos en general excepto los deportivos y el teatro
  924909 Otras actividades de esparcimiento
  930101 Servicios de lavandería de todo tipo
  930102 Servicio de teñido de prendas de vestir
  930103 Servicio de limpieza y lavado de muebles
  930202 Salones de belleza, peluquería y barbería
  930301 Servicios fúnebres y actividades conexas
  930302 Cementerio público (junta administrativa)
  930303 Cementerio o camposanto privado
  930901 Salas de masajes
  930903 Otras actividades de servicios personales n.c.p.
  930904 Centro o sala de bronceado
  930905 Peluquería y sala de estética para animales
  930906 Servicio de tatuaje y piercing
  930907 Servicio de disco móvil
  930908 Servicio de herradura
  930915 Albergue y cuido de animales a domicilio
  950001 Hogares privados con servicio doméstico
  960103 Actividad no especificada (solo régimen simplificado para efectos de migración)
  960104 Impuesto a las personas jurídicas
  960105 Actividades preoperativas o de organización
  990001 Actividades de organizaciones y órganos extraterritoriales, incluye las embajadas de otros países
  523935 Venta al por menor de otros productos nuevos en comercios especializados no incluidos en canasta básica
  960106 Exportadores de mercancías exentas del impuesto de ventas
`).map((line) => {
  // Only the first space separates code from label, since labels contain spaces of their own. In
  // `851201 Ginecólogo` it is at index 6, while in `11501 Cultivo de banano` it is at index 5, so
  // a fixed cut position wouldn't work: codes have five or six digits. A row must contain a space.
  // Without one `indexOf` gives -1, and the slices below would then drop the last character from
  // the code and use the whole row as the label.
  const space = line.indexOf(' ');
  // `slice(0, space)` stops before the separator and `space + 1` skips it, so neither field keeps
  // the space. For `11501 Cultivo de banano` that is `slice(0, 5)`, giving `11501`, and
  // `slice(6)`, giving `Cultivo de banano`. Later spaces, digits and punctuation in the label are
  // kept as written, including the `8%` in the label of `660202`. The code remains a string, to
  // match the string built for the lookup. Row order is preserved and isn't fully numeric:
  // `523935` and `960106` come after `990001`, so don't rely on a binary search here.
  return { code: line.slice(0, space), label: line.slice(space + 1) };
});

/** Code and name of an activity; a code that isn't listed is shown as it is. */
export function economicActivitiesCRI(code: string | number | null | undefined): string {
  // Makes one string from the accepted input types, so the number `11501` and the text `'11501'`
  // are looked up alike. `??` replaces only null and undefined, which become an empty string
  // rather than the words `null` or `undefined`; the number 0 still becomes `'0'`, which `||`
  // would have blanked. Nothing is trimmed or padded and no zero is stripped, so the text
  // `'011501'` stays different from the table's `11501`.
  const digits = String(code ?? '');
  // The string form is passed here, not the raw argument, because the codes in the table are
  // strings. The result is treated below as possibly missing, so an unlisted code needs no check
  // beforehand.
  const name = labelOf(economicActivityNamesCRI, digits);
  // The separator is added only when there is a name, so an unlisted code doesn't end in a
  // dangling ` - `. For `851201` with the name `Ginecólogo` the result is `851201 - Ginecólogo`;
  // for a code without a name it is the code alone. The test is for truthiness, so an empty name
  // counts as no name. A null or undefined code that finds no name gives an empty string, which
  // means the caller gets a string in either case and needs no null check.
  return name ? `${digits} - ${name}` : digits;
}
