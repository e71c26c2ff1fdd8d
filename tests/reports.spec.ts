/*
 * Checks that the lists and totals of the receivable and payable reports stay in step while
 * filters change, payments arrive and requests fail. Rows and total load separately, so the tests
 * wait for a "$" in the total before they rely on it. Failures are planned with failNext just
 * before the action that should meet them, which makes the order of these lines important.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, eventsOf, failNext, newAccount, signIn, type TestAccount } from './support';

const button = (page: Page | Locator, name: string) => page.getByRole('button', { name, exact: true });
const rows = (page: Page) => page.getByRole('main').getByRole('listitem');
/**
 * Ionic keeps earlier pages in the document and hides them, so without this condition the total of
 * a page in the background could match too.
 */
const total = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) .open-total');
const sheet = (page: Page) => page.locator('ion-modal').last();

/**
 * Opens the sheet itself and submits with Enter. It doesn't wait for the result, so the caller has
 * to check the new rows, total or alert.
 */
async function filter(page: Page, field: string, text: string): Promise<void> {
  await button(page, 'Filter').click();
  const input = sheet(page).getByRole('textbox', { name: field });
  await input.fill(text);
  await input.press('Enter');
}

/**
 * Sends the request past the app, which therefore isn't told about the change. The token is passed
 * by hand because page.request shares cookies with the page but not its local storage.
 */
const post = (page: Page, { jwt }: TestAccount, path: string, data: object) =>
  page.request.post(`/sandbox/main/api/v1/${path}`, { data, headers: { Authorization: `Bearer ${jwt}` } });

test('after a visit to an invoice, a report still has its filter and includes the invoice’s new payment', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/reports');
  await button(page, 'Accounts receivable').click();
  await expect(total(page)).toContainText('$');
  // The text is read only once, without retries, so the line above must first wait for the amount.
  const fullTotal = await total(page).innerText();

  await button(page, 'Filter').click();
  await button(sheet(page), 'Search').click();
  await answerAlert(page, /at least one/);
  await sheet(page).getByRole('textbox', { name: 'Contact' }).fill('marina');
  await button(sheet(page), 'Search').click();
  // An array with one pattern also demands that there is exactly one row.
  await expect(rows(page)).toHaveText([/\$38,080\.00.*SETP990000121/]);
  await expect(total(page)).toHaveText(/\$38,080\.00/);

  await rows(page).first().click();
  await page.waitForURL('/invoices-detail/11');
  const paid = await post(page, account, 'payments', {
    date: '2026-12-31',
    bankAccount: { id: '1' },
    invoices: [{ id: '11', amount: 8000 }],
  });
  expect(paid.ok(), await paid.text()).toBe(true);
  await page.goBack();
  // 38,080 − 8,000 = 30,080. The single row shows that the filter survived the visit, and the new
  // amount that the data was loaded again.
  await expect(rows(page)).toHaveText([/\$30,080\.00/]);
  await expect(total(page)).toHaveText(/\$30,080\.00/);

  await button(page, 'Clear').click();
  await expect(rows(page)).not.toHaveCount(1);
  // The amount must be there before the next comparison, because a total that is still loading
  // would differ from the old text as well.
  await expect(total(page)).toContainText('$');
  await expect(total(page)).not.toHaveText(fullTotal);
  await button(page, 'Back').click();
  await page.waitForURL('/reports');
  // Only the search for "marina" counts; the empty one was refused. The two visits below are the
  // opening of the report and the return from the invoice.
  expect(await eventsOf(page, 'app-reports-filters-configured')).toHaveLength(1);
  expect(await eventsOf(page, 'app-accounts-receivable-visited')).toHaveLength(2);
});

test('rows are visible before the total has loaded, and stay after an error', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', records: 'many' });
  await signIn(page, account);
  await failNext(page, account, { kind: '429', path: '/bills' });
  await page.goto('/report-accountsPayable');
  await answerAlert(page, /limit of transactions/);
  // Rows come in pages of 30. The first page succeeds and is shown, while the second fails, so the
  // total can't be completed and shows no amount.
  await failNext(page, account, { kind: '500', path: 'start=30' });
  await button(page, 'Refresh').click();
  await expect(rows(page)).toHaveCount(30);
  await expect(total(page)).not.toContainText('$');
  // The delay keeps the total loading long enough to see that the rows stay in place meanwhile.
  await failNext(page, account, { kind: 'late', path: 'start=60', seconds: 2 });
  // This "Refresh" is the one inside the total, not the one that reloaded the whole list above.
  await button(total(page), 'Refresh').click();
  await expect(total(page).getByLabel('Loading')).toBeVisible();
  await expect(rows(page)).toHaveCount(30);
  await expect(total(page)).toContainText('$30,285,682.00');

  await filter(page, 'Number', '4070');
  await expect(total(page)).toContainText('$16,304,050.00');
  // A search without results and a failed search don't change the list below the sheet.
  await button(page, 'Filter').click();
  await sheet(page).getByRole('textbox', { name: 'Number' }).fill('nobody');
  await button(sheet(page), 'Search').click();
  await answerAlert(page, /no match/i);
  await failNext(page, account, { kind: 'none', path: '/bills' });
  await button(sheet(page), 'Search').click();
  await answerAlert(page, /Unable to connect/);
  await button(sheet(page), 'Close').click();
  // The total and the single row still belong to the filter "4070", the last search that
  // succeeded.
  await expect(total(page)).toContainText('$16,304,050.00');
  await expect(rows(page)).toHaveCount(1);
});

test('a report ignores documents with a future date, and its total is 0 without documents', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/report-accountsReceivable');
  await expect(rows(page)).toHaveCount(8);
  // Searching for the number shows more than its absence from the list would: the filtered report
  // must leave the document out too.
  await filter(page, 'Number', '990000115');
  await answerAlert(page, /no match/i);

  // Signing in again on the same page switches to an account without records, so the total must
  // show zero rather than stay empty.
  await signIn(page, await newAccount(page, { language: 'en', records: 'none' }));
  await page.goto('/report-accountsPayable');
  await expect(page.getByText('You have no accounts payable')).toBeVisible();
  await expect(total(page)).toContainText('$0.00');
});
