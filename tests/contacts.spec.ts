/*
 * Tests the list of contacts, a contact's page and the import from the phone. The list is observed
 * through its rows: how many there are after scrolling, switching segments, searching, failing and
 * returning. Several tests create a race or a failure on purpose and then check that the list ends
 * in the state the user asked for last. Where something must be absent, a visible sign of the
 * finished page is awaited first, because a count of zero would also be true of a page that is
 * still loading.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, eventsOf, failNext, newAccount, signIn } from './support';

const rows = (page: Page) => page.locator('ion-content ion-item h2');
const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name });
/**
 * Without a name it finds the buttons of all segments, so that their labels can be compared as a
 * list.
 */
const segment = (page: Page, name = '') => page.locator('ion-segment-button', { hasText: name });

test('the list loads more when scrolled; after a visit to a contact it keeps its search, or reloads if it has none', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en', records: 'many' }));
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Contacts').click();
  // The list loads 30 contacts at a time, so the next part makes it 60.
  await expect(rows(page)).toHaveCount(30);
  // Scrolls only as far as the tab key does: until the last row is visible.
  const last = page.locator('#main-content ion-item').last();
  await last.evaluate((row) => row.scrollIntoView({ block: 'nearest' }));
  await expect(rows(page)).toHaveCount(60);
  await segment(page, 'Suppliers').click();
  await expect(rows(page)).toHaveCount(24);
  // The list was scrolled down, so a change of the segment has to return to the top.
  await expect(rows(page).first()).toBeInViewport();
  // The search ignores accents: "lucia" finds "Lucía".
  await page.getByRole('searchbox').fill('lucia');
  await expect(rows(page)).toHaveCount(7);
  await rows(page).first().click();
  await expect(page.getByRole('heading', { name: 'Lucía Acosta' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('searchbox')).toHaveValue('lucia');
  // With a search, the list is the same after the visit as before it.
  await expect(rows(page)).toHaveCount(7);
  await page.getByRole('searchbox').fill('');
  await expect(rows(page)).toHaveCount(24);
  await rows(page).last().click();
  // Without a search, Back must send a new request. The wait starts before the click so as not to
  // miss it.
  const reload = page.waitForRequest(/type=provider/);
  await page.getByRole('button', { name: 'Back' }).click();
  await reload;
});

test('an outdated response is ignored, and after an error the list can be loaded again', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'chile' });
  await signIn(page, account);
  // The first load gets no response. "Refresh" then has to fill the list without a reload of the
  // page.
  await failNext(page, account, { kind: 'none', path: 'contacts' });
  await page.goto('/contacts');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(rows(page)).toHaveCount(8);

  // The response for the clients comes two seconds late, when the suppliers are already shown. It
  // must not replace them.
  await failNext(page, account, { kind: 'late', path: 'type=client', seconds: 2 });
  const late = page.waitForResponse(/type=client/);
  await segment(page, 'Clients').click();
  await segment(page, 'Suppliers').click();
  await expect(rows(page)).toHaveCount(2);
  await (await late).finished();
  // Nothing visible happens if the late response is ignored, so the test can only give the app
  // some time to show it by mistake.
  await page.waitForTimeout(200);
  await expect(rows(page)).toHaveCount(2);

  // Only the request of the search fails, and "Refresh" must repeat it with the search text: one
  // row, not the whole list.
  await failNext(page, account, { kind: '500', path: 'query=' });
  await page.getByRole('searchbox').fill('marina');
  await expect(page.getByText('Unable to connect')).toBeVisible();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(rows(page)).toHaveText(['Marina Duarte']);
  // This failure is also reported as an event, which contains the path of the request.
  const [failure] = await eventsOf(page, 'app-error-triggered');
  expect(JSON.stringify(failure)).toContain('/contacts/query');
});

test('segments, buttons and the import are hidden without the permission for them', async ({ page }) => {
  const deny = ['contacts.index', 'contacts.view-providers', 'contacts.add'];
  await signIn(page, await newAccount(page, { language: 'en', country: 'mexico', deny }));
  await page.goto('/contacts');
  await expect(rows(page)).toHaveCount(9);
  // An array must match the whole list of buttons, so no other segment may be there.
  await expect(segment(page)).toHaveText(['Clients']);
  await expect(page.getByRole('button', { name: 'New contact' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'More options' })).toHaveCount(0);

  await row(page, 'MARINA DUARTE').click();
  // Unlike the hidden buttons, this one can be used; the refusal comes only after the
  // confirmation.
  await page.getByRole('button', { name: 'Delete contact' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toContainText('You do not have permission to delete contacts');
});

test('a contact is deleted after a confirmation, but not if it has invoices', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/contacts');
  await row(page, 'Marina Duarte').click();
  const remove = page.getByRole('button', { name: 'Delete contact' });
  await remove.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The same contact is tried twice: first the server fails, then it refuses because of the
  // invoices. The two messages differ.
  await failNext(page, account, { kind: '500', path: 'contacts' });
  await remove.click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await answerAlert(page, /could not be deleted/);
  await remove.click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await answerAlert(page, /porque tiene facturas/);
  await page.getByRole('button', { name: 'Back' }).click();
  await row(page, 'Paula Zamora León').click();
  await remove.click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.locator('ion-toast').last()).toContainText('deleted the contact');
  // Shows that the list has loaded, so that the missing row below means something.
  await expect(row(page, 'Marina Duarte')).toBeVisible();
  await expect(row(page, 'Paula Zamora León')).toHaveCount(0);
});

test('a contact that can’t be loaded has no buttons to change it', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await failNext(page, account, { kind: '403', path: 'contacts' });
  await page.goto('/contacts-detail/1');
  // The error stands in the page itself, not in an alert, as the last check confirms.
  await expect(page.getByText('You do not have permission to view these contacts')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Delete contact' })).toHaveCount(0);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('after an import is cancelled, contacts that were already sent are still imported and counted', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en', country: 'chile', records: 'none' });
  await signIn(page, account);
  await page.goto('/contacts');
  await page.getByRole('button', { name: 'More options' }).click();
  await page.locator('ion-popover').getByText('Import').click();
  await page.getByRole('button', { name: 'Import from phone' }).click();
  // A phone contact without a name is listed by its number.
  const names = ['3045550105', 'Alicia Rosa Benavides', 'Bruno Ayala', 'Carpintería El Roble'];
  await expect(page.locator('ion-modal ion-checkbox')).toHaveText(names);
  // Only the first three are chosen; the fourth must not be imported.
  for (const name of names.slice(0, 3)) await page.getByRole('checkbox', { name }).click();
  // One of the three requests is held back for two seconds, which leaves time to cancel at "2/3".
  await failNext(page, account, { kind: 'late', path: 'contacts', seconds: 2 });
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  await expect(page.getByText('2/3')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  const alert = page.getByRole('alertdialog');
  // The first alert counts what has arrived so far. The third contact had already been sent and
  // can't be called back, so a second alert corrects the number to 3.
  await expect(alert).toContainText('2 contacts were imported');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toContainText('3 contacts were imported');
  await page.getByRole('button', { name: 'OK' }).click();
  // Despite the two alerts, the import is reported only once.
  expect(await eventsOf(page, 'add-contacts-from-phone-integration-used')).toHaveLength(1);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(rows(page)).toHaveText(['3045550105', 'Alicia Rosa Benavides', 'Bruno Ayala']);
});
