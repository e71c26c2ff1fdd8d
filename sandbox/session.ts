import { createMiddleware } from 'hono/factory';
import { decode, sign, verify } from 'hono/jwt';
import { type Account, findAccount, type Traits } from './accounts';
import { HttpError } from './httpError';

/** Fixed, so that sessions survive a restart. It protects only demo data. */
const secret = 'sandbox';
const lifetimeSeconds = 7 * 24 * 60 * 60;

export interface Session {
  Variables: { account: Account };
}

/** Contains the account's traits, because the account is created again from them after a restart. */
export const sessionToken = ({ email, traits }: Account): Promise<string> => {
  const now = Math.floor(Date.now() / 1000);
  return sign({ email, traits: { ...traits }, iat: now, exp: now + lifetimeSeconds }, secret);
};

const tokenOf = (authorization = ''): string => authorization.replace(/^Bearer /, '');

/** The e-mail address in a token whose signature isn't checked. */
export function emailFromUncheckedToken(authorization: string | undefined): unknown {
  try {
    return decode(tokenOf(authorization)).payload.email;
  } catch {
    return undefined;
  }
}

export async function accountOf(authorization: string | undefined): Promise<Account | undefined> {
  try {
    const { email, traits } = await verify(tokenOf(authorization), secret, 'HS256');
    return findAccount(email, traits as Traits);
  } catch {
    return undefined;
  }
}

/** Lets only signed-in users through. */
export const session = createMiddleware<Session>(async (c, next) => {
  const account = await accountOf(c.req.header('Authorization'));
  if (!account) throw new HttpError(401, 401, 'La sesión no es válida o ha expirado');
  c.set('account', account);
  await next();
});

export function checkPermission({ user }: Account, resource: string, action: string, code = 403): void {
  const permissions: Record<string, Record<string, string> | undefined> = user.permissions ?? {};
  if (permissions[resource]?.[action] === 'deny') {
    throw new HttpError(403, code, 'No tienes permiso para realizar esta acción');
  }
}

export const requirePermission = (resource: string, action: string, code?: number) =>
  createMiddleware<Session>(async (c, next) => {
    checkPermission(c.get('account'), resource, action, code);
    await next();
  });
