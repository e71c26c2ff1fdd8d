/*
 * Sends the requests that list, read, create, change, delete and email quotations. Each function
 * builds a path from the shared resource name, with the id as a second element where one quotation
 * is meant, and returns the promise of `request` as it is, so a failure reaches the caller.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { BillableDocument, LinkedInvoice } from '@/documents/billable';

/** A quotation, as the service returns it. */
export interface Estimate extends BillableDocument {
  status?: 'open' | 'billed';
  numberTemplate?: { id?: Id } | null;
  invoices?: LinkedInvoice[];
  /** The URL of its PDF. */
  includePdf?: string;
}

const resource = 'estimates';

/**
 * Sorted by id in descending order, so a page with `start` 0 begins at the highest id.
 */
export const getEstimates = (start = 0, limit?: number): Promise<Estimate[]> =>
  request('GET', resource, { query: { limit, start, order_field: 'id', order_direction: 'DESC' } });

/**
 * Asks for `invoices` and `includePdf` by name, which the list request above doesn't do.
 */
export const getEstimateById = (id: Id): Promise<Estimate> =>
  request('GET', [resource, id], { loggableQuery: { fields: 'invoices,includePdf,comments' } });

export const createEstimate = (estimate: object): Promise<Estimate> =>
  request('POST', resource, { body: estimate });

export const updateEstimate = (id: Id, estimate: object): Promise<Estimate> =>
  request('PUT', [resource, id], { body: estimate });

export const deleteEstimateById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);

export const sendEstimateByEmail = (id: Id, emails: string[], sendCopyToUser: boolean): Promise<unknown> =>
  request('POST', [resource, id, 'email'], { body: { emails, sendCopyToUser } });
