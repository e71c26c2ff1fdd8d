import type { Id } from '@/core/company';

/** One price of an item. The first is its base price; the others belong to price lists. */
export interface PriceRow {
  idPriceList?: Id;
  price?: number | string | null;
}

/** The row of a document's price list, or the base price where the item has none for it. */
export const priceRowOf = <Row extends PriceRow>(
  rows: readonly Row[] = [],
  priceList: { id: Id } | null | undefined,
): Row | undefined =>
  (priceList && rows.find(({ idPriceList }) => String(idPriceList) === String(priceList.id))) || rows[0];
