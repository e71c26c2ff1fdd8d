/*
 * Returns and changes the signed-in user's own profile. A change is merged into the stored user,
 * which is then replaced on the account, so later requests see it.
 */
import { Hono } from 'hono';
import { languageIn } from '../demo/user';
import { bodyOf, deepMerge, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { Session } from '../session';

export const users = new Hono<Session>();

users.get('/self', (c) => c.json(c.get('account').user));

users.put('/self', async (c) => {
  const account = c.get('account');
  // Users can't change their own permissions, ids and e-mail address.
  const { id, idGlobal, email, permissions } = account.user;
  const sent = await bodyOf(c.req);
  // The name may be left out, but not sent empty.
  if (sent.name !== undefined && !textOf(sent.name)) badRequest('El nombre es obligatorio');
  const user = deepMerge(account.user, sent);
  const language = languageIn(account.company.applicationVersion, user.language ?? '');
  // The protected fields stand after the spread, so they overwrite whatever the request sent for
  // them.
  account.user = { ...user, id, idGlobal, email, permissions, language };
  return c.json(account.user);
});
