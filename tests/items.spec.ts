/*
 * Checks through the headings of the list rows that a search survives a visit to an item, that a
 * deletion reaches the results, and that denied permissions take effect.
 */
import { expect, type Page, test } from '@playwright/test';
import { newAccount, signIn } from './support';

const rows = (page: Page) => page.locator('ion-content ion-item h2');

test('a search stays after a visit to an item, and a deleted item disappears from its results', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Products and services').click();
  await expect(rows(page)).toHaveCount(10);
  await page.getByRole('searchbox').fill('bread');
  await expect(rows(page)).toHaveText(['Christmas bread']);
  // A click needs exactly one match, so the check for a single result has to come first.
  await rows(page).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('searchbox')).toHaveValue('bread');
  await rows(page).click();
  await page.getByRole('button', { name: 'Delete product/service' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByText('We could not find products or services')).toBeVisible();
  await page.getByRole('searchbox').fill('');
  // The cleared search lists everything again: 10 items less the deleted one.
  await expect(rows(page)).toHaveCount(9);
});

test('without the permission to see items, a tap on an item shows an error', async ({ page }) => {
  // The two denials show in different ways: without items.view the rows stay and a tap is answered
  // with an error, without items.add the button for new items is missing.
  await signIn(page, await newAccount(page, { language: 'en', deny: ['items.view', 'items.add'] }));
  await page.goto('/items');
  await rows(page).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('You do not have permission to see products');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'New product/service' })).toHaveCount(0);
});
