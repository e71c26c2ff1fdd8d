/*
 * Lists, adds, shows and replaces an account's sellers. Each route first checks its own
 * permission, which reads the account from the context, so the session must be set earlier. Adding
 * and replacing share parseSeller, so both keep the same rules.
 */
import { Hono } from 'hono';
import { type Seller, sellers as sellersOf } from '../demo/sellers';
import { type AllFields, bodyOf, omitFormFields, pageOf, textOf } from '../fields';
import { HttpError } from '../httpError';
import { requirePermission, type Session } from '../session';

async function parseSeller(request: { json(): Promise<unknown> }): Promise<AllFields<Omit<Seller, 'id'>>> {
  // The result holds these four fields alone, so anything else in the request is dropped.
  const { name, identification, observations, status } = omitFormFields(await bodyOf<Seller>(request));
  if (!textOf(name)) throw new HttpError(400, 400, 'El nombre del vendedor es obligatorio');
  // Any status other than 'inactive', even a missing one, becomes 'active'.
  return {
    name: textOf(name),
    identification: textOf(identification),
    observations: textOf(observations),
    status: status === 'inactive' ? status : 'active',
  };
}

export const sellers = new Hono<Session>()
  .get('/', requirePermission('sellers', 'index'), (c) => {
    // Sorts a copy, because sort works in place and would reorder the account's stored rows.
    const rows = [...sellersOf(c.get('account')).rows].sort((one, other) =>
      one.name.localeCompare(other.name),
    );
    return c.json(pageOf(rows, c.req.query()));
  })
  .post('/', requirePermission('sellers', 'add'), async (c) =>
    c.json(sellersOf(c.get('account')).add(await parseSeller(c.req)), 201),
  )
  .get('/:id', requirePermission('sellers', 'view'), (c) =>
    c.json(sellersOf(c.get('account')).find(c.req.param('id'))),
  )
  .put('/:id', requirePermission('sellers', 'edit'), async (c) =>
    c.json(sellersOf(c.get('account')).replace(c.req.param('id'), await parseSeller(c.req))),
  );
