/*
 * Holds the cities that can be chosen in each country, all in one common shape. The source texts
 * come in three layouts: a line of cities for each known division, lines that name the province
 * and parent themselves, and Peruvian lines that also bring their own id. Each layout has its own
 * parser, and all of them run once, when the module loads. `citiesOf` then only filters the
 * finished lists, so callers receive the same city objects each time.
 */
import {
  departmentsCOL,
  type GeoDivision,
  getCantonsCRI,
  getDistrictsCRI,
  provincesARG,
  provincesCRI,
  provincesDOM,
  regionsCHI,
} from '@/codes/geography';
import { lines } from '@/codes/lines';
import type { CountryVersion } from '@/core/company';

/**
 * `parentValue` and `provinceValue` are the same for cities built from a list of divisions. They
 * can differ where the text names both, as in Panamá Oeste and Arraiján.
 */
interface City {
  /**
   * Made from the division's id and a position, from a running count, or taken from the text,
   * depending on the country.
   */
  id: string;
  value: string;
  parentValue: string;
  provinceValue: string;
  /** The division's id, if the app loads one division's cities at a time. */
  parentId?: string;
  /**
   * Only the Peruvian rows set this.
   */
  caption?: string;
}

/** `names` has a line of cities for each division, in the same order. */
const citiesOfDivisions = (divisions: GeoDivision[], names: string): City[] => {
  // Rows and divisions are paired by position alone. Removing or adding a line in the middle would
  // move every later line to the wrong division, without an error.
  const rows = lines(names);
  // A division without a line gets no cities, and lines beyond the last division are ignored. For
  // a division with id 5, the line "Medellín, Envigado, Rionegro" gives the ids 5-1, 5-2 and 5-3.
  return divisions.flatMap((division, index) =>
    (rows[index]?.split(', ') ?? []).map((value, position) => ({
      id: `${division.id}-${position + 1}`,
      value,
      parentValue: division.value,
      provinceValue: division.value,
      parentId: String(division.id),
    })),
  );
};

/** Each line is "province / parent: cities". */
const citiesOfCountry = (names: string): City[] =>
  lines(names)
    .flatMap((line) => {
      // "Panamá Oeste / Arraiján: Vista Alegre, Burunga" gives the province Panamá Oeste, the
      // parent Arraiján and two cities. A line in another form would leave all three parts empty
      // and still add one city with an empty name.
      const [, provinceValue = '', parentValue = '', cities = ''] = /^(.*) \/ (.*): (.*)$/.exec(line) ?? [];
      // No `parentId` is set, so asking `citiesOf` for one division of such a country gives an
      // empty list. The ids are counted afterwards across all lines: the first Panamanian line has
      // six cities, so Belisario Porras gets id 7. A city inserted earlier shifts the ids of those
      // after it.
      return cities.split(', ').map((value) => ({ value, parentValue, provinceValue }));
    })
    .map((city, index) => ({ id: String(index + 1), ...city }));

/**
 * Walks from provinces to cantons to districts and gives each district the same two neighborhoods.
 * The districts are passed one at a time because the names are a single line, which would
 * otherwise reach only the first district. Here the division is the district, so its name fills
 * both `parentValue` and `provinceValue`, and its id is the `parentId`.
 */
const neighborhoodsCRI = (): City[] =>
  provincesCRI
    .flatMap(({ id }) => getCantonsCRI(id))
    .flatMap(({ id }) => getDistrictsCRI(id))
    .flatMap((district) => citiesOfDivisions([district], 'Centro, La esperanza'));

/**
 * The number at the start of a line becomes the city's id as it stands, with its leading zero, so
 * reordering these lines doesn't change any id.
 */
const peru = lines(`
  040101 Arequipa / Arequipa / Arequipa
  040126 Arequipa / Arequipa / Yanahuara
  040129 Arequipa / Arequipa / José Luis Bustamante y Rivero
  080101 Cusco / Cusco / Cusco
  080108 Cusco / Cusco / Wanchaq
  110101 Ica / Ica / Ica
  120101 Junín / Huancayo / Huancayo
  130101 La Libertad / Trujillo / Trujillo
  130111 La Libertad / Trujillo / Víctor Larco Herrera
  140101 Lambayeque / Chiclayo / Chiclayo
  150101 Lima / Lima / Lima
  150104 Lima / Lima / Barranco
  150116 Lima / Lima / Lince
  150122 Lima / Lima / Miraflores
  150131 Lima / Lima / San Isidro
  150140 Lima / Lima / Santiago de Surco
  200101 Piura / Piura / Piura
  210101 Puno / Puno / Puno
  211101 Puno / San Román / Juliaca
  230101 Tacna / Tacna / Tacna
`).map((line) => {
  // Splits at the space right after the leading digits and at each " / ". The lookbehind accepts
  // only digits back to the start of the line, so the spaces inside "José Luis Bustamante y
  // Rivero" don't split the name.
  const [id = '', ...names] = line.split(/(?<=^\d+) | \/ /);
  // The text goes from the largest area to the smallest, so the city itself comes last.
  const [provinceValue = '', parentValue = '', value = ''] = names;
  // The caption reverses that order, as in "Juliaca, San Román, Puno". It tells apart places that
  // share a name with their province.
  return { id, value, parentValue, provinceValue, caption: [value, parentValue, provinceValue].join(', ') };
});

/**
 * A country without an entry here has no cities, and `citiesOf` returns an empty list for it. In
 * the lists made by `citiesOfDivisions`, the order of the lines has to follow the order of the
 * division list passed with them.
 */
const cities: Partial<Record<CountryVersion, City[]>> = {
  costaRica: neighborhoodsCRI(),
  peru,
  colombia: citiesOfDivisions(
    departmentsCOL,
    `Leticia, Puerto Nariño
    Medellín, Envigado, Rionegro
    Arauca, Saravena
    Barranquilla, Soledad
    Bogotá D.C., Sumapaz
    Cartagena, Magangué
    Tunja, Duitama
    Manizales, Chinchiná
    Florencia, San Vicente del Caguán
    Yopal, Aguazul
    Popayán, Santander de Quilichao
    Valledupar, Aguachica
    Quibdó, Istmina
    Montería, Lorica
    Soacha, Chía
    Inírida, Barrancominas
    San José del Guaviare, Calamar
    Neiva, Pitalito
    Riohacha, Maicao
    Santa Marta, Ciénaga
    Villavicencio, Acacías
    Cúcuta, Ocaña
    Pasto, Ipiales
    Mocoa, Puerto Asís
    Armenia, Calarcá
    Pereira, Dosquebradas
    San Andrés, Providencia
    Bucaramanga, Floridablanca
    Sincelejo, Corozal
    Ibagué, Espinal
    Cali, Palmira
    Mitú, Carurú
    Puerto Carreño, La Primavera`,
  ),
  argentina: citiesOfDivisions(
    provincesARG,
    `Palermo, San Telmo
    La Plata, Mar del Plata
    San Fernando del Valle de Catamarca, Belén
    Córdoba, Villa María
    Corrientes, Goya
    Paraná, Concordia
    San Salvador de Jujuy, Palpalá
    Mendoza, San Rafael
    La Rioja, Chilecito
    Salta, Orán
    San Juan, Caucete
    San Luis, Villa Mercedes
    Rosario, Santa Fe
    Santiago del Estero, La Banda
    San Miguel de Tucumán, Tafí Viejo
    Resistencia, Barranqueras
    Rawson, Comodoro Rivadavia
    Formosa, Clorinda
    Posadas, Oberá
    Neuquén, Cutral Có
    Santa Rosa, General Pico
    Viedma, San Carlos de Bariloche
    Río Gallegos, Caleta Olivia
    Ushuaia, Río Grande`,
  ),
  republicaDominicana: citiesOfDivisions(
    provincesDOM,
    `Santo Domingo de Guzmán, Zona Colonial
    Azua de Compostela, Padre Las Casas
    Neiba, Tamayo
    Santa Cruz de Barahona, Enriquillo
    Dajabón, Loma de Cabrera
    San Francisco de Macorís, Villa Riva
    Comendador, Bánica
    Santa Cruz de El Seibo, Miches
    Moca, Gaspar Hernández
    Jimaní, Duvergé
    Higüey, San Rafael del Yuma
    La Romana, Guaymate
    Concepción de La Vega, Jarabacoa
    Nagua, Cabrera
    San Fernando de Monte Cristi, Guayubín
    Pedernales, Oviedo
    Baní, Nizao
    San Felipe de Puerto Plata, Sosúa
    Salcedo, Tenares
    Santa Bárbara de Samaná, Las Terrenas
    San Cristóbal, Villa Altagracia
    San Juan de la Maguana, Las Matas de Farfán
    San Pedro de Macorís, Consuelo
    Cotuí, Fantino
    Santiago de los Caballeros, Tamboril
    San Ignacio de Sabaneta, Monción
    Mao, Esperanza
    Bonao, Maimón
    Monte Plata, Bayaguana
    Hato Mayor del Rey, Sabana de la Mar
    San José de Ocoa, Sabana Larga
    Santo Domingo Este, Boca Chica`,
  ),
  chile: citiesOfDivisions(
    regionsCHI,
    `Temuco, Villarrica
    Antofagasta, Calama
    Arica, Putre
    Copiapó, Vallenar
    Coyhaique, Aysén
    Concepción, Los Ángeles
    La Serena, Coquimbo
    Rancagua, San Fernando
    Puerto Montt, Osorno
    Valdivia, La Unión
    Punta Arenas, Natales
    Talca, Curicó
    Santiago, Providencia, Maipú
    Iquique, Alto Hospicio
    Valparaíso, Viña del Mar`,
  ),
  panama: citiesOfCountry(`
    Panamá / Panamá: Bella Vista, Betania, Calidonia, San Francisco, Juan Díaz, Tocumen
    Panamá / San Miguelito: Belisario Porras, Omar Torrijos
    Panamá Oeste / Arraiján: Vista Alegre, Burunga
    Panamá Oeste / La Chorrera: Barrio Balboa, Guadalupe
    Colón / Colón: Cristóbal, Cativá
    Coclé / Penonomé: Penonomé, Pajonal
    Chiriquí / David: David, Las Lomas
    Chiriquí / Boquete: Bajo Boquete, Los Naranjos
    Veraguas / San Francisco: San Francisco, Remance
    Veraguas / Santiago: Santiago, Canto del Llano
    Herrera / Chitré: Chitré, Monagrillo
    Los Santos / Las Tablas: Las Tablas, Santo Domingo
    Bocas del Toro / Bocas del Toro: Bocas del Toro, Bastimentos
    Darién / Chepigana: La Palma, Garachiné
  `),
  spain: citiesOfCountry(`
    Álava / País Vasco: Vitoria-Gasteiz
    Alicante / Comunitat Valenciana: Alicante, Elche
    Asturias / Asturias: Oviedo, Gijón
    Badajoz / Extremadura: Badajoz, Mérida
    Barcelona / Catalunya: Barcelona, Badalona, Terrassa
    Bizkaia / País Vasco: Bilbao, Getxo
    Cádiz / Andalucía: Cádiz, Jerez de la Frontera
    Córdoba / Andalucía: Córdoba, Lucena
    A Coruña / Galicia: A Coruña, Santiago de Compostela
    Girona / Catalunya: Girona, Figueres
    Granada / Andalucía: Granada, Motril
    Illes Balears / Illes Balears: Palma, Maó
    Las Palmas / Canarias: Las Palmas de Gran Canaria, Arrecife
    Madrid / Madrid: Madrid, Alcalá de Henares, Getafe
    Málaga / Andalucía: Málaga, Marbella
    Murcia / Murcia: Murcia, Cartagena
    Navarra / Navarra: Pamplona, Tudela
    Salamanca / Castilla y León: Salamanca, Béjar
    Sevilla / Andalucía: Sevilla, Dos Hermanas
    Toledo / Castilla-La Mancha: Toledo, Talavera de la Reina
    Valencia / Comunitat Valenciana: Valencia, Gandia
    Valladolid / Castilla y León: Valladolid
    Zaragoza / Aragón: Zaragoza, Calatayud
  `),
};

/** A country's cities, or those of one of its divisions. */
export const citiesOf = (country: string, parentId?: string): City[] =>
  (cities[country as CountryVersion] ?? []).filter((city) => !parentId || city.parentId === parentId);
