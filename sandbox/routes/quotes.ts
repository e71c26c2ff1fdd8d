/*
 * Builds the same set of routes for estimates and remissions from one function, which takes the
 * kind and keeps it in a closure. Records are answered through `answer`, which adds the state and
 * the parts the request names. Editing and deleting go through `changeable` first. Only estimates
 * get a route for sending by e-mail.
 */
import { type Context, Hono } from 'hono';
import { bodyOf, pageOf, pickRequested } from '../fields';
import { mailDocument } from '../outside/documentMail';
import { invoicesOf, type QuoteKind, quotes, saveQuote, stateOf } from '../records/salesDocuments';
import type { SalesRecord, SentSale } from '../records/salesRecord';
import { badRequest } from '../httpError';
import { requirePermission, type Session } from '../session';
import { documentFile } from './files';

/** Estimates and remissions: what comes before an invoice. */
function quoteRoutes(kind: QuoteKind) {
  // The plural names both the permissions and the folder of the PDF: "estimate" gives "estimates".
  const resource = `${kind}s`;

  function answer(c: Context<Session>, { comments, ...record }: SalesRecord) {
    const account = c.get('account');
    const made = invoicesOf(account, kind, record.id).map(
      ({ id, date, numberTemplate, observations, total }) => ({
        id,
        date,
        numberTemplate: { number: numberTemplate.number },
        observations,
        total,
      }),
    );
    // An estimate lists every invoice made from it. A remission shows just the first, or undefined
    // if it wasn't billed.
    const parts = {
      estimate: { invoices: made, includePdf: documentFile(c, resource, `${record.id}.pdf`), comments },
      remission: { invoice: made[0], comments },
    };
    // `comments` was split off so that it appears only on request. It is put back for `stateOf`,
    // which takes a complete record.
    return {
      ...record,
      number: record.numberTemplate.number,
      status: stateOf(account, kind, { comments, ...record }),
      ...pickRequested(c.req.query('fields'), parts[kind]),
    };
  }

  /** A remission that was billed or cancelled is settled. */
  function changeable(c: Context<Session>): string {
    const account = c.get('account');
    const record = quotes[kind](account).find(c.req.param('id'));
    // Estimates skip this check and can be changed in whatever state they are.
    if (kind === 'remission' && stateOf(account, kind, record) !== 'open') {
      badRequest('Solo se pueden cambiar o eliminar remisiones abiertas');
    }
    return record.id;
  }

  return new Hono<Session>()
    .get('/', requirePermission(resource, 'index'), (c) => {
      // The rows are copied because `sort` would reorder the stored array. Ids are compared as
      // numbers, so 10 comes before 9.
      const rows = [...quotes[kind](c.get('account')).rows].sort(
        (one, other) => Number(other.id) - Number(one.id),
      );
      return c.json(pageOf(rows, c.req.query()).map((record) => answer(c, record)));
    })
    .post('/', requirePermission(resource, 'add'), async (c) =>
      c.json(answer(c, saveQuote(c.get('account'), kind, await bodyOf<SentSale>(c.req))), 201),
    )
    .get('/:id', requirePermission(resource, 'view'), (c) =>
      c.json(answer(c, quotes[kind](c.get('account')).find(c.req.param('id')))),
    )
    .put('/:id', requirePermission(resource, 'edit'), async (c) => {
      // The check runs before the body is read, so a settled remission is refused whatever was
      // sent.
      const id = changeable(c);
      return c.json(answer(c, saveQuote(c.get('account'), kind, await bodyOf<SentSale>(c.req), id)));
    })
    .delete('/:id', requirePermission(resource, 'delete'), (c) => {
      // `changeable` is evaluated first, so `remove` gets the id only if the record may be
      // deleted.
      quotes[kind](c.get('account')).remove(changeable(c));
      return c.json({ code: 200, message: 'El documento fue eliminado' });
    });
}

export const estimates = quoteRoutes('estimate').post(
  '/:id/email',
  requirePermission('estimates', 'edit'),
  (c) => mailDocument(c, 'estimates', quotes.estimate(c.get('account')).find(c.req.param('id'))),
);
export const remissions = quoteRoutes('remission');
