import { expect, test, vi } from 'vitest';

test.each([
  ['https://app.co/?token=abc&solution=ledmor-mobile', 1],
  ['https://app.co/login#state=popup&access_token=abc&id_token=def', 0],
])('of a browser’s addresses, only a sign-in link is heard: %s', async (href, times) => {
  vi.resetModules();
  vi.stubGlobal('location', { href });
  const { onAppUrl } = await import('./app');
  const heard = vi.fn();
  onAppUrl(heard);
  expect(heard).toHaveBeenCalledTimes(times);
});
