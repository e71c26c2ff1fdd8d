/*
 * Handles payments, which are either split over invoices and bills or booked as expenses by
 * category. `save` and `remove` change the account's records first and then have the balances of
 * the affected documents updated. `toResponse` joins each allocation with the current data of its
 * document, so it must run after those updates.
 */
import { type Context, Hono } from 'hono';
import { createMiddleware } from 'hono/factory';
import type { Account } from '../accounts';
import { payments as paymentsOf } from '../demo/payments';
import { bodyOf, type JsonObject, pageOf, sum } from '../fields';
import { expenseFields, expenseTotal } from '../records/expenseRecord';
import type { StoredInvoice } from '../records/invoiceRecord';
import {
  allocationsOf,
  checkOpenBalance,
  findPayableDocument,
  partyOf,
  payableKinds,
  updatePayableDocuments,
} from '../records/payableDocuments';
import { type Allocation, paymentRecord, type StoredPayment } from '../records/paymentRecord';
import { requirePermission, type Session } from '../session';
import { uploadedFile } from './files';

/** Stores a new payment or replaces the one with this id, and updates the balances of its documents. */
function save(account: Account, sent: JsonObject, id?: string): StoredPayment {
  const records = paymentsOf(account);
  const before = id === undefined ? undefined : records.find(id);
  // Each payable kind gets its allocations from the body under its own key. They are spread last
  // into the record and so override what `paymentRecord` set for those keys.
  const allocations = Object.fromEntries(
    payableKinds.map((kind) => [kind, allocationsOf(account, sent[kind])]),
  );
  const record = { ...paymentRecord(account, sent, before), ...allocations };
  // An expense has categories and pays no document, so there is no open balance to check and no
  // party to take from one.
  if (sent.categories) {
    Object.assign(record, expenseFields(account, sent, before));
  } else {
    // The payment's earlier version is left out. Otherwise, when editing a payment of 100 on an
    // invoice of 100, its own old amount would use up the balance.
    checkOpenBalance(
      account,
      record,
      records.rows.filter((row) => row !== before),
    );
    // A new payment takes its client from the first allocated document, so it needs at least one
    // allocation here. An edited payment keeps its client.
    const [first] = payableKinds.flatMap(
      (kind) => allocations[kind]?.map(({ id }) => findPayableDocument(account, kind, id)) ?? [],
    );
    record.client = before ? before.client : partyOf(first!);
  }
  // A payment without a number gets the highest one plus 1: after 3 and 7 comes 8. The 0 makes the
  // first payment 1.
  record.number ||= String(Math.max(0, ...records.rows.map(({ number }) => Number(number))) + 1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  // The earlier version is passed too, because an edit can move money from one invoice to another,
  // and the first invoice's balance must also change. The rows already hold the new version.
  updatePayableDocuments(account, before ? [before, stored] : [stored], records.rows);
  return stored;
}

function remove(account: Account, id: string): void {
  const records = paymentsOf(account);
  const removed = records.find(id);
  // The payment must leave the rows before the balances are updated, or it would still count.
  records.remove(id);
  updatePayableDocuments(account, [removed], records.rows);
}

const sumOfRetentions = (entries: Pick<Allocation, 'retentions'>[]) =>
  sum(entries.flatMap(({ retentions = [] }) => retentions.map(({ amount }) => amount)));

function toResponse(c: Context<Session>, payment: StoredPayment) {
  const account = c.get('account');
  // Attachments are taken out of the record and returned only if the request has `fields=url`.
  const { attachments = [], ...record } = payment;
  const allocations = payableKinds.flatMap((kind) => payment[kind] ?? []);
  const allocationsByKind = payableKinds.map((kind) => {
    // An allocation stores just the number of its quota. The response replaces it with the whole
    // quota of the invoice, or undefined if there is none.
    const entries = payment[kind]?.map(({ quota, ...entry }) => {
      const document = findPayableDocument(account, kind, entry.id);
      const { date, balance, total, numberTemplate } = document;
      const { quotas = [] } = document as StoredInvoice;
      return {
        ...entry,
        number: numberTemplate.number,
        date,
        balance,
        total,
        quota: quotas.find(({ number }) => number === quota),
      };
    });
    return [kind, entries] as const;
  });
  const [first] = payment.invoices ?? [];
  const invoiceTemplate =
    first && (findPayableDocument(account, 'invoices', first.id) as StoredInvoice).numberTemplate;
  // Without categories, the amount is the sum of the allocations: 300 and 200 give 500. The
  // retentions of the payment itself are added to those of its allocations.
  return {
    ...record,
    ...Object.fromEntries(allocationsByKind),
    amount: payment.categories
      ? expenseTotal(account, payment)
      : sum(allocations.map(({ amount }) => amount)),
    retentionsTotal: sumOfRetentions([...allocations, payment]),
    ...(c.req.query('fields') === 'url' && {
      attachments: attachments.map((file) => ({ ...file, url: new URL(file.url, c.req.url).href })),
    }),
    numberTemplate: { number: payment.number, documentType: invoiceTemplate?.documentType },
  };
}

/** Creates the demo payments before any document is read, because they change the balances. */
export const createDemoPayments = createMiddleware<Session>(async (c, next) => {
  // The call matters for its side effect, so its result is dropped.
  paymentsOf(c.get('account'));
  await next();
});

/** Payments of invoices and bills, and expenses. */
export const payments = new Hono<Session>()
  .get('/', requirePermission('payments', 'index'), (c) => {
    const query = c.req.query();
    // `type=out` selects the payments without invoices, which are expenses and payments of bills.
    // The newest date comes first, and on the same date the highest id.
    const rows = paymentsOf(c.get('account'))
      .rows.filter(({ invoices }) => (query.type === 'out' ? !invoices : invoices))
      .sort((one, other) => other.date.localeCompare(one.date) || Number(other.id) - Number(one.id));
    return c.json(pageOf(rows, query).map((payment) => toResponse(c, payment)));
  })
  .post('/', requirePermission('payments', 'add'), async (c) => {
    return c.json(toResponse(c, save(c.get('account'), await bodyOf(c.req))), 201);
  })
  .get('/:id', (c) => {
    return c.json(toResponse(c, paymentsOf(c.get('account')).find(c.req.param('id'))));
  })
  .put('/:id', requirePermission('payments', 'edit'), async (c) => {
    return c.json(toResponse(c, save(c.get('account'), await bodyOf(c.req), c.req.param('id'))));
  })
  .delete('/:id', requirePermission('payments', 'delete'), (c) => {
    remove(c.get('account'), c.req.param('id'));
    return c.json({ code: 200 });
  })
  .post('/:id/attachment', async (c) => {
    const payment = paymentsOf(c.get('account')).find(c.req.param('id'));
    const file = await uploadedFile(c, 'file');
    const { attachments = [] } = payment;
    // Ids follow the count: with two attachments stored, the next gets "3".
    payment.attachments = [...attachments, { id: String(attachments.length + 1), ...file }];
    return c.json({ url: file.url });
  });
