/*
 * Lists units of measure in Spanish or English, with a table of codes for Mexico and one of plain
 * keys for the other countries.
 */
import { lines } from '@/codes/lines';

/**
 * The key ends at the first space and the names are split at the last " / ": "box Caja / Box"
 * gives `box`, "Caja" and "Box". A line that doesn't match gives three empty texts instead of an
 * error.
 */
const parseUnits = (text: string) =>
  lines(text).map((line) => {
    const [, key = '', spanish = '', english = ''] = /^(\S+) (.*) \/ (.*)$/.exec(line) ?? [];
    return { key, spanish, english };
  });

/** In both tables, the most used units come first. */
const defaultUnits = parseUnits(`
  unit Unidad / Unit
  service Servicio / Service
  kilogram Kilogramo / Kilogram
  liter Litro / Litre
  meter Metro / Metre
  box Caja / Box
  package Paquete / Package
  dozen Docena / Dozen
  hour Hora / Hour
  gram Gramo / Gram
  pair Par / Pair
  squareMeter Metro cuadrado / Square metre
  day Día / Day
`);

const mexicanUnits = parseUnits(`
  H87 Pieza / Piece
  EA Elemento / Element
  E48 Unidad de servicio / Service unit
  ACT Actividad / Activity
  KGM Kilogramo / Kilogram
  E51 Trabajo / Job
  A9 Tarifa / Rate
  MTR Metro / Metre
  KT Kit / Kit
  SET Conjunto / Set
  LTR Litro / Litre
  XBX Caja / Box
  MON Mes / Month
  HUR Hora / Hour
  MTK Metro cuadrado / Square metre
  XPK Paquete / Package
  GRM Gramo / Gram
  MLT Mililitro / Millilitre
  PR Par / Pair
  DPC Docenas de piezas / Dozen pieces
  DAY Día / Day
  XLT Lote / Lot
  10 Grupos / Groups
  E54 Viaje / Trip
`);

const serviceUnits = ['service', 'hour', 'day'];

/**
 * Only the Dominican Republic's units get an `itemType`: `hour` is for services, `box` for
 * products. Elsewhere the condition is false, and spreading false adds nothing.
 */
export const unitsOf = (country: string, language: string) =>
  (country === 'mexico' ? mexicanUnits : defaultUnits).map(({ key, spanish, english }) => ({
    key,
    value: language === 'en' ? english : spanish,
    ...(country === 'republicaDominicana' && {
      itemType: serviceUnits.includes(key) ? 'service' : 'product',
    }),
  }));
