import { createServer } from 'node:net';
import { defineConfig } from '@playwright/test';
import { browserPath } from './scripts/browser.js';

const freePort = () =>
  new Promise<string>((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as { port: number };
      server.close(() => resolve(String(port)));
    });
  });

// Kept in the environment: every worker reads this file again and has to find the same server.
process.env.TEST_PORT ??= await freePort();
const address = `http://127.0.0.1:${process.env.TEST_PORT}`;

/** `npm test` has built the app already; a run by hand builds what it tests. */
const build = process.env.TEST_BUILD;
const serve = `vite preview --host 127.0.0.1 --port ${process.env.TEST_PORT} --strictPort --bypass-lock`;

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: Boolean(build),
  workers: '60%',
  // Generous, since other checks may keep the machine busy; nothing waits longer than it has to.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    baseURL: address,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    timezoneId: 'America/Bogota',
    contextOptions: { reducedMotion: 'reduce' },
    // Like a phone with little memory, it holds large photos smaller than they are.
    launchOptions: { executablePath: browserPath(), args: ['--max-decoded-image-size-mb=1'] },
    screenshot: 'only-on-failure',
  },
  webServer: {
    command: build ? `${serve} --outDir ${build}` : `vite build --logLevel warn --bypass-lock && ${serve}`,
    url: address,
    timeout: 120_000,
    env: { TZ: 'America/Bogota' },
  },
});
