import { rmSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { browserPath, installBrowser } from './browser.js';
import { installPackages } from './packages.js';

const rounds = 15;

installPackages();
if (!(await installBrowser())) process.exit(1);
const { build, preview } = await import('vite');
const { chromium } = await import('@playwright/test');

const folder = `.cache/speed-${process.pid}`;
// Builds the app as in tests, without a developer's settings.
process.env.TEST_BUILD = folder;
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));

/** Builds a page with the app's Vite settings and serves it as in tests. */
async function serve(name, root) {
  const config = {
    configFile: 'vite.config.ts',
    root,
    logLevel: 'error',
    build: { outDir: `${process.cwd()}/${folder}/${name}`, emptyOutDir: true },
  };
  await build(config);
  const server = await preview(config);
  return { server, address: server.resolvedUrls.local[0], times: [] };
}

/** Runs in the page. Logs the time when all elements of the page are rendered. */
function logWhenReady() {
  const isRendered = ({ localName, classList }) =>
    !localName.startsWith('ion-') || classList.contains('hydrated');
  const check = () => {
    const page = document.querySelector('ion-router-outlet > .ion-page:not(.ion-page-invisible)');
    if (page?.childElementCount && [...page.querySelectorAll('*')].every(isRendered)) {
      requestAnimationFrame(() => console.debug(`ready after ${performance.now()}`));
    } else {
      requestAnimationFrame(check);
    }
  };
  requestAnimationFrame(check);
}

/** Opens the page once, with an empty cache, and returns the milliseconds until it is ready. */
async function measureStart(browser, address) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.addInitScript(logWhenReady);
  // Only listens for the message, because asking the page while it starts would slow it down.
  const ready = page.waitForEvent('console', (message) => message.text().startsWith('ready after'));
  await page.goto(address, { waitUntil: 'commit' });
  const time = Number((await ready).text().split(' ').pop());
  await context.close();
  return time;
}

async function measureDownloadSize(browser, address) {
  const page = await browser.newPage();
  const files = [];
  page.on('response', (response) => {
    if (!response.url().includes('/sandbox/')) files.push(response);
  });
  await page.addInitScript(logWhenReady);
  const ready = page.waitForEvent('console', (message) => message.text().startsWith('ready after'));
  await page.goto(address, { waitUntil: 'commit' });
  await ready;
  // Only the responses so far, because closing the page interrupts later ones.
  const bodies = await Promise.all(files.map((response) => response.body()));
  await page.close();
  return bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
}

const median = (times) => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)];

const app = await serve('app', '.');
const blank = await serve('blank', 'scripts/blank');
const browser = await chromium.launch({ executablePath: browserPath() });

const size = await measureDownloadSize(browser, app.address);
// The first visit is slower, so it isn't counted. The app was visited above.
await measureStart(browser, blank.address);
for (let round = 0; round < rounds; round++) {
  // Alternates, so that other work on the machine slows both down.
  for (const page of round % 2 ? [app, blank] : [blank, app])
    page.times.push(await measureStart(browser, page.address));
}

await browser.close();
await Promise.all([app.server.close(), blank.server.close()]);

// Compares the pages of the same round, because the machine's speed changes between rounds.
const ratio = median(app.times.map((time, round) => time / blank.times[round]));
console.log(`First page, processor slowed 4 times, median of ${rounds} rounds:`);
console.log(`  the app    ${Math.round(median(app.times))} ms`);
console.log(`  blank app  ${Math.round(median(blank.times))} ms`);
console.log(`  ratio      ${ratio.toFixed(2)} (target: at most 1.35)`);
console.log(`First load: ${Math.round(size / 1024)} KB gzip (target: below 320 KB)`);
