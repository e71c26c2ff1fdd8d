/*
 * Checks the rule for offering a newer build, and that a browser gets the offer only on the
 * sandbox. The dialog is replaced by a mock, whose calls are counted.
 */
import { expect, it, vi } from 'vitest';
import { offerUpdate, shouldOfferUpdate } from './updatePrompt';

/**
 * `vi.mock` runs before the imports, so the function that its factory uses must be hoisted too.
 */
const confirm = vi.hoisted(() => vi.fn());
vi.mock('@/core/dialogs', () => ({ confirm }));

const newestRelease = { os: 'Android', number: 42 } as const;

it.each([
  ['an older build', true, newestRelease, 41, 'Android', false],
  ['the newest build', false, newestRelease, 42, 'Android', false],
  ['another platform', false, newestRelease, 41, 'iOS', false],
  ['a release for both platforms', true, { ...newestRelease, os: 'Both' }, 41, 'iOS', false],
  ['a user who has opened the store before', false, newestRelease, 41, 'Android', true],
  ['a remote config without a build', false, {}, 0, 'Android', false],
] as const)(
  'with %s, an update is offered: %s',
  (_, isOffered, remoteConfig, build, platform, hasOpenedStore) => {
    expect(shouldOfferUpdate(remoteConfig, build, platform, hasOpenedStore)).toBe(isOffered);
  },
);

it('offers an update in a browser only on the sandbox', async () => {
  // The mock returns `undefined`, which counts as a refusal, so no opened store is remembered.
  await offerUpdate(newestRelease);
  expect(confirm).toHaveBeenCalledOnce();
  // The modules must be loaded again to read the stubbed host.
  vi.resetModules();
  vi.stubEnv('VITE_API_HOST', 'https://service.example');
  await (await import('./updatePrompt')).offerUpdate(newestRelease);
  // Still the one call from before: the second offer opened no dialog.
  expect(confirm).toHaveBeenCalledOnce();
});
