import { lines } from '@/codes/lines';
import { defaultProductKeys } from '@/codes/productKeys';

/** A small part of the catalog: the keys of the demo shops' items, and the app's default keys. */
export const productKeys = [
  ...lines(`
    01010101 No existe en el catálogo
    24111500 Bolsas
    26121600 Alambres, cables y arneses
    27111600 Herramientas para forjar
    27112700 Herramientas mecánicas
    31161500 Tornillos
    31211500 Pinturas y tapa poros
    31211800 Solventes y adelgazadores de pintura
    39101600 Lámparas y bombillas
    40101600 Circulación de aire
    46171500 Cerraduras, elementos de seguridad y accesorios
    50131700 Productos de leche y mantequilla
    50181900 Pan, galletas y pastelitos dulces
    50192400 Mermeladas, gelatinas y conservas de fruta
    50201700 Café y té
    50202200 Bebidas alcohólicas
    73181000 Servicios de maquinado y procesado
    78102200 Servicios postales, de paqueteo y mensajería
  `).map((line) => ({ key: line.slice(0, 8), name: line.slice(9) })),
  ...defaultProductKeys,
];
