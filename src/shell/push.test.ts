/*
 * Runs the push registration against a fake phone, a fake `fetch` and a fake router. `beforeEach`
 * stores a company and a user and grants permission; most tests then load a new copy of the module
 * with `start` and call the function it returns. `fakePhone` keeps the listeners that the code
 * adds, and `emit` calls them as the phone would when a token arrives or a message is tapped. The
 * results are read from the mocks and from the stored flag `loadPermissionsForPushNotification`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';

type Listener = (event: object) => void;

/**
 * Vitest moves `vi.mock` above the imports, so what its factories use at once has to exist by
 * then; `vi.hoisted` creates it early.
 */
const fakePhone = vi.hoisted(() => ({
  isIos: false,
  permission: 'granted',
  listeners: new Map<string, Listener[]>(),
  register: vi.fn(),
  unregister: vi.fn(),
  removeDelivered: vi.fn(),
}));
const openPage = vi.hoisted(() => vi.fn());

vi.mock('./router', () => ({ router: { push: openPage } }));
vi.mock('@/device/platform', () => ({
  isNative: true,
  // A getter, so that a test can change `fakePhone.isIos` after the mock has been created.
  get isIos() {
    return fakePhone.isIos;
  },
}));
vi.mock('@capacitor/push-notifications', () => ({
  PushNotifications: {
    checkPermissions: () => Promise.resolve({ receive: 'prompt' }),
    requestPermissions: () => Promise.resolve({ receive: fakePhone.permission }),
    addListener: (event: string, listener: Listener) => {
      fakePhone.listeners.set(event, [...(fakePhone.listeners.get(event) ?? []), listener]);
      return Promise.resolve();
    },
    register: fakePhone.register,
    unregister: fakePhone.unregister,
    removeAllDeliveredNotifications: fakePhone.removeDelivered,
  },
}));
vi.mock('@capacitor/browser', () => ({
  Browser: { open: (page: object) => Promise.resolve(openBrowser(page)) },
}));

const openBrowser = vi.fn();
const fetchMock = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();

const emit = (event: string, data: object): void =>
  fakePhone.listeners.get(event)?.forEach((listener) => listener(data));
const isRegistered = () => storage.has('loadPermissionsForPushNotification');

/** Loads the module again, as if the app had been restarted. */
async function start() {
  // `push.ts` keeps `isListening` and `runningSetUp` in module variables, which would otherwise
  // carry over from one test to the next.
  vi.resetModules();
  return (await import('./push')).setUpPushNotifications;
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.stubEnv('VITE_PUSH_NOTIFICATIONS', 'on');
  vi.stubGlobal('fetch', fetchMock.mockResolvedValue(new Response('{}')));
  localStorage.clear();
  fakePhone.listeners.clear();
  fakePhone.isIos = false;
  fakePhone.permission = 'granted';
  // The token arrives before `register` resolves.
  fakePhone.register.mockImplementation(() => {
    emit('registration', { value: 'token' });
    return Promise.resolve();
  });
  storage.write('ledmor_companyDetails', { id: 7, applicationVersion: 'peru' });
  storage.write('userSesionData', { id: 1, idGlobal: 'abc' });
});

test('a phone with permission is registered once, however often the menu opens', async () => {
  const setUp = await start();
  // The five calls at once share the run in `runningSetUp`. Those after it find the stored flag
  // and, as this isn't an iPhone, don't register again.
  await Promise.all(Array.from({ length: 5 }, setUp));
  for (let count = 0; count < 5; count++) await setUp();
  expect(isRegistered()).toBe(true);
  expect(fetchMock).toHaveBeenCalledOnce();
  const [url, { body }] = fetchMock.mock.lastCall!;
  expect(url).toMatch(/\/v1\/subscribe_device\?companyId=7$/);
  expect(JSON.parse(body as string)).toEqual({ token: 'token', device: 'Android', userId: 'abc' });
});

test('without permission the phone isn’t registered, and the next attempt asks for permission again', async () => {
  const setUp = await start();
  fakePhone.permission = 'denied';
  await setUp();
  // `setUp` returns before `listen`, so there isn't even a listener.
  expect([isRegistered(), fakePhone.listeners.size, fakePhone.register.mock.calls.length]).toEqual([
    false,
    0,
    0,
  ]);
  fakePhone.permission = 'granted';
  await setUp();
  expect(isRegistered()).toBe(true);
});

test('a sign-out during the registration undoes it, so that the phone registers again for the next user', async () => {
  const setUp = await start();
  storage.write('ledmor_authHeader', 'Bearer 1');
  // The session ends while `register` is running. `setUp` then reads a different
  // `ledmor_authHeader` than at its start, so it calls `unregisterFromPush` instead of storing the
  // flag.
  fakePhone.register.mockImplementationOnce(() => Promise.resolve(storage.endSession()));
  await setUp();
  expect(isRegistered()).toBe(false);
  expect(fakePhone.unregister).toHaveBeenCalledOnce();
});

test('the end of a session removes messages and registration once', async () => {
  const setUp = await start();
  storage.endSession();
  expect(fakePhone.unregister).not.toHaveBeenCalled();
  await setUp();
  // Even a failed attempt counts: the second `endSession` must not repeat it.
  fakePhone.unregister.mockRejectedValueOnce(new Error('No connection'));
  storage.endSession();
  storage.endSession();
  expect(fakePhone.unregister).toHaveBeenCalledOnce();
  expect(fakePhone.removeDelivered).toHaveBeenCalledOnce();
});

test('at the end of a session, a phone without a push token first registers, and then removes its messages', async () => {
  // The flag stands for a registration in an earlier run of the app; this test emits no token
  // before the session ends.
  storage.write('loadPermissionsForPushNotification', 'true');
  fakePhone.removeDelivered.mockRejectedValueOnce(new Error('No token yet'));
  storage.endSession();
  await vi.waitFor(() => expect(fakePhone.removeDelivered).toHaveBeenCalledTimes(2));
  const [registerOrder] = fakePhone.register.mock.invocationCallOrder;
  // `at(-1)` takes the last call, because an earlier attempt to unregister may have come before
  // the registration.
  expect(fakePhone.unregister.mock.invocationCallOrder.at(-1)).toBeGreaterThan(registerOrder!);
});

test('a user who signs in right after a sign-out gets a new token', async () => {
  const setUp = await start();
  // Imported after `start`, so that it belongs to the same copy of `@/device/push` that `setUp`
  // uses.
  const { unregisterFromPush } = await import('@/device/push');
  vi.useFakeTimers();
  let token = 'old';
  // `unregister` resolves before the phone has forgotten the token.
  fakePhone.unregister.mockImplementationOnce(() => {
    setTimeout(() => (token = 'new'), 2000);
    return Promise.resolve();
  });
  fakePhone.register.mockImplementationOnce(() => Promise.resolve(emit('registration', { value: token })));
  await unregisterFromPush();
  const done = setUp();
  // The old token lasts for 2000 ms. `setUp` has to wait longer than that before it registers, but
  // less than 5000 ms, or `done` would never resolve.
  await vi.advanceTimersByTimeAsync(5000);
  await done;
  expect(fetchMock.mock.lastCall![1].body).toContain('"token":"new"');
  vi.useRealTimers();
});

test('an iPhone registers once in each run of the app, so that it can remove its messages', async () => {
  fakePhone.isIos = true;
  // Despite the flag, the first call registers, because `isListening` is still false; after it,
  // `isListening` is true and the second call doesn't.
  storage.write('loadPermissionsForPushNotification', 'true');
  const setUp = await start();
  await setUp();
  await setUp();
  expect(fakePhone.register).toHaveBeenCalledOnce();
});

test.each([
  ['https://ledmor.example/news', 1],
  ['javascript:alert(1)', 0],
  [undefined, 0],
])('tapping a message with the URL %s opens the notifications and %i web pages', async (url, pages) => {
  // With the flag, `setUp` skips permission and registration but still adds the listener for taps.
  storage.write('loadPermissionsForPushNotification', 'true');
  const setUp = await start();
  await setUp();
  expect(fakePhone.register).not.toHaveBeenCalled();
  emit('pushNotificationActionPerformed', { notification: { data: { url } } });
  await vi.waitFor(() => expect(openPage).toHaveBeenCalledExactlyOnceWith('/notifications'));
  // The web page is opened after the notifications, so this gives a call of `openBrowser` time to
  // happen before the count.
  await new Promise((done) => setTimeout(done));
  expect(openBrowser).toHaveBeenCalledTimes(pages);
});

test('a tapped message opens after all alerts are closed and all tasks have ended', async () => {
  storage.write('loadPermissionsForPushNotification', 'true');
  const setUp = await start();
  await setUp();
  const { loadingOverlay } = await import('@/core/loading');
  vi.useFakeTimers();
  const alert = document.body.appendChild(document.createElement('ion-alert'));
  emit('pushNotificationActionPerformed', { notification: {} });
  await vi.advanceTimersByTimeAsync(5000);
  alert.remove();
  // The app is idle for only 500 ms between the alert and the blocking task, and the message must
  // not open in that gap.
  await vi.advanceTimersByTimeAsync(500);
  loadingOverlay.isBlocking = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(openPage).not.toHaveBeenCalled();
  loadingOverlay.isBlocking = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(openPage).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('without the setting for push messages, the phone isn’t registered', async () => {
  vi.stubEnv('VITE_PUSH_NOTIFICATIONS', '');
  const setUp = await start();
  await setUp();
  expect(fakePhone.register).not.toHaveBeenCalled();
});
