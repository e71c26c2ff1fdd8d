import { Hono } from 'hono';
import type { CountryVersion } from '@/core/company';
import { type Account, createAccount, findAccount, googleEmail } from '../accounts';
import { countries } from '../demo/countries';
import { bodyOf, type JsonObject, textOf } from '../fields';
import { HttpError } from '../httpError';
import { sendPasswordMail, signInTokens } from '../outside/mail';
import { sessionToken } from '../session';

const originOf = (url: string): string => new URL(url).origin;

function signInWithPassword({ email, password }: JsonObject, origin: string): Account {
  const account = findAccount(email);
  if (!account) throw new HttpError(400, 22011, 'No existe un usuario con este correo');
  if (password !== account.password) throw new HttpError(400, 22017, 'La contraseña no es correcta');
  if (account.state === 'mustChangePassword') {
    sendPasswordMail(account.email, origin);
    throw new HttpError(400, 22034, 'Debes cambiar tu contraseña');
  }
  return account;
}

function signInWithGoogle(token: unknown): Account {
  const account = findAccount(googleEmail(token));
  if (!account) throw new HttpError(404, 404, 'No existe un usuario con esta cuenta');
  return account;
}

function signInWithLink(token: unknown): Account {
  const account = findAccount(signInTokens.redeem(token));
  // The app recognises a used link by exactly this text.
  if (!account) throw new HttpError(400, 401, 'Usuario o clave inválida. ¡Inténtalo de nuevo!');
  return account;
}

const countryFrom = (version: unknown): CountryVersion =>
  typeof version === 'string' && Object.hasOwn(countries, version) ? (version as CountryVersion) : 'other';

const refusedPasswordMessages = {
  es: 'El password no es válido. No puede contener el nombre de tu correo. Elige otro.',
  en: 'The password is not valid. It must not contain the name in your e-mail address. Choose another one.',
};

/** Requests without a session: sign-in, sign-up and a forgotten password. */
export const account = new Hono()
  .post('/login', async (c) => {
    const body = await bodyOf(c.req);
    const found = body.googleIdToken
      ? signInWithGoogle(body.googleIdToken)
      : body.ledmorToken
        ? signInWithLink(body.ledmorToken)
        : signInWithPassword(body, originOf(c.req.url));
    if (found.state === 'disabled') throw new HttpError(400, 22009, 'El usuario está inactivo');
    return c.json({ jwt: await sessionToken(found) });
  })
  .post('/company', async (c) => {
    const { googleIdToken, applicationVersion, ...body } = await bodyOf(c.req);
    const password = typeof body.password === 'string' ? body.password : undefined;
    const email = (googleIdToken ? googleEmail(googleIdToken) : textOf(body.email)).toLowerCase();
    const language = body.language === 'en' ? 'en' : 'es';
    if (!/^[^@\s]+@[^@\s]+$/.test(email)) throw new HttpError(400, 22002, 'El correo no es válido');
    if (findAccount(email)) throw googleIdToken ? new HttpError(409, 409) : new HttpError(400, 6004);
    const [name = ''] = email.split('@');
    if (name.length > 3 && password?.toLowerCase().includes(name)) {
      throw new HttpError(400, 6004, refusedPasswordMessages[language]);
    }
    const traits = { country: countryFrom(applicationVersion), language, isNew: true } as const;
    const created = createAccount(email, traits, password);
    return c.json({ jwt: await sessionToken(created) }, 201);
  })
  .put('/user/reset-password', async (c) => {
    const { email } = await bodyOf(c.req);
    const found = findAccount(email);
    if (!found) throw new HttpError(400, 22011, 'No existe un usuario con este correo');
    sendPasswordMail(found.email, originOf(c.req.url));
    return c.body(null, 204);
  });
