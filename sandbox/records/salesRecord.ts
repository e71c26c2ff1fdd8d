/*
 * Turns the data sent for a sale into the record to be stored. `salesRecord` drives it: it
 * resolves references against the account's lists, builds the lines with `lineOf`, then derives
 * currency, comments and number, and adds up the total from the finished lines. An earlier record,
 * if given, fills in for deleted list rows, unsent comments and an already assigned number.
 * Storing is left to the caller, and invalid input ends in `badRequest` before a record is
 * returned.
 */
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

/**
 * `id` is a counter kept as text, assigned by `commentsOf` and unique only within its document.
 */
interface Comment {
  id: string;
  comment: string;
}

/**
 * A copy of the template's values at the time of saving, so a later change to the template doesn't
 * renumber the document.
 */
export type DocumentNumber = Pick<
  NumberTemplate,
  'id' | 'prefix' | 'number' | 'documentType' | 'isElectronic'
> & {
  fullNumber: string;
};

/** The fields that estimates, remissions and invoices share. */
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
  numberTemplate: DocumentNumber;
  /** Remissions only. */
  documentName?: string;
}

/** A document as the app sends it: with complete records, or with their ids. */
export type SentSale = Partial<Omit<Invoice, 'comments' | 'numberTemplate'>> & JsonObject;

/** Rounds to the decimals that the company uses for calculation. */
export function rounding({ company }: Account): (value: number) => number {
  // `??` keeps a scale of 0, which means whole numbers; only a missing scale falls back to
  // `decimalPrecision`.
  const decimals = Number(company.calculationScale ?? company.decimalPrecision);
  return (value) => Number(value.toFixed(decimals));
}

/** The line's amount with taxes. The discount and each tax are rounded separately. */
export function amountOf({ price, quantity, discount, tax }: Line, round: (value: number) => number): number {
  // With two decimals, 3 × 3.33 less 10% and a 19% tax: `full` is 9.99, `net` 8.991, the discount
  // 9.99 - 8.99 = 1 and the tax 1.71, which gives 10.70.
  const full = price * quantity;
  const net = full * (1 - discount / 100);
  const taxAmounts = tax.map(({ percentage }) => round((net * Number(percentage)) / 100));
  // `full` goes in unrounded, so the result can have more decimals than the company uses, and
  // callers round it.
  return full - round(round(full) - round(net)) + sum(taxAmounts);
}

export function nonNegativeNumber(value: unknown, name: string): number {
  // `Number` turns null and empty text into 0, which would pass as a real amount. As NaN they fail
  // the comparison below, like other text that isn't a number.
  const number = value === null || value === '' ? NaN : Number(value);
  return number >= 0 ? number : badRequest(`${name} debe ser un número mayor o igual a 0`);
}

export function lineOf(account: Account, sent: StoredLine): Line {
  const country = account.company.applicationVersion;
  const { reference, discount } = sent;
  // The discount arrives as a plain percentage or as an object that holds one. Anything that isn't
  // a number counts as no discount.
  const percentage = Number(isJsonObject(discount) ? discount.discount : discount) || 0;
  const nature = textOf((isJsonObject(discount) ? discount : sent.discountObject)?.nature);
  const hasReferenceType = country === 'costaRica' || country === 'republicaDominicana';
  const line = {
    id: String(idOf(sent)),
    name: textOf(sent.name) || badRequest('Falta el producto o servicio de una línea'),
    description: textOf(sent.description),
    reference: hasReferenceType && isJsonObject(reference) ? omitEmpty(reference) : textOf(reference),
    price: nonNegativeNumber(sent.price, 'El precio'),
    quantity: nonNegativeNumber(sent.quantity, 'La cantidad'),
    discount: percentage,
    discountObject: country === 'costaRica' && percentage ? { discount: percentage, nature } : undefined,
    tax: [sent.tax].flat().flatMap((tax) => findReferenced(taxes(account).rows, tax) ?? []),
    productKey: textOf(sent.productKey),
    importRequest: textOf(sent.importRequest),
    remission: sent.remission,
  };
  // The line's total is rounded here, but `salesRecord` adds up unrounded amounts. Three untaxed
  // lines of 1.004 show 1.00 each, while the document's total is 3.01 rather than 3.00.
  const round = rounding(account);
  return { ...(omitEmpty(line) as Line), total: round(amountOf(line, round)) };
}

/** The record with the sent id. If it no longer exists, the document keeps its own copy. */
export function findOrKeep<T extends { id: Id }>(
  rows: { id: Id }[],
  sent: unknown,
  before?: T | null,
): T | undefined {
  // Ids are compared as text, so 7 matches '7'.
  const hasSentId = ({ id }: { id: Id }) => String(id) === String(idOf(sent));
  // The current row wins over the document's copy, so an edit picks up changed data. The copy only
  // counts if its id is the sent one; otherwise `findReferenced` handles the missing or unknown
  // reference.
  const found = rows.find(hasSentId) ?? (before && hasSentId(before) ? before : findReferenced(rows, sent));
  return found as T | undefined;
}

/** `undefined` for the company's currency. */
export function currencyOf({ company }: Account, sent: unknown): Invoice['currency'] {
  if (!isJsonObject(sent) || !sent.code || sent.code === company.currency?.code) return undefined;
  const { code, symbol, exchangeRate } = sent as unknown as NonNullable<Invoice['currency']>;
  // The negated comparison also refuses a rate that isn't a number, which `<= 0` would let
  // through.
  if (!(Number(exchangeRate) > 0)) badRequest('La tasa de cambio debe ser mayor que 0');
  return { code, symbol, exchangeRate: String(exchangeRate) };
}

/** The app sends either a new comment, which is added, or the stored comments that remain. */
function commentsOf(sent: unknown, before: Comment[] = []): Comment[] {
  if (!Array.isArray(sent)) return before;
  // Objects are matched by id, plain texts by their wording.
  const isSameAs =
    (entry: unknown) =>
    ({ id, comment }: Comment) =>
      isJsonObject(entry) ? String(entry.id) === id : entry === comment;
  const added = sent.filter((entry) => !before.some(isSameAs(entry)));
  // With nothing new, the sent list says what remains, so an empty list removes all comments. With
  // a new one, the stored comments all stay, sent or not.
  if (!added.length) return before.filter((comment) => sent.some((entry) => isSameAs(entry)(comment)));
  // New ids continue after the highest: with 1 and 4 stored, the next is 5. The 0 makes the first
  // id 1, as `Math.max` without arguments is -Infinity.
  const last = Math.max(0, ...before.map(({ id }) => Number(id)));
  const texts = added.map((entry) => textOf(isJsonObject(entry) ? entry.comment : entry)).filter(Boolean);
  return [...before, ...texts.map((comment, index) => ({ id: String(last + index + 1), comment }))];
}

/** Dominican fiscal receipt numbers (NCF) have a fixed length; in Peru, a hyphen follows the prefix. */
export function fullNumber({ company }: Account, prefix: string, number: string): string {
  if (company.applicationVersion === 'peru' && prefix) return `${prefix}-${number}`;
  // The prefix's first letter decides the length: 'B01' and '25' give 'B0100000025'. Elsewhere the
  // length is 0 and `padStart` changes nothing.
  const digits = company.applicationVersion === 'republicaDominicana' && { B: 8, E: 10 }[prefix.slice(0, 1)];
  return prefix + number.padStart(digits || 0, '0');
}

/** The number template's next number, or the sent one if the user enters the numbers. */
export function documentNumberOf(account: Account, sent: unknown, before?: DocumentNumber): DocumentNumber {
  const { rows } = numberTemplates(account);
  const template =
    findReferenced(rows, sent) ?? findReferenced(rows, before?.id) ?? badRequest('Falta la numeración');
  const { id, documentType, isElectronic, autoincrement } = template;
  // An edit keeps its number as long as the template stays the same; otherwise each save would use
  // up another one.
  if (autoincrement && before?.id === id) return before;
  const source = autoincrement ? template : (sent as Partial<DocumentNumber>);
  const number = String(nonNegativeNumber(source.number, 'El número'));
  const prefix = textOf(source.prefix);
  return { id, prefix, number, fullNumber: fullNumber(account, prefix, number), documentType, isElectronic };
}

export function dayOf(sent: unknown): string {
  const day = textOf(sent);
  // Formatting the parsed date again exposes days that roll over: '2025-02-30' becomes 2025-03-02
  // and no longer matches. Other notations, such as '2025-2-3', fail too.
  if (dayjs(day).format('YYYY-MM-DD') !== day) badRequest('La fecha no es válida');
  // This year and the whole of last year are open: during 2026, 2025-01-01 passes and 2024-12-31
  // doesn't.
  if (dayjs(day).year() < dayjs().year() - 1) badRequest('El periodo contable está cerrado', 101099);
  return day;
}

export function salesRecord(
  account: Account,
  sent: SentSale,
  before: Partial<SalesRecord> = {},
): Omit<SalesRecord, 'id'> {
  if (!sent.items?.length) badRequest('El documento debe tener al menos un producto o servicio');
  const client = findOrKeep(contacts(account).rows, sent.client, before.client);
  const round = rounding(account);
  const items = sent.items!.map((line) => lineOf(account, line));
  const record = {
    date: dayOf(sent.date),
    dueDate: textOf(sent.dueDate),
    client: client ?? badRequest('El cliente es obligatorio'),
    seller: findOrKeep(sellers(account).rows, sent.seller, before.seller),
    warehouse: findOrKeep(warehouses(account).rows, sent.warehouse, before.warehouse),
    // An empty price list removes the stored one, a missing one changes nothing.
    priceList: findOrKeep(priceLists(account).rows, sent.priceList ?? before.priceList, before.priceList),
    currency: currencyOf(account, sent.currency),
    items,
    anotation: textOf(sent.anotation),
    observations: textOf(sent.observations),
    comments: commentsOf(sent.comments, before.comments),
    numberTemplate: documentNumberOf(account, sent.numberTemplate, before.numberTemplate),
  };
  // Both fields are set after `omitEmpty`, so a total of 0 stays in the record. An edit sets the
  // status to `open` again.
  return {
    ...(omitEmpty(record) as typeof record),
    status: 'open',
    total: round(sum(items.map((line) => amountOf(line, round)))),
  };
}
