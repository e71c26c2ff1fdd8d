/*
 * Sends the requests that list, read, create, change and delete remissions. They share one
 * resource name, and those for a single remission add its id as a second part of the path.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { BillableDocument, LinkedInvoice } from '@/documents/billable';

/** A delivery or a service order that will be billed later, as the service returns it. */
export interface Remission extends BillableDocument {
  documentName?: 'remission' | 'serviceOrder';
  /** "closed" means billed. */
  status?: 'open' | 'closed' | 'void';
  invoice?: LinkedInvoice;
}

const resource = 'remissions';

/**
 * Without arguments, this asks from position 0 and sets no limit of its own.
 */
export const getRemissions = (start = 0, limit?: number): Promise<Remission[]> =>
  request('GET', resource, { query: { limit, start } });

/**
 * Unlike the list, this request names `invoice` and `comments` as extra fields.
 */
export const getRemissionById = (id: Id): Promise<Remission> =>
  request('GET', [resource, id], { loggableQuery: { fields: 'invoice,comments' } });

export const createRemission = (remission: object): Promise<Remission> =>
  request('POST', resource, { body: remission });

export const updateRemission = (id: Id, remission: object): Promise<Remission> =>
  request('PUT', [resource, id], { body: remission });

export const deleteRemissionById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);
