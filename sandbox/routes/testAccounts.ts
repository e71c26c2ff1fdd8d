import { Hono } from 'hono';
import { createTestAccount, type Traits } from '../accounts';
import { countries } from '../demo/countries';
import { bodyOf } from '../fields';
import { HttpError } from '../httpError';
import { sessionToken } from '../session';

/** `POST {country, ...traits}` creates an account for a test and returns its e-mail address, password and token. */
export const testAccounts = new Hono().post('/', async (c) => {
  const { country = 'colombia', ...traits } = await bodyOf<Traits>(c.req);
  if (!Object.hasOwn(countries, country))
    throw new HttpError(400, 400, `There is no country version ${country}`);
  const account = createTestAccount({ ...traits, country });
  return c.json({ email: account.email, password: account.password, jwt: await sessionToken(account) }, 201);
});
