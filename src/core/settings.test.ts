import { expect, test, vi } from 'vitest';

test('a host may be written with a slash at its end', async () => {
  vi.stubEnv('VITE_API_HOST', 'https://service.example/');
  const { apiConfig } = await import('./api');
  expect(apiConfig.url).toBe('https://service.example/api/v1');
});
