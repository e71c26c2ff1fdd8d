import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { StoredSale } from '@/documents/stored';

/** A quotation, as the service answers. */
export interface Estimate extends StoredSale {
  number?: string | number;
}

export const getEstimateById = (id: Id): Promise<Estimate> =>
  request('GET', ['estimates', id], { addressQuery: { fields: 'invoices,includePdf,comments' } });
