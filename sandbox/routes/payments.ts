import { type Context, Hono } from 'hono';
import { createMiddleware } from 'hono/factory';
import type { Account } from '../accounts';
import { payments as paymentsOf } from '../demo/payments';
import { bodyOf, type JsonObject, pageOf, sum } from '../fields';
import { amountSpent, spending } from '../records/expenseRecord';
import type { StoredInvoice } from '../records/invoiceRecord';
import { allocationsOf, checkOwed, findPaid, paidKinds, partyOf, settlePaid } from '../records/paidDocuments';
import { type Allocation, paymentRecord, type StoredPayment } from '../records/paymentRecord';
import { requirePermission, type Session } from '../session';
import { receivedFile } from './files';

/** Stores a payment, new or in place of the one with this id, and what it leaves of its documents. */
function save(account: Account, sent: JsonObject, id?: string): StoredPayment {
  const records = paymentsOf(account);
  const before = id === undefined ? undefined : records.find(id);
  const paid = Object.fromEntries(paidKinds.map((kind) => [kind, allocationsOf(account, sent[kind])]));
  const record = { ...paymentRecord(account, sent, before), ...paid };
  if (sent.categories) {
    Object.assign(record, spending(account, sent, before));
  } else {
    checkOwed(
      account,
      record,
      records.rows.filter((row) => row !== before),
    );
    const [first] = paidKinds.flatMap(
      (kind) => paid[kind]?.map(({ id }) => findPaid(account, kind, id)) ?? [],
    );
    record.client = before ? before.client : partyOf(first!);
  }
  record.number ||= String(Math.max(0, ...records.rows.map(({ number }) => Number(number))) + 1);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  settlePaid(account, before ? [before, stored] : [stored], records.rows);
  return stored;
}

function remove(account: Account, id: string): void {
  const records = paymentsOf(account);
  const removed = records.find(id);
  records.remove(id);
  settlePaid(account, [removed], records.rows);
}

const withheldOf = (entries: Pick<Allocation, 'retentions'>[]) =>
  sum(entries.flatMap(({ retentions = [] }) => retentions.map(({ amount }) => amount)));

function answer(c: Context<Session>, payment: StoredPayment) {
  const account = c.get('account');
  const { attachments = [], ...record } = payment;
  const all = paidKinds.flatMap((kind) => payment[kind] ?? []);
  const lists = paidKinds.map((kind) => {
    const entries = payment[kind]?.map(({ quota, ...entry }) => {
      const document = findPaid(account, kind, entry.id);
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
  const series = first && (findPaid(account, 'invoices', first.id) as StoredInvoice).numberTemplate;
  return {
    ...record,
    ...Object.fromEntries(lists),
    amount: payment.categories ? amountSpent(account, payment) : sum(all.map(({ amount }) => amount)),
    retentionsTotal: withheldOf([...all, payment]),
    // Files are asked for by their addresses.
    ...(c.req.query('fields') === 'url' && {
      attachments: attachments.map((file) => ({ ...file, url: new URL(file.url, c.req.url).href })),
    }),
    numberTemplate: { number: payment.number, documentType: series?.documentType },
  };
}

/** Documents know what was paid of them only once the payments are there. */
export const paid = createMiddleware<Session>(async (c, next) => {
  paymentsOf(c.get('account'));
  await next();
});

/** Money that came in for invoices, or went out for bills and expenses. */
export const payments = new Hono<Session>()
  .get('/', requirePermission('payments', 'index'), (c) => {
    const query = c.req.query();
    const rows = paymentsOf(c.get('account'))
      .rows.filter(({ invoices }) => (query.type === 'out' ? !invoices : invoices))
      .sort((one, other) => other.date.localeCompare(one.date) || Number(other.id) - Number(one.id));
    return c.json(pageOf(rows, query).map((payment) => answer(c, payment)));
  })
  .post('/', requirePermission('payments', 'add'), async (c) => {
    return c.json(answer(c, save(c.get('account'), await bodyOf(c.req))), 201);
  })
  .get('/:id', (c) => {
    return c.json(answer(c, paymentsOf(c.get('account')).find(c.req.param('id'))));
  })
  .put('/:id', requirePermission('payments', 'edit'), async (c) => {
    return c.json(answer(c, save(c.get('account'), await bodyOf(c.req), c.req.param('id'))));
  })
  .delete('/:id', requirePermission('payments', 'delete'), (c) => {
    remove(c.get('account'), c.req.param('id'));
    return c.json({ code: 200 });
  })
  .post('/:id/attachment', async (c) => {
    const payment = paymentsOf(c.get('account')).find(c.req.param('id'));
    const file = await receivedFile(c, 'file');
    const { attachments = [] } = payment;
    payment.attachments = [...attachments, { id: String(attachments.length + 1), ...file }];
    return c.json({ url: file.url });
  });
