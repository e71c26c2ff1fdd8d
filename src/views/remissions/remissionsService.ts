import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { BillableDocument, LinkedInvoice } from '@/documents/billable';

/** What was delivered, or ordered as a service, before it is billed; as the service answers. */
export interface Remission extends BillableDocument {
  documentName?: 'remission' | 'serviceOrder';
  /** Closed is what was billed. */
  status?: 'open' | 'closed' | 'void';
  /** The one that billed it. */
  invoice?: LinkedInvoice;
}

const resource = 'remissions';

export const getRemissions = (start = 0, limit?: number): Promise<Remission[]> =>
  request('GET', resource, { query: { limit, start } });

export const getRemissionById = (id: Id): Promise<Remission> =>
  request('GET', [resource, id], { reportedQuery: { fields: 'invoice,comments' } });

export const createRemission = (remission: object): Promise<Remission> =>
  request('POST', resource, { body: remission });

export const updateRemission = (id: Id, remission: object): Promise<Remission> =>
  request('PUT', [resource, id], { body: remission });

export const deleteRemissionById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);
