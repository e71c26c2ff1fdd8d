import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { StoredSale } from '@/documents/stored';

/** What was delivered, or ordered as a service, before it is billed; as the service answers. */
export interface Remission extends StoredSale {
  number?: string | number;
  documentName?: 'remission' | 'serviceOrder';
  status?: 'open' | 'closed' | 'void';
}

export const getRemissionById = (id: Id): Promise<Remission> =>
  request('GET', ['remissions', id], { addressQuery: { fields: 'invoice,comments' } });
