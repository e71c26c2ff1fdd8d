/*
 * Drives the vendor screens under /sellers through creating, editing, scrolling and missing
 * permissions. Every test signs in with an account of its own before it opens the list, so the
 * rows it finds don't depend on another test. Server errors are ordered with failNext just before
 * the step that should meet them, and the test then goes on in the same page to show that the app
 * recovers.
 */
import { expect, type Page, test } from '@playwright/test';
import { eventsOf, failNext, newAccount, signIn } from './support';

/**
 * Matches part of an item's text and ignores case, so the name may occur in one item only: a click
 * on two matches fails.
 */
const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name });

/** Waits until the list is hidden, because it has some of the same texts. */
const expectDetail = (page: Page) => expect(page.getByRole('heading', { level: 1 })).toHaveText(['Detail']);

async function closeAlert(page: Page, text: RegExp): Promise<void> {
  await expect(page.getByRole('alertdialog')).toContainText(text);
  await page.getByRole('button', { name: 'OK' }).click();
  // Without this wait, the next call could read the text of an alert that is still closing.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

test('a seller is created, found, opened and changed', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', records: 'none' }));
  await page.goto('/sellers');
  await page.getByRole('button', { name: 'Create vendor' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await closeAlert(page, /name is required/);
  await page.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  // The leading zeros matter: an ID handled as a number would come back as 7, and both checks for
  // 007 would fail.
  await page.getByRole('textbox', { name: 'Tax ID' }).fill('007');
  await page.getByRole('button', { name: 'Save' }).click();
  await row(page, 'Irene Salas').click();
  await expectDetail(page);
  await expect(page.getByRole('list').getByText('007')).toBeVisible();
  await page.getByRole('button', { name: 'Edit vendor' }).click();
  // The click toggles the box, so the test relies on a new vendor being active.
  await page.getByRole('checkbox', { name: 'Active' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-toast').last()).toContainText('updated your vendor');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(row(page, 'Irene Salas')).toContainText(/007.*Inactive/);
  const [update] = await eventsOf(page, 'app-fields-update');
  expect(update).toMatchObject({ eventProperties: { modifiedField: 'vendedores', error: '' } });
});

test('a form asks before changes are lost, and a refused save keeps the entered data', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/sellers');
  await row(page, 'Camila Herrera').click();
  const name = page.getByRole('textbox', { name: 'Name' });
  await page.getByRole('button', { name: 'Edit vendor' }).click();
  await expect(name).toHaveValue('Camila Herrera');
  // A double tap goes only one step back.
  await page.getByRole('button', { name: 'Back' }).dblclick();
  // This button belongs to the detail page, so the click also proves that the double tap didn't go
  // on to the list.
  await page.getByRole('button', { name: 'Edit vendor' }).click();
  await name.fill('Camila Ruiz');
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // After a missing response the app can't know whether the data was stored, hence the careful
  // text of the third alert.
  for (const [kind, text] of [
    ['403', /permission/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    await failNext(page, account, { kind, path: 'sellers' });
    await page.getByRole('button', { name: 'Save' }).click();
    await closeAlert(page, text);
    await expect(name).toHaveValue('Camila Ruiz');
  }
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  // The old name shows that neither the three refused saves nor the abandoned form changed the
  // record.
  await expect(page.getByRole('main').getByText('Camila Herrera')).toBeVisible();
});

test('a long list loads more when scrolled, even after an error', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', records: 'many' });
  await signIn(page, account);
  await failNext(page, account, { kind: 'none', path: 'sellers' });
  await page.goto('/sellers');
  await page.getByRole('button', { name: 'Refresh' }).click();
  // The text filter ignores case, so it counts rows with "Inactive" too.
  const rows = page.locator('ion-list ion-item', { hasText: 'Active' });
  await expect(rows).toHaveCount(30);
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows).toHaveCount(60);
  // Hits the third load: after 30 and 60 rows, the last 10 come only with Refresh, and the 60
  // before them must be neither lost nor doubled.
  await failNext(page, account, { kind: '500', path: 'sellers' });
  await rows.last().scrollIntoViewIfNeeded();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(rows).toHaveCount(70);
  await failNext(page, account, { kind: '401', path: 'sellers' });
  await page.goto('/sellers');
  await page.waitForURL('/login');
});

test('buttons are hidden without the permission for them', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', deny: ['add', 'edit'] }));
  await page.goto('/sellers');
  // Has to come before the check for zero buttons, which a page that is still loading would pass
  // as well.
  await expect(row(page, 'Camila Herrera')).toBeVisible();
  await expect(page.getByRole('button', { name: 'New vendor' })).toHaveCount(0);
  await row(page, 'Camila Herrera').click();
  await expectDetail(page);
  await expect(page.getByRole('list').getByText('0520418833')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Edit vendor' })).toHaveCount(0);
});
