import { request } from '@/core/api';
import type { Id } from '@/core/company';

/** Numbers the documents of one kind, for example from FV-1 to FV-5000. */
export interface NumberTemplate {
  id: Id;
  name: string;
  /** "contingency" is an Argentine point of sale for when the tax authority can't be reached. */
  documentType:
    | 'invoice'
    | 'saleTicket'
    | 'creditNote'
    | 'creditNoteSaleTicket'
    | 'debitNote'
    | 'incomeDebitNote'
    | 'transactionIn'
    | 'transactionOut'
    | 'bill'
    | 'estimate'
    | 'purchaseOrder'
    | 'remission'
    | 'inventoryAdjustment'
    | 'provisionalDocument'
    | 'transportationReceipt'
    | 'contingency';
  /** A more specific type in some countries. The Dominican one is sent as a key, but returned as an object. */
  subDocumentType?: string | { code: string; name?: string } | null;
  prefix?: string | null;
  nextInvoiceNumber?: number | string | null;
  maxInvoiceNumber?: number | string | null;
  /** False if users type the numbers themselves. */
  autoincrement?: boolean;
  isDefault?: boolean;
  isElectronic?: boolean;
  /** The legal text at a document's foot. */
  invoiceText?: string | null;
  /** The tax authority's permission for these numbers. */
  resolutionNumber?: string | null;
  startDate?: string | null;
  endDate?: string | null;
  branchOffice?: string | null;
  status?: string;
  /** The number template that a "contingency" replaces. */
  idParent?: number | null;
}

/** Forms also send the chosen options of the selects for both types. */
export type NumberTemplateBody = Partial<NumberTemplate> & {
  documentTypeTemp?: object;
  subDocumentTypeTemp?: object;
};

const resource = 'number-templates';

/** Includes inactive number templates. */
export const getNumberTemplates = (): Promise<NumberTemplate[]> => request('GET', resource);

export const getInvoiceNumberTemplates = (): Promise<NumberTemplate[]> =>
  request('GET', resource, { loggableQuery: { documentType: 'invoice' } });

export const getNumberTemplateById = (id: Id): Promise<NumberTemplate> => request('GET', [resource, id]);

export const createNumberTemplate = (template: NumberTemplateBody): Promise<NumberTemplate> =>
  request('POST', resource, { body: template });

export const updateNumberTemplate = (id: Id, template: NumberTemplateBody): Promise<NumberTemplate> =>
  request('PUT', [resource, id], { body: template });

export const deleteNumberTemplateById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);
