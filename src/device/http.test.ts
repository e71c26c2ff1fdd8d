import { beforeEach, expect, test, vi } from 'vitest';
import { request as call } from '@/core/api';
import { storage } from '@/core/storage';
import { uploadFile } from '@/core/upload';

const { request, clearAllCookies } = vi.hoisted(() => ({ request: vi.fn(), clearAllCookies: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true }));
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request }, CapacitorCookies: { clearAllCookies } }));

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

test('a form leaves the phone as a browser writes it', async () => {
  request.mockResolvedValue({ status: 200, data: { url: 'https://x.co/1' } });
  storage.write('ledmor_authHeader', 'Bearer 1');
  await uploadFile('https://x.co', new File(['ñ'], 'Año “nuevo”.txt'), { field: 'file' });
  const { headers, data } = lastSent();
  const form = Buffer.from(data, 'base64').toString();
  const [, mark] = /^multipart\/form-data; boundary=(.+)$/.exec(headers['Content-Type']!)!;
  expect(form.split(`--${mark}`)).toHaveLength(3);
  expect(form).toMatch(/name="file"; filename="Año “nuevo”.txt"[^]*\r\n\r\nñ\r\n/);
  expect(headers.Authorization).toBe('Bearer 1');
  expect(lastSent()).toMatchObject({ dataType: 'file' });
});

test('a call that the phone never ends is given up', async () => {
  vi.useFakeTimers();
  request.mockReturnValue(new Promise(() => undefined));
  const lost = expect(call('GET', 'sellers')).rejects.toMatchObject({ status: undefined });
  await vi.advanceTimersByTimeAsync(30_000);
  await lost;
  vi.useRealTimers();
});

test('the cookies of a session end with it', () => {
  storage.endSession();
  expect(clearAllCookies).toHaveBeenCalled();
});
