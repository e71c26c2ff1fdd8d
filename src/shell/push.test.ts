import { beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';

type Heard = (event: object) => void;

/** The phone's side: what it allows, and whom it tells. */
const phone = vi.hoisted(() => ({
  isIos: false,
  receive: 'granted',
  heard: new Map<string, Heard[]>(),
  register: vi.fn(),
  unregister: vi.fn(),
  takeBack: vi.fn(),
}));
const push = vi.hoisted(() => vi.fn());

vi.mock('./router', () => ({ router: { push } }));
vi.mock('@/device/platform', () => ({
  isNative: true,
  get isIos() {
    return phone.isIos;
  },
}));
vi.mock('@capacitor/push-notifications', () => ({
  PushNotifications: {
    checkPermissions: () => Promise.resolve({ receive: 'prompt' }),
    requestPermissions: () => Promise.resolve({ receive: phone.receive }),
    addListener: (event: string, heard: Heard) => {
      phone.heard.set(event, [...(phone.heard.get(event) ?? []), heard]);
      return Promise.resolve();
    },
    register: phone.register,
    unregister: phone.unregister,
    removeAllDeliveredNotifications: phone.takeBack,
  },
}));
vi.mock('@capacitor/browser', () => ({ Browser: { open: (page: object) => Promise.resolve(opened(page)) } }));

const opened = vi.fn();
const subscribed = vi.fn<(address: string, call: RequestInit) => Promise<Response>>();

const tell = (event: string, data: object): void => phone.heard.get(event)?.forEach((heard) => heard(data));
const isRegistered = () => storage.has('loadPermissionsForPushNotification');

/** The app as it starts, with the platform's Firebase file in place. */
async function start() {
  vi.resetModules();
  return (await import('./push')).setUpPushNotifications;
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.stubEnv('VITE_PUSH_NOTIFICATIONS', 'on');
  vi.stubGlobal('fetch', subscribed.mockResolvedValue(new Response('{}')));
  localStorage.clear();
  phone.heard.clear();
  phone.isIos = false;
  phone.receive = 'granted';
  // The token comes at once, before the phone has answered.
  phone.register.mockImplementation(() => {
    tell('registration', { value: 'token' });
    return Promise.resolve();
  });
  storage.write('ledmor_companyDetails', { id: 7, applicationVersion: 'peru' });
  storage.write('userSesionData', { id: 1, idGlobal: 'abc' });
});

test('a phone that allows it is registered once, however often the menu opens', async () => {
  const setUp = await start();
  await Promise.all(Array.from({ length: 5 }, setUp));
  for (let opening = 0; opening < 5; opening++) await setUp();
  expect(isRegistered()).toBe(true);
  expect(subscribed).toHaveBeenCalledOnce();
  const [address, { body }] = subscribed.mock.lastCall!;
  expect(address).toMatch(/\/v1\/subscribe_device\?companyId=7$/);
  expect(JSON.parse(body as string)).toEqual({ token: 'token', device: 'Android', userId: 'abc' });
});

test('a refusal leaves nothing behind, so the next refresh asks again', async () => {
  const setUp = await start();
  phone.receive = 'denied';
  await setUp();
  expect([isRegistered(), phone.heard.size, phone.register.mock.calls.length]).toEqual([false, 0, 0]);
  phone.receive = 'granted';
  await setUp();
  expect(isRegistered()).toBe(true);
});

test('after a sign-out meanwhile, the next user is registered too', async () => {
  const setUp = await start();
  storage.write('ledmor_authHeader', 'Bearer 1');
  phone.register.mockImplementationOnce(() => Promise.resolve(storage.endSession()));
  await setUp();
  expect(isRegistered()).toBe(false);
  expect(phone.unregister).toHaveBeenCalledOnce();
});

test('a session that ends leaves no messages, nor a registration', async () => {
  const setUp = await start();
  storage.endSession();
  expect(phone.unregister).not.toHaveBeenCalled();
  await setUp();
  phone.unregister.mockRejectedValueOnce(new Error('No connection'));
  storage.endSession();
  storage.endSession();
  expect(phone.unregister).toHaveBeenCalledOnce();
  expect(phone.takeBack).toHaveBeenCalledOnce();
});

test('an iPhone whose session has expired before the app opens takes its messages back with its token', async () => {
  storage.write('loadPermissionsForPushNotification', 'true');
  phone.takeBack.mockRejectedValueOnce(new Error('No token yet'));
  storage.endSession();
  await vi.waitFor(() => expect(phone.takeBack).toHaveBeenCalledTimes(2));
  const [order] = phone.register.mock.invocationCallOrder;
  expect(phone.unregister.mock.invocationCallOrder.at(-1)).toBeGreaterThan(order!);
});

test('whoever signs in right after that gets a token of their own', async () => {
  const setUp = await start();
  const { unregisterFromPush } = await import('@/device/push');
  vi.useFakeTimers();
  let token = 'old';
  // The phone answers before it has forgotten the token.
  phone.unregister.mockImplementationOnce(() => {
    setTimeout(() => (token = 'new'), 2000);
    return Promise.resolve();
  });
  phone.register.mockImplementationOnce(() => Promise.resolve(tell('registration', { value: token })));
  await unregisterFromPush();
  const done = setUp();
  await vi.advanceTimersByTimeAsync(5000);
  await done;
  expect(subscribed.mock.lastCall![1].body).toContain('"token":"new"');
  vi.useRealTimers();
});

test('an iPhone registers in each run of the app, or it could take no messages back', async () => {
  phone.isIos = true;
  storage.write('loadPermissionsForPushNotification', 'true');
  const setUp = await start();
  await setUp();
  await setUp();
  expect(phone.register).toHaveBeenCalledOnce();
});

test.each([
  ['https://ledmor.example/news', 1],
  ['javascript:alert(1)', 0],
  [undefined, 0],
])('a tapped message with the address %s shows the notifications and %i page', async (url, pages) => {
  storage.write('loadPermissionsForPushNotification', 'true');
  await (
    await start()
  )();
  expect(phone.register).not.toHaveBeenCalled();
  tell('pushNotificationActionPerformed', { notification: { data: { url } } });
  await vi.waitFor(() => expect(push).toHaveBeenCalledExactlyOnceWith('/notifications'));
  await new Promise((done) => setTimeout(done));
  expect(opened).toHaveBeenCalledTimes(pages);
});

test('a message that is tapped during a question opens once the answer has been dealt with', async () => {
  storage.write('loadPermissionsForPushNotification', 'true');
  await (
    await start()
  )();
  const { loadingOverlay } = await import('@/core/loading');
  vi.useFakeTimers();
  const question = document.body.appendChild(document.createElement('ion-alert'));
  tell('pushNotificationActionPerformed', { notification: {} });
  await vi.advanceTimersByTimeAsync(5000);
  question.remove();
  await vi.advanceTimersByTimeAsync(500);
  loadingOverlay.isUp = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(push).not.toHaveBeenCalled();
  loadingOverlay.isUp = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(push).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('without the Firebase file nobody is asked', async () => {
  vi.stubEnv('VITE_PUSH_NOTIFICATIONS', '');
  await (
    await start()
  )();
  expect(phone.register).not.toHaveBeenCalled();
});
