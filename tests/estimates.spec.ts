/*
 * Checks in a real browser how estimates and remissions are priced, saved and turned into
 * invoices. Each test creates its own account, signs in and then works through the visible
 * controls, which small helpers find by role and name. Amounts are compared both on the screen and
 * in the body of the save request, so a wrong price is noticed in either place. The wait for a
 * request has to start before the click that sends it, and the page that follows a save has to be
 * reached before the test navigates on.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, failNext, newAccount, saveButton, signIn } from './support';

/**
 * `exact` only matters for a string. Playwright ignores it for a regular expression, so a pattern
 * has to bring its own `^` or `$`.
 */
const button = (page: Page | Locator, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const field = (page: Page | Locator, name: string) => page.getByRole('textbox', { name, exact: true });
const sheet = (page: Page) => page.locator('ion-modal').last();
const row = (page: Page, name: RegExp) => page.getByRole('listitem').filter({ hasText: name });
const amountOf = (page: Page, name: string | RegExp) =>
  page.locator('dl > div', { hasText: name }).locator('dd:visible');

/** Without electronic invoicing, an estimate or a remission can be billed without further data. */
const withoutElectronicInvoices = {
  language: 'en',
  company: { settings: { electronicInvoicing: false, canStampInvoices: false } },
} as const;

async function saveAndGetBody(page: Page): Promise<unknown> {
  // Starts listening before the click, because a request that was sent earlier would be missed.
  // The promise resolves when the request goes out, not when it is answered, so callers still have
  // to wait for the result.
  const request = page.waitForRequest((request) => ['POST', 'PUT'].includes(request.method()));
  await saveButton(page).click();
  return (await request).postDataJSON();
}

async function chooseClient(page: Page, name: string): Promise<void> {
  await button(page, /^Select contact/).click();
  await sheet(page).getByText(name).click();
}

async function addItem(page: Page, name: string): Promise<void> {
  await button(page, 'Add product or service').click();
  await sheet(page).getByText(name).click();
}

async function chooseAction(page: Page, entry: string): Promise<void> {
  await button(page, 'More options').click();
  await button(page, entry).click();
}

test('an estimate in euros uses the entered rate, has the same total after saving, and can be billed', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, withoutElectronicInvoices));
  await page.goto('/estimates');
  await button(page, 'Create estimate').first().click();
  await chooseClient(page, 'Palms');
  await addItem(page, 'Country loaf');
  await field(sheet(page), 'Discount (%)').fill('10');
  await field(sheet(page), 'Quantity').fill('99');
  await button(sheet(page), 'Save').click();
  // Cancel leaves the sheet open, so only the quantity has to be corrected.
  await answerAlert(page, /greater than the available/, 'Cancel');
  await field(sheet(page), 'Quantity').fill('4');
  await button(sheet(page), 'Save').click();
  await chooseOption(page, 'Currency', 'EUR');
  await page.getByRole('button', { name: /^Rate/ }).click();
  await page.getByRole('alertdialog').locator('input').fill('4700');
  await button(page, 'Accept').click();
  // 1.91 × 4 less 10% is 6.876, and with 19% tax 8.18244. Times 4700, that gives 38,457.47, so the
  // peso total comes from unrounded amounts.
  await expect(amountOf(page, 'Total COP')).toHaveText('$38,457.47');

  expect(await saveAndGetBody(page)).toMatchObject({
    client: { id: '2' },
    priceList: { id: '2' },
    currency: { code: 'EUR', exchangeRate: '4700' },
    items: [{ id: '1', price: 1.91, quantity: 4, discount: 10, tax: [{ id: '1' }] }],
  });
  await expect(page.locator('ion-toast').last()).toContainText("We've registered your estimate");
  // The pattern needs the `€` right after `Total`, since the word alone would also match the row
  // `Total COP`. 8.19 is the sum of the rounded parts, 6.88 + 1.31.
  await expect(amountOf(page, /^Total€/)).toHaveText('€8.19');
  await expect(amountOf(page, 'Total COP')).toHaveText('$38,457.47');

  await chooseAction(page, 'Bill');
  await saveAndGetBody(page);
  // The helper returned as soon as the request was sent. Navigating before this page appears could
  // cut off the save.
  await page.waitForURL(/invoices-detail/);
  await page.goto('/estimates');
  await expect(row(page, /€8\.19/)).toContainText('Invoiced');
});

test('a refused service order can be sent again, and is closed after it is billed', async ({ page }) => {
  const account = await newAccount(page, withoutElectronicInvoices);
  await signIn(page, account);
  await page.goto('/remissions-create');
  await saveButton(page).click();
  await answerAlert(page, /Choose a client/);
  await chooseClient(page, 'Marina Duarte');
  await saveButton(page).click();
  await answerAlert(page, /at least one product/);
  await chooseOption(page, 'Document type', 'Service order');
  await addItem(page, 'Home delivery');
  await button(sheet(page), 'Save').click();
  for (const [kind, text] of [
    ['403', /not authorized/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    // The failure is set up before each click because it applies to the next matching request. The
    // form must survive all three failures, as nothing is entered again.
    await failNext(page, account, { kind, path: '/remissions' });
    await saveButton(page).click();
    await answerAlert(page, text);
  }
  expect(await saveAndGetBody(page)).toMatchObject({
    documentName: 'serviceOrder',
    items: [{ id: '3', quantity: 1 }],
  });

  // The next test also gets id 6 for its first new remission, so the failed attempts left no
  // record behind.
  await page.waitForURL('/remissions-detail/6');
  await expect(page.getByText('Service order # 124').first()).toBeVisible();
  await chooseAction(page, 'Bill');
  await saveAndGetBody(page);
  await page.waitForURL(/invoices-detail/);
  await page.goto('/remissions');
  await row(page, /Service order: 124.*Billed/).click();
  // A count of zero is also true of a page that is still empty, so this first waits until the
  // buttons are there.
  await expect(button(page, 'Back')).toBeVisible();
  await expect(button(page, 'Delete')).toHaveCount(0);
});

test('a new exchange rate doesn’t change a remission’s prices, and a remission that is saved despite an error is opened', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  // The contact is created through the API without an identification, which leads to the error
  // after saving at the end of this test.
  await page.request.post('/sandbox/main/api/v1/contacts', {
    data: { name: 'Sin NIT', type: ['client'] },
    headers: { Authorization: `Bearer ${account.jwt}` },
  });
  await signIn(page, account);
  await page.goto('/remissions-detail/4');
  await button(page, 'Edit').click();
  await page.getByRole('button', { name: /^Rate/ }).click();
  await page.getByRole('alertdialog').locator('input').fill('5000');
  await button(page, 'Accept').click();
  // 6.68 × 2 with 19% tax is 15.8984, and times 5000 that is 79,492. The price in the document's
  // currency stays at 6.68, and only the peso total follows the rate.
  await expect(amountOf(page, 'Total COP')).toHaveText('$79,492.00');
  expect(await saveAndGetBody(page)).toMatchObject({
    currency: { exchangeRate: '5000' },
    items: [{ price: 6.68 }],
  });
  await page.waitForURL('/remissions-detail/4');
  await expect(amountOf(page, 'Total COP')).toHaveText('$79,492.00');

  await page.goto('/remissions-create');
  await chooseClient(page, 'Sin NIT');
  await addItem(page, 'Home delivery');
  await button(sheet(page), 'Save').click();
  await saveAndGetBody(page);
  await answerAlert(page, /quedó guardada/);
  await page.waitForURL('/remissions-detail/6');
});
