/*
 * These tests step through the browser's history at awkward moments and check that address and
 * page still belong together. Steps are taken after a reload, while a screen's code is loading,
 * over an open question and in a wide window. `expectScreen` compares heading and address after
 * most steps, since either could be right while the other is wrong. The steps themselves don't
 * wait for the app, so the checks after them do the waiting.
 */
import { expect, type Page, type Route, test } from '@playwright/test';
import { answerAlert, newAccount, saveButton, sendSignIn, signIn } from './support';

async function expectScreen(page: Page, heading: string, path: RegExp): Promise<void> {
  // The list with one entry demands exactly one main heading. Pages hidden from screen readers
  // don't count, so a second page that is still exposed makes this fail.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText([heading]);
  await expect(page).toHaveURL(path);
}

async function chooseFromMenu(page: Page, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText(entry).click();
}

/**
 * This only asks for the step and doesn't wait for a page load, which allows another step while
 * the app is still busy with the first.
 */
const stepBack = (page: Page) => page.evaluate(() => history.back());

/** Steps back while the next screen's code is loading. The browser's back button cancels this loading. */
async function stepBackWhileLoading(page: Page, screen: string, open: () => Promise<unknown>): Promise<void> {
  // The request is held while the step happens, and the 300 ms give the app time to react. Failing
  // it afterwards imitates the cancelled loading.
  const stepBackAndFail = async (route: Route): Promise<void> => {
    await stepBack(page);
    await new Promise((resolve) => setTimeout(resolve, 300));
    await route.abort();
  };
  // The route must exist before `open` triggers the request. It catches one request, so a further
  // attempt to load the same code gets through.
  await page.route(`**/assets/${screen}-*.js`, stepBackAndFail, { times: 1 });
  await open();
}

test('after a reload, the browser’s history and the menu still open the right pages', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await chooseFromMenu(page, 'Contacts');
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await expectScreen(page, 'Edit contact', /contacts-edit/);
  await page.reload();
  await expectScreen(page, 'Edit contact', /contacts-edit/);
  // The reload has dropped the screens loaded before, so the detail page's code is needed again.
  // Here `open` is itself a step back, which makes two steps, and the detail page must still be
  // the one that appears.
  await stepBackWhileLoading(page, 'ContactsDetailPage', () => stepBack(page));
  await expectScreen(page, 'Detail', /contacts-detail/);
  await page.getByRole('button', { name: 'Back' }).click();
  await expectScreen(page, 'Contacts', /contacts$/);
  // An open menu hides the page's heading from screen readers, until a step closes it.
  await page.getByRole('button', { name: 'menu' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveCount(0);
  await page.evaluate(() => history.forward());
  await expectScreen(page, 'Detail', /contacts-detail/);
  await stepBack(page);
  await expectScreen(page, 'Contacts', /contacts$/);
  for (const entry of ['Estimates', 'Contacts']) {
    await chooseFromMenu(page, entry);
    await expectScreen(page, entry, new RegExp(`${entry.toLowerCase()}$`));
  }
});

test('a saved form closes, even if the user steps back while the next screen is loading', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await chooseFromMenu(page, 'Products');
  await page.getByRole('button', { name: 'New product' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Rye bread');
  await page.getByRole('textbox', { name: 'Sale price' }).fill('200');
  // Saving leads to the product's detail page, and the step back comes while that page's code is
  // still on its way.
  await stepBackWhileLoading(page, 'ItemsDetailPage', () => saveButton(page).click());
  await expect(page.locator('ion-toast')).toContainText('saved your product');
  await expectScreen(page, 'Detail', /items-detail/);
  // One step leads to the list and not to the form, so the saved form must have left no entry of
  // its own.
  await stepBack(page);
  await expect(page).toHaveURL(/items$/);
});

test('after two quick steps back from a changed form, only the form closes, and the user is still signed in', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  // Visiting the signed-out screens first puts them into the history before Home, so a step too
  // many could lead back to them.
  await page.goto('/remember-password');
  await page.getByText('Create free account').click();
  await expectScreen(page, 'Create account', /signup$/);
  await page.getByRole('link', { name: 'Go back' }).click();
  await expectScreen(page, 'Sign in to your account', /login$/);
  await sendSignIn(page, account);
  await expectScreen(page, 'Home', /dashboard$/);
  await chooseFromMenu(page, 'Contacts');
  await page.getByRole('button', { name: 'New contact' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  await stepBack(page);
  // The question must be open before the second step, because the case to test is a step taken
  // over it.
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await stepBack(page);
  await answerAlert(page, /changes have not been/, 'Yes');
  await expectScreen(page, 'Contacts', /contacts$/);
});

test('in a wide window, each page opened from the menu is one step in the history', async ({ page }) => {
  // At this width the menu stays beside the page, so its entries are clicked without opening it
  // first.
  await page.setViewportSize({ width: 1200, height: 800 });
  await signIn(page, await newAccount(page, { language: 'en' }));
  const contacts = page.locator('ion-menu').getByText('Contacts');
  const screens = { Home: /dashboard$/, Contacts: /contacts$/, Detail: /contacts-detail/ };
  // This counts hidden pages too, and so shows which ones are still kept in the document.
  const pages = page.locator('ion-router-outlet > .ion-page');
  await contacts.click();
  await expectScreen(page, 'Contacts', screens.Contacts);
  // This page is already open, so there is no new step.
  await contacts.click();
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await expectScreen(page, 'Detail', screens.Detail);
  await expect(pages).toHaveCount(2);
  await contacts.click();
  await expectScreen(page, 'Contacts', screens.Contacts);
  // The contact's page must be removed, otherwise each visited record would stay in memory.
  await expect(pages).toHaveCount(1);
  // The history is now Home, Contacts, Detail, Contacts, and the walk starts at its end. The two
  // steps forward go from the first Contacts to the last one, past Detail. If the repeated click
  // on Contacts had added an entry, the final two steps back from Detail would end at Contacts
  // instead of Home.
  for (const [delta, heading] of [
    [-1, 'Detail'],
    [-1, 'Contacts'],
    [1, 'Detail'],
    [-1, 'Contacts'],
    [2, 'Contacts'],
    [-1, 'Detail'],
    [-2, 'Home'],
  ] as const) {
    // The number is passed as an argument because the function runs in the browser, where the
    // test's variables don't exist.
    await page.evaluate((steps) => history.go(steps), delta);
    // One of the steps doesn't change the heading, so the test can't wait for a new one.
    await page.waitForTimeout(100);
    await expectScreen(page, heading, screens[heading]);
  }
});
