/*
 * Holds lookup tables of administrative divisions for five countries, built once when the module
 * loads. The Costa Rican tables form a three-level tree: a province's `id` selects its cantons,
 * and a canton's `id` selects its districts. Those links come from position in the text, since
 * line n of a child table belongs to the parent with id n, so the order of entries is part of the
 * data. The other four tables are flat and stand alone, and their ids and codes follow different
 * rules, so a rule seen in one table must not be carried over to another.
 */
import { lines } from './lines';

/** A row of these tables. Addresses store its `value`, so each name stays as it is, letter for letter. */
export interface GeoDivision {
  /**
   * Some tables number their rows and others use strings such as '10'. A strict comparison between
   * 10 and '10' fails, so match the type used by the table at hand.
   */
  id: number | string;
  /**
   * A name alone does not identify a row: "San antonio" is a district of Escazú, of Desamparados
   * and of several other cantons. The parent is needed as well.
   */
  value: string;
}

/**
 * Ids are positions counted from 1, so inserting, removing or sorting names changes the id of
 * every name after that point. New names go at the end if existing ids are to hold.
 */
const numbered = (names: string[]) => names.map((value, index) => ({ id: index + 1, value }));

/**
 * Reads the divisions of all parents, one line for each parent. Ids continue through the whole table. Codes begin with 1
 * in each line, unless one is written: those of "Zarcero, Laguna, 4 Guadalupe, Palmira" are 1, 2, 4 and 5.
 */
function divisionsOf(text: string) {
  // Declared outside both callbacks so that it runs on from one line to the next. Adding a
  // division anywhere but at the very end therefore raises the id of all later ones, including
  // those under other parents.
  let id = 0;
  // The index decides the parent, so `lines` has to yield exactly one entry per parent: a blank
  // entry left in front would shift every child to the next parent. Entries also need to arrive
  // without indentation, because the pattern below looks for a written code at the very start.
  return lines(text).flatMap((line, index) => {
    // Declared inside the callback so that each parent starts counting afresh.
    let code = 0;
    // The separator is a comma followed by one space. With the space missing, two divisions would
    // merge into one name and the ids after them would all drop by one.
    return line.split(', ').map((division) => {
      // Both parts of the pattern are optional, so a plain name matches with an empty code and the
      // full text as its value, while "11 Cóbano" gives "11" and "Cóbano". The two defaults
      // satisfy the type checker. A name that itself began with a digit would lose that digit to
      // the code.
      const [, writtenCode, value = ''] = /^(\d*) ?(.*)$/.exec(division) ?? [];
      // A written code also resets the count for what follows: "2 Buenavista, Cote, Katira" gets
      // 2, 3 and 4. This is how a gap in the codes is expressed.
      code = writtenCode ? Number(writtenCode) : code + 1;
      // Ids ignore gaps in the codes and stay consecutive. The parent is the line's index plus 1,
      // to agree with ids that start at 1.
      return { id: ++id, code, value, parent: index + 1 };
    });
  });
}

/**
 * The order here must match the order of the lines in the canton table, because each province's id
 * is the number of its line there. Code and id are equal at this level, which does not hold for
 * cantons and districts.
 */
export const provincesCRI = numbered([
  'San josé',
  'Alajuela',
  'Cartago',
  'Heredia',
  'Guanacaste',
  'Puntarenas',
  'Limón',
]).map((province) => ({ ...province, code: province.id }));

/**
 * One line per province. San josé's line has 20 cantons, so the first canton of the second line,
 * Alajuela, gets id 21, code 1 and `idDepartment` 2.
 */
const cantonsCRI = divisionsOf(`
  San josé, Escazú, Desamparados, Puriscal, Tarrazú, Aserrí, Mora, Goicoechea, Santa ana, Alajuelita, Vásquez de coronado, Acosta, Tibás, Moravia, Montes de oca, Turrubares, Dota, Curridabat, Pérez zeledón, León cortéz castro
  Alajuela, San ramón, Grecia, San mateo, Atenas, Naranjo, Palmares, Poás, Orotina, San carlos, Zarcero, Valverde vega, Upala, Los chiles, Guatuso
  Cartago, Paraíso, La unión, Jiménez, Turrialba, Alvarado, Oreamuno, El guarco
  Heredia, Barva, Santo domingo, Santa bárbara, San rafaél, San isidro, Belén, Flores, San pablo, Sarapiquí
  Liberia, Nicoya, Santa cruz, Bagaces, Carrillo, Cañas, Abangáres, Tilarán, Nandayure, La cruz, Hojancha
  Puntarenas, Esparza, Buenos aires, Montes de oro, Osa, Aguirre, Golfito, Coto brus, Parrita, Corredores, Garabito
  Limón, Pococí, Siquirres, Talamanca, Matina, Guácimo
`).map(({ parent, ...canton }) => ({ ...canton, idDepartment: parent }));

/**
 * One line per canton, 81 in all, in the order in which the canton table lists them across all
 * provinces. The first line has 11 districts, so Escazú, which opens the second, gets id 12, code
 * 1 and `idCity` 2. A canton with a single district, such as the one holding just "Parrita", still
 * needs its own line, or all later districts would move to the wrong canton.
 */
const districtsCRI = divisionsOf(`
  Carmen, Merced, Hospital, Catedral, Zapote, San francisco de dos ríos, Uruca, Mata redonda, Pavas, Hatillo, San sebastián
  Escazú, San antonio, San rafael
  Desamparados, San miguel, San juan de dios, San rafael arriba, San antonio, Frailes, Patarrá, San cristóbal, Rosario, Damas, San rafael abajo, Gravilias, Los guido
  Santiago, Mercedes sur, Barbacoas, Grifo alto, San rafael, Candelarita, Desamparaditos, San antonio, Chires
  San marcos, San lorenzo, San carlos
  Aserri, Tarbaca, Vuelta de jorco, San gabriel, Legua, Monterrey, Salitrillos
  Colón, Guayabo, Tabarcia, Piedras negras, Picagres, Jaris, Quitirrisi
  Guadalupe, San francisco, Calle blancos, Mata de plátano, Ipís, Rancho redondo, Purral
  Santa ana, Salitral, Pozos, Uruca, Piedades, Brasil
  Alajuelita, San josecito, San antonio, Concepción, San felipe
  San isidro, San rafael, Dulce nombre de jesús, Patalillo, Cascajal
  San ignacio, Guaitil villa, Palmichal, Cangrejal, Sabanillas
  San juan, Cinco esquinas, Anselmo llorente, Leon xiii, Colima
  San vicente, San jerónimo, La trinidad
  San pedro, Sabanilla, Mercedes, San rafael
  San pablo, San pedro, San juan de mata, San luis, Carara
  Santa maría, Jardín, Copey
  Curridabat, Granadilla, Sánchez, Tirrases
  San isidro de el general, El general, Daniel flores, Rivas, San pedro, Platanares, Pejibaye, Cajón, Barú, Río nuevo, Páramo
  San pablo, San andrés, Llano bonito, San isidro, Santa cruz, San antonio
  Alajuela, San josé, Carrizal, San antonio, Guácima, San isidro, Sabanilla, San rafael, Río segundo, Desamparados, Turrúcares, Tambor, Garita, Sarapiquí
  San ramón, Santiago, San juan, Piedades norte, Piedades sur, San rafael, San isidro, Ángeles, Alfaro, Volio, Concepción, Zapotal, Peñas blancas
  Grecia, San isidro, San josé, San roque, Tacares, Río cuarto, Puente de piedra, Bolívar
  San mateo, Desmonte, Jesús maría, Labrador
  Atenas, Jesús, Mercedes, San isidro, Concepción, San jose, Santa eulalia, Escobal
  Naranjo, San miguel, San josé, Cirrí sur, San jerónimo, San juan, El rosario, Palmitos
  Palmares, Zaragoza, Buenos aires, Santiago, Candelaria, Esquípulas, La granja
  San pedro, San juan, San rafael, Carrillos, Sabana redonda
  Orotina, El mastate, Hacienda vieja, Coyolar, La ceiba
  Quesada, Florencia, Buenavista, Aguas zarcas, Venecia, Pital, La fortuna, La tigra, La palmera, Venado, Cutris, Monterrey, Pocosol
  Zarcero, Laguna, 4 Guadalupe, Palmira, Zapote, Brisas
  Sarchí norte, Sarchí sur, Toro amarillo, San pedro, Rodríguez
  Upala, Aguas claras, San josé o pizote, Bijagua, Delicias, Dos ríos, Yolillal, Canalete
  Los chiles, Caño negro, El amparo, San jorge
  2 Buenavista, Cote, Katira
  Oriental, Occidental, Carmen, San nicolás, Aguacaliente o san francisco, Guadalupe o arenilla, Corralillo, Tierra blanca, Dulce nombre, Llano grande, Quebradilla
  Paraíso, Santiago, Orosi, Cachí, Llanos de santa lucía
  Tres ríos, San diego, San juan, San rafael, Concepción, Dulce nombre, San ramón, Río azul
  Juan viñas, Tucurrique, Pejibaye
  Turrialba, La suiza, Peralta, Santa cruz, Santa teresita, Pavones, Tuis, Tayutic, Santa rosa, Tres equis, La isabel, Chirripó
  Pacayas, Cervantes, Capellades
  San rafael, Cot, Potrero cerrado, Cipreses, Santa rosa
  El tejar, San isidro, Tobosi, Patio de agua
  Heredia, Mercedes, San francisco, Ulloa, Varablanca
  Barva, San pedro, San pablo, San roque, Santa lucía, San josé de la montaña
  2 San vicente, San miguel, Paracito, Santo tomás, Santa rosa, Tures, Pará
  Santa bárbara, San pedro, San juan, Jesús, Santo domingo, Purabá
  San rafael, San josecito, Santiago, Ángeles, Concepción
  San isidro, San josé, Concepción, San francisco
  San antonio, La ribera, La asunción
  San joaquín, Barrantes, Llorente
  San pablo
  Puerto viejo, La virgen, Las horquetas, Llanuras del gaspar, Cureña
  Liberia, Cañas dulces, Mayorga, Nacascolo, Curubandé
  Nicoya, Mansión, San antonio, Quebrada honda, Sámara, Nosara, Belén de nosarita
  Santa cruz, Bolsón, Veintisiete de abril, Tempate, Cartagena, Cuajiniquil, Diriá, Cabo velas, Tamarindo
  Bagaces, La fortuna, Mogote, Río naranjo
  Filadelfia, Palmira, Sardinal, Belén
  Cañas, Palmira, San miguel, Bebedero, Porozal
  Las juntas, Sierra, San juan, Colorado
  Tilarán, Quebrada grande, Tronadora, Santa rosa, Líbano, Tierras morenas, Arenal
  Carmona, Santa rita, Zapotal, San pablo, Porvenir, Bejuco
  La cruz, Santa cecilia, La garita, Santa elena
  Hojancha, Monte romo, Puerto carrillo, Huacas
  Puntarenas, Pitahaya, Chomes, Lepanto, Paquera, Manzanillo, Guacimal, Barranca, Monte verde, 11 Cóbano, Chacarita, Chira, Acapulco, El roble, Arancibia
  Espíritu santo, San juan grande, Macacona, San rafael, San jerónimo, Caldera
  Buenos aires, Volcán, Potrero grande, Boruca, Pilas, Colinas, Chánguena, Biolley, Brunka
  Miramar, La unión, San isidro
  Puerto cortés, Palmar, Sierpe, Bahía ballena, Piedras blancas, Bahía drake
  Quepos, Savegre, Naranjito
  Golfito, Puerto jiménez, Guaycará, Pavón
  San vito, Sabalito, Aguabuena, Limoncito, Pittier, Gutierrez braun
  Parrita
  Corredor, La cuesta, Canoas, Laurel
  Jacó, Tárcoles
  Limón, Valle la estrella, 4 Matama
  Guápiles, Jiménez, Rita, Roxana, Cariari, Colorado, La colonia
  Siquirres, Pacuarito, Florida, Germania, El cairo, Alegría
  Bratsi, Sixaola, Cahuita, Telire
  Matina, Batán, Carrandi
  Guácimo, Mercedes, Pocora, Río jiménez, Duacarí
`).map(({ parent, ...district }) => ({ ...district, idCity: parent }));

/**
 * An id that matches no province gives an empty array, not an error. The array is new on each
 * call, but its rows are the table's own objects, so changing one changes it for every caller.
 */
export const getCantonsCRI = (provinceId: number) =>
  cantonsCRI.filter((canton) => canton.idDepartment === provinceId);

/**
 * Takes the canton's `id`, not its `code`, which repeats in each province. For the canton Alajuela
 * that means 21; passing its code, 1, would return the districts of San josé's first canton
 * instead.
 */
export const getDistrictsCRI = (cantonId: number) =>
  districtsCRI.filter((district) => district.idCity === cantonId);

/**
 * Ids and codes are both strings here and neither can be computed from the other throughout: up to
 * Tucumán the code is the id minus 1, but from Chaco on the two are equal, and code '15' does not
 * occur. Keep both written out.
 */
export const provincesARG = [
  { id: '1', code: '0', value: 'Ciudad Autónoma de Buenos Aires' },
  { id: '2', code: '1', value: 'Buenos Aires' },
  { id: '3', code: '2', value: 'Catamarca' },
  { id: '4', code: '3', value: 'Córdoba' },
  { id: '5', code: '4', value: 'Corrientes' },
  { id: '6', code: '5', value: 'Entre Ríos' },
  { id: '7', code: '6', value: 'Jujuy' },
  { id: '8', code: '7', value: 'Mendoza' },
  { id: '9', code: '8', value: 'La Rioja' },
  { id: '10', code: '9', value: 'Salta' },
  { id: '11', code: '10', value: 'San Juan' },
  { id: '12', code: '11', value: 'San Luis' },
  { id: '13', code: '12', value: 'Santa Fe' },
  { id: '14', code: '13', value: 'Santiago del Estero' },
  { id: '15', code: '14', value: 'Tucumán' },
  { id: '16', code: '16', value: 'Chaco' },
  { id: '17', code: '17', value: 'Chubut' },
  { id: '18', code: '18', value: 'Formosa' },
  { id: '19', code: '19', value: 'Misiones' },
  { id: '20', code: '20', value: 'Neuquén' },
  { id: '21', code: '21', value: 'La Pampa' },
  { id: '22', code: '22', value: 'Río Negro' },
  { id: '23', code: '23', value: 'Santa Cruz' },
  { id: '24', code: '24', value: 'Tierra del Fuego' },
];

/**
 * The code is a string because of its leading zero: '05' turned into a number would become 5 and
 * no longer match. The id is merely the row's position and has no relation to the code.
 */
export const departmentsCOL = [
  { id: 1, code: '91', value: 'Amazonas' },
  { id: 2, code: '05', value: 'Antioquia' },
  { id: 3, code: '81', value: 'Arauca' },
  { id: 4, code: '08', value: 'Atlántico' },
  { id: 5, code: '11', value: 'Bogotá D.C.' },
  { id: 6, code: '13', value: 'Bolivar' },
  { id: 7, code: '15', value: 'Boyacá' },
  { id: 8, code: '17', value: 'Caldas' },
  { id: 9, code: '18', value: 'Caquetá' },
  { id: 10, code: '85', value: 'Casanare' },
  { id: 11, code: '19', value: 'Cauca' },
  { id: 12, code: '20', value: 'Cesar' },
  { id: 13, code: '27', value: 'Chocó' },
  { id: 14, code: '23', value: 'Córdoba' },
  { id: 15, code: '25', value: 'Cundinamarca' },
  { id: 16, code: '94', value: 'Guainia' },
  { id: 17, code: '95', value: 'Guaviare' },
  { id: 18, code: '41', value: 'Huila' },
  { id: 19, code: '44', value: 'La Guajira' },
  { id: 20, code: '47', value: 'Magdalena' },
  { id: 21, code: '50', value: 'Meta' },
  { id: 22, code: '54', value: 'N. de Santander' },
  { id: 23, code: '52', value: 'Nariño' },
  { id: 24, code: '86', value: 'Putumayo' },
  { id: 25, code: '63', value: 'Quindío' },
  { id: 26, code: '66', value: 'Risaralda' },
  { id: 27, code: '88', value: 'San Andrés' },
  { id: 28, code: '68', value: 'Santander' },
  { id: 29, code: '70', value: 'Sucre' },
  { id: 30, code: '73', value: 'Tolima' },
  { id: 31, code: '76', value: 'Valle del Cauca' },
  { id: 32, code: '97', value: 'Vaupés' },
  { id: 33, code: '99', value: 'Vichada' },
];

/**
 * The key is the id padded to two digits and followed by four zeros, so id 1 gives '010000' and id
 * 32 gives '320000'. Since it derives from the position, reordering the names would change the
 * keys too.
 */
export const provincesDOM = numbered([
  'Distrito Nacional',
  'Azua',
  'Bahoruco',
  'Barahona',
  'Dajabón',
  'Duarte',
  'Elías Piña',
  'El Seibo',
  'Espaillat',
  'Independencia',
  'La Altagracia',
  'La Romana',
  'La Vega',
  'María Trinidad Sánchez',
  'Monte Cristi',
  'Pedernales',
  'Peravia',
  'Puerto Plata',
  'Hermanas Mirabal',
  'Samaná',
  'San Cristóbal',
  'San Juan',
  'San Pedro de Macorís',
  'Sánchez Ramírez',
  'Santiago',
  'Santiago Rodríguez',
  'Provincia Valverde',
  'Monseñor Nouel',
  'Monte Plata',
  'Hato Mayor',
  'San José de Ocoa',
  'Santo Domingo',
]).map((province) => ({ ...province, key: `${String(province.id).padStart(2, '0')}0000` }));

/**
 * The ids are neither in order nor equal to the position, as the first row has '9', so find a
 * region by its id and not by index. They are strings, and sorting them as text would put '10'
 * before '2'.
 */
export const regionsCHI = [
  { id: '9', value: 'Araucanía' },
  { id: '2', value: 'Antofagasta' },
  { id: '15', value: 'Arica y Parinacota' },
  { id: '3', value: 'Atacama' },
  { id: '11', value: 'Aysén del General Carlos Ibáñez del Campo' },
  { id: '8', value: 'Bío-Bío' },
  { id: '4', value: 'Coquimbo' },
  { id: '6', value: "Libertador General Bernardo O'Higgins" },
  { id: '10', value: 'Los Lagos' },
  { id: '14', value: 'Los Ríos' },
  { id: '12', value: 'Magallanes y la Antártica Chilena' },
  { id: '7', value: 'Maule' },
  { id: '13', value: 'Metropolitana' },
  { id: '1', value: 'Tarapacá' },
  { id: '5', value: 'Valparaíso' },
];
