import { beforeEach, expect, test, vi } from 'vitest';
import {
  fetchCompanyDetails,
  fetchCurrentUser,
  getCompanyCountry,
  getCompanyDetails,
  getDictionary,
  getUser,
  may,
} from './company';
import {
  decodeJwtPayload,
  endSession,
  isSessionValid,
  loginWithGoogle,
  loginWithMagicLinkToken,
  readSession,
} from './session';
import { storage } from './storage';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/login' } } } }));

const token = (payload: object): string => {
  const bytes = new TextEncoder().encode(JSON.stringify(payload));
  const text = btoa(String.fromCharCode(...bytes));
  return `x.${text.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')}.x`;
};

/** Answers each call in turn and keeps what was sent. Further calls fail at once, before those answers are there. */
function service(...answers: object[]) {
  const calls: { address: string; body?: unknown; headers: Record<string, string> }[] = [];
  vi.stubGlobal(
    'fetch',
    (address: string, { body, headers }: { body?: string; headers: Record<string, string> }) => {
      calls.push({ address, headers, body: body && JSON.parse(body) });
      const answer = answers.shift();
      if (!answer) return Promise.reject(new Error());
      return new Promise((come) => setTimeout(() => come(new Response(JSON.stringify(answer)))));
    },
  );
  return calls;
}

beforeEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
});

test.each([
  ['a token', { jwt: 'a.b.c', token: 'old' }, 'Bearer a.b.c'],
  ['a login token', { token: '123' }, `Basic ${btoa('ana@x.co:123')}`],
])('a sign-in answered with %s opens the session', async (_, answer, header) => {
  const calls = service(answer, { id: 1, applicationVersion: 'peru' }, { id: 2 });
  await loginWithGoogle('ana@x.co', 'google');
  await readSession();
  expect(storage.read('ledmor_authHeader')).toBe(header);
  expect(storage.read('authGIT')).toBe('google');
  expect(getCompanyCountry()).toBe('peru');
  expect(calls.map((call) => call.headers.Authorization)).toEqual([undefined, header, header]);
});

test('who signs in after another never gets their rights, even when the own are not read', async () => {
  storage.write('userSesionData', { id: 1, role: 'admin' });
  service({ jwt: 'a.b.c' }, { id: 2, applicationVersion: 'peru' });
  await loginWithGoogle('ana@x.co', 'google');
  await expect(readSession()).rejects.toThrow('users/self');
  expect(getUser()).toBeNull();
  // What follows from a sign-in, such as its event, needs the company all the same.
  expect(getCompanyCountry()).toBe('peru');
  service({ id: 2 });
  await readSession();
  expect(getUser()).toEqual({ id: 2 });
});

test.each([
  ['company', fetchCompanyDetails, getCompanyDetails],
  ['user', fetchCurrentUser, getUser],
])('of two reads of the %s the newer one counts, even if it is answered first', async (_, read, known) => {
  const waiting: ((answer: Response) => void)[] = [];
  vi.stubGlobal('fetch', () => new Promise((come) => waiting.push(come)));
  const reads = [read(), read()];
  for (const id of [1, 0]) {
    waiting[id]!(Response.json({ id }));
    await reads[id];
  }
  expect(known()).toEqual({ id: 1 });
});

test('a link whose answer has no token opens nothing', async () => {
  service({ token: '123' });
  await expect(loginWithMagicLinkToken('link')).rejects.toMatchObject({ status: 200 });
  expect(storage.has('ledmor_authHeader')).toBe(false);
});

test('a token is read with its accents, a broken one not at all', () => {
  expect(decodeJwtPayload(token({ name: 'Zoë Ñandú ¿?' }))).toEqual({ name: 'Zoë Ñandú ¿?' });
  expect(decodeJwtPayload('nothing')).toBeNull();
});

test.each([
  [undefined, false],
  [`Bearer ${token({ exp: Date.now() / 1000 + 60 })}`, true],
  [`Bearer ${token({ exp: Date.now() / 1000 - 1 })}`, false],
  ['Bearer unreadable', false],
  ['Basic abc', true],
])('session header %s is valid: %s', (header, valid) => {
  if (header) storage.write('ledmor_authHeader', header);
  expect(isSessionValid()).toBe(valid);
});

test("a session's end leaves only what belongs to the phone", () => {
  for (const key of ['ledmor_authHeader', 'authGIT', 'userLanguage', 'slidesViewed', 'gps_country'] as const)
    storage.write(key, 'x');
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile' });
  storage.write('userSesionData', { id: 1 });
  endSession();
  expect({ ...localStorage }).toEqual({
    userLanguage: 'x',
    slidesViewed: 'x',
    gps_country: 'x',
    wizardFECOStep: '0',
    wizardFEPEStep: '0',
    FEPEaprobationDate: '',
  });
});

test('a company that cannot be read counts as none; Chile says its short word for invoices', () => {
  localStorage.setItem('ledmor_companyDetails', '{broken');
  expect(getCompanyDetails()).toBeNull();
  expect(getDictionary().invoice).toBe('factura de venta');
  const dictionary = { ...getDictionary(), invoiceHalf: 'factura' };
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', dictionary });
  expect(getDictionary().invoice).toBe('factura');
  expect(getCompanyDetails()?.dictionary?.invoice).toBe('factura de venta');
});

test('only an explicit refusal takes a right away, but some need an explicit permission', () => {
  storage.write('userSesionData', { id: 1, permissions: { payments: { add: 'deny' } } });
  expect([may('payments', 'add'), may('payments', 'edit'), may.strictly('payments', 'edit')]).toEqual([
    false,
    true,
    false,
  ]);
});
