import { request } from '@/core/api';
import type { Id } from '@/core/company';
import { attachFile } from '@/core/upload';
import type { NumberLike, StoredDocument } from '@/documents/stored';
import type { NumberTemplate } from '@/services/numberTemplates';

/** The response to a request with `metadata`: one page of records, and the number of all records. */
export interface PagedList<Row> {
  metadata: { total: number };
  data: Row[];
}

/** An invoice's number template, with the number of the invoice. */
export interface InvoiceNumberTemplate extends Partial<NumberTemplate> {
  id: Id;
  number?: NumberLike | null;
  /** The number as it is printed, with the prefix. */
  fullNumber?: string;
}

/** Whether the document is sent to the tax authority, and the status that the authority has given it. */
export interface DocumentStamp {
  generateStamp?: boolean;
  legalStatus?: string;
  /** Of the Mexican CFDI, such as "4.0". */
  version?: string;
}

/** An estimate or a remission that the invoice was made from. */
interface LinkedDocument {
  id: Id;
  date?: string;
  number?: NumberLike;
  observations?: string | null;
  total?: NumberLike;
}

/** Codes for the tax authorities. Each country uses some of these fields. */
export interface TaxFields {
  type?: string;
  operationType?: string;
  paymentType?: string;
  paymentForm?: string;
  paymentMethod?: string;
  saleCondition?: string;
  /** Argentina. */
  saleConcept?: string;
  startDateService?: string;
  endDateService?: string;
  /** Colombia. */
  deliveryTerm?: string;
  /** Costa Rica. */
  economicActivity?: string;
  /** Only if the invoice was made while the tax authority couldn't be reached. */
  contingency?: { note?: string; desiredDocumentType?: string } | null;
  /** Mexico. */
  cfdiUse?: string;
  regimeClient?: string;
  /** The last digits of the account or card that pays. */
  accountNumber?: string;
  /** Panama. */
  saleType?: string;
  saleConditionDescription?: string;
  /** Peru. */
  numberQuotas?: NumberLike;
  periodicity?: string;
  quotas?: Instalment[];
}

/** A part of the total with its own due date. */
export interface Instalment {
  number: NumberLike;
  dueDate: string;
  amount: NumberLike;
  totalPayed?: NumberLike;
  /** The part that isn't paid yet. */
  missingAmount?: NumberLike;
}

/** A sales invoice, as the service returns it. */
export interface Invoice extends StoredDocument, TaxFields {
  status: 'draft' | 'open' | 'closed' | 'void';
  dueDate: string;
  numberTemplate: InvoiceNumberTemplate;
  balance?: NumberLike;
  totalPaid?: NumberLike;
  retentions?: object[];
  retentionsTotalInCurrecyInvoice?: NumberLike;
  stamp?: DocumentStamp | null;
  costCenter?: { id: Id; name: string } | null;
  termsConditions?: string | null;
  estimate?: LinkedDocument | null;
  remissions?: LinkedDocument[];
  payments?: { id: Id; date: string; number?: NumberLike; paymentMethod?: string; amount: NumberLike }[];
  attachments?: { id: Id; name: string; url: string }[];
  /** URLs of the document's files. */
  includePdf?: string;
  xml?: string;
}

/** The search fields of the list. `startDate` is the invoice's date, `endDate` its due date. */
export interface InvoiceSearchFilter {
  limit?: number;
  start?: number;
  number?: string;
  startDate?: string;
  endDate?: string;
  status?: string;
  client?: string;
  clientNumber?: string;
}

const resource = 'invoices';

export const getInvoices = (start = 0, limit?: number): Promise<Invoice[]> =>
  request('GET', resource, { query: { limit, start } });

export const getInvoiceById = (id: Id): Promise<Invoice> =>
  request('GET', [resource, id], {
    loggableQuery: { fields: 'includePdf,estimate,url,remissions,comments,xml' },
  });

export const getOpenInvoices = (start = 0, limit?: number): Promise<PagedList<Invoice>> =>
  request('GET', resource, { query: { limit, start, status: 'open', metadata: true } });

export const getInvoicesByNumber = (number: string, start?: number): Promise<Invoice[]> =>
  request('GET', resource, { query: { numberTemplate_fullNumber: number, start } });

export const filterQuery = ({ startDate, endDate, status, client, clientNumber }: InvoiceSearchFilter) => ({
  date: startDate,
  dueDate: endDate,
  status,
  client_name: client,
  client_identification: clientNumber,
});

export const searchInvoices = (filter: InvoiceSearchFilter, start?: number): Promise<Invoice[]> =>
  request('GET', resource, { query: { ...filterQuery(filter), start } });

export const searchOpenInvoices = (filter: InvoiceSearchFilter): Promise<PagedList<Invoice>> => {
  const { limit, start, number } = filter;
  const paging = { limit, start, numberTemplate_fullNumber: number };
  return request('GET', resource, {
    query: { ...paging, ...filterQuery({ ...filter, status: 'open' }), metadata: true },
  });
};

export const createInvoice = (invoice: object): Promise<Invoice> =>
  request('POST', resource, { body: invoice });

export const updateInvoice = (id: Id, invoice: object): Promise<Invoice> =>
  request('PUT', [resource, id], { body: invoice });

const stampOptions = (generateStamp: boolean) => ({ body: { stamp: { generateStamp } } });

/** Turns a draft into an open invoice, without sending it to the tax authority. */
export const issueInvoiceWithoutStamp = (id: Id): Promise<Invoice> =>
  request('POST', [resource, id, 'open'], stampOptions(false));

export const issueAndStampInvoice = (id: Id): Promise<Invoice> =>
  request('POST', [resource, id, 'open'], stampOptions(true));

export const stampInvoice = (id: Id): Promise<Invoice> => request('PUT', [resource, id], stampOptions(true));

export const sendInvoiceByEmail = (id: Id, emails: string[], sendCopyToUser: boolean): Promise<unknown> =>
  request('POST', [resource, id, 'email'], { body: { emails, sendCopyToUser } });

export const uploadInvoiceAttachment = (file: File, id: Id): Promise<string | undefined> =>
  attachFile(file, resource, id);
