/*
 * Runs the Google sign-in against a mocked plugin, dialog and settings, so the tests can script
 * what the plugin answers and inspect what it was asked. Most tests share the module imported at
 * the top. The last one imports it again per row, because the behaviour under test happens while
 * the module loads.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { chooseGoogleAccount } from './googleAccount';

/**
 * Hoisted because `vi.mock` factories run before the imports. `initialize` must return a promise
 * even by default: loading the module already calls it and chains `.catch` to the result.
 */
const { initialize, login } = vi.hoisted(() => ({
  initialize: vi.fn(() => Promise.resolve()),
  login: vi.fn(),
}));
vi.mock('@capgo/capacitor-social-login', () => ({ SocialLogin: { initialize, login } }));
vi.mock('@/core/dialogs', () => ({ presentAlert: vi.fn() }));
vi.mock('@/core/settings', () => ({ settings: { googleClientId: 'web', googleIosClientId: 'ios' } }));

// Clears the recorded calls but keeps the default promise of `initialize`. The call made while
// loading the module is dropped too.
beforeEach(() => vi.clearAllMocks());

test('returns the chosen account with its token', async () => {
  const profile = { email: 'ana@x.co' };
  login.mockResolvedValueOnce({ result: { responseType: 'online', idToken: 'token', profile } });
  expect(await chooseGoogleAccount()).toEqual({ email: 'ana@x.co', idToken: 'token' });
  const redirectUrl = `${location.origin}/login`;
  expect(initialize).toHaveBeenCalledWith({
    google: { webClientId: 'web', iOSClientId: 'ios', redirectUrl },
  });
  expect(login).toHaveBeenCalledWith({ provider: 'google', options: { forcePrompt: true } });
});

test.each([
  [{ message: 'Google Sign-In cancelled by user', code: 'USER_CANCELLED' }, 0],
  [{ message: 'The user canceled the sign-in flow.' }, 0],
  [{ message: 'Google Sign-In failed: Google Cloud OAuth is not configured for this installed build' }, 1],
])('shows an error unless the user has cancelled: $message', async (error, alerts) => {
  login.mockRejectedValueOnce(error);
  expect(await chooseGoogleAccount()).toBeUndefined();
  expect(presentAlert).toHaveBeenCalledTimes(alerts);
});

test('removes the keys of the plugin, so that the next page doesn’t act as Google’s popup', async () => {
  const keys = ['social_login_oauth_pending', 'capgo_social_login_google_state'];
  const storeKeys = () => keys.forEach((key) => localStorage.setItem(key, '{}'));
  const storedKeys = () => keys.filter((key) => localStorage.getItem(key));
  storeKeys();
  login.mockRejectedValueOnce({ message: 'Popup closed', code: 'USER_CANCELLED' });
  await chooseGoogleAccount();
  expect(storedKeys()).toEqual([]);
  storeKeys();
  // With no login running, only the `pagehide` listener can remove the keys. The first half covers
  // the other path, the cleanup after a login that fails.
  dispatchEvent(new Event('pagehide'));
  expect(storedKeys()).toEqual([]);
});

test.each([
  ['a browser', { isNative: false }, {}, 1],
  ['a phone', { isNative: true }, {}, 0],
  ['the sandbox', { isNative: false }, { isSandbox: true }, 0],
])(
  'initialises the login before the tap only in a browser without the sandbox: %s',
  async (_, platform, settings, times) => {
    // Without a reset, the import below would return the module already loaded and its top-level
    // code wouldn't run. `doMock` isn't hoisted, so it can use the row's values.
    vi.resetModules();
    vi.doMock('./platform', () => platform);
    vi.doMock('@/core/settings', () => ({ settings }));
    initialize.mockRejectedValueOnce(new Error('No connection'));
    await import('./googleAccount');
    expect(initialize).toHaveBeenCalledTimes(times);
  },
);
