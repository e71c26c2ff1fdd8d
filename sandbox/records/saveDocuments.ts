/*
 * Saves invoices, estimates, remissions and bills, and keeps number templates and stock in step
 * with them. Each save finds the earlier record, builds the new one, stores it and then advances
 * the number template. Invoices and bills also move stock: the earlier version's effect is undone
 * before the new one is applied, with opposite signs for sales and purchases. The errors about a
 * missing identification come after storing, so the caller gets a 400 although the record exists.
 */
import type { Id } from '@/core/company';
import type { Account } from '../accounts';
import { estimates, remissions } from '../demo/billable';
import { bills } from '../demo/bills';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { numberTemplates } from '../demo/numberTemplates';
import { deepMerge, findReferenced, isJsonObject } from '../fields';
import { badRequest, HttpError } from '../httpError';
import { billRecord, type SentBill, type StoredBill } from './billRecord';
import { invoiceRecord, isToBeStamped, type StoredInvoice } from './invoiceRecord';
import { type SalesRecord, salesRecord, type SentSale } from './salesRecord';

/** Saving a document, with its effects on other documents, number templates and stock. */

export const billableDocuments = { estimate: estimates, remission: remissions };

export type BillableKind = keyof typeof billableDocuments;

/** The invoices that bill an estimate or a remission. */
export const invoicesOf = (account: Account, kind: BillableKind, id: string): StoredInvoice[] =>
  invoices(account).rows.filter(({ estimate, remissions = [] }) =>
    kind === 'estimate' ? estimate === id : remissions.includes(id),
  );

/**
 * Needs an entry for each `BillableKind`, because `statusOf` looks the word up by kind.
 */
const billedStatus = { estimate: 'billed', remission: 'closed' };

/**
 * The billed status is worked out on each call and not stored. If an invoice no longer refers to
 * the document, its own status shows again without an update.
 */
export const statusOf = (account: Account, kind: BillableKind, { id, status }: SalesRecord): string =>
  invoicesOf(account, kind, id).length ? billedStatus[kind] : status;

/** A number template continues after the highest number that was used. */
export function updateNextNumber(
  account: Account,
  { id, number }: Pick<SalesRecord['numberTemplate'], 'id' | 'number'>,
): void {
  const template = numberTemplates(account).find(id);
  // The numbers are texts and must be compared as numbers, since '9' sorts after '10'. If 12 is
  // next, saving 12 leads to 13 and saving 15 to 16, while saving 9 again changes nothing.
  if (!template.autoincrement || Number(number) < Number(template.nextInvoiceNumber)) return;
  template.nextInvoiceNumber = String(Number(number) + 1);
  // `documentNumberOf` reads `number`, so it must move together with `nextInvoiceNumber`, or the
  // next document would get a used number.
  template.number = template.nextInvoiceNumber;
}

/**
 * Removes float noise, which would otherwise build up over many movements: 0.1 + 0.2 becomes 0.3.
 */
const withSixDecimals = (value: number): number => Number(value.toFixed(6));

/** Adds a document's lines to the stock of its warehouse, or subtracts them (-1). Ignores drafts and void documents. */
function moveStock(
  account: Account,
  { status, warehouse }: StoredInvoice | StoredBill,
  lines: { id: Id; quantity: number }[],
  direction: 1 | -1,
): void {
  if (status === 'draft' || status === 'void') return;
  for (const { id, quantity } of lines) {
    const stock = items(account).rows.find((item) => item.id === id)?.inventory;
    // Only items with a unit cost have their stock counted. Lines with other items, or with one
    // that is no longer listed, are skipped.
    if (stock?.unitCost === undefined) continue;
    const changed = (before: unknown) => withSixDecimals(Number(before ?? 0) + direction * quantity);
    stock.availableQuantity = changed(stock.availableQuantity);
    const stockInWarehouse = stock.warehouses?.find((row) => row.id === warehouse?.id);
    if (stockInWarehouse) stockInWarehouse.availableQuantity = changed(stockInWarehouse.availableQuantity);
    else if (warehouse) {
      // The first movement in a warehouse creates its row, starting from 0, so a sale of 3 leaves
      // -3 there. Without a warehouse, only the item's overall quantity changes.
      stock.warehouses?.push({ ...warehouse, initialQuantity: 0, availableQuantity: changed(0) });
    }
  }
}

function remissionsToBill(account: Account, sent: SentSale, before?: StoredInvoice): SalesRecord[] {
  return [sent.remissions ?? []].flat().map((entry) => {
    const remission = findReferenced(remissions(account).rows, entry) ?? badRequest('Falta la remisión');
    // This invoice's own remissions already count as closed through `statusOf`. Without the
    // exception, editing the invoice would be refused because of them.
    const isOnThisInvoice = before?.remissions?.includes(remission.id);
    if (!isOnThisInvoice && statusOf(account, 'remission', remission) !== 'open') {
      badRequest(`La remisión ${remission.numberTemplate.number} ya no se puede facturar`);
    }
    return remission;
  });
}

/** Stores an invoice. If no lines are sent, the sent fields are merged into the stored invoice. */
export function saveInvoice(account: Account, sent: SentSale, id?: string): StoredInvoice {
  const records = invoices(account);
  const before = id === undefined ? undefined : records.find(id);
  // Sent lines mean a complete document, even in an edit. Without them the stored invoice supplies
  // the rest, and a request to stamp turns the merged status into `open`, whatever it was before.
  const isPartial = before && !sent.items;
  const complete = isPartial
    ? {
        ...deepMerge(before as unknown as SentSale, sent),
        ...(sent.stamp?.generateStamp && { status: 'open' as const }),
      }
    : sent;
  // Throws if the estimate doesn't exist.
  findReferenced(estimates(account).rows, complete.estimate);
  // All refusals up to the number check happen before stock or the stored invoice is touched.
  const record = invoiceRecord(account, complete, remissionsToBill(account, complete, before), before);
  const { numberTemplate } = record;
  // The invoice itself is left out of the comparison, so an edit can keep its number. The same
  // full number under another template is no conflict.
  const isTaken = records.rows.some(
    ({ id, numberTemplate: other }) =>
      id !== before?.id && other.id === numberTemplate.id && other.fullNumber === numberTemplate.fullNumber,
  );
  if (isTaken) badRequest(`El número ${numberTemplate.fullNumber} ya está en uso`);

  // Undoes the earlier lines in their earlier warehouse, which also covers a change of warehouse.
  // If 10 are in stock and a line goes from 5 to 3, the stock goes to 15 and then to 12.
  if (before) moveStock(account, before, before.items, 1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  moveStock(account, stored, stored.items, -1);
  updateNextNumber(account, numberTemplate);
  // The invoice, its stock and its number are already in place here. The error carries the id so
  // that the caller can still find the invoice.
  if (!stored.stamp && isToBeStamped(account, stored, complete)) {
    const message = 'La factura quedó guardada, pero no se emitió: el cliente no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}

/** Stores an estimate or a remission. Comments that are sent as texts are always new ones. */
export function saveBillable(account: Account, kind: BillableKind, sent: SentSale, id?: string): SalesRecord {
  const records = billableDocuments[kind](account);
  const before = id === undefined ? undefined : records.find(id);
  // Only a new document takes the default template; an edit keeps the stored one. A sent
  // `numberTemplate` is overridden in both cases.
  const defaultTemplate = numberTemplates(account).rows.find(
    (row) => row.isDefault && row.documentType === kind,
  );
  // An object without an id matches no stored comment in `commentsOf`, so repeating an earlier
  // text adds it again. If no comments are sent, this stays undefined and the stored ones remain.
  const comments = (sent.comments as unknown[] | undefined)?.map((entry) =>
    isJsonObject(entry) ? entry : { comment: entry },
  );
  const record = {
    ...salesRecord(
      account,
      { ...sent, comments, numberTemplate: before?.numberTemplate ?? defaultTemplate },
      before,
    ),
    documentName:
      kind === 'estimate' ? undefined : sent.documentName === 'serviceOrder' ? 'serviceOrder' : 'remission',
  };
  const stored = before ? records.replace(before.id, record) : records.add(record);
  updateNextNumber(account, stored.numberTemplate);
  // Only creating a remission gives this error; editing it later doesn't.
  if (!before && kind === 'remission' && !stored.client.identification) {
    // The service calls remissions and bills `invoice`, too.
    const message = 'La remisión quedó guardada, pero el cliente no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}

/** Stores a bill. If it is from an informal provider without identification, it gets no number. */
export function saveBill(account: Account, sent: SentBill, id?: string): StoredBill {
  const records = bills(account);
  const before = id === undefined ? undefined : records.find(id);
  const record = billRecord(account, sent, before);
  // The signs are the reverse of an invoice's: a purchase adds stock, so undoing it subtracts.
  if (before) moveStock(account, before, before.purchases.items, -1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  moveStock(account, stored, stored.purchases.items, 1);
  const { id: templateId, number, informalProvider } = stored.numberTemplate;
  // A bill without a template id has no counter to advance.
  if (templateId) updateNextNumber(account, { id: templateId, number });
  if (informalProvider && !number) {
    const message = 'La factura quedó guardada, pero sin NCF: el proveedor no tiene identificación';
    throw new HttpError(400, undefined, undefined, { invoice: { id: stored.id }, error: { message } });
  }
  return stored;
}
