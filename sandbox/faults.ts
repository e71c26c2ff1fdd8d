import { setTimeout as wait } from 'node:timers/promises';
import { type Context, Hono } from 'hono';
import { createMiddleware } from 'hono/factory';
import { html } from 'hono/html';
import { findByGlobalId, googleEmail } from './accounts';
import { page } from './outside/pages';
import { isJsonObject, type JsonObject, textOf } from './fields';
import { HttpError } from './httpError';
import { claimedEmail } from './session';

/** An answer in place of the usual one, or nothing when that one shall still come. */
type Trouble = (c: Context, fault: Fault) => Response | undefined | Promise<undefined>;

const refuse =
  (status: 401 | 402 | 403 | 429, message: string): Trouble =>
  () => {
    throw new HttpError(status, status, message);
  };

const kinds = {
  '401': refuse(401, 'La sesión no es válida o ha expirado'),
  '402': refuse(402, 'Tu plan no permite esta acción'),
  '403': refuse(403, 'No tienes permiso para realizar esta acción'),
  '429': refuse(429, 'Demasiadas solicitudes'),
  '500': (c) => c.body(null, 500),
  late: async (_, { seconds }) => {
    await wait(seconds * 1000);
    return undefined;
  },
  // A browser repeats a call whose connection breaks off, but gives up on an address that it may not open.
  none: (c) => c.redirect('http://localhost:1/'),
} satisfies Record<string, Trouble>;

type Kind = keyof typeof kinds;

interface Fault {
  email: string;
  kind: Kind;
  /** Part of the addresses that are meant; all of them when empty. */
  path: string;
  times: number;
  seconds: number;
}

let pending: Fault[] = [];

/** Whose call it is: the session says so, the address in the query or the body, or the user's number in the path. */
async function callerOf(c: Context): Promise<string> {
  const [idGlobal = ''] = /[0-9a-f]{24}/.exec(c.req.path) ?? [];
  const known =
    claimedEmail(c.req.header('Authorization')) ?? c.req.query('email') ?? findByGlobalId(idGlobal)?.email;
  if (typeof known === 'string') return known;
  const isJson = c.req.header('Content-Type')?.includes('json');
  const body: unknown = isJson ? await c.req.json().catch(() => undefined) : undefined;
  const { email, googleIdToken } = isJsonObject(body) ? body : {};
  return typeof email === 'string' ? email : googleEmail(googleIdToken);
}

/** Lets a call fail when whoever makes it was told to. */
export const faults = createMiddleware(async (c, next) => {
  if (pending.length) {
    const email = (await callerOf(c)).toLowerCase();
    const { pathname, search } = new URL(c.req.url);
    const address = decodeURIComponent(pathname + search);
    const fault = pending.find((fault) => fault.email === email && address.includes(fault.path));
    if (fault) {
      fault.times -= 1;
      pending = pending.filter(({ times }) => times > 0);
      const trouble: Trouble = kinds[fault.kind];
      const answer = await trouble(c, fault);
      if (answer) return answer;
    }
  }
  await next();
});

function faultFrom({ email, kind, path, times, seconds }: JsonObject): Fault {
  if (typeof kind !== 'string' || !Object.hasOwn(kinds, kind)) {
    throw new HttpError(400, 400, `kind has to be one of ${Object.keys(kinds).join(', ')}`);
  }
  return {
    email: textOf(email).toLowerCase(),
    kind: kind as Kind,
    path: textOf(path),
    times: Number(times) || 1,
    seconds: Number(seconds) || 5,
  };
}

export const faultsPage = new Hono();

faultsPage.get('/', (c) =>
  c.html(
    page(
      'Make the next answers fail',
      html`<form method="post">
          <label
            >E-mail of the caller, also without an account (empty: calls that name nobody)
            <input name="email" type="email"
          /></label>
          <label
            >Answer
            <select name="kind">
              ${Object.keys(kinds).map((kind) => html`<option>${kind}</option>`)}
            </select>
          </label>
          <label>Only addresses that contain <input name="path" placeholder="/company" /></label>
          <label>How many answers <input name="times" type="number" min="1" value="1" /></label>
          <label>Seconds, for a late one <input name="seconds" type="number" min="1" value="5" /></label>
          <button>Set</button>
        </form>
        <ul>
          ${pending.map(({ email, kind, path, times }) => html`<li>${email || 'nobody'}: ${times} × ${kind} ${path}</li>`)}
        </ul>
        <form method="post" action="faults/clear"><button>Clear all</button></form>`,
    ),
  ),
);

faultsPage.post('/', async (c) => {
  const isJson = c.req.header('Content-Type')?.includes('json');
  const sent: unknown = isJson ? await c.req.json() : await c.req.parseBody();
  const fault = faultFrom(isJsonObject(sent) ? sent : {});
  pending.push(fault);
  return isJson ? c.json(fault, 201) : c.redirect('/sandbox/faults', 303);
});

faultsPage.post('/clear', (c) => {
  pending = [];
  return c.redirect('/sandbox/faults', 303);
});
