/*
 * Builds the record of a transportation receipt from what the form sends. receiptRecord checks the
 * items and the number series, then replaces references to contacts and warehouses with the
 * account's records, and reduces each item to a name and a quantity through toReceiptItem. The
 * recipient is required, whereas an origin, destination, carrier or invoice that isn't found is
 * simply left empty. Nothing is stored here, and a failed check ends the call before there is a
 * record.
 */
import type { Id } from '@/core/company';
import type { Contact } from '@/views/contacts/contactsService';
import type { TransportationReceipt, TransportedItem } from '@/views/transportation-receipts/receiptsService';
import type { Account } from '../accounts';
import { contacts } from '../demo/contacts';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { warehouses } from '../demo/lists';
import { findReferenced, idOf, isJsonObject, type JsonObject, omitFormFields, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { Row } from '../store';
import { dayOf, type DocumentNumber, documentNumberOf } from './salesRecord';

/**
 * These fields are copied without a check of their values, apart from route and anotation, which
 * go through a helper first.
 */
type FieldsStoredAsSent = Pick<
  TransportationReceipt,
  'transferReason' | 'transferModality' | 'route' | 'weight' | 'packages' | 'anotation'
>;

export interface StoredReceipt extends Row, FieldsStoredAsSent {
  date: string;
  dateShipping: string;
  status: TransportationReceipt['status'];
  numberTemplate: DocumentNumber;
  client: Contact;
  origin?: { id: Id; name: string };
  destination?: { id: Id; name: string };
  transporter: { contact?: Contact; licenseNumber: string; vehiclePlate: string };
  items: { name: string; quantity: number }[];
  /** Only for receipts that were sent to the tax authority. */
  stamp?: { emissionStatus: string };
  invoice?: string;
}

/** Prefers the sent name, because the item may have been deleted since. */
function toReceiptItem(
  account: Account,
  { id, name, quantity }: TransportedItem,
): StoredReceipt['items'][number] {
  // Written as a negation so that a missing quantity or one that isn't a number, both NaN, is
  // refused as well.
  if (!(Number(quantity) > 0)) badRequest('La cantidad debe ser mayor que 0');
  // An empty name falls through to the item's current one. If the item isn't found either, the
  // next line refuses the entry.
  const itemName = textOf(name) || findReferenced(items(account).rows, id)?.name;
  return { name: itemName ?? badRequest('Falta un producto'), quantity: Number(quantity) };
}

/** The transportation receipt as the service stores it. */
export function receiptRecord(
  account: Account,
  sent: JsonObject,
  before?: StoredReceipt,
): Omit<StoredReceipt, 'id'> {
  const sentItems = Array.isArray(sent.items) ? (sent.items as TransportedItem[]) : [];
  if (!sentItems.length) badRequest('La guía debe tener al menos un producto');
  // Anything but an object becomes an empty one, so the reads below give undefined and don't
  // throw.
  const transporter = isJsonObject(sent.transporter) ? sent.transporter : {};
  // The cast satisfies the compiler only; at run time these values can be of any type.
  const { transferReason, transferModality, route, weight, packages } = sent as FieldsStoredAsSent;
  const invoice = findReferenced(invoices(account).rows, sent.invoice);
  const numberTemplate = documentNumberOf(account, sent.numberTemplate, before?.numberTemplate);
  // Each number series belongs to one type of document, so a receipt can't use up a number of an
  // invoice series.
  if (numberTemplate.documentType !== 'transportationReceipt')
    badRequest('La numeración es de otro documento');
  // `before` serves only for the number. All other fields come from what was sent, so a change has
  // to send the whole receipt. Any status other than draft is stored as open.
  return {
    transferReason,
    transferModality,
    weight,
    packages,
    route: omitFormFields(route),
    date: dayOf(sent.date),
    dateShipping: textOf(sent.dateShipping),
    status: sent.status === 'draft' ? 'draft' : 'open',
    numberTemplate,
    client:
      findReferenced(contacts(account).rows, sent.client) ?? badRequest('El destinatario es obligatorio'),
    origin: findReferenced(warehouses(account).rows, sent.origin),
    destination: findReferenced(warehouses(account).rows, sent.destination),
    transporter: {
      contact: findReferenced(contacts(account).rows, transporter.id ?? idOf(transporter.contact)),
      licenseNumber: textOf(transporter.licenseNumber),
      vehiclePlate: textOf(transporter.vehiclePlate),
    },
    items: sentItems.map((entry) => toReceiptItem(account, entry)),
    anotation: textOf(sent.anotation),
    invoice: invoice?.id,
  };
}
