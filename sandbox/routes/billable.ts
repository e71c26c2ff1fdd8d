import { type Context, Hono } from 'hono';
import { bodyOf, pageOf, pickRequested } from '../fields';
import { badRequest } from '../httpError';
import { mailDocument } from '../outside/documentMail';
import type { SalesRecord, SentSale } from '../records/salesRecord';
import {
  billableDocuments,
  type BillableKind,
  invoicesOf,
  saveBillable,
  statusOf,
} from '../records/saveDocuments';
import { requirePermission, type Session } from '../session';
import { documentFileUrl } from './files';

/** The routes of estimates or of remissions. Invoices can bill both. */
function billableRoutes(kind: BillableKind) {
  const resource = `${kind}s`;

  function toResponse(c: Context<Session>, { comments, ...record }: SalesRecord) {
    const account = c.get('account');
    const invoices = invoicesOf(account, kind, record.id).map(
      ({ id, date, numberTemplate, observations, total }) => ({
        id,
        date,
        numberTemplate: { number: numberTemplate.number },
        observations,
        total,
      }),
    );
    const optionalFields = {
      estimate: { invoices, includePdf: documentFileUrl(c, resource, `${record.id}.pdf`), comments },
      remission: { invoice: invoices[0], comments },
    };
    return {
      ...record,
      number: record.numberTemplate.number,
      status: statusOf(account, kind, { comments, ...record }),
      ...pickRequested(c.req.query('fields'), optionalFields[kind]),
    };
  }

  /** Throws for a remission that was billed or cancelled, because it can't be changed any more. */
  function findChangeableId(c: Context<Session>): string {
    const account = c.get('account');
    const record = billableDocuments[kind](account).find(c.req.param('id'));
    if (kind === 'remission' && statusOf(account, kind, record) !== 'open') {
      badRequest('Solo se pueden cambiar o eliminar remisiones abiertas');
    }
    return record.id;
  }

  return new Hono<Session>()
    .get('/', requirePermission(resource, 'index'), (c) => {
      const rows = [...billableDocuments[kind](c.get('account')).rows].sort(
        (one, other) => Number(other.id) - Number(one.id),
      );
      return c.json(pageOf(rows, c.req.query()).map((record) => toResponse(c, record)));
    })
    .post('/', requirePermission(resource, 'add'), async (c) =>
      c.json(toResponse(c, saveBillable(c.get('account'), kind, await bodyOf<SentSale>(c.req))), 201),
    )
    .get('/:id', requirePermission(resource, 'view'), (c) =>
      c.json(toResponse(c, billableDocuments[kind](c.get('account')).find(c.req.param('id')))),
    )
    .put('/:id', requirePermission(resource, 'edit'), async (c) => {
      const id = findChangeableId(c);
      return c.json(toResponse(c, saveBillable(c.get('account'), kind, await bodyOf<SentSale>(c.req), id)));
    })
    .delete('/:id', requirePermission(resource, 'delete'), (c) => {
      billableDocuments[kind](c.get('account')).remove(findChangeableId(c));
      return c.json({ code: 200, message: 'El documento fue eliminado' });
    });
}

export const estimates = billableRoutes('estimate').post(
  '/:id/email',
  requirePermission('estimates', 'edit'),
  (c) => mailDocument(c, 'estimates', billableDocuments.estimate(c.get('account')).find(c.req.param('id'))),
);
export const remissions = billableRoutes('remission');
