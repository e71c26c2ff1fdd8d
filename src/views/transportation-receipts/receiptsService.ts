import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { City } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Warehouse } from '@/services/warehouses';
import type { Contact } from '@/views/contacts/contactsService';

/** Where the goods are transported from and to. */
export interface ReceiptRoute {
  districtOrigin?: City;
  addressOrigin?: string;
  districtDestination?: City;
  addressDestination?: string;
}

type Party = Pick<Contact, 'id' | 'name' | 'email'>;

/** An item as the user has chosen it, or as the invoice has it. */
export interface TransportedItem {
  id: Id;
  name: string;
  quantity?: number | string | null;
  images?: { url: string }[];
}

/** The number template of a receipt, with the receipt's number. */
export interface ReceiptNumberTemplate extends Partial<NumberTemplate> {
  number?: number | string | null;
}

/** The document that accompanies goods in Peru, as the service returns it. */
export interface TransportationReceipt {
  id: Id;
  /** With the prefix, for the list. */
  number?: string;
  date: string;
  dateShipping?: string;
  status: 'draft' | 'open' | 'closed' | 'void';
  /** Whether the receipt goes to the tax authority. */
  isElectronicResolution?: boolean;
  numberTemplate: ReceiptNumberTemplate;
  client?: Party;
  origin?: Pick<Warehouse, 'id' | 'name'>;
  destination?: Pick<Warehouse, 'id' | 'name'>;
  transferReason?: string;
  transferModality?: string;
  route?: ReceiptRoute;
  /** In kilograms, as the user has typed it. */
  weight?: string;
  packages?: number | null;
  transporter?: { contact?: Party; licenseNumber?: string; vehiclePlate?: string };
  items?: TransportedItem[];
  anotation?: string;
  /** The tax authority's answer. Missing until the receipt is sent there. */
  stamp?: { emissionStatus?: string } | null;
  /** The receipt was made from this invoice. */
  invoice?: { id: Id } | null;
  /** The URL of the printable document. */
  pdf?: string;
}

/** Missing filters don't restrict the search. */
export interface ReceiptSearchFilter {
  number?: string;
  date?: string;
  dateShipping?: string;
  status?: string;
}

const resource = 'transportation-receipts';
const newestFirst = { order_direction: 'DESC' };

/** The receipts made from the invoice with this printed number. Without a number: all receipts. */
export const getTransportationReceiptsByInvoice = (
  start = 0,
  limit?: number,
  fullNumber?: string,
): Promise<TransportationReceipt[]> =>
  request('GET', resource, {
    query: { ...newestFirst, limit, start, order_field: 'date', number_invoice: fullNumber },
  });

export const getTransportationReceipts = (start = 0, limit?: number): Promise<TransportationReceipt[]> =>
  getTransportationReceiptsByInvoice(start, limit);

export const getTransportationReceiptById = (id: Id): Promise<TransportationReceipt> =>
  request('GET', [resource, id], { loggableQuery: { fields: 'pdf' } });

export const getTransportationReceiptsByNumber = (
  number: string,
  start?: number,
): Promise<TransportationReceipt[]> => request('GET', resource, { query: { ...newestFirst, number, start } });

export const searchTransportationReceipts = (
  { date, dateShipping, status }: ReceiptSearchFilter,
  start?: number,
): Promise<TransportationReceipt[]> =>
  request('GET', resource, {
    query: { ...newestFirst, date, dateShipping, status, start },
  });

export const createTransportationReceipt = (receipt: object): Promise<TransportationReceipt> =>
  request('POST', resource, { body: receipt });

export const updateTransportationReceipt = (id: Id, receipt: object): Promise<TransportationReceipt> =>
  request('PUT', [resource, id], { body: receipt });
