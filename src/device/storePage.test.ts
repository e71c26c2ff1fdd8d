import { expect, it, vi } from 'vitest';
import { settings } from '@/core/settings';
import { openStorePage } from './storePage';

const openUrl = vi.hoisted(() => vi.fn());
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: { openUrl } }));

it("a phone opens its own store's page", async () => {
  await openStorePage();
  expect(openUrl).toHaveBeenCalledWith({ url: settings.androidStorePage });
});
