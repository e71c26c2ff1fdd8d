/*
 * Wraps the service's seller requests in typed functions that leave failures to their callers.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Seller {
  id: Id;
  name: string;
  identification?: string;
  observations?: string;
  /**
   * May be missing, in which case a draft gets no `statusTemp`.
   */
  status?: 'active' | 'inactive';
}

/** A seller in the form. `statusTemp` is the checkbox, and is sent with `status`. */
export type SellerDraft = Partial<Seller> & { statusTemp?: boolean };

/**
 * Fetches the sellers in ascending order, from the start of the list unless `start` says
 * otherwise.
 */
export const getSellers = (start = 0): Promise<Seller[]> =>
  request('GET', 'sellers', { query: { order_direction: 'asc', start } });

export const getSellerById = (id: Id): Promise<Seller> => request('GET', ['sellers', id]);

export const createSeller = (seller: SellerDraft): Promise<Seller> =>
  request('POST', 'sellers', { body: seller });

export const updateSeller = (id: Id, seller: SellerDraft): Promise<Seller> =>
  request('PUT', ['sellers', id], { body: seller });
