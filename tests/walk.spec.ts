import { isDeepStrictEqual } from 'node:util';
import { expect, type Page, test } from '@playwright/test';
import { newAccount, signIn } from './support';

// With motion: steps go wrong over pages that are still changing.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

/** What each address shows. */
const headings: Record<string, string> = {
  '/dashboard': 'Home',
  '/contacts': 'Contacts',
  '/contacts-detail': 'Detail',
  '/contacts-edit': 'Edit contact',
  '/contacts-create': 'New contact',
  '/estimates': 'Estimates',
  '/estimates-detail': 'Detail',
  '/estimates-edit': 'Edition of estimate',
  '/estimates-create': 'New estimate',
};

const addressOf = (page: Page): string => new URL(page.url()).pathname.replace(/\/\d+$/, '');

/** What is to be seen, and whether a screen reader gets to it. */
const shown = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('ion-router-outlet > .ion-page:not(.ion-page-hidden)')].map((one) => ({
      heading: one.querySelector('h1, [aria-level="1"]')?.textContent.trim(),
      isHidden: Boolean(one.closest('[aria-hidden=true]')),
    })),
  );

const inPage = (page: Page) => page.locator('ion-router-outlet > .ion-page:not(.ion-page-hidden)');
const tap = (page: Page, name: RegExp) => inPage(page).getByRole('button', { name }).click();
const goTo = (entry: string) => async (page: Page) => {
  await tap(page, /^menu$/);
  await page.locator('ion-menu').getByText(entry, { exact: true }).click();
};
/** Steps right after each other, but for those that would leave the app: before it there was an empty page. */
const step =
  (...steps: number[]) =>
  (page: Page) =>
    page.evaluate(async (all) => {
      let { position } = history.state as { position: number };
      const moved = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
      for (const one of all) {
        const isWithin = position + one > 0 && position + one < history.length;
        if (!isWithin) continue;
        history.go(one);
        position += one;
      }
      await Promise.race([moved, new Promise((resolve) => setTimeout(resolve, 200))]);
    }, steps);

type Way = (page: Page) => Promise<unknown>;

const steps = [step(-1), step(-1), step(-1, -1), step(1), step(1, -1)];

/** Nobody leaves a changed form without being asked. */
const change: Way = (page) => inPage(page).getByRole('textbox').last().pressSequentially('x');

/** The taps that a page offers. */
function tapsOn(address: string): Way[] {
  if (address.endsWith('-detail'))
    return [(page) => tap(page, /^(Edit|Refresh)/), (page) => tap(page, /^Back$/)];
  if (address.includes('-')) return [(page) => tap(page, /^Back$/), change];
  const menu = [goTo('Contacts'), goTo('Estimates'), goTo('Home')];
  if (address === '/dashboard') return menu;
  return [...menu, (page) => inPage(page).getByRole('listitem').nth(1).click()];
}

/** The same numbers from 0 to 1 for the same seed. */
function randomFrom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

for (const seed of [20, 27])
  test(`address and page agree wherever people go (${seed})`, async ({ page }) => {
    const random = randomFrom(seed);
    const oneOf = <T>(list: T[]): T => list[Math.floor(random() * list.length)]!;
    page.setDefaultTimeout(5000);
    await signIn(page, await newAccount(page, { language: 'en' }));
    // On a phone the code of a screen takes its time.
    await page.route('**/assets/*Page-*.js', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      await route.continue();
    });
    for (let turn = 40; turn; turn--) {
      const taps = tapsOn(addressOf(page));
      await oneOf(random() < 0.6 ? taps : [...steps, (page: Page) => page.reload()])(page);
      // Some don't wait until the page is there.
      if (random() < 0.5) {
        await page.waitForTimeout(random() * 300);
        await oneOf(steps)(page);
      }
      const answer = new RegExp(`^(OK|${turn % 2 ? 'Yes' : 'No'})$`);
      // Long enough for a page that is still coming or going.
      let agreed = 0;
      await expect(async () => {
        const button = page.getByRole('alertdialog').getByRole('button', { name: answer });
        if (await button.isVisible()) await button.click({ timeout: 500 });
        const agrees = [{ heading: headings[addressOf(page)], isHidden: false }];
        agreed = isDeepStrictEqual(await shown(page), agrees) ? agreed + 1 : 0;
        expect(agreed, JSON.stringify([page.url(), await shown(page)])).toBe(4);
      }).toPass({ timeout: 5000, intervals: [60] });
    }
  });
