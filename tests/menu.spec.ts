/*
 * Checks how the menus and the search react to what happens around them: a change of user, a new
 * window size, late or failed responses and the end of a session. openSearch brings the page to
 * the state from which a query can be typed, and failNext plans the response that the query will
 * meet. In the tests with a wide window the menu is used without a button press to open it.
 */
import { expect, type Page, test } from '@playwright/test';
import { eventsOf, failNext, newAccount, sendSignIn, signIn } from './support';

/**
 * Waits for the focus before it returns, so callers can type at once.
 */
async function openSearch(page: Page) {
  await page.getByRole('button', { name: 'menu' }).click();
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const modal = page.locator('ion-modal', { has: page.getByRole('searchbox') });
  await expect(modal.getByRole('searchbox')).toBeFocused();
  return { modal, searchField: modal.getByRole('searchbox') };
}

test('the menu of a wide window shows the new user after a change of user', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 });
  const first = await newAccount(page, { language: 'en' });
  const second = await newAccount(page, { language: 'es' });
  await signIn(page, first);
  const menu = page.locator('ion-menu');
  await expect(menu).toContainText(first.email);
  await expect(menu.locator('[aria-current=page]')).toHaveText('Home');
  await menu.getByRole('button', { name: 'Sign out' }).click();
  await page.waitForURL('/login');
  await sendSignIn(page, second);
  // The same locator now has to show the second user, whose language also changes the labels.
  await expect(menu).toContainText(second.email);
  await expect(menu.getByRole('button', { name: 'Cerrar sesión' })).toBeVisible();
});

test('a menu closes when the phone is rotated, but not when the keyboard closes', async ({ page }) => {
  const account = await newAccount(page, { country: 'kenya', language: 'en' });
  await signIn(page, account);
  await page.goto('/contacts');
  // The small height stands for an open keyboard. Closing it changes only the height, from 308 to
  // 568. The rotation further down also changes the width, from 360 to 568, and there the menu
  // must close.
  await page.setViewportSize({ width: 360, height: 308 });
  const more = page.getByRole('button', { name: 'More options' });
  const menu = page.getByRole('dialog', { name: 'More options' });
  await more.click();
  await expect(menu).toBeVisible();
  await page.setViewportSize({ width: 360, height: 568 });
  // A closing menu would be gone after 200 ms.
  await page.waitForTimeout(200);
  await page.getByRole('button', { name: 'Import' }).click();
  await page.waitForURL('/contacts-import');

  await page.goBack();
  await more.click();
  await expect(menu).toBeVisible();
  await page.setViewportSize({ width: 568, height: 360 });
  await expect(menu).toBeHidden();
});

test('the search ignores outdated responses', async ({ page }) => {
  const account = await newAccount(page, { country: 'usa', language: 'en' });
  await signIn(page, account);
  const { modal, searchField } = await openSearch(page);
  await failNext(page, account, { kind: 'late', path: 'query=palms', seconds: 2 });
  // Both waits are set up before the text is filled in, or a fast request could be missed.
  const late = page.waitForResponse(/query=palms/);
  const request = page.waitForRequest(/query=palms/);
  await searchField.fill('palms');
  // The second text must wait for the first request. Otherwise "palms" might never be sent, and
  // there would be no outdated response to ignore.
  await request;
  await searchField.fill('marina');
  await expect(modal.getByRole('button', { name: 'marina@' })).toBeVisible();
  await (await late).finished();
  // The check for an absent button passes at once, so the app first gets time to show the late
  // result by mistake.
  await page.waitForTimeout(200);
  await expect(modal.getByRole('button', { name: 'Palms' })).toHaveCount(0);

  await failNext(page, account, { kind: 'none', path: '/search' });
  await searchField.fill('palms');
  await expect(modal.getByText('Unable to connect')).toBeVisible();
  // Refresh has to repeat the failed query by itself, since nothing is typed again.
  await modal.getByRole('button', { name: 'Refresh' }).click();
  // The search opens no page for a payment, so this tap only closes the search.
  await modal.getByRole('button', { name: 'Pago recibido' }).first().click();
  await expect(modal).toHaveCount(0);
  await expect(page).toHaveURL('/dashboard');
});

test('a tap on a result closes the search, even if its record is already open', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 });
  await signIn(page, await newAccount(page, { language: 'en' }));
  const search = page.locator('ion-menu').getByRole('button', { name: 'Search', exact: true });
  // In the second round the record is already on screen, so the search can't rely on a change of
  // the URL to close.
  for (let times = 0; times < 2; times++) {
    await search.click();
    await page.getByRole('searchbox').fill('marina');
    await page.locator('ion-modal').getByRole('button', { name: 'marina@' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page).toHaveURL(/\/contacts-detail\/\d+$/);
  }
  await expect(search).toBeFocused();
});

test('if the session ends during a search, the search closes and the user can sign in again', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  const { modal, searchField } = await openSearch(page);
  await failNext(page, account, { kind: '401', path: '/search' });
  await searchField.fill('a');
  await page.waitForURL('/login');
  await expect(modal).toHaveCount(0);
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  const [report] = await eventsOf(page, 'app-error-triggered');
  // The report must still name the user, although the session has ended.
  expect(report).toMatchObject({ companyProperties: { email: account.email } });
  await sendSignIn(page, account);
  await page.waitForURL('/dashboard');
});
