/*
 * Describes bills as the service returns them and holds the requests for reading, searching and
 * saving them. All requests go to one resource and differ in method, id and query. Those for open
 * bills also ask for metadata and return a `PagedList`, whereas the other lists are plain arrays.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike, StoredDocument, StoredLine } from '@/documents/stored';
import type { Contact } from '@/views/contacts/contactsService';
import {
  type DocumentStamp,
  filterQuery,
  type InvoiceSearchFilter,
  type PagedList,
} from '@/views/invoices/invoicesService';

/** A purchase from a provider, as the service returns it. */
export interface Bill extends Omit<StoredDocument, 'client'> {
  dueDate: string;
  /**
   * Only 'draft' and 'open' bills can be edited, and only 'open' ones can be paid; see
   * `actionsOf`.
   */
  status: 'draft' | 'open' | 'closed' | 'void';
  provider?: Contact | null;
  /** The bill's number, given by the provider. For informal providers, the service assigns it. */
  numberTemplate?: { prefix?: string | null; number?: NumberLike | null; informalProvider?: boolean } | null;
  /** Dominican Republic. */
  subjectToProportionality?: 'yes' | 'no' | null;
  /**
   * Items and accounting categories are kept apart because their ids can coincide.
   */
  purchases?: { items?: StoredLine[]; categories?: StoredLine[] };
  /**
   * The entered amount exists only in the form, where `draftOf` adds it.
   */
  retentions?: Omit<DocumentRetention, 'enteredAmount'>[];
  retentionsTotal?: NumberLike;
  payments?: { id: Id; date: string; number?: NumberLike; paymentMethod?: string; amount: NumberLike }[];
  totalPaid?: NumberLike;
  balance?: NumberLike;
  stamp?: DocumentStamp | null;
  termsConditions?: string | null;
}

export type BillFilter = InvoiceSearchFilter;

const resource = 'bills';
/**
 * Requests that don't spread this, such as `getBillsByNumber`, send no order of their own.
 */
const newestFirst = { order_direction: 'DESC', order_field: 'date' };

export const getBills = (start = 0, limit?: number): Promise<Bill[]> =>
  request('GET', resource, { query: { limit, start, ...newestFirst } });

/**
 * `metadata` belongs to the return type: without it, the request would equal that of a plain list
 * with a status.
 */
export const getOpenBills = (start = 0, limit?: number): Promise<PagedList<Bill>> =>
  request('GET', resource, { query: { limit, start, ...newestFirst, status: 'open', metadata: true } });

export const getBillById = (id: Id): Promise<Bill> =>
  request('GET', [resource, id], { loggableQuery: { fields: 'includePdf,estimate,url,remissions' } });

export const createBill = (bill: object): Promise<Bill> => request('POST', resource, { body: bill });

export const updateBill = (id: Id, bill: object): Promise<Bill> =>
  request('PUT', [resource, id], { body: bill });

/**
 * Compares with the full number, which is a query field of its own and not the `number` inside
 * `numberTemplate`.
 */
export const getBillsByNumber = (number: string, start?: number): Promise<Bill[]> =>
  request('GET', resource, { query: { numberTemplate_fullNumber: number, start } });

export const searchBills = (filter: BillFilter, start?: number): Promise<Bill[]> =>
  request('GET', resource, { query: { ...filterQuery(filter), start } });

/**
 * `number` is taken out of the filter because it is sent under another name. The status is set
 * after the rest of the filter, so 'open' replaces any status that the caller passes. The fields
 * of the filter follow the default order and would replace it if they had the same names.
 */
export const searchOpenBills = ({ limit, start, number, ...filter }: BillFilter): Promise<PagedList<Bill>> =>
  request('GET', resource, {
    query: {
      limit,
      start,
      ...newestFirst,
      numberTemplate_fullNumber: number,
      ...filterQuery({ ...filter, status: 'open' }),
      metadata: true,
    },
  });

/** A list with the latest bill that contains the item. */
export const getLatestBillWithItem = (id: Id): Promise<Bill[]> =>
  request('GET', resource, { query: { item_id: id, limit: 1, ...newestFirst } });
