import { beforeEach, expect, test, vi } from 'vitest';
import { apiConfig, request, requestHeaders, type ServiceError } from './api';
import { storage } from './storage';
import { attachFile, uploadFile } from './upload';

const answer = (status: number, body?: string) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(() => Promise.resolve(new Response(body, { status }))),
  );

beforeEach(() => localStorage.clear());

test('a path and a query from outside stay what they are; only one of the queries is reported', async () => {
  answer(400, '{"code":6003,"message":"No"}');
  const call = request('GET', ['contacts', 'a/../b?c'], {
    reportedQuery: { fields: 'one,two', type: undefined },
    query: { query: 'R&D ñ', category: null },
  });
  const endpoint = `${apiConfig.url}/contacts/a%2F..%2Fb%3Fc?fields=one,two`;
  await expect(call).rejects.toMatchObject({
    status: 400,
    data: { code: 6003, message: 'No' },
    endpoint,
  });
  expect(fetch).toHaveBeenCalledWith(`${endpoint}&query=R%26D%20%C3%B1`, expect.anything());
});

test('a refusal without a body has no data; an answer that never comes has no status', async () => {
  answer(500);
  await expect(request('GET', 'company')).rejects.toMatchObject({ status: 500, data: undefined, body: {} });
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')));
  await expect(request('GET', 'company')).rejects.toMatchObject({ status: undefined });
});

const file = new File(['x'], 'logo.png');

test.each([
  ['read', 30, () => request('GET', 'company')],
  ['save', 60, () => request('POST', 'company', { body: {} })],
  ['file', 180, () => uploadFile('/logo', file, { field: 'image' })],
])('a %s is given up after %i seconds, also when its answer has begun', async (_, seconds, call) => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => {
    const text = () => new Promise((_, reject) => signal.addEventListener('abort', reject));
    return Promise.resolve({ status: 200, text });
  });
  const lost = vi.fn();
  call().catch(lost);
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(lost).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(lost).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

const hotel = '\n<!doctype html><title>Welcome to our wifi';

test.each([
  ['DELETE', '', 'done'],
  ['DELETE', 'OK', 'done'],
  ['DELETE', hotel, 'lost'],
  ['GET', '', 'lost'],
  ['GET', 'null', 'lost'],
  ['GET', '[]', 'done'],
  ['GET', '[{"id":1},{"i', 'lost'],
  ['GET', hotel, 'lost'],
] as const)('a %s that is answered with %j is %s', async (method, body, outcome) => {
  answer(200, body);
  const call = request(method, 'company').then(
    () => 'done',
    ({ status }: ServiceError) => status ?? 'lost',
  );
  expect(await call).toBe(outcome);
});

test.each([401, 403])('a %s to one session is no answer once another has been opened', async (status) => {
  storage.write('ledmor_authHeader', 'Bearer 1');
  answer(status);
  const late = request('GET', 'company');
  storage.write('ledmor_authHeader', 'Bearer 2');
  await expect(late).rejects.toMatchObject({ status: undefined });
  await expect(request('GET', 'company')).rejects.toMatchObject({ status });
});

test.each([
  ['no session', requestHeaders.contentType],
  ['a key of its own', () => ({ Authorization: 'Bearer key' })],
])('a service that is sent %s refuses with its own words', async (_, headers) => {
  storage.write('ledmor_authHeader', 'Bearer 1');
  answer(401, '{"message":"No"}');
  await expect(request('GET', 'lookup', { headers })).rejects.toMatchObject({
    status: 401,
    body: { message: 'No' },
  });
});

test('the header forms follow the stored session', () => {
  const source = { 'X-Data-Source': 'mobile-app' };
  const json = { 'Content-Type': 'application/json' };
  expect(requestHeaders.shared()).toEqual({ ...source, ...json });
  storage.write('ledmor_authHeader', 'Bearer 1');
  const session = { Authorization: 'Bearer 1' };
  expect(Object.fromEntries(Object.entries(requestHeaders).map(([name, form]) => [name, form()]))).toEqual({
    shared: { ...session, ...source, ...json },
    preSession: { ...source, ...json },
    storedSession: { ...session, ...json },
    contentType: json,
    clientDefaults: {},
    upload: session,
  });
});

test.each([
  [400, '{"code":1712,"message":"x"}', 'Error 1712'],
  [400, '{"code":429}', /^Has sobrepasado el límite/],
  [429, '', /^Has sobrepasado el límite/],
  [400, '{"code":5,"message":"Too large"}', 'Too large'],
  [400, '{"message":"without a code"}', 'error'],
  [500, 'not json', 'error'],
])('an upload refused with %s %s says %s', async (status, body, text) => {
  answer(status, body);
  await expect(uploadFile('/logo', file, { field: 'image' })).rejects.toThrow(text);
});

test.each([
  ['{"url":"/1.png"}', '/1.png'],
  ['{}', undefined],
  ['', undefined],
])('a file is with its record when that is answered with %j', async (body, address) => {
  answer(200, body);
  expect(await attachFile(file, 'items', 7)).toBe(address);
});
