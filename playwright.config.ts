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

// Stored in the environment, because every worker runs this file again and needs the same server.
process.env.TEST_PORT ??= await freePort();
const baseUrl = `http://127.0.0.1:${process.env.TEST_PORT}`;

/** Set by `npm test`, which has already built the app. Otherwise, the command below builds it. */
const buildFolder = process.env.TEST_BUILD;
const serveCommand = `vite preview --host 127.0.0.1 --port ${process.env.TEST_PORT} --strictPort --bypass-lock`;

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: Boolean(buildFolder),
  workers: '60%',
  // Long, because other checks may keep the machine busy.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    baseURL: baseUrl,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    timezoneId: 'America/Bogota',
    contextOptions: { reducedMotion: 'reduce' },
    // Like a phone with little memory, the browser scales large photos down.
    launchOptions: { executablePath: browserPath(), args: ['--max-decoded-image-size-mb=1'] },
    screenshot: 'only-on-failure',
  },
  webServer: {
    command: buildFolder
      ? `${serveCommand} --outDir ${buildFolder}`
      : `vite build --logLevel warn --bypass-lock && ${serveCommand}`,
    url: baseUrl,
    timeout: 120_000,
    env: { TZ: 'America/Bogota' },
  },
});
