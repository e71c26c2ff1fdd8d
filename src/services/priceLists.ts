import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface PriceList {
  id: Id;
  name: string;
  status: string;
  /** A price for each item, or a discount on its base price in percent. */
  type: 'amount' | 'percentage';
  value?: number | string;
  main?: boolean;
}

/** One price of an item. The first is its base price; the others belong to price lists. */
interface PriceRow {
  idPriceList?: Id;
  price?: number | string | null;
}

/** The item's price in the document's price list, or its base price if that list has none. */
export const priceRowOf = <Row extends PriceRow>(
  rows: readonly Row[] = [],
  priceList: { id: Id } | null | undefined,
): Row | undefined =>
  (priceList && rows.find(({ idPriceList }) => String(idPriceList) === String(priceList.id))) || rows[0];

const filterActive = (lists: PriceList[]): PriceList[] => lists.filter(({ status }) => status === 'active');

export const getPriceLists = async () => filterActive(await request('GET', 'price-lists'));

export const searchPriceLists = async (query: string) =>
  filterActive(await request('GET', ['price-lists', 'query'], { query: { query } }));
