import { expect, test, vi } from 'vitest';
import { chooseGoogleAccount } from './googleAccount';

const { initialize, login } = vi.hoisted(() => ({ initialize: vi.fn(), login: vi.fn() }));
vi.mock('@capgo/capacitor-social-login', () => ({ SocialLogin: { initialize, login } }));
vi.mock('@/core/dialogs', () => ({}));
vi.mock('@/core/settings', () => ({
  settings: { apiHost: 'https://api.x.co', googleClientId: 'web', googleIosClientId: 'ios' },
}));

test('the account that the user chooses comes with its token', async () => {
  const profile = { email: 'ana@x.co' };
  login.mockResolvedValueOnce({ result: { responseType: 'online', idToken: 'token', profile } });
  expect(await chooseGoogleAccount()).toEqual({ email: 'ana@x.co', idToken: 'token' });
  expect(initialize).toHaveBeenCalledWith({ google: { webClientId: 'web', iOSClientId: 'ios' } });
  login.mockRejectedValueOnce(new Error('Cancelled'));
  expect(await chooseGoogleAccount()).toBeUndefined();
});
