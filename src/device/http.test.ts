import { beforeEach, expect, test, vi } from 'vitest';
import { request as call } from '@/core/api';
import { storage } from '@/core/storage';
import { sendHttp } from './http';

const { request, clearAllCookies } = vi.hoisted(() => ({ request: vi.fn(), clearAllCookies: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true }));
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request }, CapacitorCookies: { clearAllCookies } }));
// WebKit lets nobody read a form that holds a file.
vi.stubGlobal('Response', undefined);

interface Sent {
  headers: Record<string, string>;
  data: string;
}

const lastSent = () => request.mock.lastCall![0] as Sent;

beforeEach(() => void vi.resetAllMocks());

test.each([
  [200, { id: 1 }, { id: 1 }],
  [200, '{"id":1}', { id: 1 }],
  [204, '', undefined],
  [200, '<title>Welcome to our wifi', 'lost'],
  [429, { code: 5 }, [429, { code: 5 }]],
  [500, '', [500, undefined]],
])('a save that the phone says was answered with %i %j gives %j', async (status, data, outcome) => {
  request.mockResolvedValue({ status, data });
  const answer = call('POST', 'sellers', { body: { name: 'Ñandú' } }).catch(
    (error: { status?: number; data: unknown }) => (error.status ? [error.status, error.data] : 'lost'),
  );
  expect(await answer).toEqual(outcome);
  expect(lastSent()).toMatchObject({ method: 'POST', data: '{"name":"Ñandú"}' });
});

test('a form leaves the phone byte for byte as browsers write it', async () => {
  request.mockResolvedValue({ status: 200 });
  const content = Buffer.from([0, 255, 13, 10, 128, 10]);
  const body = new FormData();
  body.append('a "note"', 'Ñandú\n"1"\\2\r\n');
  body.append('file', new File([content], 'Año “nuevo”, "1"\\2\r\n.png', { type: 'image/png' }));
  body.append('image', new File([], 'b'));
  const headers = { Authorization: 'Bearer 1' };
  const leave = () => sendHttp({ method: 'POST', address: 'https://x.co', headers, body, timeoutMs: 1000 });
  await leave();
  const sent = lastSent();
  expect(sent).toMatchObject({ headers, dataType: 'file' });
  const [, mark] = /^multipart\/form-data; boundary=([\w-]{20,70})$/.exec(sent.headers['Content-Type']!)!;
  const start = `--${mark}\r\nContent-Disposition: form-data; name=`;
  const parts = [
    `${start}"a %22note%22"\r\n\r\nÑandú\r\n"1"\\2\r\n\r\n`,
    `${start}"file"; filename="Año “nuevo”, %221%22\\2%0D%0A.png"\r\nContent-Type: image/png\r\n\r\n`,
    content,
    `\r\n${start}"image"; filename="b"\r\nContent-Type: application/octet-stream\r\n\r\n\r\n--${mark}--\r\n`,
  ];
  expect(Buffer.from(sent.data, 'base64')).toEqual(Buffer.concat(parts.map((part) => Buffer.from(part))));
  await leave();
  expect(lastSent().headers).not.toEqual(sent.headers);
});

test('a call that the phone never ends is given up', async () => {
  vi.useFakeTimers();
  request.mockReturnValue(new Promise(() => undefined));
  const lost = expect(call('GET', 'sellers')).rejects.toMatchObject({ status: undefined });
  await vi.advanceTimersByTimeAsync(30_000);
  await lost;
  vi.useRealTimers();
});

test('an answer that came while the phone slept counts', async () => {
  vi.useFakeTimers();
  let answer: (answer: object) => void;
  request.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const saved = call('POST', 'sellers');
  // On waking, the overdue timer comes first.
  vi.advanceTimersToNextTimer();
  answer!({ status: 200, data: { id: 1 } });
  expect(await saved).toEqual({ id: 1 });
  vi.useRealTimers();
});

test('the cookies of a session end with it', () => {
  storage.endSession();
  expect(clearAllCookies).toHaveBeenCalled();
});
