import { type Context, Hono } from 'hono';
import { estimates, remissions } from '../demo/billable';
import { invoices as invoicesOf } from '../demo/invoices';
import { bodyOf, findMatching, pageOf, pickRequested } from '../fields';
import { HttpError } from '../httpError';
import { mailDocument } from '../outside/documentMail';
import type { StoredInvoice } from '../records/invoiceRecord';
import type { SalesRecord, SentSale } from '../records/salesRecord';
import { saveInvoice } from '../records/saveDocuments';
import { checkPermission, requirePermission, type Session } from '../session';
import { documentFileUrl, uploadedFile } from './files';

const summaryOf = (record?: SalesRecord) =>
  record && {
    id: record.id,
    date: record.date,
    number: record.numberTemplate.number,
    observations: record.observations,
    total: record.total,
  };

function toResponse(c: Context<Session>, invoice: StoredInvoice) {
  const account = c.get('account');
  const { estimate, remissions: remissionIds, comments, attachments = [], ...record } = invoice;
  const findSummary = (rows: SalesRecord[], id?: string) => summaryOf(rows.find((row) => row.id === id));
  return {
    ...record,
    attachments: attachments.map((file) => ({ ...file, url: new URL(file.url, c.req.url).href })),
    ...pickRequested(c.req.query('fields'), {
      comments,
      estimate: findSummary(estimates(account).rows, estimate),
      remissions: remissionIds?.map((id) => findSummary(remissions(account).rows, id)),
      includePdf: documentFileUrl(c, 'invoices', `${invoice.id}.pdf`),
      xml: invoice.stamp && documentFileUrl(c, 'invoices', `${invoice.id}.xml`),
    }),
  };
}

const searchableFields: Record<string, (invoice: StoredInvoice) => string | undefined> = {
  // Dominican numbers are found with and without their zeros, because the app shows both.
  numberTemplate_fullNumber: ({ numberTemplate: { fullNumber, prefix, number } }) =>
    `${fullNumber} ${prefix}${number}`,
  date: ({ date }) => date,
  dueDate: ({ dueDate }) => dueDate,
  status: ({ status }) => status,
  client_name: ({ client }) => client.name,
  client_identification: ({ client }) => client.identification,
};

const notAllowedError = { code: 901, message: 'No tienes permiso para realizar esta acción' };

export const invoices = new Hono<Session>()
  .get('/', requirePermission('invoices', 'index'), (c) => {
    const query = c.req.query();
    // The newest ones come first.
    const rows = findMatching(invoicesOf(c.get('account')).rows, query, searchableFields).reverse();
    const data = pageOf(rows, query).map((invoice) => toResponse(c, invoice));
    return c.json(query.metadata === 'true' ? { metadata: { total: rows.length }, data } : data);
  })
  .post('/', requirePermission('invoices', 'add'), async (c) => {
    const stored = saveInvoice(c.get('account'), await bodyOf<SentSale>(c.req));
    return c.json(toResponse(c, stored), 201);
  })
  .get('/:id', requirePermission('invoices', 'view'), (c) => {
    const invoice = invoicesOf(c.get('account')).find(c.req.param('id'));
    const response = toResponse(c, invoice);
    // At the next request, the tax authority has accepted the invoice.
    if (invoice.stamp?.legalStatus === 'STAMPED_AND_WAITING_RESPONSE') {
      invoice.stamp = { ...invoice.stamp, legalStatus: 'STAMPED_AND_ACCEPTED' };
    }
    return c.json(response);
  })
  .put('/:id', async (c) => {
    const account = c.get('account');
    const body = await bodyOf<SentSale>(c.req);
    if (account.user.permissions?.invoices?.edit === 'deny') {
      // Here the service nests the error.
      throw new HttpError(403, undefined, undefined, { error: notAllowedError });
    }
    return c.json(toResponse(c, saveInvoice(account, body, c.req.param('id'))));
  })
  .post('/:id/open', requirePermission('invoices', 'edit', 901), async (c) => {
    const { stamp } = await bodyOf<SentSale>(c.req);
    return c.json(toResponse(c, saveInvoice(c.get('account'), { status: 'open', stamp }, c.req.param('id'))));
  })
  .post('/:id/email', requirePermission('invoices', 'edit'), (c) =>
    mailDocument(c, 'invoices', invoicesOf(c.get('account')).find(c.req.param('id'))),
  )
  .post('/:id/attachment', async (c) => {
    const account = c.get('account');
    checkPermission(account, 'invoices', 'edit');
    const invoice = invoicesOf(account).find(c.req.param('id'));
    const file = await uploadedFile(c, 'file');
    const { attachments = [] } = invoice;
    invoice.attachments = [...attachments, { id: String(attachments.length + 1), ...file }];
    return c.json({ url: file.url });
  });
