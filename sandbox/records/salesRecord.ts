import dayjs from 'dayjs';
import type { Id } from '@/core/company';
import type { StoredLine } from '@/documents/stored';
import type { Contact } from '@/views/contacts/contactsService';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { Account } from '../accounts';
import { contacts } from '../demo/contacts';
import { priceLists, warehouses } from '../demo/lists';
import { type NumberTemplate, numberTemplates } from '../demo/numberTemplates';
import { sellers } from '../demo/sellers';
import { taxes } from '../demo/taxes';
import { findReferenced, idOf, isJsonObject, type JsonObject, omitEmpty, sum, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { Row } from '../store';

export interface Line extends StoredLine {
  price: number;
  quantity: number;
  discount: number;
  tax: { id: Id; name: string; percentage: string }[];
}

interface Comment {
  id: string;
  comment: string;
}

export type Numbering = Pick<NumberTemplate, 'id' | 'prefix' | 'number' | 'documentType' | 'isElectronic'> & {
  fullNumber: string;
};

/** What estimates, remissions and invoices have in common. */
export interface SalesRecord extends Row, Pick<Invoice, 'seller' | 'warehouse' | 'priceList' | 'currency'> {
  date: string;
  dueDate?: string;
  status: string;
  client: Contact;
  items: Line[];
  total: number;
  anotation?: string;
  observations?: string;
  comments: Comment[];
  numberTemplate: Numbering;
  /** Remissions only. */
  documentName?: string;
}

/** A document as screens send it: with whole records, or with their ids. */
export type SentSale = Partial<Omit<Invoice, 'comments' | 'numberTemplate'>> & JsonObject;

/** With the decimals that the company calculates with. */
export function rounding({ company }: Account): (value: number) => number {
  const decimals = Number(company.calculationScale ?? company.decimalPrecision);
  return (value) => Number(value.toFixed(decimals));
}

/** What a line costs: its discount and each of its taxes are rounded by themselves. */
export function amountOf({ price, quantity, discount, tax }: Line, round: (value: number) => number): number {
  const full = price * quantity;
  const net = full * (1 - discount / 100);
  const taxAmounts = tax.map(({ percentage }) => round((net * Number(percentage)) / 100));
  return full - round(round(full) - round(net)) + sum(taxAmounts);
}

export function numberOf(value: unknown, name: string): number {
  const number = value === null || value === '' ? NaN : Number(value);
  return number >= 0 ? number : badRequest(`${name} debe ser un número mayor o igual a 0`);
}

export function lineOf(account: Account, sent: StoredLine): Line {
  const country = account.company.applicationVersion;
  const { reference, discount } = sent;
  const percentage = Number(isJsonObject(discount) ? discount.discount : discount) || 0;
  const nature = textOf((isJsonObject(discount) ? discount : sent.discountObject)?.nature);
  const isOfKind = country === 'costaRica' || country === 'republicaDominicana';
  const line = {
    id: String(idOf(sent)),
    name: textOf(sent.name) || badRequest('Falta el producto o servicio de una línea'),
    description: textOf(sent.description),
    reference: isOfKind && isJsonObject(reference) ? omitEmpty(reference) : textOf(reference),
    price: numberOf(sent.price, 'El precio'),
    quantity: numberOf(sent.quantity, 'La cantidad'),
    discount: percentage,
    discountObject: country === 'costaRica' && percentage ? { discount: percentage, nature } : undefined,
    tax: [sent.tax].flat().flatMap((tax) => findReferenced(taxes(account).rows, tax) ?? []),
    productKey: textOf(sent.productKey),
    importRequest: textOf(sent.importRequest),
    remission: sent.remission,
  };
  const round = rounding(account);
  return { ...(omitEmpty(line) as Line), total: round(amountOf(line, round)) };
}

/** The record that is meant; one that the company no longer has stays on the documents that chose it. */
export function chosen<T extends { id: Id }>(
  rows: { id: Id }[],
  sent: unknown,
  before?: T | null,
): T | undefined {
  const isMeant = ({ id }: { id: Id }) => String(id) === String(idOf(sent));
  const found = rows.find(isMeant) ?? (before && isMeant(before) ? before : findReferenced(rows, sent));
  return found as T | undefined;
}

/** None for the company's own. */
export function currencyOf({ company }: Account, sent: unknown): Invoice['currency'] {
  if (!isJsonObject(sent) || !sent.code || sent.code === company.currency?.code) return undefined;
  const { code, symbol, exchangeRate } = sent as unknown as NonNullable<Invoice['currency']>;
  if (!(Number(exchangeRate) > 0)) badRequest('La tasa de cambio debe ser mayor que 0');
  return { code, symbol, exchangeRate: String(exchangeRate) };
}

/** Those that are sent again say which ones stay; a new one joins them all. */
function commentsOf(sent: unknown, before: Comment[] = []): Comment[] {
  if (!Array.isArray(sent)) return before;
  const isStored =
    (entry: unknown) =>
    ({ id, comment }: Comment) =>
      isJsonObject(entry) ? String(entry.id) === id : entry === comment;
  const added = sent.filter((entry) => !before.some(isStored(entry)));
  if (!added.length) return before.filter((comment) => sent.some((entry) => isStored(entry)(comment)));
  const last = Math.max(0, ...before.map(({ id }) => Number(id)));
  const texts = added.map((entry) => textOf(isJsonObject(entry) ? entry.comment : entry)).filter(Boolean);
  return [...before, ...texts.map((comment, index) => ({ id: String(last + index + 1), comment }))];
}

/** Dominican tax numbers have a fixed length; in Peru a hyphen stands after the prefix. */
export function fullNumber({ company }: Account, prefix: string, number: string): string {
  if (company.applicationVersion === 'peru' && prefix) return `${prefix}-${number}`;
  const digits = company.applicationVersion === 'republicaDominicana' && { B: 8, E: 10 }[prefix.slice(0, 1)];
  return prefix + number.padStart(digits || 0, '0');
}

/** The number that a document gets in its series: the next one, unless people number by hand. */
export function numberingOf(account: Account, sent: unknown, before?: Numbering): Numbering {
  const { rows } = numberTemplates(account);
  const series =
    findReferenced(rows, sent) ?? findReferenced(rows, before?.id) ?? badRequest('Falta la numeración');
  const { id, documentType, isElectronic, autoincrement } = series;
  if (autoincrement && before?.id === id) return before;
  const given = autoincrement ? series : (sent as Partial<Numbering>);
  const number = String(numberOf(given.number, 'El número'));
  const prefix = textOf(given.prefix);
  return { id, prefix, number, fullNumber: fullNumber(account, prefix, number), documentType, isElectronic };
}

export function dayOf(sent: unknown): string {
  const day = textOf(sent);
  if (dayjs(day).format('YYYY-MM-DD') !== day) badRequest('La fecha no es válida');
  if (dayjs(day).year() < dayjs().year() - 1) badRequest('El periodo contable está cerrado', 101099);
  return day;
}

/** What the service makes of any sales document that was sent. */
export function salesRecord(
  account: Account,
  sent: SentSale,
  before: Partial<SalesRecord> = {},
): Omit<SalesRecord, 'id'> {
  if (!sent.items?.length) badRequest('El documento debe tener al menos un producto o servicio');
  const client = chosen(contacts(account).rows, sent.client, before.client);
  const round = rounding(account);
  const items = sent.items!.map((line) => lineOf(account, line));
  const record = {
    date: dayOf(sent.date),
    dueDate: textOf(sent.dueDate),
    client: client ?? badRequest('El cliente es obligatorio'),
    seller: chosen(sellers(account).rows, sent.seller, before.seller),
    warehouse: chosen(warehouses(account).rows, sent.warehouse, before.warehouse),
    // Only an empty one takes it off.
    priceList: chosen(priceLists(account).rows, sent.priceList ?? before.priceList, before.priceList),
    currency: currencyOf(account, sent.currency),
    items,
    anotation: textOf(sent.anotation),
    observations: textOf(sent.observations),
    comments: commentsOf(sent.comments, before.comments),
    numberTemplate: numberingOf(account, sent.numberTemplate, before.numberTemplate),
  };
  return {
    ...(omitEmpty(record) as typeof record),
    status: 'open',
    total: round(sum(items.map((line) => amountOf(line, round)))),
  };
}
