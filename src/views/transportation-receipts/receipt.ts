import dayjs from 'dayjs';
import type { CompanyDetails } from '@/core/company';
import { type Choice, isSameRecord } from '@/forms/fields';
import type { City } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Warehouse } from '@/services/warehouses';
import type { Contact } from '@/views/contacts/contactsService';
import type { Invoice } from '@/views/invoices/invoicesService';
import type {
  ReceiptNumbering,
  ReceiptRoute,
  TransportationReceipt,
  TransportedItem,
} from './receiptsService';

type Party = Pick<Contact, 'id' | 'name' | 'email'>;
type Place = Pick<Warehouse, 'id' | 'name'>;

/** Something that travels. The same item may do so twice. */
export interface ReceiptItem {
  /** Tells lines apart, and stays the same through every edit. */
  key: number;
  /** As it was chosen or read. */
  item: TransportedItem;
  quantity: number | null;
}

type Read = Omit<
  TransportationReceipt,
  'client' | 'origin' | 'destination' | 'transporter' | 'route' | 'items' | 'invoice' | 'numberTemplate'
>;

/** A receipt as its form holds it: contacts and warehouses whole, and all else that was read. */
export interface ReceiptDraft extends Partial<Read> {
  date: string;
  clientTemp?: Party;
  originTemp?: Place;
  destinationTemp?: Place;
  route: ReceiptRoute;
  transporter: { transporterTemp?: Party; licenseNumber?: string; vehiclePlate?: string };
  items: readonly ReceiptItem[];
  numberTemplate?: ReceiptNumbering;
  /** What it is made from. */
  invoice?: Invoice['id'];
}

/** What the fields offer, made once: a country has thousands of districts. */
export interface ReceiptLists {
  warehouses: Choice[];
  districts: Choice[];
}

/** One page in four modes. */
export type ReceiptMode = 'new' | 'detail' | 'edit';

export interface ReceiptContext {
  record: ReceiptDraft;
  stored?: TransportationReceipt;
  lists: ReceiptLists;
  company: CompanyDetails | null;
  /** The invoice that a stored receipt was made from, once it has come. */
  source?: Invoice | 'loading';
}

/** What a save is for. */
export type Intent = 'draft' | 'save' | 'stamp';

let newestKey = 0;

/** Quantities may come as texts; what isn't a number has to be typed again. */
export const toReceiptItem = (item: TransportedItem, quantity = item.quantity): ReceiptItem => ({
  key: ++newestKey,
  item,
  quantity: Number(quantity) || null,
});

/** The series of a new receipt. Nobody chooses another one. */
export function numberingFor(
  templates: readonly NumberTemplate[],
  electronic?: boolean,
): NumberTemplate | undefined {
  const matching = templates.filter(
    ({ documentType, status }) => documentType === 'transportationReceipt' && status === 'active',
  );
  return (electronic && matching.find(({ isElectronic }) => isElectronic)) || matching[0];
}

export const newDraft = (): ReceiptDraft => ({
  date: dayjs().format('YYYY-MM-DD'),
  route: {},
  transporter: {},
  items: [],
});

/** What a new receipt takes over of the invoice that it is made from. */
export const fromInvoice = ({ id, client, warehouse, items = [] }: Invoice): Partial<ReceiptDraft> => ({
  invoice: id,
  clientTemp: client ?? undefined,
  originTemp: warehouse ?? undefined,
  items: items.map((line) => toReceiptItem(line)),
});

interface StoredLists {
  warehouses: readonly Warehouse[];
  cities: readonly City[];
}

/** The row that is meant, with all that the list knows of it; as it was read where the list lacks it. */
const rowOf = <Row extends { id: unknown }>(rows: readonly Row[], read?: Row): Row | undefined =>
  rows.find((row) => isSameRecord(row, read)) ?? read;

/** A loaded receipt as the form holds it. */
export function draftOf(stored: TransportationReceipt, { warehouses, cities }: StoredLists): ReceiptDraft {
  const { client, origin, destination, route = {}, transporter, items = [], invoice, ...read } = stored;
  const { contact, ...driving } = transporter ?? {};
  return {
    ...read,
    clientTemp: client,
    originTemp: rowOf<Place>(warehouses, origin),
    destinationTemp: rowOf<Place>(warehouses, destination),
    route: {
      ...route,
      districtOrigin: rowOf(cities, route.districtOrigin),
      districtDestination: rowOf(cities, route.districtDestination),
    },
    transporter: { ...driving, transporterTemp: contact },
    items: items.map((item) => toReceiptItem(item)),
    invoice: invoice?.id,
  };
}

export const isBetweenWarehouses = ({ transferReason }: ReceiptDraft): boolean =>
  transferReason === 'WAREHOUSE_TRANSFER';

/** With the parts of the country that it belongs to. */
export const districtName = (city?: City): string | undefined => city?.caption ?? city?.value;

export function bodyOf({ record, source }: Pick<ReceiptContext, 'record' | 'source'>, intent: Intent) {
  const { clientTemp, originTemp, transporter, items } = record;
  const destinationTemp = isBetweenWarehouses(record) ? record.destinationTemp : undefined;
  return {
    ...record,
    client: clientTemp && { id: clientTemp.id },
    origin: originTemp?.id,
    destination: destinationTemp?.id,
    destinationTemp,
    transporter: { ...transporter, id: transporter.transporterTemp?.id },
    items: items.map(({ item, quantity }) => ({ ...item, quantity })),
    status: intent === 'draft' ? 'draft' : 'open',
    stamp: intent === 'stamp' ? { generateStamp: true } : undefined,
    invoiceTemp: source === 'loading' ? undefined : source,
  };
}

export type ReceiptBody = ReturnType<typeof bodyOf>;

type ReceiptAction = 'edit' | 'stamp' | 'download';

/** What can be done with a stored receipt, in the order in which it is offered. */
export const actionsOf = ({ stamp, pdf }: Pick<ReceiptDraft, 'stamp' | 'pdf'>): ReceiptAction[] => [
  ...(stamp ? [] : (['edit', 'stamp'] as const)),
  ...(pdf ? (['download'] as const) : []),
];
