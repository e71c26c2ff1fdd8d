/*
 * Loads the module afresh for each row, because it reads `navigator` only once, on loading. The
 * iPad and the Mac differ only in their touch points.
 */
import { expect, test, vi } from 'vitest';

test.each([
  ['an iPhone', true, 'iPhone; CPU iPhone OS 18_0 like Mac OS X', 5],
  ['an iPad', true, 'Macintosh; Intel Mac OS X 10_15_7', 5],
  ['a Mac', false, 'Macintosh; Intel Mac OS X 10_15_7', 0],
  ['an Android phone', false, 'Linux; Android 10; K', 5],
])('in the browser of %s, isIos is %s', async (_, expected, userAgent, maxTouchPoints) => {
  vi.resetModules();
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints });
  const { isIos } = await import('./platform');
  expect(isIos).toBe(expected);
});
