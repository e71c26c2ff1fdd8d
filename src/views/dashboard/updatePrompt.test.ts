import { expect, it, vi } from 'vitest';
import { offerUpdate, shouldOfferUpdate } from './updatePrompt';

const confirm = vi.hoisted(() => vi.fn());
vi.mock('@/core/dialogs', () => ({ confirm }));

const newest = { os: 'Android', number: 42 } as const;

it.each([
  ['an older build', newest, 41, 'Android', false, true],
  ['the newest build', newest, 42, 'Android', false, false],
  ['another platform', newest, 41, 'iOS', false, false],
  ['either platform', { ...newest, os: 'Both' }, 41, 'iOS', false, true],
  ['a user who has opened the store before', newest, 41, 'Android', true, false],
  ['settings without a build', {}, 0, 'Android', false, false],
] as const)(
  'whether an update is offered to %s',
  (_, release, build, platform, hasOpenedStore, isOffered) => {
    expect(shouldOfferUpdate(release, build, platform, hasOpenedStore)).toBe(isOffered);
  },
);

it('offers an update in a browser only on the sandbox', async () => {
  await offerUpdate(newest);
  expect(confirm).toHaveBeenCalledOnce();
  vi.resetModules();
  vi.stubEnv('VITE_API_HOST', 'https://service.example');
  await (await import('./updatePrompt')).offerUpdate(newest);
  expect(confirm).toHaveBeenCalledOnce();
});
