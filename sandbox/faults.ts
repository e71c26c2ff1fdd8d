/*
 * Makes chosen requests of chosen users fail or arrive late, to try out how the app copes. Faults
 * are set through a page or as JSON and wait in `pendingFaults`, a list in memory that is lost on
 * a restart. The middleware finds out whose request it is, takes the first fault that fits, and
 * uses up one of its times. Its handler then answers, throws, or lets the request continue to the
 * normal route.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { type Context, Hono } from 'hono';
import { createMiddleware } from 'hono/factory';
import { html } from 'hono/html';
import { findByGlobalId, googleEmail } from './accounts';
import { page } from './outside/pages';
import { isJsonObject, type JsonObject, textOf } from './fields';
import { HttpError } from './httpError';
import { emailFromUncheckedToken } from './session';

/** Returns the response of a fault, or `undefined` if the normal one follows. */
type FaultHandler = (c: Context, fault: Fault) => Response | undefined | Promise<undefined>;

/**
 * These handlers throw instead of returning a response, so the middleware never reaches `next` and
 * the error is answered like one from a route.
 */
const failWith =
  (status: 401 | 402 | 403 | 429, message: string): FaultHandler =>
  () => {
    throw new HttpError(status, status, message);
  };

const faultHandlers = {
  '401': failWith(401, 'La sesión no es válida o ha expirado'),
  '402': failWith(402, 'Tu plan no permite esta acción'),
  '403': failWith(403, 'No tienes permiso para realizar esta acción'),
  '429': failWith(429, 'Demasiadas solicitudes'),
  '500': (c) => c.body(null, 500),
  // Returning undefined after the wait lets the normal route answer, so the request still takes
  // effect, only later.
  late: async (_, { seconds }) => {
    await wait(seconds * 1000);
    return undefined;
  },
  // Browsers refuse to open port 1. If the connection broke off instead, they would send the request again.
  none: (c) => c.redirect('http://localhost:1/'),
} satisfies Record<string, FaultHandler>;

/**
 * Taken from the handlers' names, so a new handler is at once a valid kind and an option in the
 * form.
 */
type Kind = keyof typeof faultHandlers;

interface Fault {
  /**
   * In lower case; empty for requests without a user.
   */
  email: string;
  kind: Kind;
  /** Only URLs that contain this text fail. */
  path: string;
  /**
   * How many more requests it affects. The middleware counts it down and removes the fault at 0.
   */
  times: number;
  /**
   * Used by `late` alone; the other kinds ignore it.
   */
  seconds: number;
}

let pendingFaults: Fault[] = [];

/** The user's e-mail address, from the session, the query, the user's id in the path, or the body. */
async function emailOfUser(c: Context): Promise<string> {
  const [idGlobal = ''] = /[0-9a-f]{24}/.exec(c.req.path) ?? [];
  // The order matters: the session comes first, and the body is read only if none of these gives
  // an address, as for a sign-up or login.
  const knownEmail =
    emailFromUncheckedToken(c.req.header('Authorization')) ??
    c.req.query('email') ??
    findByGlobalId(idGlobal)?.email;
  if (typeof knownEmail === 'string') return knownEmail;
  const isJson = c.req.header('Content-Type')?.includes('json');
  // Hono keeps a body that was read, so the route can read it again. Invalid JSON counts as no
  // body here and is left for the route to report.
  const body: unknown = isJson ? await c.req.json().catch(() => undefined) : undefined;
  const { email, googleIdToken } = isJsonObject(body) ? body : {};
  return typeof email === 'string' ? email : googleEmail(googleIdToken);
}

/** Makes a request fail if a fault was set for its user. */
export const faults = createMiddleware(async (c, next) => {
  // Without pending faults, requests skip the search for a user entirely.
  if (pendingFaults.length) {
    const email = (await emailOfUser(c)).toLowerCase();
    const { pathname, search } = new URL(c.req.url);
    const url = decodeURIComponent(pathname + search);
    // The oldest matching fault wins. An empty `path` is part of any URL, so it matches them all.
    const fault = pendingFaults.find((fault) => fault.email === email && url.includes(fault.path));
    if (fault) {
      // Counted before the handler runs, with no `await` since the search, so two simultaneous
      // requests can't both use up the last time, even while a late one waits.
      fault.times -= 1;
      pendingFaults = pendingFaults.filter(({ times }) => times > 0);
      const handle: FaultHandler = faultHandlers[fault.kind];
      const response = await handle(c, fault);
      if (response) return response;
    }
  }
  await next();
});

/**
 * Accepts both form texts and JSON values. Missing, zero or unreadable numbers become one request
 * and five seconds.
 */
function faultFrom({ email, kind, path, times, seconds }: JsonObject): Fault {
  // `hasOwn` rejects inherited names such as "toString", which a plain lookup would find.
  if (typeof kind !== 'string' || !Object.hasOwn(faultHandlers, kind)) {
    throw new HttpError(400, 400, `kind has to be one of ${Object.keys(faultHandlers).join(', ')}`);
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
      'Make requests fail',
      html`<form method="post">
          <label
            >E-mail address of the user, even before the sign-up (empty: requests without a user)
            <input name="email" type="email"
          /></label>
          <label
            >Response
            <select name="kind">
              ${Object.keys(faultHandlers).map((kind) => html`<option>${kind}</option>`)}
            </select>
          </label>
          <label>Only URLs that contain <input name="path" placeholder="/company" /></label>
          <label>Number of requests <input name="times" type="number" min="1" value="1" /></label>
          <label
            >Seconds until a late response <input name="seconds" type="number" min="1" value="5"
          /></label>
          <button>Set</button>
        </form>
        <ul>
          ${pendingFaults.map(({ email, kind, path, times }) => html`<li>${email || 'no user'}: ${times} × ${kind} ${path}</li>`)}
        </ul>
        <form method="post" action="faults/clear"><button>Clear all</button></form>`,
    ),
  ),
);

faultsPage.post('/', async (c) => {
  const isJson = c.req.header('Content-Type')?.includes('json');
  // A form may lack fields, but broken JSON makes this throw before anything is stored.
  const sent: unknown = isJson ? await c.req.json() : await c.req.parseBody();
  const fault = faultFrom(isJsonObject(sent) ? sent : {});
  pendingFaults.push(fault);
  // Scripts get the stored fault back. For the form, 303 makes the browser load the page with GET,
  // so reloading it doesn't set the fault twice.
  return isJson ? c.json(fault, 201) : c.redirect('/sandbox/faults', 303);
});

faultsPage.post('/clear', (c) => {
  pendingFaults = [];
  return c.redirect('/sandbox/faults', 303);
});
