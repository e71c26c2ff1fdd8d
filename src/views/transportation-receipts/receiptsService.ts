import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { City } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Warehouse } from '@/services/warehouses';
import type { Contact } from '@/views/contacts/contactsService';

/** From where to where the goods travel. */
export interface ReceiptRoute {
  districtOrigin?: City;
  addressOrigin?: string;
  districtDestination?: City;
  addressDestination?: string;
}

type Party = Pick<Contact, 'id' | 'name' | 'email'>;

/** Something that travels, as it was chosen or as the source invoice has it. */
export interface TransportedItem {
  id: Id;
  name: string;
  quantity?: number | string | null;
  images?: { url: string }[];
}

/** The series of a receipt, with the number that the receipt has in it. */
export interface ReceiptNumbering extends Partial<NumberTemplate> {
  number?: number | string | null;
}

/** What goods travel with in Peru, as the service answers. */
export interface TransportationReceipt {
  id: Id;
  /** As the list shows it, with the prefix. */
  number?: string;
  date: string;
  dateShipping?: string;
  status: 'draft' | 'open' | 'closed' | 'void';
  /** Whether the tax authority is to get it at all. */
  isElectronicResolution?: boolean;
  numberTemplate: ReceiptNumbering;
  client?: Party;
  origin?: Pick<Warehouse, 'id' | 'name'>;
  destination?: Pick<Warehouse, 'id' | 'name'>;
  transferReason?: string;
  transferModality?: string;
  route?: ReceiptRoute;
  /** In kilograms, as it was typed. */
  weight?: string;
  packages?: number | null;
  transporter?: { contact?: Party; licenseNumber?: string; vehiclePlate?: string };
  items?: TransportedItem[];
  anotation?: string;
  /** There once it was sent to the tax authority, with what that has said. */
  stamp?: { emissionStatus?: string } | null;
  /** The invoice that it was made from. */
  invoice?: { id: Id } | null;
  /** Address of the printable document. */
  pdf?: string;
}

/** What the list can be searched by; what is left out doesn't count. */
export interface ReceiptSearchFilter {
  number?: string;
  startDate?: string;
  endDate?: string;
  status?: string;
}

const resource = 'transportation-receipts';
const newestFirst = { order_direction: 'DESC' };

/** The receipts that were made from the invoice with this number, as it is printed. */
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
  request('GET', [resource, id], { reportedQuery: { fields: 'pdf' } });

export const getTransportationReceiptsByNumber = (
  number: string,
  start?: number,
): Promise<TransportationReceipt[]> => request('GET', resource, { query: { ...newestFirst, number, start } });

export const searchTransportationReceipts = (
  { startDate, endDate, status }: ReceiptSearchFilter,
  start?: number,
): Promise<TransportationReceipt[]> =>
  request('GET', resource, {
    query: { ...newestFirst, date: startDate, dateShipping: endDate, status, start },
  });

export const createTransportationReceipt = (receipt: object): Promise<TransportationReceipt> =>
  request('POST', resource, { body: receipt });

export const updateTransportationReceipt = (id: Id, receipt: object): Promise<TransportationReceipt> =>
  request('PUT', [resource, id], { body: receipt });
