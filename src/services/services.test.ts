/*
 * Tests the services together with the real request and company code, in two ways. The URL tests
 * replace `fetch` with one that fails, then compare the URL that was requested with the one in the
 * error. The company and price list tests call `signIn` first, which sends requests to the sandbox
 * in memory and stores the session's header. `localStorage` is the state they share, so it is
 * emptied before every test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiConfig } from '@/core/api';
import { fetchCompanyDetails, getCompanyDetails } from '@/core/company';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';
import { getItemById, getItems, searchItems } from '@/views/items/itemsService';
import { sandbox } from '../../sandbox/app';
import { getAccountingSettings, getCategories } from './categories';
import { updateCompany } from './company';
import { getAllCities, getCheckDigit, getCitiesByDepartment, getCitiesByRegion } from './lookups';
import { getNotifications, markNotificationAsRead } from './notifications';
import { getInvoiceNumberTemplates } from './numberTemplates';
import { getPriceLists, searchPriceLists } from './priceLists';
import { searchProductKeys } from './productKeys';
import { getSearchResults } from './search';
import { getTwoStepStatus } from './twoStep';
import { getMostUsedUnits, searchUnits } from './units';

/**
 * Hoisted so that the mock factories below can use it. Like the end of a session, it empties
 * `localStorage`, so code that runs afterwards finds no stored company there.
 */
const expireSession = vi.hoisted(() => vi.fn(() => localStorage.clear()));
const presentAlert = vi.hoisted(() => vi.fn());
const trackAppErrorTriggered = vi.hoisted(() => vi.fn());
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/settings' } } } }));
vi.mock('@/core/session', () => ({ expireSession }));
vi.mock('@/core/dialogs', () => ({ presentAlert }));
vi.mock('@/core/analytics', () => ({ trackAppErrorTriggered }));

/**
 * Calls the sandbox directly instead of through `fetch`, so creating accounts and faults doesn't
 * depend on the request code under test.
 */
const postToSandbox = async (path: string, body: object): Promise<Record<string, string>> => {
  const init = {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  };
  return (await (await sandbox.request(`/sandbox/${path}`, init)).json()) as Record<string, string>;
};

/** Signs in to a new company of the sandbox, without a network. */
async function signIn(): Promise<string | undefined> {
  // The stub has the arguments of `fetch`, so the request code runs unchanged and gets the
  // sandbox's responses.
  vi.stubGlobal('fetch', (requestUrl: string, init: RequestInit) => sandbox.request(requestUrl, init));
  const { jwt, email } = await postToSandbox('accounts', { country: 'colombia' });
  storage.write('ledmor_authHeader', `Bearer ${jwt}`);
  return email;
}

// Clearing forgets the recorded calls but keeps the implementation of `expireSession`, which a
// reset might drop. A stubbed `fetch` isn't restored here, so a test has to set its own, directly
// or through `signIn`.
beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
});

const { url, configUrl, unitsUrl, accountUrl } = apiConfig;
const notificationsUrl = `${settings.notificationCenterUrl}/v1/notifications`;

// A row has the call, the URL that may be reported, and the rest of the query, which must not be.
// Joined, the two texts are the requested URL. The rest begins with `?`, or with `&` if loggable
// parameters come before it, as in `?ignorePermissions=true` and `&type=asset`.
test.each([
  [() => getCategories(), `${url}/categories`, ''],
  [() => getCategories('cost'), `${url}/categories`, '?type=cost'],
  [() => getAccountingSettings(), `${url}/categories/accounting/settings?ignorePermissions=true`, ''],
  [
    () => getAccountingSettings('asset'),
    `${url}/categories/accounting/settings?ignorePermissions=true`,
    '&type=asset',
  ],
  [() => searchPriceLists('a&b'), `${url}/price-lists/query`, '?query=a%26b'],
  [() => getInvoiceNumberTemplates(), `${url}/number-templates?documentType=invoice`, ''],
  [() => getAllCities('peru'), `${configUrl}/cities?&application_version=peru`, ''],
  [() => getCitiesByRegion(7, 'chile'), `${configUrl}/cities?region_id=7&application_version=chile`, ''],
  [() => getCheckDigit('8-1 2'), `${url}/company/check-digit?ruc=8-1%202&type=0`, ''],
  [
    () => getItems(undefined, undefined, 0),
    `${url}/items`,
    '?order_direction=asc&limit=30&start=0&idWarehouse=0&type=simple,kit,variant&fields=negativeSale',
  ],
  [
    () => searchItems('a#b', null),
    `${url}/items/query`,
    '?query=a%23b&type=simple,kit,variant&fields=negativeSale',
  ],
  [() => getItemById(7), `${url}/items/7?fields=negativeSale`, ''],
  [
    () => getMostUsedUnits('mexico', 'es'),
    `${unitsUrl}?application_version=mexico&lang=es&most_used=true`,
    '',
  ],
  [
    () => searchUnits('a&b', 'mexico', 'en'),
    `${unitsUrl}?application_version=mexico&query=a%26b&lang=en`,
    '',
  ],
  [
    () => searchProductKeys('', 'costaRica'),
    `${configUrl}/products-keys?name_contains=&limit=20&application_version=costaRica`,
    '',
  ],
  [() => getSearchResults('a b'), `${url}/search`, '?query=a%20b'],
  [() => getTwoStepStatus('a+b&c@x.co'), `${accountUrl}/a2f/is-active`, '?email=a%2Bb%26c@x.co'],
  [
    () => getNotifications('abc'),
    `${notificationsUrl}/web/application/ledmor-web/user/abc?page=1&limit=10&section=mobile-bell&type=bell`,
    '',
  ],
  [() => markNotificationAsRead(5, 7), `${notificationsUrl}/mark-as-read/5?messageId=7`, ''],
])(
  'if %s fails, the error report has the URL %s without the parameters "%s"',
  async (send, reportedUrl, hiddenQuery) => {
    // Creates a new response for each call, because a response's body can be read only once. The
    // status 500 makes the service's promise reject with the error that is checked below.
    const fetch = vi.fn(() => Promise.resolve(new Response(null, { status: 500 })));
    vi.stubGlobal('fetch', fetch);
    await expect(send()).rejects.toMatchObject({ endpoint: reportedUrl });
    // Proves that the hidden parameters were really sent, and are missing only from the error.
    expect(fetch).toHaveBeenCalledWith(reportedUrl + hiddenQuery, expect.anything());
  },
);

test('without a department there are no cities', async () => {
  // Any request would reject and fail the test, so the empty list must come from the check for an
  // empty parent id.
  vi.stubGlobal('fetch', () => Promise.reject(new Error('Unexpected request')));
  expect(await getCitiesByDepartment('', 'colombia')).toEqual([]);
});

test('only active price lists are offered', async () => {
  await signIn();
  // Comparing the names as a list also fixes their order.
  expect((await getPriceLists()).map(({ name }) => name)).toEqual([
    'General',
    'Mayoristas',
    'Distribuidores',
  ]);
  expect(await searchPriceLists('pasada')).toEqual([]);
});

test('after a save, the company is stored as the service returns it', async () => {
  await signIn();
  // The name is sent in parts but comes back as one text, so `Ana Ruiz` shows that the result is
  // the service's version and not the body that was sent.
  const saved = await updateCompany({ name: { firstName: 'Ana', lastName: 'Ruiz' } }, true);
  expect(saved).toMatchObject({ name: 'Ana Ruiz', seenTutorialWizard: true });
  expect(getCompanyDetails()).toMatchObject({ name: 'Ana Ruiz' });
  // A refused save must reject and leave the stored company alone, which the next line confirms
  // with the earlier name.
  await expect(updateCompany({ name: '' })).rejects.toMatchObject({ details: { code: 6003 } });
  expect(getCompanyDetails()).toMatchObject({ name: 'Ana Ruiz' });
});

test('loading some fields of the company keeps the others', async () => {
  await signIn();
  await updateCompany({ sector: 'retail', phone: '1' });
  // The response itself has no `sector`, so the value found in the next line can only come from
  // what was stored before. Replacing the stored company instead of merging into it would lose the
  // field.
  expect(await fetchCompanyDetails()).not.toHaveProperty('sector');
  expect(getCompanyDetails()).toMatchObject({ sector: 'retail', employeesNumber: '1-10', phone: '1' });
});

// With 429 the save still returns the new name. With 401 the session ends and there is no company
// to return.
test.each([
  ['429', 0, 'Nueva'],
  ['401', 1, undefined],
])(
  'if loading the saved company fails with %s, the session ends %i times and the returned name is %s',
  async (kind, expiryCount, name) => {
    const email = await signIn();
    // The fault is limited to requests with `fields=` in their path, so the save itself succeeds
    // and only loading the company afterwards fails.
    await postToSandbox('faults', { email, kind, path: 'fields=' });
    // The promise resolves in both cases, because the save has already succeeded. The failure is
    // tracked once, without an alert.
    expect((await updateCompany({ name: 'Nueva' }))?.name).toBe(name);
    expect(trackAppErrorTriggered).toHaveBeenCalledOnce();
    expect(expireSession).toHaveBeenCalledTimes(expiryCount);
    expect(presentAlert).not.toHaveBeenCalled();
  },
);
