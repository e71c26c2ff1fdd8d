/*
 * Holds the phone prefixes of the countries with their Spanish and English names, and finds the
 * row for a company's country. The rows are parsed from text once, when the module loads. A lookup
 * goes from the country version through `flags` to a two-letter flag, and from there to the row
 * with that flag. It doesn't go by prefix, because several countries share one. Callers receive
 * the shared row objects and shouldn't change them.
 */
import type { CountryVersion } from '@/core/company';
import { lines } from './lines';

/**
 * One country of the list. Use `flag` to identify a row, as a key or as a stored choice.
 */
export interface PhonePrefix {
  /** ISO 3166-1 alpha-2, in lower case. Unlike a prefix, it belongs to a single country. */
  flag: string;
  /**
   * With the plus sign and without spaces. It isn't unique: Canada, Jamaica and the United States
   * are among the rows with "+1", and Kazakhstan and Russia both have "+7". A search by "+1" would
   * stop at the first such row, Antigua and Barbuda.
   */
  prefix: string;
  spanishName: string;
  englishName: string;
}

/**
 * Each line is the flag, the prefix, the Spanish name, " / " and the English name. The rows nearly
 * follow the alphabet of the Spanish names, so they aren't sorted for English: Germany stands
 * between Albania and Andorra. A list in English order needs its own sorting, on a copy, since
 * `sort` would reorder this shared array.
 */
export const phonePrefixes: PhonePrefix[] = lines(`
  af +93 Afganistán / Afghanistan
  al +355 Albania / Albania
  de +49 Alemania / Germany
  ad +376 Andorra / Andorra
  ao +244 Angola / Angola
  ag +1 Antigua y Barbuda / Antigua and Barbuda
  sa +966 Arabia Saudita / Saudi Arabia
  dz +213 Argelia / Algeria
  ar +54 Argentina / Argentina
  am +374 Armenia / Armenia
  au +61 Australia / Australia
  at +43 Austria / Austria
  az +994 Azerbaiyán / Azerbaijan
  bs +1 Bahamas / Bahamas
  bd +880 Bangladés / Bangladesh
  bb +1 Barbados / Barbados
  bh +973 Baréin / Bahrain
  be +32 Bélgica / Belgium
  bz +501 Belice / Belize
  bj +229 Benín / Benin
  by +375 Bielorrusia / Belarus
  bo +591 Bolivia / Bolivia
  ba +387 Bosnia y Herzegovina / Bosnia and Herzegovina
  bw +267 Botsuana / Botswana
  br +55 Brasil / Brazil
  bn +673 Brunéi / Brunei
  bg +359 Bulgaria / Bulgaria
  bf +226 Burkina Faso / Burkina Faso
  bi +257 Burundi / Burundi
  bt +975 Bután / Bhutan
  cv +238 Cabo Verde / Cape Verde
  kh +855 Camboya / Cambodia
  cm +237 Camerún / Cameroon
  ca +1 Canadá / Canada
  qa +974 Catar / Qatar
  td +235 Chad / Chad
  cl +56 Chile / Chile
  cn +86 China / China
  cy +357 Chipre / Cyprus
  co +57 Colombia / Colombia
  km +269 Comoras / Comoros
  kp +850 Corea del Norte / North Korea
  kr +82 Corea del Sur / South Korea
  ci +225 Costa de Marfil / Ivory Coast
  cr +506 Costa Rica / Costa Rica
  hr +385 Croacia / Croatia
  cu +53 Cuba / Cuba
  dk +45 Dinamarca / Denmark
  dm +1 Dominica / Dominica
  ec +593 Ecuador / Ecuador
  eg +20 Egipto / Egypt
  sv +503 El Salvador / El Salvador
  ae +971 Emiratos Árabes Unidos / United Arab Emirates
  er +291 Eritrea / Eritrea
  sk +421 Eslovaquia / Slovakia
  si +386 Eslovenia / Slovenia
  es +34 España / Spain
  us +1 Estados Unidos / United States
  ee +372 Estonia / Estonia
  et +251 Etiopía / Ethiopia
  ph +63 Filipinas / Philippines
  fi +358 Finlandia / Finland
  fj +679 Fiyi / Fiji
  fr +33 Francia / France
  ga +241 Gabón / Gabon
  gm +220 Gambia / Gambia
  ge +995 Georgia / Georgia
  gh +233 Ghana / Ghana
  gd +1 Granada / Grenada
  gr +30 Grecia / Greece
  gt +502 Guatemala / Guatemala
  gn +224 Guinea / Guinea
  gw +245 Guinea-Bisáu / Guinea-Bissau
  gq +240 Guinea Ecuatorial / Equatorial Guinea
  gy +592 Guyana / Guyana
  ht +509 Haití / Haiti
  hn +504 Honduras / Honduras
  hu +36 Hungría / Hungary
  in +91 India / India
  id +62 Indonesia / Indonesia
  iq +964 Irak / Iraq
  ir +98 Irán / Iran
  ie +353 Irlanda / Ireland
  is +354 Islandia / Iceland
  mh +692 Islas Marshall / Marshall Islands
  sb +677 Islas Salomón / Solomon Islands
  il +972 Israel / Israel
  it +39 Italia / Italy
  jm +1 Jamaica / Jamaica
  jp +81 Japón / Japan
  jo +962 Jordania / Jordan
  kz +7 Kazajistán / Kazakhstan
  ke +254 Kenia / Kenya
  kg +996 Kirguistán / Kyrgyzstan
  ki +686 Kiribati / Kiribati
  kw +965 Kuwait / Kuwait
  la +856 Laos / Laos
  ls +266 Lesoto / Lesotho
  lv +371 Letonia / Latvia
  lb +961 Líbano / Lebanon
  lr +231 Liberia / Liberia
  ly +218 Libia / Libya
  li +423 Liechtenstein / Liechtenstein
  lt +370 Lituania / Lithuania
  lu +352 Luxemburgo / Luxembourg
  mk +389 Macedonia del Norte / North Macedonia
  mg +261 Madagascar / Madagascar
  my +60 Malasia / Malaysia
  mw +265 Malaui / Malawi
  mv +960 Maldivas / Maldives
  ml +223 Malí / Mali
  mt +356 Malta / Malta
  ma +212 Marruecos / Morocco
  mu +230 Mauricio / Mauritius
  mr +222 Mauritania / Mauritania
  mx +52 México / Mexico
  fm +691 Micronesia / Micronesia
  md +373 Moldavia / Moldova
  mc +377 Mónaco / Monaco
  mn +976 Mongolia / Mongolia
  me +382 Montenegro / Montenegro
  mz +258 Mozambique / Mozambique
  mm +95 Birmania / Burma
  na +264 Namibia / Namibia
  nr +674 Nauru / Nauru
  np +977 Nepal / Nepal
  ni +505 Nicaragua / Nicaragua
  ne +227 Níger / Niger
  ng +234 Nigeria / Nigeria
  no +47 Noruega / Norway
  nz +64 Nueva Zelanda / New Zealand
  om +968 Omán / Oman
  nl +31 Países Bajos / Netherlands
  pk +92 Pakistán / Pakistan
  pw +680 Palaos / Palau
  pa +507 Panamá / Panama
  pg +675 Papúa Nueva Guinea / Papua New Guinea
  py +595 Paraguay / Paraguay
  pe +51 Perú / Peru
  pl +48 Polonia / Poland
  pt +351 Portugal / Portugal
  gb +44 Reino Unido / United Kingdom
  cf +236 República Centroafricana / Central African Republic
  cz +420 República Checa / Czech Republic
  cg +242 República del Congo / Republic of Congo
  cd +243 República Democrática del Congo / Democratic Republic of Congo
  do +1 República Dominicana / Dominican Republic
  rw +250 Ruanda / Rwanda
  ro +40 Rumania / Romania
  ru +7 Rusia / Russia
  ws +685 Samoa / Samoa
  kn +1 San Cristóbal y Nieves / Saint Kitts and Nevis
  sm +378 San Marino / San Marino
  vc +1 San Vicente y las Granadinas / St. Vincent and the Grenadines
  lc +1 Santa Lucía / St. Lucia
  st +239 Santo Tomé y Príncipe / Sao Tome and Principe
  sn +221 Senegal / Senegal
  rs +381 Serbia / Serbia
  sc +248 Seychelles / Seychelles
  sl +232 Sierra Leona / Sierra Leone
  sg +65 Singapur / Singapore
  sy +963 Siria / Syria
  so +252 Somalia / Somalia
  lk +94 Sri Lanka / Sri Lanka
  sz +268 Suazilandia / Swaziland
  za +27 Sudáfrica / South Africa
  sd +249 Sudán / Sudan
  ss +211 Sudán del Sur / South Sudan
  se +46 Suecia / Sweden
  ch +41 Suiza / Switzerland
  sr +597 Surinam / Surinam
  th +66 Tailandia / Thailand
  tz +255 Tanzania / Tanzania
  tj +992 Tayikistán / Tajikistan
  tl +670 Timor Oriental / East Timor
  tg +228 Togo / Togo
  to +676 Tonga / Tonga
  tt +1 Trinidad y Tobago / Trinidad and Tobago
  tn +216 Túnez / Tunisia
  tm +993 Turkmenistán / Turkmenistan
  tr +90 Turquía / Turkey
  tv +688 Tuvalu / Tuvalu
  ua +380 Ucrania / Ukraine
  ug +256 Uganda / Uganda
  uy +598 Uruguay / Uruguay
  uz +998 Uzbekistán / Uzbekistan
  vu +678 Vanuatu / Vanuatu
  ve +58 Venezuela / Venezuela
  vn +84 Vietnam / Vietnam
  ye +967 Yemen / Yemen
  dj +253 Yibuti / Djibouti
  zm +260 Zambia / Zambia
  zw +263 Zimbabue / Zimbabwe
`).map((line) => {
  // Only the first two spaces separate columns. Names can contain spaces themselves, so the
  // remaining words are collected here and joined again below. This is also why there must be
  // exactly one space on each side of the prefix: a second one after the flag would leave the
  // prefix empty.
  const [flag = '', prefix = '', ...names] = line.split(' ');
  // For "bf +226 Burkina Faso / Burkina Faso", the words are joined to "Burkina Faso / Burkina
  // Faso" and then cut at the slash. The separator includes its spaces, so a hyphen as in
  // "Guinea-Bisáu" does no harm. A line without " / " would get an empty English name instead of
  // an error.
  const [spanishName = '', englishName = ''] = names.join(' ').split(' / ');
  return { flag, prefix, spanishName, englishName };
});

/**
 * Locales such as "en" and "en-US" give the English name. Any other locale, even an empty one,
 * gives the Spanish name. The comparison is case-sensitive, so "EN" counts as Spanish.
 */
export const countryName = (row: PhonePrefix, locale: string): string =>
  locale.startsWith('en') ? row.englishName : row.spanishName;

/**
 * The `Record` type makes the compiler demand a flag for each new country version. It can't check
 * that the flag has a row in `phonePrefixes`, and `prefixForCountry` relies on that with its `!`:
 * without the row, it would return `undefined` in spite of its type. Companies of the version
 * `other` start with the row of the United States, "+1".
 */
const flags: Record<CountryVersion, string> = {
  argentina: 'ar',
  chile: 'cl',
  colombia: 'co',
  costaRica: 'cr',
  kenya: 'ke',
  mexico: 'mx',
  nigeria: 'ng',
  panama: 'pa',
  peru: 'pe',
  republicaDominicana: 'do',
  southAfrica: 'za',
  spain: 'es',
  usa: 'us',
  other: 'us',
};

/** The prefix that a company's phone fields start with. */
export const prefixForCountry = (country: CountryVersion): PhonePrefix =>
  phonePrefixes.find((row) => row.flag === flags[country])!;
