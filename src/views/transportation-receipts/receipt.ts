import dayjs from 'dayjs';
import type { CompanyDetails } from '@/core/company';
import { type Choice, isSameRecord } from '@/forms/fields';
import type { City } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Warehouse } from '@/services/warehouses';
import type { Contact } from '@/views/contacts/contactsService';
import type { Invoice } from '@/views/invoices/invoicesService';
import type {
  ReceiptNumberTemplate,
  ReceiptRoute,
  TransportationReceipt,
  TransportedItem,
} from './receiptsService';

type Party = Pick<Contact, 'id' | 'name' | 'email'>;
type Place = Pick<Warehouse, 'id' | 'name'>;

export interface ReceiptItem {
  /** Identifies the row, because a receipt can contain the same item twice. */
  key: number;
  item: TransportedItem;
  quantity: number | null;
}

type StoredFields = Omit<
  TransportationReceipt,
  'client' | 'origin' | 'destination' | 'transporter' | 'route' | 'items' | 'invoice' | 'numberTemplate'
>;

/** The form's data. `…Temp` fields hold records, for which `bodyOf` adds the ids. */
export interface ReceiptDraft extends Partial<StoredFields> {
  date: string;
  clientTemp?: Party;
  originTemp?: Place;
  destinationTemp?: Place;
  route: ReceiptRoute;
  transporter: { transporterTemp?: Party; licenseNumber?: string; vehiclePlate?: string };
  items: readonly ReceiptItem[];
  numberTemplate?: ReceiptNumberTemplate;
  /** The id of the invoice that the receipt is made from. */
  invoice?: Invoice['id'];
}

/** These options are created only once, because a country has thousands of districts. */
export interface ReceiptLists {
  warehouses: Choice[];
  districts: Choice[];
}

/** One page in three modes. */
export type ReceiptMode = 'new' | 'detail' | 'edit';

export interface ReceiptContext {
  record: ReceiptDraft;
  stored?: TransportationReceipt;
  lists: ReceiptLists;
  company: CompanyDetails | null;
  /** Loaded only for the detail page, which also sends it when the user stamps the receipt. */
  sourceInvoice?: Invoice | 'loading';
}

/** "stamp" also sends the receipt to the tax authority. */
export type SaveMode = 'draft' | 'save' | 'stamp';

let lastKey = 0;

/** The quantity may be a text. If it isn't a number, the user must type it. */
export const toReceiptItem = (item: TransportedItem, quantity = item.quantity): ReceiptItem => ({
  key: ++lastKey,
  item,
  quantity: Number(quantity) || null,
});

/** The number template of a new receipt. The user can't choose another one. */
export function numberTemplateFor(
  templates: readonly NumberTemplate[],
  hasElectronicInvoicing?: boolean,
): NumberTemplate | undefined {
  const matching = templates.filter(
    ({ documentType, status }) => documentType === 'transportationReceipt' && status === 'active',
  );
  return (hasElectronicInvoicing && matching.find(({ isElectronic }) => isElectronic)) || matching[0];
}

export const newDraft = (): ReceiptDraft => ({
  date: dayjs().format('YYYY-MM-DD'),
  route: {},
  transporter: {},
  items: [],
});

/** The values that a new receipt copies from its invoice. */
export const fromInvoice = ({ id, client, warehouse, items = [] }: Invoice): Partial<ReceiptDraft> => ({
  invoice: id,
  clientTemp: client ?? undefined,
  originTemp: warehouse ?? undefined,
  items: items.map((line) => toReceiptItem(line)),
});

interface LoadedRecords {
  warehouses: readonly Warehouse[];
  cities: readonly City[];
}

/** The record from the list, which has more fields, or the receipt's copy if the list lacks it. */
const findOrKeep = <Row extends { id: unknown }>(rows: readonly Row[], copy?: Row): Row | undefined =>
  rows.find((row) => isSameRecord(row, copy)) ?? copy;

export function draftOf(stored: TransportationReceipt, { warehouses, cities }: LoadedRecords): ReceiptDraft {
  const { client, origin, destination, route = {}, transporter, items = [], invoice, ...fields } = stored;
  const { contact, ...vehicle } = transporter ?? {};
  return {
    ...fields,
    clientTemp: client,
    originTemp: findOrKeep<Place>(warehouses, origin),
    destinationTemp: findOrKeep<Place>(warehouses, destination),
    route: {
      ...route,
      districtOrigin: findOrKeep(cities, route.districtOrigin),
      districtDestination: findOrKeep(cities, route.districtDestination),
    },
    transporter: { ...vehicle, transporterTemp: contact },
    items: items.map((item) => toReceiptItem(item)),
    invoice: invoice?.id,
  };
}

export const isBetweenWarehouses = ({ transferReason }: ReceiptDraft): boolean =>
  transferReason === 'WAREHOUSE_TRANSFER';

/** Includes the province and department, if they are known. */
export const districtName = (city?: City): string | undefined => city?.caption ?? city?.value;

export function bodyOf(
  { record, sourceInvoice }: Pick<ReceiptContext, 'record' | 'sourceInvoice'>,
  saveMode: SaveMode,
) {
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
    status: saveMode === 'draft' ? 'draft' : 'open',
    stamp: saveMode === 'stamp' ? { generateStamp: true } : undefined,
    invoiceTemp: sourceInvoice === 'loading' ? undefined : sourceInvoice,
  };
}

export type ReceiptBody = ReturnType<typeof bodyOf>;

type ReceiptAction = 'edit' | 'stamp' | 'download';

/** In the order of the menu. */
export const actionsOf = ({ stamp, pdf }: Pick<ReceiptDraft, 'stamp' | 'pdf'>): ReceiptAction[] => [
  ...(stamp ? [] : (['edit', 'stamp'] as const)),
  ...(pdf ? (['download'] as const) : []),
];
