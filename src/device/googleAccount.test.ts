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
  expect(initialize).toHaveBeenCalledWith({ google: { webClientId: 'web', iOSClientId: 'ios' } });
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

test('the next page doesn’t take itself for Google’s window, after a try or in the middle of one', async () => {
  const mark = 'social_login_oauth_pending';
  localStorage.setItem(mark, '{}');
  login.mockRejectedValueOnce({ message: 'Popup closed', code: 'USER_CANCELLED' });
  await chooseGoogleAccount();
  expect(localStorage.getItem(mark)).toBeNull();
  localStorage.setItem(mark, '{}');
  dispatchEvent(new Event('pagehide'));
  expect(localStorage.getItem(mark)).toBeNull();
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
