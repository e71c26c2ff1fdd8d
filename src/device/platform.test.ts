import { expect, test, vi } from 'vitest';

test.each([
  ['an iPhone', 'iPhone; CPU iPhone OS 18_0 like Mac OS X', 5, true],
  ['an iPad', 'Macintosh; Intel Mac OS X 10_15_7', 5, true],
  ['a Mac', 'Macintosh; Intel Mac OS X 10_15_7', 0, false],
  ['an Android phone', 'Linux; Android 10; K', 5, false],
])('recognises %s by its browser', async (_, userAgent, maxTouchPoints, expected) => {
  vi.resetModules();
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints });
  const { isIos } = await import('./platform');
  expect(isIos).toBe(expected);
});
