import { isDeepStrictEqual } from 'node:util';
import { expect, type Page, test } from '@playwright/test';
import { newAccount, signIn } from './support';

// With animations, because going back or forward may fail while pages are changing.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

/** The heading of each path. */
const headings: Record<string, string> = {
  '/dashboard': 'Home',
  '/contacts': 'Contacts',
  '/contacts-detail': 'Detail',
  '/contacts-edit': 'Edit contact',
  '/items': 'Products and services',
  '/items-detail': 'Detail',
  '/items-edit': 'Edition of product/service',
};

const pathOf = (page: Page): string => new URL(page.url()).pathname.replace(/\/\d+$/, '');
const isWide = (page: Page): boolean => page.viewportSize()!.width > 991;
const visiblePage = (page: Page) => page.locator('ion-router-outlet > .ion-page:not(.ion-page-hidden)');

/** A possible tap on the visible page, and the path that it leads to. "" is any other path. */
type Tap = [path: string, tap: (page: Page) => Promise<unknown>];

const back: Tap = ['', (page) => visiblePage(page).getByRole('button', { name: 'Back' }).click()];
const button = (path: string, name: RegExp): Tap => [
  path,
  (page) => visiblePage(page).getByRole('button', { name }).click(),
];
const menuEntry = (path: string, name: 'Home' | 'Contacts' | 'Products'): Tap => [
  path,
  async (page) => {
    if (!isWide(page)) await visiblePage(page).getByRole('button', { name: 'menu' }).click();
    await page.locator('ion-menu').getByText(name).click();
  },
];

function tapsOn(page: Page): Tap[] {
  const [list, kind] = pathOf(page).split('-') as [string, string?];
  const menu = [
    menuEntry('/dashboard', 'Home'),
    menuEntry('/contacts', 'Contacts'),
    menuEntry('/items', 'Products'),
  ];
  // In a wide window, the menu is always visible.
  const menuIfWide = isWide(page) ? menu : [];
  if (kind === 'detail') return [button(`${list}-edit`, /^Edit/), back, ...menuIfWide];
  if (kind === 'edit') return [back, ...menuIfWide];
  const row: Tap = [`${list}-detail`, (page) => visiblePage(page).getByRole('listitem').nth(1).click()];
  // Three times, so that rows are chosen more often.
  return list === '/dashboard' ? menu : [...menu, row, row, row];
}

/** Returns random numbers from 0 to 1, always the same ones for a seed. */
function randomFrom(seed: number): () => number {
  let state = seed;
  return () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
}

interface Step {
  delta: 1 | -1;
  delayMs: number;
}

/** Goes back and forward in the history, but not to the empty page before the app. */
const takeSteps = (page: Page, steps: Step[]) =>
  page.evaluate(async (list) => {
    const delay = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
    let { position } = history.state as { position: number };
    for (const { delta, delayMs } of list) {
      await delay(delayMs);
      if (delta > 0 || --position > 0) history.go(delta);
    }
    await delay(100);
  }, steps);

/** The headings of the visible pages, and whether they are hidden from screen readers. */
const readHeadings = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('ion-router-outlet > .ion-page:not(.ion-page-hidden)')].map((element) => ({
      heading: element.querySelector('h1, [aria-level="1"]')?.textContent.trim(),
      isHidden: Boolean(element.closest('[aria-hidden=true]')),
    })),
  );

/** The window takes the widths in turn. With these seeds, the test finds many different faults. */
const runs = [
  { seed: 2, widths: [390] },
  { seed: 18, widths: [390, 1200] },
];

for (const { seed, widths } of runs)
  test(`the URL always fits the visible page during random navigation (seed ${seed})`, async ({ page }) => {
    test.slow();
    const random = randomFrom(seed);
    const randomItem = <T>(list: T[]): T => list[Math.floor(random() * list.length)]!;
    await signIn(page, await newAccount(page, { language: 'en' }));
    // Loading a screen's code takes time on a phone.
    await page.route('**/assets/*Page-*.js', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      await route.continue();
    });
    // A step also cancels the page's requests, so "Refresh" may appear. The next step may remove it before the click.
    await page.addLocatorHandler(page.getByRole('button', { name: 'Refresh' }), (button) =>
      button.click({ timeout: 1_000 }).catch(() => undefined),
    );
    const log: unknown[] = [];
    for (let turn = 30; turn; turn--) {
      await page.setViewportSize({ width: widths[turn % widths.length]!, height: 844 });
      const before = page.url();
      const [path, tap] = randomItem(tapsOn(page));
      log.push(before, path);
      await tap(page);
      const hasArrived = async () =>
        // A changed form asks first.
        (await page.getByRole('alertdialog').isVisible()) ||
        (path ? pathOf(page) === path : page.url() !== before);
      await expect.poll(hasArrived, JSON.stringify(log)).toBe(true);
      if (random() < 0.15) await page.reload();
      // A change, so that the form asks before it is left.
      if (path.endsWith('-edit') && random() < 0.7)
        await visiblePage(page).getByRole('textbox').last().press('x');
      const steps = Array.from({ length: Math.floor(random() * 4) }, (): Step => ({
        delta: randomItem([-1, -1, 1]),
        delayMs: randomItem([0, 0, 50, 150, 300]),
      }));
      log.push(steps);
      await takeSteps(page, steps);

      const answer = page
        .getByRole('alertdialog')
        .getByRole('button', { name: turn % 2 ? /OK|Yes/ : /OK|No/ });
      // Four matches in a row, because pages may still be changing.
      let matches = 0;
      await expect(async () => {
        if (await answer.isVisible()) await answer.click({ timeout: 500 });
        const expected = [{ heading: headings[pathOf(page)], isHidden: false }];
        matches = isDeepStrictEqual(await readHeadings(page), expected) ? matches + 1 : 0;
        expect(matches, JSON.stringify([log, page.url(), await readHeadings(page)])).toBe(4);
      }).toPass({ timeout: 15_000, intervals: [50] });
    }
  });
