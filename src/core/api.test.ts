/*
 * Runs `request`, `uploadFile` and `attachFile` against a stubbed global `fetch`, so that
 * encoding, timeouts and error rules are checked from the built URL to the settled promise.
 * `respondWith` sets the answer, and the test then compares the resolved value or the fields of
 * the `ServiceError`. The stored session is shared state: some tests write `ledmor_authHeader`
 * before a request or while it is running, because `send` compares the session at its start with
 * the one at its end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiConfig, request, requestHeaders, type ServiceError } from './api';
import { storage } from './storage';
import { attachFile, uploadFile } from './upload';

const respondWith = (status: number, body?: string) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(() => Promise.resolve(new Response(body, { status }))),
  );

beforeEach(() => localStorage.clear());

test('encodes the path and the query; the endpoint of an error leaves out `query`', async () => {
  respondWith(400, '{"code":6003,"message":"No"}');
  const response = request('GET', ['contacts', 'a/../b?c'], {
    loggableQuery: { fields: 'one,two', type: undefined },
    query: { query: 'R&D ñ', category: null },
  });
  // The `/` and `?` inside the second segment become %2F and %3F, so an id can't change the route.
  // The comma stays, and `type: undefined` adds no parameter.
  const endpoint = `${apiConfig.url}/contacts/a%2F..%2Fb%3Fc?fields=one,two`;
  await expect(response).rejects.toMatchObject({
    status: 400,
    responseBody: { code: 6003, message: 'No' },
    endpoint,
  });
  expect(fetch).toHaveBeenCalledWith(`${endpoint}&query=R%26D%20%C3%B1`, expect.anything());
});

test('an error response without a body has no details; a missing response has no status', async () => {
  respondWith(500);
  await expect(request('GET', 'company')).rejects.toMatchObject({
    status: 500,
    responseBody: undefined,
    details: {},
  });
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')));
  await expect(request('GET', 'company')).rejects.toMatchObject({ status: undefined });
});

const file = new File(['x'], 'logo.png');

test.each([
  ['GET', 30, () => request('GET', 'company')],
  ['POST', 60, () => request('POST', 'company', { body: {} })],
  ['file upload', 180, () => uploadFile('/logo', file, { field: 'image' })],
])('a %s times out after %i seconds, even if the response has begun', async (_, seconds, sendRequest) => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => {
    // The status arrives at once, but the body never does: only the abort signal settles it. A
    // timeout that ended with the arrival of the status would leave this request pending forever.
    const text = () => new Promise((_, reject) => signal.addEventListener('abort', reject));
    return Promise.resolve({ status: 200, text });
  });
  const onTimeout = vi.fn();
  sendRequest().catch(onTimeout);
  // One millisecond short of the limit, so 29,999 ms for the GET; the next step reaches 30,000.
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(onTimeout).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(onTimeout).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

const wifiSignInPage = '\n<!doctype html><title>Welcome to our wifi';

test.each([
  ['DELETE', '', 'succeeds'],
  ['DELETE', 'OK', 'succeeds'],
  ['DELETE', wifiSignInPage, 'fails'],
  ['GET', '', 'fails'],
  ['GET', 'null', 'fails'],
  ['GET', '[]', 'succeeds'],
  ['GET', '[{"id":1},{"i', 'fails'],
  ['GET', wifiSignInPage, 'fails'],
] as const)('a %s with the response %j %s', async (method, body, outcome) => {
  respondWith(200, body);
  // A page with status 200 that isn't usable must reject without a status. If the error carried
  // one, the outcome would be 200 instead of 'fails'.
  const result = request(method, 'company').then(
    () => 'succeeds',
    ({ status }: ServiceError) => status ?? 'fails',
  );
  expect(await result).toBe(outcome);
});

test.each([401, 403])(
  'the status %i for an old session is ignored once the user has signed in again',
  async (status) => {
    storage.write('ledmor_authHeader', 'Bearer 1');
    respondWith(status);
    // Not awaited: `send` reads the session before its first `await`, so this request belongs to
    // 'Bearer 1', although the answer is handled after 'Bearer 2' is stored.
    const late = request('GET', 'company');
    storage.write('ledmor_authHeader', 'Bearer 2');
    await expect(late).rejects.toMatchObject({ status: undefined });
    await expect(request('GET', 'company')).rejects.toMatchObject({ status });
  },
);

test.each([
  ['no `Authorization`', requestHeaders.contentType],
  ['another service’s key', () => ({ Authorization: 'Bearer key' })],
])('during a session, the error of a request with %s keeps its status and message', async (_, headers) => {
  // `send` compares the stored session with itself, not with the header that was sent, so a
  // missing or foreign `Authorization` doesn't look like a new sign-in.
  storage.write('ledmor_authHeader', 'Bearer 1');
  respondWith(401, '{"message":"No"}');
  await expect(request('GET', 'lookup', { headers })).rejects.toMatchObject({
    status: 401,
    details: { message: 'No' },
  });
});

test('the header sets contain the session that is stored at the moment', () => {
  const source = { 'X-Data-Source': 'mobile-app' };
  const json = { 'Content-Type': 'application/json' };
  expect(requestHeaders.shared()).toEqual({ ...source, ...json });
  storage.write('ledmor_authHeader', 'Bearer 1');
  const session = { Authorization: 'Bearer 1' };
  // Calls every entry, so a set that is added to `requestHeaders` fails here until its headers are
  // listed below.
  expect(
    Object.fromEntries(Object.entries(requestHeaders).map(([name, getHeaders]) => [name, getHeaders()])),
  ).toEqual({
    shared: { ...session, ...source, ...json },
    preSession: { ...source, ...json },
    sharedWithoutSource: { ...session, ...json },
    contentType: json,
    none: {},
    upload: session,
  });
});

// The code 429 counts both in the body and as the HTTP status. A string given to `toThrow` may
// match just a part of the message.
test.each([
  [400, '{"code":1712,"message":"x"}', 'Error 1712'],
  [400, '{"code":429}', /^Has sobrepasado el límite/],
  [429, '', /^Has sobrepasado el límite/],
  [400, '{"code":5,"message":"Too large"}', 'Too large'],
  [400, '{"message":"without a code"}', 'error'],
  [500, 'not json', 'error'],
])('an upload that fails with %s %s has the message %s', async (status, body, text) => {
  respondWith(status, body);
  await expect(uploadFile('/logo', file, { field: 'image' })).rejects.toThrow(text);
});

test.each([
  ['{"url":"/1.png"}', '/1.png'],
  ['{}', undefined],
  ['', undefined],
])('after the response %j, an attached file has the URL %s', async (body, url) => {
  respondWith(200, body);
  expect(await attachFile(file, 'items', 7)).toBe(url);
});
