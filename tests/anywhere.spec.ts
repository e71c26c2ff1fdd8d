import { isDeepStrictEqual } from 'node:util';
import { expect, type Page, test } from '@playwright/test';
import { newAccount, signIn } from './support';

// With motion: steps go wrong over pages that are still coming or going.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

/** What each address shows. */
const headings: Record<string, string> = {
  '/dashboard': 'Home',
  '/contacts': 'Contacts',
  '/contacts-detail': 'Detail',
  '/contacts-edit': 'Edit contact',
  '/items': 'Products and services',
  '/items-detail': 'Detail',
  '/items-edit': 'Edition of product/service',
};

const addressOf = (page: Page): string => new URL(page.url()).pathname.replace(/\/\d+$/, '');
const isWide = (page: Page): boolean => page.viewportSize()!.width > 991;
const inPage = (page: Page) => page.locator('ion-router-outlet > .ion-page:not(.ion-page-hidden)');

/** A tap that the page on show offers, and where it leads. */
type Tap = [leads: string, tap: (page: Page) => Promise<unknown>];

const back: Tap = ['', (page) => inPage(page).getByRole('button', { name: 'Back' }).click()];
const button = (leads: string, name: RegExp): Tap => [
  leads,
  (page) => inPage(page).getByRole('button', { name }).click(),
];
const entry = (leads: string, name: 'Home' | 'Contacts' | 'Products'): Tap => [
  leads,
  async (page) => {
    if (!isWide(page)) await inPage(page).getByRole('button', { name: 'menu' }).click();
    await page.locator('ion-menu').getByText(name).click();
  },
];

function tapsOn(page: Page): Tap[] {
  const [list, kind] = addressOf(page).split('-') as [string, string?];
  const menu = [entry('/dashboard', 'Home'), entry('/contacts', 'Contacts'), entry('/items', 'Products')];
  // Beside the page, the menu can always be reached.
  const beside = isWide(page) ? menu : [];
  if (kind === 'detail') return [button(`${list}-edit`, /^Edit/), back, ...beside];
  if (kind === 'edit') return [back, ...beside];
  const row: Tap = [`${list}-detail`, (page) => inPage(page).getByRole('listitem').nth(1).click()];
  return list === '/dashboard' ? menu : [...menu, row, row, row];
}

/** The same numbers from 0 to 1 for the same seed. */
function randomFrom(seed: number): () => number {
  let state = seed;
  return () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
}

interface Step {
  by: 1 | -1;
  after: number;
}

/** Takes steps, each so long after the one before, but none out of the app: before it there was an empty page. */
const walk = (page: Page, steps: Step[]) =>
  page.evaluate(async (all) => {
    const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
    let { position: left } = history.state as { position: number };
    for (const { by, after } of all) {
      await pause(after);
      if (by > 0 || --left > 0) history.go(by);
    }
    await pause(100);
  }, steps);

/** What is on show, and whether screen readers get to it. */
const shown = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('ion-router-outlet > .ion-page:not(.ion-page-hidden)')].map((one) => ({
      heading: one.querySelector('h1, [aria-level="1"]')?.textContent.trim(),
      isHidden: Boolean(one.closest('[aria-hidden=true]')),
    })),
  );

/** Seeds, with the widths that the window takes in turn. They go wrong over many of the lines that decide on steps. */
const walks = [
  { seed: 2, widths: [390] },
  { seed: 18, widths: [390, 1200] },
];

for (const { seed, widths } of walks)
  test(`address and page agree wherever people go (${seed})`, async ({ page }) => {
    test.slow();
    const random = randomFrom(seed);
    const oneOf = <T>(list: T[]): T => list[Math.floor(random() * list.length)]!;
    await signIn(page, await newAccount(page, { language: 'en' }));
    // On a phone the code of a screen takes its time.
    await page.route('**/assets/*Page-*.js', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      await route.continue();
    });
    // A step also ends what a page is reading. The next one may take the button away before it is clicked.
    await page.addLocatorHandler(page.getByRole('button', { name: 'Refresh' }), (button) =>
      button.click({ timeout: 1_000 }).catch(() => undefined),
    );
    const way: unknown[] = [];
    for (let turn = 30; turn; turn--) {
      await page.setViewportSize({ width: widths[turn % widths.length]!, height: 844 });
      const before = page.url();
      const [leads, tap] = oneOf(tapsOn(page));
      way.push(before, leads);
      await tap(page);
      const isThere = async () =>
        // The menu leads away once the question is answered.
        (await page.getByRole('alertdialog').isVisible()) ||
        (leads ? addressOf(page) === leads : page.url() !== before);
      await expect.poll(isThere, JSON.stringify(way)).toBe(true);
      if (random() < 0.15) await page.reload();
      // Nobody leaves a changed form without being asked.
      if (leads.endsWith('-edit') && random() < 0.7)
        await inPage(page).getByRole('textbox').last().press('x');
      const steps = Array.from({ length: Math.floor(random() * 4) }, (): Step => ({
        by: oneOf([-1, -1, 1]),
        after: oneOf([0, 0, 50, 150, 300]),
      }));
      way.push(steps);
      await walk(page, steps);

      const answer = page
        .getByRole('alertdialog')
        .getByRole('button', { name: turn % 2 ? /OK|Yes/ : /OK|No/ });
      // Long enough for a page that is still coming or going.
      let agreed = 0;
      await expect(async () => {
        if (await answer.isVisible()) await answer.click({ timeout: 500 });
        const agrees = [{ heading: headings[addressOf(page)], isHidden: false }];
        agreed = isDeepStrictEqual(await shown(page), agrees) ? agreed + 1 : 0;
        expect(agreed, JSON.stringify([way, page.url(), await shown(page)])).toBe(4);
      }).toPass({ timeout: 15_000, intervals: [50] });
    }
  });
