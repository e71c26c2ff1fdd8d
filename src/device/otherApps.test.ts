/*
 * Simulates an Android phone, so the package name must be passed on and not the iOS scheme.
 */
import { expect, test, vi } from 'vitest';
import { openOtherApp } from './otherApps';

const { canOpenUrl, openUrl } = vi.hoisted(() => ({ canOpenUrl: vi.fn(), openUrl: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: { canOpenUrl, openUrl } }));

test.each([true, false])('opens another app only if it is installed: %s', async (value) => {
  canOpenUrl.mockResolvedValue({ value });
  // Both rows share this mock. A call left from the first would break the second, which expects
  // none.
  openUrl.mockClear();
  expect(await openOtherApp({ ios: 'mail://', android: 'com.mail' })).toBe(value);
  expect(canOpenUrl).toHaveBeenCalledWith({ url: 'com.mail' });
  expect(openUrl.mock.calls).toEqual(value ? [[{ url: 'com.mail' }]] : []);
});
