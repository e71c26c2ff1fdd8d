/*
 * Saves invoices, estimates, remissions and bills together with their side effects on stock,
 * number series and each other. Each save builds and checks the record first, then stores it, then
 * advances its series, so a refusal while building leaves everything as it was. Invoices and bills
 * also move stock, and on a change the old lines are undone before the new ones count. Some saves
 * end in an HttpError after the document was stored; the error carries its id, because the
 * document remains.
 */
import type { Id } from '@/core/company';
import type { Account } from '../accounts';
import { bills } from '../demo/bills';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { numberTemplates } from '../demo/numberTemplates';
import { estimates, remissions } from '../demo/quotes';
import { deepMerge, findReferenced, isJsonObject } from '../fields';
import { badRequest, HttpError } from '../httpError';
import { billRecord, type SentBill, type StoredBill } from './billRecord';
import { invoiceRecord, isToBeStamped, type StoredInvoice } from './invoiceRecord';
import { type SalesRecord, salesRecord, type SentSale } from './salesRecord';

/** Invoices, and the estimates and remissions that become invoices: what one does to the others, and to the stock. */

export const quotes = { estimate: estimates, remission: remissions };

export type QuoteKind = keyof typeof quotes;

/** The invoices that were made of an estimate or a remission. */
export const invoicesOf = (account: Account, kind: QuoteKind, id: string): StoredInvoice[] =>
  invoices(account).rows.filter(({ estimate, remissions = [] }) =>
    kind === 'estimate' ? estimate === id : remissions.includes(id),
  );

/**
 * What stateOf reports once an invoice exists. It is worked out on each call and not written to
 * the record, so without its invoice a remission shows its own status again.
 */
const billed = { estimate: 'billed', remission: 'closed' };

export const stateOf = (account: Account, kind: QuoteKind, { id, status }: SalesRecord): string =>
  invoicesOf(account, kind, id).length ? billed[kind] : status;

/** A series goes on after the highest number that was used. */
export function useNumber(
  account: Account,
  { id, number }: Pick<SalesRecord['numberTemplate'], 'id' | 'number'>,
): void {
  const series = numberTemplates(account).find(id);
  // If the next number is 8, using 8 makes it 9 and using 12 makes it 13, while 5 changes nothing.
  // Saving an old document again therefore doesn't set the series back.
  if (!series.autoincrement || Number(number) < Number(series.nextInvoiceNumber)) return;
  series.nextInvoiceNumber = String(Number(number) + 1);
  series.number = series.nextInvoiceNumber;
}

/**
 * Keeps repeated additions from piling up binary errors: 0.3 - 0.1 gives 0.19999999999999998,
 * which becomes 0.2.
 */
const withSixDecimals = (value: number): number => Number(value.toFixed(6));

/** Puts what a document names into its warehouse, or (-1) takes it out. Drafts move nothing. */
function moveStock(
  account: Account,
  { status, warehouse }: StoredInvoice | StoredBill,
  lines: { id: Id; quantity: number }[],
  direction: 1 | -1,
): void {
  // Undoing a draft also does nothing, which is right because it never took anything. Only when it
  // is saved with another status does the stock move.
  if (status === 'draft' || status === 'void') return;
  for (const { id, quantity } of lines) {
    const stock = items(account).rows.find((item) => item.id === id)?.inventory;
    // Skips services, which have no cost, and items that no longer exist.
    if (stock?.unitCost === undefined) continue;
    const left = (before: unknown) => withSixDecimals(Number(before ?? 0) + direction * quantity);
    // The item's total changes whatever the warehouse is; the lines below only keep the split in
    // step with it.
    stock.availableQuantity = left(stock.availableQuantity);
    const place = stock.warehouses?.find((row) => row.id === warehouse?.id);
    if (place) place.availableQuantity = left(place.availableQuantity);
    else if (warehouse) {
      // A warehouse that the item wasn't in yet gets a row, so selling 3 from it leaves -3 there.
      // An item that was never split gets no rows.
      stock.warehouses?.push({ ...warehouse, initialQuantity: 0, availableQuantity: left(0) });
    }
  }
}

function billable(account: Account, sent: SentSale, before?: StoredInvoice): SalesRecord[] {
  // Accepts a single remission or a list of them.
  return [sent.remissions ?? []].flat().map((entry) => {
    const remission = findReferenced(remissions(account).rows, entry) ?? badRequest('Falta la remisión');
    // On a change, the stored invoice itself makes its remissions count as closed, so they have to
    // be exempt or the invoice couldn't be saved again.
    const isOwn = before?.remissions?.includes(remission.id);
    if (!isOwn && stateOf(account, 'remission', remission) !== 'open') {
      badRequest(`La remisión ${remission.numberTemplate.number} ya no se puede facturar`);
    }
    return remission;
  });
}

/** Stores an invoice. What is sent without lines changes the stored one; anything else replaces it. */
export function saveInvoice(account: Account, sent: SentSale, id?: string): StoredInvoice {
  const records = invoices(account);
  const before = id === undefined ? undefined : records.find(id);
  const isChange = before && !sent.items;
  // Asking for the stamp also opens the invoice, so a stored draft leaves that status and its
  // stock moves.
  const whole = isChange
    ? {
        ...deepMerge(before as unknown as SentSale, sent),
        ...(sent.stamp?.generateStamp && { status: 'open' as const }),
      }
    : sent;
  findReferenced(estimates(account).rows, whole.estimate);
  const record = invoiceRecord(account, whole, billable(account, whole, before), before);
  const { numberTemplate } = record;
  // The same number may exist in another series. The invoice being changed is left out, or it
  // would clash with itself; for a new one the id is undefined and every row is compared.
  const isTaken = records.rows.some(
    ({ id, numberTemplate: { fullNumber, ...series } }) =>
      id !== before?.id && series.id === numberTemplate.id && fullNumber === numberTemplate.fullNumber,
  );
  if (isTaken) badRequest(`El número ${numberTemplate.fullNumber} ya está en uso`);

  // Gives back the old lines, which must happen with the record as it was. With 7 left after a
  // sale of 3, a change to 5 first returns to 10 and then leaves 5.
  if (before) moveStock(account, before, before.items, 1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  moveStock(account, stored, stored.items, -1);
  useNumber(account, numberTemplate);
  // Comes last on purpose: the invoice, its stock and its number stay in place although the answer
  // is an error.
  if (!stored.stamp && isToBeStamped(account, stored, whole)) {
    const message = 'La factura quedó guardada, pero no se emitió: el cliente no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}

/** Stores an estimate or a remission. Sent comments that are texts are new ones, whatever they say. */
export function saveQuote(account: Account, kind: QuoteKind, sent: SentSale, id?: string): SalesRecord {
  const records = quotes[kind](account);
  const before = id === undefined ? undefined : records.find(id);
  const series = numberTemplates(account).rows.find((row) => row.isDefault && row.documentType === kind);
  const comments = (sent.comments as unknown[] | undefined)?.map((entry) =>
    isJsonObject(entry) ? entry : { comment: entry },
  );
  // The number comes after the sent fields and so overrides any that was sent: a stored document
  // keeps its own, and a new one takes the default series of its kind.
  const record = {
    ...salesRecord(account, { ...sent, comments, numberTemplate: before?.numberTemplate ?? series }, before),
    documentName:
      kind === 'estimate' ? undefined : sent.documentName === 'serviceOrder' ? 'serviceOrder' : 'remission',
  };
  const stored = before ? records.replace(before.id, record) : records.add(record);
  useNumber(account, stored.numberTemplate);
  // Only a new remission is reported like this, and it is already stored by then. Later changes to
  // it return normally.
  if (!before && kind === 'remission' && !stored.client.identification) {
    const message = 'La remisión quedó guardada, pero el cliente no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}

/** Stores what was bought. Whoever is informal needs an identification for a number of the company's. */
export function saveBill(account: Account, sent: SentBill, id?: string): StoredBill {
  const records = bills(account);
  const before = id === undefined ? undefined : records.find(id);
  // Built before any stock moves, so a refused bill changes nothing.
  const record = billRecord(account, sent, before);
  // The directions are the reverse of an invoice's: a purchase adds to the stock, so undoing it
  // takes out.
  if (before) moveStock(account, before, before.purchases.items, -1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  moveStock(account, stored, stored.purchases.items, 1);
  const { id: series, number, informalProvider } = stored.numberTemplate;
  // Without a series of the company's there is nothing to advance.
  if (series) useNumber(account, { id: series, number });
  if (informalProvider && !number) {
    const message = 'La factura quedó guardada, pero sin NCF: el proveedor no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}
