/*
 * Rebuilds invoices and bills from the payments made for them, and refuses payments that exceed
 * what is open. Sent data first becomes allocations, which checkOpenBalance compares with the
 * document as the other payments leave it; updatePayableDocuments then brings the stored rows up
 * to date once the payments have changed. Both go through withPayments, which returns a new
 * document and stores nothing. No running balance is adjusted, so a result is only as complete as
 * the list of payments passed in.
 */
import type { Account } from '../accounts';
import { bills } from '../demo/bills';
import { invoices } from '../demo/invoices';
import { retentions } from '../demo/taxes';
import { findReferenced, idOf, isJsonObject, type JsonObject, sum } from '../fields';
import { badRequest } from '../httpError';
import { type StoredBill, withBillBalance } from './billRecord';
import { type StoredInvoice, withInvoiceBalance } from './invoiceRecord';
import type { Allocation, PaymentEntry, PaymentFields, StoredPayment } from './paymentRecord';
import { nonNegativeNumber } from './salesRecord';

/** Invoices and bills with their payments and balances. */

export const payableKinds = ['invoices', 'bills'] as const;
/**
 * Derived from the array, so a new kind widens the type and both loops below. The two-way choices
 * between invoices and bills would then need a case for it as well.
 */
type PayableKind = (typeof payableKinds)[number];
type PayableDocument = StoredInvoice | StoredBill;

/**
 * updatePayableDocuments replaces elements of this array, which works only if it is the account's
 * own list.
 */
const documentsOf = (account: Account, kind: PayableKind): PayableDocument[] =>
  (kind === 'invoices' ? invoices : bills)(account).rows;

/**
 * An id without a document ends the request, so callers needn't handle undefined.
 */
export const findPayableDocument = (account: Account, kind: PayableKind, id: string): PayableDocument =>
  findReferenced(documentsOf(account, kind), id) ?? badRequest('Falta el documento');

/** The invoice's client or the bill's provider. */
export function partyOf(document: PayableDocument): StoredPayment['client'] {
  // Decided by whether the key exists, not by its value. The rest of the contact is left out of
  // the payment.
  const { id, name } = 'provider' in document ? document.provider : document.client;
  return { id, name };
}

/**
 * Merges what one payment has for one document. Allocations without a quota count towards the
 * amount but aren't listed: 30 without a quota and 20 for quota 2 give an amount of 50 and one
 * quota of 20.
 */
function entryOf(
  { id, date, number, paymentMethod }: StoredPayment,
  allocations: Allocation[],
): PaymentEntry {
  const quotas = allocations.flatMap(({ quota, amount }) => (quota ? [{ number: quota, amount }] : []));
  const withheld = allocations.flatMap((entry) => entry.retentions ?? []);
  // A length of 0 spreads to nothing, so a payment without instalments or retentions has no such
  // keys.
  return {
    id,
    date,
    number,
    paymentMethod,
    amount: sum(allocations.map(({ amount }) => amount)),
    ...(quotas.length && { quotas }),
    ...(withheld.length && { retentions: withheld }),
  };
}

/** The document as if it had only these payments. */
function withPayments(
  account: Account,
  kind: PayableKind,
  document: PayableDocument,
  payments: StoredPayment[],
): PayableDocument {
  // Payments that don't name this document drop out here; otherwise each would be listed on it
  // with an amount of 0.
  const paid = payments
    .map((payment) => ({
      payment,
      allocations: (payment[kind] ?? []).filter(({ id }) => id === document.id),
    }))
    .filter(({ allocations }) => allocations.length);
  // When nothing is left this is undefined, and since it is spread after the document's own fields
  // it removes the earlier payments.
  const entries = paid.length
    ? paid.map(({ payment, allocations }) => entryOf(payment, allocations))
    : undefined;
  if (kind === 'bills') return withBillBalance(account, { ...(document as StoredBill), payments: entries });
  // Only invoices reach this line. Their retentions are gathered from all entries, and become
  // undefined when there are none.
  const withheld = entries?.flatMap(({ retentions = [] }) => retentions);
  return withInvoiceBalance(account, {
    ...(document as StoredInvoice),
    payments: entries,
    retentions: withheld?.length ? (withheld as StoredInvoice['retentions']) : undefined,
  });
}

/** Recalculates the documents that the `changed` payments are for. */
export function updatePayableDocuments(
  account: Account,
  changed: PaymentFields[],
  allPayments: StoredPayment[],
): void {
  for (const kind of payableKinds) {
    const rows = documentsOf(account, kind);
    // When a payment moves from one invoice to another, `changed` needs both its old and its new
    // version, or the first invoice goes on showing the payment.
    const ids = new Set(changed.flatMap((payment) => (payment[kind] ?? []).map(({ id }) => id)));
    for (const [index, row] of rows.entries()) {
      // Assigning by index keeps the position of the row, and replaces the object: a reference
      // taken earlier still shows the old balance.
      if (ids.has(row.id)) rows[index] = withPayments(account, kind, row, allPayments);
    }
  }
}

/** The documents that a payment is for, with the amount for each. */
export function allocationsOf(account: Account, sent: unknown): Allocation[] | undefined {
  // Anything but a list counts as not sent; an empty list stays an empty list.
  if (!Array.isArray(sent)) return undefined;
  // What remains in `entry` after the named fields are taken out serves to find the document's id.
  // A missing amount counts as 0, while a retention that the account doesn't have is refused. The
  // quota becomes a plain number in text form, so 2 and "02" both match "2".
  return sent.filter(isJsonObject).map(({ amount, quotaNumber, retentions: withheld, ...entry }) => ({
    id: String(idOf(entry)),
    amount: nonNegativeNumber(amount ?? 0, 'El valor del pago'),
    ...(Array.isArray(withheld) && {
      retentions: withheld.map((retention: JsonObject) => ({
        ...(findReferenced(retentions(account).rows, retention) ?? badRequest('Falta la retención')),
        amount: nonNegativeNumber(retention.amount, 'El valor de la retención'),
      })),
    }),
    ...(quotaNumber != null && { quota: String(Number(quotaNumber)) }),
  }));
}

/** Refuses a payment above the balance that the other payments leave open. */
export function checkOpenBalance(
  account: Account,
  record: PaymentFields,
  otherPayments: StoredPayment[],
): void {
  const amountOf = (entries: Allocation[]) => sum(entries.map(({ amount }) => amount));
  // Refuses a payment without allocations too, because its sum is 0.
  if (amountOf(payableKinds.flatMap((kind) => record[kind] ?? [])) <= 0) {
    badRequest('El valor del pago debe ser mayor que 0');
  }
  // Sums may have floating-point errors.
  const checkAmount = (amount: number, open = 0) =>
    amount - open > 0.000001 && badRequest('El valor del pago es mayor que lo que se debe');

  for (const kind of payableKinds) {
    const entries = record[kind] ?? [];
    // The set visits each document once, so that its allocations are added up before they are
    // compared with the balance.
    for (const id of new Set(entries.map((entry) => entry.id))) {
      const allocations = entries.filter((entry) => entry.id === id);
      // For a change, `otherPayments` must not contain the payment's stored version, or its old
      // amount would be counted against the new one.
      const document = withPayments(account, kind, findPayableDocument(account, kind, id), otherPayments);
      // Amounts are compared as bare numbers below, so both sides must be in one currency. Two
      // missing currencies count as equal.
      if (document.currency?.code !== record.currency?.code) badRequest('La factura está en otra moneda');
      checkAmount(amountOf(allocations), document.balance);
      for (const { quota, amount } of allocations) {
        const { quotas = [] } = document as StoredInvoice;
        // Paying 80 for an instalment that lacks 50 is refused even if the whole document has 200
        // open. A quota that the document doesn't have counts as 0 open.
        if (quota) checkAmount(amount, quotas.find(({ number }) => number === quota)?.missingAmount);
      }
    }
  }
}
