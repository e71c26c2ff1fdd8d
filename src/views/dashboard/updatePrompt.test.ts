import { expect, it, vi } from 'vitest';
import { offerUpdate, updateDue } from './updatePrompt';

const confirm = vi.hoisted(() => vi.fn());
vi.mock('@/core/dialogs', () => ({ confirm }));

const newest = { os: 'Android', number: 42 } as const;

it.each([
  ['an older build', newest, 41, 'Android', false, true],
  ['the newest build', newest, 42, 'Android', false, false],
  ['another platform', newest, 41, 'iOS', false, false],
  ['either platform', { ...newest, os: 'Both' }, 41, 'iOS', false, true],
  ['who has gone to the store before', newest, 41, 'Android', true, false],
  ['settings without a build', {}, 0, 'Android', false, false],
] as const)('offers an update to %s', (_, release, build, platform, answered, due) => {
  expect(updateDue(release, build, platform, answered)).toBe(due);
});

it('offers a browser none but on the sandbox', async () => {
  await offerUpdate(newest);
  expect(confirm).toHaveBeenCalledOnce();
  vi.resetModules();
  vi.stubEnv('VITE_API_HOST', 'https://service.example');
  await (await import('./updatePrompt')).offerUpdate(newest);
  expect(confirm).toHaveBeenCalledOnce();
});
