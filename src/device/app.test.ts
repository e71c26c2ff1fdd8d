/*
 * Checks which page addresses reach the listener in a browser.
 */
import { expect, test, vi } from 'vitest';

test.each([
  ['https://app.co/?token=abc&solution=ledmor-mobile', 1],
  ['https://app.co/login#state=popup&access_token=abc&id_token=def', 0],
])('in a browser, only a sign-in link calls the listener: %s', async (href, times) => {
  // The module reads `location.href` once, on import, so each case stubs it first and then imports
  // a new copy.
  vi.resetModules();
  vi.stubGlobal('location', { href });
  const { onAppUrl } = await import('./app');
  const listener = vi.fn();
  onAppUrl(listener);
  expect(listener).toHaveBeenCalledTimes(times);
});
