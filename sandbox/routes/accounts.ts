import { Hono } from 'hono';
import { freshAccount, type Traits } from '../accounts';
import { countries } from '../demo/countries';
import { bodyOf } from '../fields';
import { HttpError } from '../httpError';
import { sessionToken } from '../session';

/** Fresh accounts for tests: `POST {country, ...traits}` answers how to sign in. */
export const accounts = new Hono().post('/', async (c) => {
  const { country = 'colombia', ...traits } = await bodyOf<Traits>(c.req);
  if (!Object.hasOwn(countries, country))
    throw new HttpError(400, 400, `There is no country version ${country}`);
  const account = freshAccount({ ...traits, country });
  return c.json({ email: account.email, password: account.password, jwt: await sessionToken(account) }, 201);
});
