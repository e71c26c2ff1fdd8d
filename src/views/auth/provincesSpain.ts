/**
 * Builds the province options from one string of shown names and a table of the names that are
 * stored differently. A name without an entry is stored as shown: "Albacete" is both text and
 * value, while "Gerona / Girona" is stored as "Girona".
 */
const storedNames: Record<string, string> = {
  'Álava / Araba': 'Araba/Álava',
  'Alicante / Alacant': 'Alicante/Alacant',
  'Asturias / Asturies': 'Asturias',
  'Castelló / Castellón': 'Castellón/Castelló',
  Ceuta: 'Ciudad Autónoma de Ceuta',
  'Gerona / Girona': 'Girona',
  'Guipúzcoa / Gipuzkoa': 'Gipuzkoa',
  'Islas Baleares / Illes Balears': 'Illes Balears',
  'La Coruña / A Coruña': 'A Coruña',
  Melilla: 'Ciudad Autónoma de Melilla',
  'Orense / Ourense': 'Ourense',
  'Valencia / València': 'Valencia/València',
  'Vizcaya / Bizkaia': 'Bizkaia',
};

/**
 * The keys of `storedNames` must match these names exactly, or the shown text becomes the value.
 * The list is split at ", ", so each piece but the last must end with it.
 */
const names =
  'Álava / Araba, Albacete, Alicante / Alacant, Almería, Asturias / Asturies, Ávila, Badajoz, Barcelona, ' +
  'Burgos, Cáceres, Cádiz, Cantabria, Castelló / Castellón, Ceuta, Ciudad Real, Córdoba, Cuenca, ' +
  'Gerona / Girona, Granada, Guadalajara, Guipúzcoa / Gipuzkoa, Huelva, Huesca, ' +
  'Islas Baleares / Illes Balears, Jaén, La Coruña / A Coruña, La Rioja, Las Palmas, León, Lleida, Lugo, ' +
  'Madrid, Málaga, Melilla, Murcia, Navarra, Orense / Ourense, Palencia, Pontevedra, Salamanca, ' +
  'Santa Cruz de Tenerife, Segovia, Sevilla, Soria, Tarragona, Teruel, Toledo, Valencia / València, ' +
  'Valladolid, Vizcaya / Bizkaia, Zamora, Zaragoza';

/** The provinces of Spain as addresses store them (`value`) and as they are shown. */
export const provincesSpain = names.split(', ').map((text) => ({ text, value: storedNames[text] ?? text }));
