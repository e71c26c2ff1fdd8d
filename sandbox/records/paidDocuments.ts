/*
 * Works out what payments leave owing on invoices and bills, and keeps those documents in step
 * with the payments. A payment holds allocations, each with a document's id and an amount;
 * afterPayments picks those of one document, condenses them into entries and has the document
 * settled anew. settlePaid writes that result into the account's rows, while checkOwed only uses
 * it to judge a payment. Since the payments of a document are replaced as a whole and not added
 * to, both need complete lists of payments.
 */
import type { Account } from '../accounts';
import { bills } from '../demo/bills';
import { invoices } from '../demo/invoices';
import { retentions } from '../demo/taxes';
import { findReferenced, idOf, isJsonObject, type JsonObject, sum } from '../fields';
import { badRequest } from '../httpError';
import { settledBill, type StoredBill } from './billRecord';
import { settled, type StoredInvoice } from './invoiceRecord';
import type { Allocation, PaymentEntry, PaymentFields, StoredPayment } from './paymentRecord';
import { numberOf } from './salesRecord';

/** Invoices and bills, and what payments leave of them. */

export const paidKinds = ['invoices', 'bills'] as const;
/**
 * The two names are also the keys under which a payment holds its allocations, so `payment[kind]`
 * depends on them.
 */
type PaidKind = (typeof paidKinds)[number];
type PaidDocument = StoredInvoice | StoredBill;

/**
 * settlePaid assigns into the array that this returns, so it has to be the account's own list and
 * not a copy.
 */
const documentsOf = (account: Account, kind: PaidKind): PaidDocument[] =>
  (kind === 'invoices' ? invoices : bills)(account).rows;

export const findPaid = (account: Account, kind: PaidKind, id: string): PaidDocument =>
  findReferenced(documentsOf(account, kind), id) ?? badRequest('Falta el documento');

/** Who pays, or is paid. */
export function partyOf(document: PaidDocument): StoredPayment['client'] {
  // The key's presence tells a bill from an invoice. Only id and name go into the payment, not the
  // whole contact.
  const { id, name } = 'provider' in document ? document.provider : document.client;
  return { id, name };
}

/**
 * One payment can have several allocations for the same document, one per instalment: 100 for
 * quota 1 and 50 for quota 2 become a single entry of 150 that lists both quotas.
 */
function entryOf(
  { id, date, number, paymentMethod }: StoredPayment,
  allocations: Allocation[],
): PaymentEntry {
  const quotas = allocations.flatMap(({ quota, amount }) => (quota ? [{ number: quota, amount }] : []));
  const withheld = allocations.flatMap((entry) => entry.retentions ?? []);
  // An empty list has length 0, and spreading 0 adds nothing, so the keys for quotas and
  // retentions exist only when they have content.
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

/** The document as it stands after these payments. */
function afterPayments(
  account: Account,
  kind: PaidKind,
  document: PaidDocument,
  payments: StoredPayment[],
): PaidDocument {
  const paid = payments
    .map((payment) => ({
      payment,
      allocations: (payment[kind] ?? []).filter(({ id }) => id === document.id),
    }))
    .filter(({ allocations }) => allocations.length);
  // Undefined, not an empty list, when no payment is left. It still overwrites the stored entries
  // below, so removing the last payment clears them.
  const entries = paid.length
    ? paid.map(({ payment, allocations }) => entryOf(payment, allocations))
    : undefined;
  if (kind === 'bills') return settledBill(account, { ...(document as StoredBill), payments: entries });
  const withheld = entries?.flatMap(({ retentions = [] }) => retentions);
  // An invoice also carries the retentions of all its payments at the top level; a bill has them
  // only in its entries.
  return settled(account, {
    ...(document as StoredInvoice),
    payments: entries,
    retentions: withheld?.length ? (withheld as StoredInvoice['retentions']) : undefined,
  });
}

/** Adds up anew the documents of these payments, for after each change. */
export function settlePaid(account: Account, touched: PaymentFields[], payments: StoredPayment[]): void {
  for (const kind of paidKinds) {
    const rows = documentsOf(account, kind);
    // After a change, `touched` has to include the payment as it was before. Otherwise a document
    // that it no longer names keeps the old balance.
    const ids = new Set(touched.flatMap((payment) => (payment[kind] ?? []).map(({ id }) => id)));
    for (const [index, row] of rows.entries()) {
      // Replaces the row at the same index, so order and length stay as they are during the loop.
      if (ids.has(row.id)) rows[index] = afterPayments(account, kind, row, payments);
    }
  }
}

/** The documents that a sent payment names, with what is for each. */
export function allocationsOf(account: Account, sent: unknown): Allocation[] | undefined {
  // Undefined means that no list was sent, as distinct from an empty list.
  if (!Array.isArray(sent)) return undefined;
  // Entries that aren't objects are dropped. A retention takes its data from the account's list
  // and then the sent amount, which therefore wins. Going through Number makes the quota "01"
  // become "1", since quotas are later compared as exact strings.
  return sent.filter(isJsonObject).map(({ amount, quotaNumber, retentions: withheld, ...entry }) => ({
    id: String(idOf(entry)),
    amount: numberOf(amount ?? 0, 'El valor del pago'),
    ...(Array.isArray(withheld) && {
      retentions: withheld.map((one: JsonObject) => ({
        ...(findReferenced(retentions(account).rows, one) ?? badRequest('Falta la retención')),
        amount: numberOf(one.amount, 'El valor de la retención'),
      })),
    }),
    ...(quotaNumber != null && { quota: String(Number(quotaNumber)) }),
  }));
}

/** Refuses a payment of what isn't owed. The others are all that it doesn't replace. */
export function checkOwed(account: Account, record: PaymentFields, others: StoredPayment[]): void {
  const amountOf = (entries: Allocation[]) => sum(entries.map(({ amount }) => amount));
  // Tests the total of both kinds, so a single allocation of 0 passes next to a positive one.
  if (amountOf(paidKinds.flatMap((kind) => record[kind] ?? [])) <= 0) {
    badRequest('El valor del pago debe ser mayor que 0');
  }
  // Sums of binary fractions leave a trace.
  const check = (amount: number, open = 0) =>
    amount - open > 0.000001 && badRequest('El valor del pago es mayor que lo que se debe');

  for (const kind of paidKinds) {
    const entries = record[kind] ?? [];
    // Allocations for one document are judged together: two of 60 against a balance of 100 make
    // 120 and are refused, though each would fit alone.
    for (const id of new Set(entries.map((entry) => entry.id))) {
      const allocations = entries.filter((entry) => entry.id === id);
      // Built without the payment under check, so a change from 80 to 90 isn't measured against a
      // balance that its own 80 already reduced.
      const document = afterPayments(account, kind, findPaid(account, kind, id), others);
      if (document.currency?.code !== record.currency?.code) badRequest('La factura está en otra moneda');
      check(amountOf(allocations), document.balance);
      for (const { quota, amount } of allocations) {
        const { quotas = [] } = document as StoredInvoice;
        // An instalment has its own limit besides the balance. An unknown quota gives undefined,
        // which `open` turns into 0, so any positive amount for it is refused.
        if (quota) check(amount, quotas.find(({ number }) => number === quota)?.missingAmount);
      }
    }
  }
}
