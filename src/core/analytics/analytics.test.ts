/*
 * Tracks events for a stored company and user and checks the objects that land in
 * `window.dataLayer`. `pushedBy` starts with an empty array, runs the tracking calls, gives the
 * queue time to empty and returns what arrived. The company and the user are read during the
 * tracking call, so a test must change the storage before it. The queue belongs to the imported
 * module and lives on between tests, so a test shouldn't leave an event waiting.
 */
import * as events from '.';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { CompanyDetails, UserSessionData } from '../company';
import { storage } from '../storage';

const company: CompanyDetails = {
  id: 9,
  uuid: 'c-9',
  applicationVersion: 'colombia',
  membership: { planName: 'pro', isPaid: true },
  regime: 'SIMPLIFIED_REGIME',
};
const user: UserSessionData = { id: '12', email: 'ana@example.com', role: 'admin' };
/**
 * Payment type and method differ on purpose of the check below: the event must report CREDIT, not
 * CASH.
 */
const invoice = {
  id: '42',
  paymentMethod: 'CASH',
  paymentType: 'CREDIT',
  stamp: { legalStatus: 'STAMPED' },
  type: 'NATIONAL',
};
const taxes = [{ type: 'IVA' }, { type: 'ICO' }];

interface Pushed {
  event: string;
  company?: object;
  companyProperties?: object | null;
  eventProperties?: object;
}

/** Returns what `window.dataLayer` contains after these events. */
async function pushedBy(trackEvents: (track: typeof events) => void, track = events): Promise<Pushed[]> {
  // The same array is returned at the end, so events that arrive later still show up in the
  // caller's result.
  window.dataLayer = [];
  trackEvents(track);
  // Only `Date` is faked, so this is a real timer. It fires after the promise callbacks that are
  // already due, which is when queued events are pushed.
  await new Promise((resolve) => setTimeout(resolve));
  return window.dataLayer as Pushed[];
}

beforeEach(() => {
  // In Bogotá, where the tests run, it is 20:02 on January 4.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-01-05T01:02:03Z') });
  // Besides keeping the output quiet, the spy records the warnings that the magic link test
  // searches for the token.
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  storage.write('ledmor_companyDetails', company);
  storage.write('userSesionData', user);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  localStorage.clear();
});

it('adds company, user and time to an event', async () => {
  const [view, search] = await pushedBy((track) => {
    track.trackPageViewed('/invoices/5/detailPayment');
    track.trackAppSearchEngineUsed();
  });
  const shared = {
    idCompany: 9,
    uuid: 'c-9',
    email: 'ana@example.com',
    appVersion: 'colombia',
    isPaying: true,
    regime: 'SIMPLIFIED_REGIME',
  };
  // `toEqual` ignores keys that are undefined, so fields the company lacks, such as `sector` and
  // `registryDate`, needn't be listed.
  expect(view).toEqual({
    event: 'page-viewed',
    idCompany: 9,
    company: {
      ...shared,
      idProduct: null,
      planName: 'pro',
      eventTimestamp: '2027-01-04 20:02:03',
      appMobile: true,
      operatingSystem: 'Android',
      pageVisited: 'invoicesdetailPayment',
      url: '/invoices/5/detailPayment',
    },
  });
  expect(search).toEqual({
    event: 'app-search-engine-used',
    companyProperties: { ...shared, idUser: '12', acPlanName: 'pro', parity: 'even', role: 'admin' },
    eventProperties: { idProduct: 1, eventTimestamp: '2027-01-04 20:02:03', mobile: true },
  });
});

/**
 * What the invoice fields become without an invoice. The cases below override just what differs.
 */
const noInvoice = {
  id: 0,
  saleCondition: '',
  paymentMethod: '',
  status: '',
  emissionStatus: '',
  invoicetype: '',
  operationtype: '',
  retention: false,
  taxes: [],
};

it.each<[string, (track: typeof events) => void, object]>([
  [
    'an invoice',
    (track) => track.trackAppInvoiceCreated('normal', '', 0, invoice, taxes),
    {
      ...noInvoice,
      id: 42,
      paymentMethod: 'CREDIT',
      emissionStatus: 'STAMPED',
      invoicetype: 'NATIONAL',
      taxes: ['IVA', 'ICO'],
      first: true,
      appVersion: 'colombia',
    },
  ],
  [
    'an invoice that was rejected',
    (track) => track.trackAppInvoiceCreated('normal', { code: 1 }, 30),
    { ...noInvoice, error: { code: 1 }, first: false },
  ],
  ['a scanned expense', (track) => track.trackAppExpenseCreated(true, '', 'scanDocument'), { source: 'OCR' }],
  ['a typed expense', (track) => track.trackAppExpenseCreated(true, '', 'normal'), { source: 'Tradicional' }],
  ['a sign-up link', (track) => track.trackAppMagicLinkForwarded('signup', ''), { origin: 'register' }],
  ['a sign-in link', (track) => track.trackAppMagicLinkForwarded('login', ''), { origin: 'login' }],
  ['a link of unknown kind', (track) => track.trackAppMagicLinkEmailVisited(null, ''), { origin: 'login' }],
  [
    'a failed request',
    (track) => track.trackAppErrorTriggered('/items?a=1', { code: 3, message: 'No' }, '/items'),
    { error: '{"code":3,"message":"No"}', service: '/items?a=1', contextError: '/items', appVersionCode: '' },
  ],
  ['an empty error', (track) => track.trackAppErrorTriggered('/items', '', '/items'), { error: '' }],
  ['an error text', (track) => track.trackAppErrorTriggered('/items', 'No', '/items'), { error: '"No"' }],
])('tracks %s', async (_, trackEvent, eventProperties) => {
  // Only the listed fields are compared, but the array's length must match, so each case also
  // proves that a single event was sent.
  expect(await pushedBy(trackEvent)).toMatchObject([{ eventProperties }]);
});

// The changes are laid over the default company and user. An id of "x" counts as odd because
// `parseInt` gives NaN, and NaN % 2 isn't 0. A null instead of a change removes the user, which
// must not stop the event.
it.each<[string, Partial<CompanyDetails>, Partial<UserSessionData> | null, object]>([
  ['a user with an odd id', {}, { id: 7 }, { parity: 'odd' }],
  ['a user whose id is no number', {}, { id: 'x' }, { parity: 'odd' }],
  ['a missing user', {}, null, { idUser: null, email: null, role: null, parity: null }],
  ['a company without uuid and plan', { uuid: '', membership: undefined }, {}, { uuid: null, idCompany: 9 }],
])('sends the company properties for %s', async (_, companyChange, userChange, companyProperties) => {
  storage.write('ledmor_companyDetails', { ...company, ...companyChange });
  if (userChange) storage.write('userSesionData', { ...user, ...userChange });
  else storage.remove('userSesionData');
  expect(await pushedBy((track) => track.trackAppReportVisited())).toMatchObject([{ companyProperties }]);
});

it('sends no company on the sign-in pages, and never the token of a magic link', async () => {
  const link = '/login-with-magic-link/s3cret.t0ken';
  const pushed = await pushedBy((track) => {
    track.trackAppErrorTriggered('/login', '', '/login');
    track.trackAppErrorTriggered('/login', '', link);
    track.trackPageViewed(link);
  });
  expect(pushed).toMatchObject([
    { companyProperties: null, eventProperties: { contextError: '/login' } },
    { companyProperties: null, eventProperties: { contextError: '/login-with-magic-link' } },
    { company: { url: '/login-with-magic-link', pageVisited: 'login-with-magic-link' } },
  ]);
  // Searches the whole output, so the token is also found in a field that the expectation above
  // doesn't mention.
  expect(JSON.stringify([pushed, vi.mocked(console.warn).mock.calls])).not.toContain('t0ken');
});

it('sends events from before the end of the session in order, and none of the company’s events after it', async () => {
  const pushed = await pushedBy((track) => {
    track.trackAppErrorTriggered('/items', '', '/items');
    track.trackPageViewed('/items');
    track.trackAppPasswordUpdateSeen();
    // The first two events are still queued here, but they read the company when they were
    // tracked. The report event comes after the end and finds none, so it is dropped.
    storage.endSession();
    track.trackAppReportVisited();
  });
  expect(pushed.map(({ event }) => event)).toEqual([
    // Events before the sign-in don't wait for others.
    'app-password-update-seen',
    'app-error-triggered',
    'page-viewed',
  ]);
});

it('keeps the order and the time of all events, even if the first has to wait', async () => {
  // The promise is resolved by hand, which holds the first event back for as long as the test
  // needs.
  let resolveCount!: (count: number) => void;
  const count = new Promise<number>((resolve) => (resolveCount = resolve));
  const pushed = await pushedBy((track) => {
    track.trackAppInvoiceCreated('normal', '', count);
    track.trackPageViewed('/invoices');
  });
  // The page view has all it needs, yet it waits behind the invoice.
  expect(pushed).toEqual([]);
  // It is now 21:00 in Bogotá. The events must still show 20:02:03, the time at which they were
  // tracked.
  vi.setSystemTime('2027-01-05T02:00:00Z');
  resolveCount(0);
  await new Promise((resolve) => setTimeout(resolve));
  const eventTimestamp = '2027-01-04 20:02:03';
  expect(pushed).toMatchObject([
    { event: 'app-invoice-created', eventProperties: { eventTimestamp, first: true } },
    { event: 'page-viewed', company: { eventTimestamp } },
  ]);
});

it('never throws', async () => {
  const circular: Record<string, unknown> = {};
  // `JSON.stringify` throws on an object that contains itself. The error arises while the fields
  // are built, so the event is lost and the caller notices nothing.
  circular.self = circular;
  expect(await pushedBy((track) => track.trackAppErrorTriggered('/items', circular, '/items'))).toEqual([]);

  // Without a data layer, tracking must neither fail nor create one. An event before the sign-in
  // is pushed during the call, so the result can be checked without waiting.
  delete window.dataLayer;
  events.trackAppPasswordUpdateSeen();
  expect(window.dataLayer).toBeUndefined();
});

it('recognises an iPhone', async () => {
  // The events module reads `isIos` once, while it loads. The mock therefore works only on a fresh
  // import, and that copy has to be passed to `pushedBy`.
  vi.resetModules();
  vi.doMock('@/device/platform', () => ({ isIos: true, isNative: false }));
  const onIos = await import('.');
  const pushed = await pushedBy((track) => {
    track.trackPageViewed('/items');
    track.trackAppReportVisited();
  }, onIos);
  expect(pushed).toMatchObject([
    { company: { operatingSystem: 'iOS' } },
    { eventProperties: { platform: 'ios' } },
  ]);
});
