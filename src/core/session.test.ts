/*
 * Runs the session and company functions against a stubbed `fetch` and `localStorage`, to check
 * both what is sent and what stays stored. A sign-in stores the authorization header, and the
 * requests for company and user that follow send it along. Other tests write to storage directly
 * and check what is made of it, such as expiry, permissions or wording. Storage outlives a test,
 * so it is emptied before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  fetchCompanyDetails,
  fetchCurrentUser,
  getCompanyCountry,
  getCompanyDetails,
  getDictionary,
  getUser,
  isExplicitlyAllowed,
  may,
} from './company';
import {
  decodeJwtPayload,
  endSession,
  isSessionValid,
  loadCompanyAndUser,
  loginWithGoogle,
  loginWithMagicLinkToken,
} from './session';
import { storage } from './storage';

// Vitest moves this call above the imports, so `session` gets the stub and the real router module
// isn't loaded.
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/login' } } } }));

/**
 * Builds only what `decodeJwtPayload` reads: the part between the two dots, as UTF-8 in the
 * URL-safe alphabet without padding. Header and signature are a mere `x`.
 */
const jwtOf = (payload: object): string => {
  const bytes = new TextEncoder().encode(JSON.stringify(payload));
  const text = btoa(String.fromCharCode(...bytes));
  return `x.${text.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')}.x`;
};

/** The service sends these responses, then all requests fail. Returns the requests. */
function mockService(...responses: object[]) {
  const requests: { headers: Record<string, string> }[] = [];
  vi.stubGlobal('fetch', (_url: string, { headers }: (typeof requests)[number]) => {
    requests.push({ headers });
    // Responses are handed out in the order of the requests, whatever the URL, so a test must list
    // them in that order.
    const response = responses.shift();
    if (!response) return Promise.reject(new Error());
    return new Promise((resolve) => setTimeout(() => resolve(new Response(JSON.stringify(response)))));
  });
  return requests;
}

beforeEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
});

test.each([
  ['a `jwt`', { jwt: 'a.b.c', token: 'old' }, 'Bearer a.b.c'],
  ['only a `token`', { token: '123' }, `Basic ${btoa('ana@x.co:123')}`],
])('a sign-in with %s in the response opens the session', async (_, response, header) => {
  // The sign-in takes the first response, the company the second and the user the third, because
  // `loadCompanyAndUser` starts the company's request first.
  const requests = mockService(response, { id: 1, applicationVersion: 'peru' }, { id: 2 });
  await loginWithGoogle('ana@x.co', 'google');
  await loadCompanyAndUser();
  expect(storage.read('ledmor_authHeader')).toBe(header);
  expect(storage.read('authGIT')).toBe('google');
  expect(getCompanyCountry()).toBe('peru');
  // The sign-in itself goes out without a header. Both later requests carry the new one.
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual([undefined, header, header]);
});

test('after a sign-in, the permissions of the previous user are gone, even if the new user can’t be loaded', async () => {
  storage.write('userSesionData', { id: 1, role: 'admin' });
  // There is no third response, so the user's request fails. The company is stored nevertheless,
  // because `loadCompanyAndUser` waits for both requests before it rejects.
  mockService({ jwt: 'a.b.c' }, { id: 2, applicationVersion: 'peru' });
  await loginWithGoogle('ana@x.co', 'google');
  await expect(loadCompanyAndUser()).rejects.toThrow('users/self');
  expect(getUser()).toBeNull();
  // The analytics event of the sign-in still needs the company.
  expect(getCompanyCountry()).toBe('peru');
  // One response is enough now: the company is already stored, so only the user is requested.
  mockService({ id: 2 });
  await loadCompanyAndUser();
  expect(getUser()).toEqual({ id: 2 });
});

test.each([
  ['company', fetchCompanyDetails, getCompanyDetails],
  ['user', fetchCurrentUser, getUser],
])('of two requests for the %s, the newer counts, even if its response comes first', async (_, load, get) => {
  const respond: ((response: Response) => void)[] = [];
  vi.stubGlobal('fetch', () => new Promise((resolve) => respond.push(resolve)));
  const requests = [load(), load()];
  // Answers the second request first and waits until it is dealt with. The late response with id 0
  // must then not overwrite id 1.
  for (const id of [1, 0]) {
    respond[id]!(Response.json({ id }));
    await requests[id];
  }
  expect(get()).toEqual({ id: 1 });
});

test('a magic link opens no session if the response has no `jwt`', async () => {
  mockService({ token: '123' });
  // A magic link comes without an email, so the `token` can't be turned into a Basic header. The
  // status is 200 because the request itself succeeded.
  await expect(loginWithMagicLinkToken('link')).rejects.toMatchObject({ status: 200 });
  expect(storage.has('ledmor_authHeader')).toBe(false);
});

test('the payload of a JWT keeps its accents; a broken JWT gives null', () => {
  expect(decodeJwtPayload(jwtOf({ name: 'Zoë Ñandú ¿?' }))).toEqual({ name: 'Zoë Ñandú ¿?' });
  expect(decodeJwtPayload('nothing')).toBeNull();
});

// `exp` counts in seconds, hence the division by 1000. The unreadable JWT has no payload, so its
// expiry becomes NaN, and no time is earlier than NaN. The Basic token passes because only a
// Bearer header is checked on the phone.
test.each([
  ['no header', false, undefined],
  ['a JWT', true, `Bearer ${jwtOf({ exp: Date.now() / 1000 + 60 })}`],
  ['an expired JWT', false, `Bearer ${jwtOf({ exp: Date.now() / 1000 - 1 })}`],
  ['an unreadable JWT', false, 'Bearer unreadable'],
  ['another token', true, 'Basic abc'],
])('a session with %s is valid: %s', (_, valid, header) => {
  if (header) storage.write('ledmor_authHeader', header);
  expect(isSessionValid()).toBe(valid);
});

test('the end of a session keeps only the phone’s own data, and resets the wizards', () => {
  for (const key of ['ledmor_authHeader', 'authGIT', 'userLanguage', 'slidesViewed', 'gps_country'] as const)
    storage.write(key, 'x');
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile' });
  storage.write('userSesionData', { id: 1 });
  endSession();
  // Compares the whole storage, so any other key that survived would fail the test. The wizard
  // fields weren't written above; ending the session sets them.
  expect({ ...localStorage }).toEqual({
    userLanguage: 'x',
    slidesViewed: 'x',
    gps_country: 'x',
    wizardFECOStep: '0',
    wizardFEPEStep: '0',
    FEPEaprobationDate: '',
  });
});

test('a stored company that can’t be parsed counts as missing', () => {
  // Written past `storage`, to get text that isn't valid JSON.
  localStorage.setItem('ledmor_companyDetails', '{broken');
  expect(getCompanyDetails()).toBeNull();
  expect(getDictionary().invoice).toBe('factura de venta');
});

test('in Chile, the word for invoices is the shorter one', () => {
  const dictionary = { ...getDictionary(), invoiceHalf: 'factura' };
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', dictionary });
  expect(getDictionary().invoice).toBe('factura');
  // The stored company keeps its longer word. The shorter one, from `invoiceHalf`, only appears in
  // what `getDictionary` returns.
  expect(getCompanyDetails()?.dictionary?.invoice).toBe('factura de venta');
});

test('`may` only forbids an explicit "deny"; `isExplicitlyAllowed` needs an explicit "allow"', () => {
  // `edit` has no entry at all, and that is where the two functions differ.
  storage.write('userSesionData', { id: 1, permissions: { payments: { add: 'deny' } } });
  expect([may('payments', 'add'), may('payments', 'edit'), isExplicitlyAllowed('payments', 'edit')]).toEqual([
    false,
    true,
    false,
  ]);
});
