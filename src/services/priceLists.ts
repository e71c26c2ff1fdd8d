import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface PriceList {
  id: Id;
  name: string;
  status: string;
  /** A price for each item, or a percentage of the item's own. */
  type: 'amount' | 'percentage';
  value?: number | string;
  main?: boolean;
}

const active = (lists: PriceList[]): PriceList[] => lists.filter(({ status }) => status === 'active');

export const getPriceLists = async () => active(await request('GET', 'price-lists'));

export const searchPriceLists = async (query: string) =>
  active(await request('GET', ['price-lists', 'query'], { query: { query } }));
