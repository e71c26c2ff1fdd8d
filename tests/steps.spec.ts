/*
 * Tests the browser history against the app's own navigation: steps back and forward, reloads, the
 * menu, and steps that come while a screen is still loading or an alert is open. Steps are made
 * with the history object inside the page, so the next action can follow before the last one is
 * finished. After each move, the heading and the URL are checked together, since an interrupted
 * step can change one without the other.
 */
import { expect, type Page, type Route, test } from '@playwright/test';
import { answerAlert, newAccount, saveButton, sendSignIn, signIn } from './support';

async function shows(page: Page, heading: string, path: RegExp): Promise<void> {
  await expect(page.getByRole('heading', { level: 1 })).toHaveText([heading]);
  await expect(page).toHaveURL(path);
}

async function choose(page: Page, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText(entry).click();
}

/**
 * Returns without waiting for a navigation, unlike page.goBack, so a second step can overtake this
 * one.
 */
const stepBack = (page: Page) => page.evaluate(() => history.back());

/** Steps back while the code of the next screen is on its way, which ends that if another step follows at once. */
async function stepBackBefore(page: Page, screen: string, open: () => Promise<unknown>): Promise<void> {
  const stepAndEnd = async (route: Route): Promise<void> => {
    await stepBack(page);
    // Holds the request back for a while, so that the app has to deal with the step before the
    // loading fails.
    await new Promise((resolve) => setTimeout(resolve, 300));
    await route.abort();
  };
  // Must be set before the screen is opened, and works only if its code wasn't loaded since the
  // last full load, as the browser requests a module once. Later requests get the real file.
  await page.route(`**/assets/${screen}-*.js`, stepAndEnd, { times: 1 });
  await open();
}

test('steps back past a reload lead to their pages, and so does the menu from there', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await choose(page, 'Contacts');
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await shows(page, 'Edit contact', /contacts-edit/);
  // Also drops the code of the detail page from memory, so that it is requested again below and
  // can be intercepted.
  await page.reload();
  await shows(page, 'Edit contact', /contacts-edit/);
  // Makes two steps: the first asks for the detail page, the second comes while its code is
  // missing. The detail page must still appear.
  await stepBackBefore(page, 'ContactsDetailPage', () => stepBack(page));
  await shows(page, 'Detail', /contacts-detail/);
  await page.getByRole('button', { name: 'Back' }).click();
  await shows(page, 'Contacts', /contacts$/);
  // An open menu hides the page's heading, until a step closes it.
  await page.getByRole('button', { name: 'menu' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveCount(0);
  await page.evaluate(() => history.forward());
  await shows(page, 'Detail', /contacts-detail/);
  await stepBack(page);
  await shows(page, 'Contacts', /contacts$/);
  for (const entry of ['Estimates', 'Contacts']) {
    await choose(page, entry);
    await shows(page, entry, new RegExp(`${entry.toLowerCase()}$`));
  }
});

test('a saved form gives way, whatever is pressed meanwhile', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await choose(page, 'Products');
  await page.getByRole('button', { name: 'New product' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Rye bread');
  await page.getByRole('textbox', { name: 'Sale price' }).fill('200');
  await stepBackBefore(page, 'ItemsDetailPage', () => saveButton(page).click());
  await expect(page.locator('ion-toast')).toContainText('saved your product');
  await shows(page, 'Detail', /items-detail/);
  // The form's place in the history was taken over by the detail page, so one step leads to the
  // list and not back into the form.
  await stepBack(page);
  await expect(page).toHaveURL(/items$/);
});

test('two steps back from a changed form leave it, but not the session', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  // Puts the sign-up and sign-in pages into the history ahead of the session, where a step too far
  // could reach them.
  await page.goto('/remember-password');
  await page.getByText('Create free account').click();
  await shows(page, 'Create account', /signup$/);
  await page.getByRole('link', { name: 'Go back' }).click();
  await shows(page, 'Sign in to your account', /login$/);
  await sendSignIn(page, account);
  await shows(page, 'Home', /dashboard$/);
  await choose(page, 'Contacts');
  await page.getByRole('button', { name: 'New contact' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  await stepBack(page);
  await expect(page.getByRole('alertdialog')).toBeVisible();
  // The second step comes while the question is still open. It must neither answer it nor lead out
  // of the session.
  await stepBack(page);
  await answerAlert(page, /changes have not been/, 'Yes');
  await shows(page, 'Contacts', /contacts$/);
});

test('beside the page, each choice in the menu is a step of its own', async ({ page }) => {
  // At this width the menu stands beside the page, so its entries can be clicked without opening
  // it first.
  await page.setViewportSize({ width: 1200, height: 800 });
  await signIn(page, await newAccount(page, { language: 'en' }));
  const contacts = page.locator('ion-menu').getByText('Contacts');
  const screens = { Home: /dashboard$/, Contacts: /contacts$/, Detail: /contacts-detail/ };
  const pages = page.locator('ion-router-outlet > .ion-page');
  await contacts.click();
  await shows(page, 'Contacts', screens.Contacts);
  // To where one is already.
  await contacts.click();
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await shows(page, 'Detail', screens.Detail);
  await expect(pages).toHaveCount(2);
  await contacts.click();
  await shows(page, 'Contacts', screens.Contacts);
  // Each record that was left this way would stay in memory.
  await expect(pages).toHaveCount(1);
  // The history is Home, Contacts, Detail, Contacts, and the test starts at the fourth. The steps
  // lead to the third, second, third, second, fourth, third and first entry. From the second to
  // the fourth the heading stays the same, so the check alone couldn't tell when that step is
  // done.
  for (const [by, heading] of [
    [-1, 'Detail'],
    [-1, 'Contacts'],
    [1, 'Detail'],
    [-1, 'Contacts'],
    [2, 'Contacts'],
    [-1, 'Detail'],
    [-2, 'Home'],
  ] as const) {
    await page.evaluate((steps) => history.go(steps), by);
    // One of them leads to the page that is on show.
    await page.waitForTimeout(100);
    await shows(page, heading, screens[heading]);
  }
});
