/*
 * Simulates an Android phone with a different address per store, so the expected `android` proves
 * that the platform decides which one is opened.
 */
import { expect, it, vi } from 'vitest';
import { openStorePage } from './storePage';

const openUrl = vi.hoisted(() => vi.fn());
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@/core/settings', () => ({ settings: { iosStorePage: 'ios', androidStorePage: 'android' } }));
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: { openUrl } }));

it('opens the page of the phone’s own app store', async () => {
  await openStorePage();
  expect(openUrl).toHaveBeenCalledWith({ url: 'android' });
});
