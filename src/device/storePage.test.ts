import { expect, it, vi } from 'vitest';
import { openStorePage } from './storePage';

const openUrl = vi.hoisted(() => vi.fn());
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@/core/settings', () => ({ settings: { iosStorePage: 'ios', androidStorePage: 'android' } }));
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: { openUrl } }));

it("a phone opens its own store's page", async () => {
  await openStorePage();
  expect(openUrl).toHaveBeenCalledWith({ url: 'android' });
});
