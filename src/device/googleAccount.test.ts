import { beforeEach, expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { chooseGoogleAccount } from './googleAccount';

const { initialize, login } = vi.hoisted(() => ({
  initialize: vi.fn(() => Promise.resolve()),
  login: vi.fn(),
}));
vi.mock('@capgo/capacitor-social-login', () => ({ SocialLogin: { initialize, login } }));
vi.mock('@/core/dialogs', () => ({ presentAlert: vi.fn() }));
vi.mock('@/core/settings', () => ({ settings: { googleClientId: 'web', googleIosClientId: 'ios' } }));

beforeEach(() => vi.clearAllMocks());

test('the account that the user chooses comes with its token', async () => {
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
])('only a user who has left is told nothing: $message', async (error, alerts) => {
  login.mockRejectedValueOnce(error);
  expect(await chooseGoogleAccount()).toBeUndefined();
  expect(presentAlert).toHaveBeenCalledTimes(alerts);
});

test('a try leaves neither its mark, by which the next page takes itself for Google’s window, nor tokens', async () => {
  const marks = ['social_login_oauth_pending', 'capgo_social_login_google_state'];
  const leave = () => marks.forEach((key) => localStorage.setItem(key, '{}'));
  const left = () => marks.filter((key) => localStorage.getItem(key));
  leave();
  login.mockRejectedValueOnce({ message: 'Popup closed', code: 'USER_CANCELLED' });
  await chooseGoogleAccount();
  expect(left()).toEqual([]);
  leave();
  dispatchEvent(new Event('pagehide'));
  expect(left()).toEqual([]);
});

test.each([
  ['a browser', { isNative: false }, {}, 1],
  ['a phone', { isNative: true }, {}, 0],
  ['the sandbox', { isNative: false }, { onSandbox: true }, 0],
])('before the tap, only a browser is made ready: %s', async (_, platform, settings, times) => {
  vi.resetModules();
  vi.doMock('./platform', () => platform);
  vi.doMock('@/core/settings', () => ({ settings }));
  initialize.mockRejectedValueOnce(new Error('No connection'));
  await import('./googleAccount');
  expect(initialize).toHaveBeenCalledTimes(times);
});
