/*
 * Holds the goods that demo companies sell and decides which country sells what. A country leads
 * to a kind of shop, and the shop to a text table that is parsed into objects on every call. The
 * tables agree by position: the third line is a service, such as home delivery or key cutting, and
 * the eighth is an article for half a dollar or less. Keep these positions when changing a line.
 * For long lists there is a separate set of goods, made by combining names with package sizes.
 */
import { lines } from '@/codes/lines';
import type { CountryVersion } from '@/core/company';

/** The items of each kind of shop: Spanish and English name, price in dollars, tax authority's product key. */
const shops = {
  bakery: `
    Pan campesino / Country loaf / 2.5 / 50181900
    Torta de chocolate / Chocolate cake / 18 / 50181900
    Entrega a domicilio / Home delivery / 3 / 78102200
    Café en grano 500 g / Coffee beans 500 g / 9 / 50201700
    Galletas de avena / Oat biscuits / 4 / 50181900
    Vino de la casa / House wine / 12 / 50202200
    Pan de Navidad / Christmas bread / 8 / 50181900
    Bolsa de papel / Paper bag / 0.1 / 24111500
    Mermelada de mora / Blackberry jam / 5 / 50192400
    Leche entera 1 l / Whole milk 1 l / 1.5 / 50131700`,
  grocery: `
    Arroz 5 kg / Rice 5 kg / 7
    Aceite vegetal 1 l / Cooking oil 1 l / 3.2
    Entrega a domicilio / Home delivery / 2
    Azúcar 1 kg / Sugar 1 kg / 1.4
    Atún en lata / Canned tuna / 1.8
    Cerveza, seis latas / Beer, six cans / 7.5
    Canasta de Navidad / Christmas hamper / 45
    Bolsa reutilizable / Reusable bag / 0.5
    Jabón de baño / Bath soap / 1.1
    Leche evaporada / Evaporated milk / 1.2`,
  hardware: `
    Martillo de uña / Claw hammer / 14 / 27111600
    Taladro percutor / Hammer drill / 85 / 27112700
    Copia de llaves / Key cutting / 3 / 73181000
    Pintura blanca 4 l / White paint 4 l / 32 / 31211500
    Cable eléctrico 10 m / Electric cable 10 m / 12 / 26121600
    Adelgazador de pintura / Paint thinner / 4.5 / 31211800
    Ventilador de mesa / Desk fan / 28 / 40101600
    Tornillo suelto / Single screw / 0.1 / 31161500
    Foco LED / LED bulb / 4 / 39101600
    Candado / Padlock / 9 / 46171500`,
  garage: `
    Aceite 5W-30 / Motor oil 5W-30 / 38
    Batería 60 Ah / Car battery 60 Ah / 95
    Alineación y balanceo / Wheel alignment / 30
    Neumático 195/65 R15 / Tyre 195/65 R15 / 70
    Filtro de aire / Air filter / 15
    Refrigerante 4 l / Coolant 4 l / 14
    Portaequipajes / Roof rack / 160
    Fusible / Fuse / 0.5
    Escobillas limpiaparabrisas / Wiper blades / 12
    Bombillo H7 / H7 bulb / 6`,
  nursery: `
    Lavanda en maceta / Potted lavender / 6
    Limonero / Lemon tree / 35
    Diseño de jardines / Garden design / 60
    Tierra de hojas 50 l / Potting soil 50 l / 9
    Semillas de tomate / Tomato seeds / 2
    Insecticida natural / Natural insecticide / 11
    Pino de Navidad / Christmas tree / 45
    Etiqueta para plantas / Plant label / 0.2
    Manguera 15 m / Garden hose 15 m / 18
    Guantes de jardín / Garden gloves / 5`,
  stationer: `
    Cuaderno rayado A5 / Lined notebook A5 / 5
    Diccionario escolar / School dictionary / 16
    Encuadernación / Bookbinding / 8
    Resma de papel A4 / Ream of A4 paper / 7
    Lápices de colores / Colouring pencils / 9
    Pluma fuente / Fountain pen / 24
    Agenda del año pasado / Last year's planner / 12
    Fotocopia / Photocopy / 0.1
    Mochila escolar / School backpack / 32
    Cinta adhesiva / Sticky tape / 1.5`,
};

/**
 * Derived from the tables, so a new table extends the type without another change.
 */
export type Shop = keyof typeof shops;

/**
 * Being a `Record` over the country versions, it makes the compiler demand a shop for a new
 * country. Several countries share one: Peru, Kenya and Nigeria are all groceries.
 */
const shopsByCountry: Record<CountryVersion, Shop> = {
  colombia: 'bakery',
  peru: 'grocery',
  mexico: 'hardware',
  costaRica: 'bakery',
  republicaDominicana: 'grocery',
  argentina: 'stationer',
  panama: 'garage',
  chile: 'nursery',
  spain: 'garage',
  usa: 'hardware',
  kenya: 'grocery',
  nigeria: 'grocery',
  southAfrica: 'nursery',
  other: 'grocery',
};

/**
 * For callers that need the kind of shop itself; `goodsOf` does the same lookup directly.
 */
export const shopOf = (country: CountryVersion): Shop => shopsByCountry[country];

/**
 * Prices stay in dollars here, whatever the country, so converting them is left to the caller.
 */
export const goodsOf = (country: CountryVersion) =>
  lines(shops[shopsByCountry[country]]).map((line) => {
    // The separator includes its spaces, so the slash in "Neumático 195/65 R15" doesn't split the
    // name. Tables with three columns, such as the grocery's, leave `productKey` undefined.
    const [spanish = '', english = '', dollars, productKey] = line.split(' / ');
    // "Pan campesino / Country loaf / 2.5 / 50181900" gives the number 2.5 but keeps the product
    // key as text. A line without a price would give NaN.
    return { spanish, english, dollars: Number(dollars), productKey };
  });

/**
 * The price depends on the size alone: 1 kg costs 2.8 dollars whether it is rice or salt. Five
 * sizes times 14 names make 70 items, with the sizes of one name next to each other.
 */
const sizes = { '250 g': 0.8, '500 g': 1.5, '1 kg': 2.8, '5 kg': 13, '25 kg': 60 };

/** Items for lists with several pages. */
export const manyGoods = (translate: (spanish: string, english: string) => string) =>
  [
    translate('Arroz', 'Rice'),
    translate('Avena', 'Oats'),
    translate('Azúcar', 'Sugar'),
    translate('Café', 'Coffee'),
    translate('Fríjol', 'Beans'),
    translate('Garbanzo', 'Chickpeas'),
    translate('Harina', 'Flour'),
    translate('Lenteja', 'Lentils'),
    translate('Maíz', 'Corn'),
    translate('Maní', 'Peanuts'),
    translate('Quinua', 'Quinoa'),
    translate('Sal', 'Salt'),
    translate('Té', 'Tea'),
    translate('Trigo', 'Wheat'),
  ].flatMap((name) => Object.entries(sizes).map(([size, dollars]) => ({ name: `${name} ${size}`, dollars })));
