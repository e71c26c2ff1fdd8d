/*
 * Checks the native branch of the HTTP layer, mostly through the app's own `request`, with
 * Capacitor replaced by mocks. What the mocked plugin returns becomes the response, and its last
 * call shows what would have been sent. Two tests use fake timers to separate a request that
 * really times out from one whose response was only delayed by sleep.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { request as sendRequest } from '@/core/api';
import { storage } from '@/core/storage';
import { sendHttp } from './http';

const { request, clearAllCookies } = vi.hoisted(() => ({ request: vi.fn(), clearAllCookies: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true }));
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request }, CapacitorCookies: { clearAllCookies } }));
// The app must not use `Response` to encode forms: in WebKit, it can't read a form with a file.
vi.stubGlobal('Response', undefined);

interface Sent {
  headers: Record<string, string>;
  data: string;
}

const lastSent = () => request.mock.lastCall![0] as Sent;

beforeEach(() => void vi.resetAllMocks());

// The third column is the parsed body, or a pair of status and body for an error response. A 200
// with HTML counts as no response, so a wifi login page isn't taken for data.
test.each([
  [200, { id: 1 }, { id: 1 }],
  [200, '{"id":1}', { id: 1 }],
  [204, '', undefined],
  [200, '<title>Welcome to our wifi', 'no response'],
  [429, { code: 5 }, [429, { code: 5 }]],
  [500, '', [500, undefined]],
])('a native POST with the response %i %j returns %j', async (status, data, outcome) => {
  request.mockResolvedValue({ status, data });
  const result = sendRequest('POST', 'sellers', { body: { name: 'Ñandú' } }).catch(
    (error: { status?: number; responseBody: unknown }) =>
      error.status ? [error.status, error.responseBody] : 'no response',
  );
  expect(await result).toEqual(outcome);
  expect(lastSent()).toMatchObject({ method: 'POST', data: '{"name":"Ñandú"}' });
});

test('a phone sends a form with exactly the same bytes as a browser', async () => {
  request.mockResolvedValue({ status: 200 });
  // These bytes aren't valid UTF-8 and contain a lone line feed, so decoding them as text or
  // normalising their line breaks would change them.
  const content = Buffer.from([0, 255, 13, 10, 128, 10]);
  const body = new FormData();
  // In the value, only the line breaks change: `\n` becomes `\r\n`, while quotes and the backslash
  // stay. In field and file names, a quote becomes `%22` and a line break `%0D%0A`.
  body.append('a "note"', 'Ñandú\n"1"\\2\r\n');
  body.append('file', new File([content], 'Año “nuevo”, "1"\\2\r\n.png', { type: 'image/png' }));
  // An empty file without a type must still produce a part, with `application/octet-stream` and no
  // content.
  body.append('image', new File([], 'b'));
  const headers = { Authorization: 'Bearer 1' };
  const sendForm = () => sendHttp({ method: 'POST', url: 'https://x.co', headers, body, timeoutMs: 1000 });
  await sendForm();
  const sent = lastSent();
  expect(sent).toMatchObject({ headers, dataType: 'file' });
  // The boundary is random, so it is read from the header and used to build the expected body.
  // Four 32-bit numbers joined by hyphens have at most 43 characters, within the 70 that multipart
  // allows.
  const [, boundary] = /^multipart\/form-data; boundary=([\w-]{20,70})$/.exec(sent.headers['Content-Type']!)!;
  const start = `--${boundary}\r\nContent-Disposition: form-data; name=`;
  const parts = [
    `${start}"a %22note%22"\r\n\r\nÑandú\r\n"1"\\2\r\n\r\n`,
    `${start}"file"; filename="Año “nuevo”, %221%22\\2%0D%0A.png"\r\nContent-Type: image/png\r\n\r\n`,
    content,
    `\r\n${start}"image"; filename="b"\r\nContent-Type: application/octet-stream\r\n\r\n\r\n--${boundary}--\r\n`,
  ];
  expect(Buffer.from(sent.data, 'base64')).toEqual(Buffer.concat(parts.map((part) => Buffer.from(part))));
  // The same form sent again must get a new boundary, which shows as a different `Content-Type`.
  await sendForm();
  expect(lastSent().headers).not.toEqual(sent.headers);
});

test('a native request without a response times out', async () => {
  vi.useFakeTimers();
  request.mockReturnValue(new Promise(() => undefined));
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it occurs.
  const failed = expect(sendRequest('GET', 'sellers')).rejects.toMatchObject({ status: undefined });
  await vi.advanceTimersByTimeAsync(30_000);
  await failed;
  vi.useRealTimers();
});

test('a response that came while the phone slept is used', async () => {
  vi.useFakeTimers();
  let respond: (response: object) => void;
  request.mockReturnValue(new Promise((resolve) => (respond = resolve)));
  const saved = sendRequest('POST', 'sellers');
  // When the phone wakes up, the expired timer runs first.
  vi.advanceTimersToNextTimer();
  respond!({ status: 200, data: { id: 1 } });
  expect(await saved).toEqual({ id: 1 });
  vi.useRealTimers();
});

test('the end of a session deletes its cookies', () => {
  storage.endSession();
  // Nothing is awaited before this check, so the deletion must start during `endSession` itself.
  expect(clearAllCookies).toHaveBeenCalled();
});
