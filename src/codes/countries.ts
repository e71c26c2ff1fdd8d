/*
 * Turns a block of text into a typed list of countries, pairing a three-letter identifier with a
 * tax code and a Spanish name. The text goes through `lines`, and a mapping step cuts what comes
 * back into fields at the spaces. This runs once, when the module is first loaded, and importers
 * then share the same array. The array isn't read-only, so sorting or editing it in place in one
 * importer changes it for the others; copy it first.
 */
import { lines } from './lines';

/**
 * One country as the table below yields it. The three fields are plain strings and nothing checks
 * them at run time, so a typing mistake in the table reaches users of the list unchanged. `id` and
 * `code` are separate numbering schemes with no rule linking them: Germany is `DEU` in one and
 * `023` in the other, so neither can be worked out from the other and both have to be stored.
 */
export interface Country {
  /** ISO 3166-1 alpha-3, stored in addresses. Four of the codes are no longer in the standard. */
  id: string;
  /** The Colombian tax authority's code. */
  code: string;
  /**
   * The country's name in Spanish, for display. It may hold spaces, commas, accents and
   * parentheses, as in `Vaticano, Ciudad del`. Use `id` or `code` to identify a country rather
   * than this text, since names are not unique in the list.
   */
  value: string;
}

/**
 * Row format: identifier, one space, tax code, one space, then the name up to the end of the line.
 * Codes must stay text, because `013` for Afghanistan would lose its zero as a number, and their
 * width varies, as `9535` shows. The order is only roughly alphabetical by Spanish name: Palestina
 * and Åland come after Zimbabue. Code that needs a sorted list has to sort a copy, and a search
 * that assumes order would miss entries.
 */
export const countries: Country[] = lines(`
  AFG 013 Afganistán
  ALB 017 Albania
  DEU 023 Alemania
  AND 037 Andorra
  AGO 040 Angola
  AIA 041 Anguila
  ATG 043 Antigua y Barbuda
  ANT 047 Antillas Neerlandesas (Holandesas)
  SAU 053 Arabia Saudita
  DZA 059 Argelia
  ARG 063 Argentina
  ARM 026 Armenia
  ABW 027 Aruba
  AUS 069 Australia
  AUT 072 Austria
  AZE 074 Azerbaiyán
  BHS 077 Bahamas
  BGD 081 Bangladés
  BRB 083 Barbados
  BHR 080 Baréin
  BLR 091 Bielorrusia
  BEL 087 Bélgica
  BLZ 088 Belice
  BEN 229 Benín
  BMU 090 Bermudas
  MMR 093 Myanmar
  BOL 097 Bolivia
  BIH 029 Bosnia y Herzegovina
  BWA 101 Botsuana
  BRA 105 Brasil
  BRN 108 Brunéi
  BGR 111 Bulgaria
  BFA 031 Burkina Faso
  BDI 115 Burundi
  BTN 119 Bután
  CPV 127 Cabo Verde
  KHM 141 Camboya
  CMR 145 Camerún
  CAN 149 Canadá
  TCD 203 Chad
  CHL 211 Chile
  CHN 215 China
  CYP 221 Chipre
  COL 169 Colombia
  COM 173 Comoras
  ZAI 888 República Democrática del Congo
  COG 177 República del Congo
  KOR 190 Corea del Sur
  PRK 187 Corea del Norte
  CIV 193 Costa de Marfil
  CRI 196 Costa Rica
  HRV 198 Croacia
  CUB 199 Cuba
  DNK 232 Dinamarca
  DJI 783 Yibuti
  DMA 235 Dominica
  ECU 239 Ecuador
  EGY 240 Egipto
  SLV 242 El Salvador
  ARE 244 Emiratos Árabes Unidos
  ERI 243 Eritrea
  SVK 246 Eslovaquia
  SVN 247 Eslovenia
  ESP 245 España
  USA 249 Estados Unidos
  EST 251 Estonia
  ETH 253 Etiopía
  FJI 870 Fiyi
  PHL 267 Filipinas
  FIN 271 Finlandia
  FRA 275 Francia
  GAB 281 Gabón
  GMB 285 Gambia
  GEO 287 Georgia
  GHA 289 Ghana
  GIB 293 Gibraltar
  GRD 297 Granada
  GRC 301 Grecia
  GRL 305 Groenlandia
  GLP 309 Guadalupe
  GUM 313 Guam
  GTM 317 Guatemala
  GUY 337 Guyana
  GUF 325 Guayana Francesa
  GNB 334 Guinea-Bisáu
  GIN 329 Guinea
  GNQ 331 Guinea Ecuatorial
  HTI 341 Haití
  HND 345 Honduras
  HKG 351 Hong Kong
  HUN 355 Hungría
  IND 361 India
  IDN 365 Indonesia
  IRQ 369 Irak
  IRN 372 Irán
  IRL 375 Irlanda
  MSR 501 Montserrat
  ISL 379 Islandia
  NIU 531 Niue
  NFK 535 Norfolk
  PCN 593 Islas Pitcairn
  CYM 137 Islas Caimán
  CCK 165 Islas Cocos
  COK 183 Islas Cook
  FRO 259 Islas Feroe
  MNP 469 Islas Marianas del Norte
  MHL 472 Islas Marshall
  CXR 511 Isla de Navidad
  PCI 566 Islas Pacífico (Usa)
  PLW 578 Palaos
  SLB 677 Islas Salomón
  TCI 823 Islas Turcas y Caicos
  VGB 863 Islas Vírgenes Británicas
  VIR 866 Islas Vírgenes de los Estados Unidos
  WLF 875 Wallis y Futuna
  ISR 383 Israel
  ITA 386 Italia
  JAM 391 Jamaica
  JPN 399 Japón
  JOR 403 Jordania
  KAZ 406 Kazajistán
  KEN 410 Kenia
  KGZ 412 Kirguistán
  KIR 411 Kiribati
  KWT 413 Kuwait
  LAO 420 Laos
  LSO 426 Lesoto
  LVA 429 Letonia
  LBN 431 Líbano
  LBR 434 Liberia
  LBY 438 Libia
  LIE 440 Liechtenstein
  LTU 443 Lituania
  LUX 445 Luxemburgo
  MAC 447 Macao
  YUG 885 Macedonia
  MKD 448 Macedonia
  MDG 450 Madagascar
  MYS 455 Malasia
  MWI 458 Malaui
  MDV 461 Maldivas
  MLI 464 Malí
  MLT 467 Malta
  MAR 474 Marruecos
  MTQ 477 Martinica
  MUS 485 Mauricio
  MRT 488 Mauritania
  MEX 493 México
  FSM 494 Micronesia
  MDA 496 Moldavia
  MCO 498 Mónaco
  MNG 497 Mongolia
  MOZ 505 Mozambique
  NAM 507 Namibia
  NRU 508 Nauru
  NPL 517 Nepal
  NIC 521 Nicaragua
  NER 525 Níger
  NGA 528 Nigeria
  NOR 538 Noruega
  NCL 542 Nueva Caledonia
  NZL 548 Nueva Zelanda
  OMN 556 Omán
  NLD 573 Países Bajos
  PAK 576 Pakistán
  PAN 580 Panamá
  PNG 545 Papúa Nueva Guinea
  PRY 586 Paraguay
  PER 589 Perú
  PYF 599 Polinesia Francesa
  POL 603 Polonia
  PRT 607 Portugal
  PRI 611 Puerto Rico
  QAT 618 Catar
  GBR 628 Reino Unido
  CAF 640 República Centroafricana
  CZE 644 República Checa
  DOM 647 República Dominicana
  REU 660 Reunión
  RWA 675 Ruanda
  ROU 670 Rumania
  RUS 676 Rusia
  ESH 685 República Árabe Saharaui Democrática
  WSM 687 Samoa
  ASM 690 Samoa Americana
  KNA 695 San Cristóbal y Nieves
  SMR 697 San Marino
  SPM 700 San Pedro y Miquelón
  SHN 710 Santa Elena, Ascensión y Tristán de Acuña
  LCA 715 Santa Lucía
  VAT 159 Vaticano, Ciudad del
  STP 720 Santo Tomé y Príncipe
  VCT 705 San Vicente y Las Granadinas
  SEN 728 Senegal
  SYC 731 Seychelles
  SLE 735 Sierra Leona
  SGP 741 Singapur
  SYR 744 Siria
  SOM 748 Somalia
  LKA 750 Sri Lanka
  ZAF 756 Sudáfrica
  SDN 759 Sudán
  SWE 764 Suecia
  CHE 767 Suiza
  SUR 770 Surinam
  SWZ 773 Suazilandia
  THA 776 Tailandia
  TWN 218 Taiwán (República de China)
  TZA 780 Tanzania
  TJK 774 Tayikistán
  IOT 787 Territorio Británico del Océano Índico
  TLS 788 Timor Oriental
  TGO 800 Togo
  TKL 805 Tokelau
  TON 810 Tonga
  TTO 815 Trinidad y Tobago
  TUN 820 Túnez
  TKA 825 Turkmenistán
  TUR 827 Turquía
  TUV 828 Tuvalu
  UKR 830 Ucrania
  UGA 833 Uganda
  URY 845 Uruguay
  UZB 847 Uzbekistán
  VUT 551 Vanuatu
  VEN 850 Venezuela
  VNM 855 Vietnam
  YEM 880 Yemen
  ZMB 890 Zambia
  ZWE 665 Zimbabue
  PSE 897 Palestina
  ALA 248 Åland
  ATA 010 Antártida
  BES 9535 Bonaire, San Eustaquio y Saba
  CUW 9531 Curazao
  GGY 831 Guernsey
  BVT 9074 Isla Bouvet
  IMN 9833 Isla de Man
  SGS 9239 Islas Georgias del Sur y Sandwich del Sur
  HMD 9334 Islas Heard y McDonald
  FLK 238 Islas Malvinas
  UMI 9850 Islas ultramarinas de Estados Unidos
  JEY 832 Jersey
  MYT 175 Mayotte
  MNE 499 Montenegro
  BLM 652 San Bartolomé
  MAF 663 San Martín
  SRB 688 Serbia
  SXM 534 Sint Maarten
  SSD 9728 Sudán del Sur
  SJM 9744 Svalbard y Jan Mayen
  ATF 260 Tierras Australes y Antárticas Francesas
`).map((line) => {
  // The first two pieces are the identifier and the code, and the rest are the words of the name.
  // `KOR 190 Corea del Sur` gives `KOR`, `190` and `['Corea', 'del', 'Sur']`. The separators must
  // be single spaces: with two after the identifier, `code` would be empty and the number would
  // slide into the name. A leading space would likewise leave `id` empty. The `''` defaults keep
  // the fields strings when a piece is absent, so a row with no space at all gets an empty code
  // instead of `undefined`.
  const [id = '', code = '', ...name] = line.split(' ');
  // Joining with the same character used for splitting restores the name exactly, so `['Corea',
  // 'del', 'Sur']` becomes `Corea del Sur` again. With no words left over, the join gives an empty
  // string, not an error.
  return { id, code, value: name.join(' ') };
});
