/*
 * Tests expenses from the form to the detail page: scanned receipts, foreign currency, refused
 * saves, attachments and the redirects for payments that aren't expenses. The helpers fill one
 * sheet at a time and wait until it has closed where the next step could otherwise hit the old
 * one. Most checks read the total on the main page and then the body sent to the payments service.
 * Failures and delays have to be set up before the action that triggers the request.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext, newAccount, saveButton, signIn } from './support';

const button = (page: Page | Locator, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
/**
 * The optional ` *` lets the same name find a field whether or not it is marked as required. The
 * name goes into the pattern unescaped, so it must not contain characters with a special meaning
 * there.
 */
const field = (page: Page | Locator, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
const sheet = (page: Page) => page.locator('ion-modal').last();
/**
 * Limited to the main area, because the sheet with the scanned data can show the same amount.
 */
const total = (page: Page) => page.getByRole('main').locator('dl > .result dd');
const option = (page: Page, name: string) => page.locator('ion-popover').getByText(name);

/**
 * Pass `answerQuestion` if the app asks something between the tap and the request. Without it, the
 * wait for the request could not end, as the app would still be waiting for the answer.
 */
async function saveAndGetBody(page: Page, answerQuestion?: () => Promise<void>): Promise<unknown> {
  // The URL is checked too, so a POST or PUT to another address isn't mistaken for the save.
  const request = page.waitForRequest(
    (request) => /POST|PUT/.test(request.method()) && /\/payments/.test(request.url()),
  );
  await saveButton(page).click();
  await answerQuestion?.();
  return (await request).postDataJSON();
}

async function chooseProvider(page: Page): Promise<void> {
  await button(page, 'Select contact').click();
  await sheet(page).getByText('Central Distributors').click();
}

async function addConcept(page: Page, name: string, value: string, tax?: string): Promise<void> {
  await button(page, 'Add concept').click();
  await sheet(page).getByText(name, { exact: true }).click();
  // The keyboard types into whatever has the focus, so the value could get lost if typing began
  // before the field is focused.
  await expect(field(sheet(page), 'Value')).toBeFocused();
  await page.keyboard.type(value);
  if (tax) await chooseOption(page, 'Tax', tax);
  await button(sheet(page), 'Save').click();
  // Waits for the sheet to be gone, so that the caller's next step can't reach a control in it.
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

async function addWithholding(page: Page, name: string): Promise<void> {
  await button(page, 'Add withholding').click();
  // Accepting without a choice must only show an alert. The sheet stays open, and the second
  // attempt continues in it.
  await button(sheet(page), 'Accept').click();
  await answerAlert(page, /Choose retention/);
  await chooseOption(page, 'Withholding', name);
  await button(sheet(page), 'Accept').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/** Chooses one of the sandbox's receipts as the photo. */
async function choosePhoto(page: Page, receipt: string, openChooser: () => Promise<unknown>): Promise<void> {
  const drawing = await page.request.get(`/sandbox/receipts/${receipt}.svg`);
  // The chooser's event can fire during the tap, so listening and tapping start together. Awaiting
  // the tap first could miss the event.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), openChooser()]);
  await chooser.setFiles({
    name: `${receipt}.svg`,
    mimeType: 'image/svg+xml',
    buffer: await drawing.body(),
  });
}

test('scanning the receipt of an unknown supplier creates a contact and an expense', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  // The scan must also be offered if the user taps before the remote config has loaded.
  await page.route('**/releases-app-mobile', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 500));
    await route.continue();
  });
  await page.goto('/expenses');
  await button(page, 'New expense').click();
  await choosePhoto(page, 'unknownSupplier', () => option(page, 'Scan and create').click());
  await answerAlert(page, /Ferretería El Tornillo/, 'Yes');
  await expect(page.getByText("We've saved your contact")).toBeVisible();
  await expect(button(page, /^Ferretería El Tornillo/)).toBeVisible();
  await expect(total(page)).toHaveText('$23,750.50');
  // `toMatchObject` also compares the length of an array, so exactly these two events must exist:
  // one without a message and one for the contact that wasn't found.
  expect(await eventsOf(page, 'app-new-expense-visited')).toMatchObject([
    { eventProperties: { source: 'OCR', infoMessage: '' } },
    { eventProperties: { source: 'OCR', infoMessage: 'Contact not found' } },
  ]);

  const scanAgain = () => button(page, 'Scan and create').click();
  // `times: 1` breaks only the first upload. The same receipt is then scanned again without any
  // change to the route.
  await page.route('**/test/upload-image', (route) => route.abort(), { times: 1 });
  await choosePhoto(page, 'withoutAmount', scanAgain);
  await answerAlert(page, /An error has occurred, please try again/);
  // A failed scan must leave the form as it was.
  await expect(total(page)).toHaveText('$23,750.50');
  await choosePhoto(page, 'withoutAmount', scanAgain);
  await expect(button(page, /^Central Distributors/)).toBeVisible();
  // A receipt without an amount must reset the total. Keeping 23,750.50 would combine the new
  // supplier with the old price.
  await expect(total(page)).toHaveText('$0.00');
  // If a receipt names no supplier, the previous one is removed.
  await choosePhoto(page, 'severalTotals', scanAgain);
  await expect(button(page, 'Select contact')).toBeVisible();
  // No question is answered this time, because the first scan has already created the contact.
  await choosePhoto(page, 'unknownSupplier', scanAgain);
  await expect(total(page)).toHaveText('$23,750.50');

  await button(page, /scanned file/).click();
  await expect(sheet(page).getByText('$23,750.50')).toBeVisible();
  await button(sheet(page), 'Go back').click();
  await saveButton(page).click();
  // The first answer returns to the form without saving. Only the second attempt, answered with
  // `Create payment`, sends the request.
  await answerAlert(page, /Verify the scanned data/, 'Verify data');
  expect(await saveAndGetBody(page, () => answerAlert(page, /Verify/, 'Create payment'))).toMatchObject({
    type: 'out',
    paymentMethod: 'cash',
    client: { name: 'Ferretería El Tornillo' },
    bankAccount: { name: 'Banco 1' },
    categories: [{ id: '5074', price: 23750.5, quantity: 1, tax: [], total: 23750.5, create: false }],
  });
  await page.waitForURL('/expenses-detail/*');
  await expect(total(page)).toHaveText('$23,750.50');
  // Several receipts were scanned but one expense was saved, so the counter must not count scans.
  expect(await page.evaluate(() => localStorage.getItem('count_expenses_ocr_documents'))).toContain(
    '"count":1',
  );
});

test('an expense in dollars keeps the price that was entered in pesos when the rate changes', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/expenses-create/normal');
  await chooseProvider(page);
  await addConcept(page, 'Rent', '405000', 'IVA (19%)');
  await button(page, 'Add general data').click();
  await chooseOption(page, 'Bank account', 'Cash desk');
  await chooseOption(page, 'Currency', 'USD');
  // A locator is looked up again on each use, so this one stays valid after the sheet has been
  // closed and reopened.
  const rate = button(page, /^Rate/);
  await rate.click();
  await page.getByRole('alertdialog').locator('input').fill('0');
  await button(page, 'Accept').click();
  // A rate of zero can't be used to convert a price. After Cancel the previous rate remains, as
  // the total below shows.
  await answerAlert(page, /greater than zero/, 'Cancel');
  await button(page, 'Add data').click();
  await addWithholding(page, 'Retención en la fuente (2.5%)');
  // 405,000 pesos at 4050 are 100 dollars. Adding 19% tax and subtracting the 2.5% withholding
  // gives 100 + 19 − 2.50 = 116.50.
  await expect(total(page)).toHaveText('$116.50');

  await button(page, /Cash desk/).click();
  await rate.click();
  await page.getByRole('alertdialog').locator('input').fill('4000');
  await button(page, 'Accept').click();
  await expect(rate).toContainText('4,000.00');
  await button(page, 'Add data').click();
  // At 4000 the price becomes 101.25 and its tax 19.2375, while the withholding keeps its amount
  // of 2.50. That makes 117.9875 dollars, or 471,950 pesos.
  await expect(page.locator('dl > div', { hasText: 'Total COP' }).locator('dd')).toHaveText('$471,950.00');
  expect(await saveAndGetBody(page)).toMatchObject({
    currency: { code: 'USD', exchangeRate: '4000' },
    categories: [{ id: '5110', price: 101.25, tax: [{ id: '1' }] }],
    retentions: [{ id: '2', amount: 2.5 }],
  });
  await page.waitForURL('/expenses-detail/*');
  await expect(total(page)).toHaveText('$117.99');
  await expect(page.locator('.document-summary .amount')).toHaveText('$117.99');
  await button(page, 'Back').click();
  await expect(page.getByRole('main').getByRole('listitem').first()).toContainText('$117.99');
});

test('a refused expense can be completed and sent again with its file, and deleted', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/expenses');
  await button(page, 'New expense').click();
  await option(page, 'New payment').click();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Attach a file').click(),
  ]);
  await chooser.setFiles({ name: 'rent.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  // The next saves are refused one by one, for the client, the bank account and the category, so
  // the data has to be completed in this order.
  await saveButton(page).click();
  await answerAlert(page, /assign a client/);
  await chooseProvider(page);
  await saveButton(page).click();
  await answerAlert(page, /bank account/);
  await button(page, 'Add general data').click();
  await chooseOption(page, 'Bank account', 'Banco 1');
  await button(page, 'Add data').click();
  await saveButton(page).click();
  await answerAlert(page, /at least one category/);
  await button(page, 'Add concept').click();
  await sheet(page).getByText('Rent', { exact: true }).click();
  await button(sheet(page), 'Save').click();
  // The sheet must stay open after the alert, since the value is entered into it next.
  await answerAlert(page, /must have a value/);
  await field(sheet(page), 'Value').fill('500000');
  await button(sheet(page), 'Save').click();
  for (const [kind, text] of [
    ['402', /An error has occurred, please try again/],
    ['403', /not authorized/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    // Each failure must keep the data and the attached file, because neither is entered again
    // before the save that succeeds.
    await failNext(page, account, { kind, path: '/payments' });
    await saveButton(page).click();
    await answerAlert(page, text);
  }
  // Only the upload fails here, after the expense itself was accepted.
  await failNext(page, account, { kind: '500', path: '/attachment' });
  // The double click stands for an impatient user and must not create two expenses.
  await saveButton(page).dblclick();
  await expect(page.getByRole('alertdialog')).toContainText('file could not be uploaded');
  // The expense is saved, so a step back neither asks about changes nor returns to the form.
  await page.evaluate(() => history.back());
  await answerAlert(page, /rent\.pdf/, 'Try again');
  await page.waitForURL('/expenses-detail/*');
  await expect(total(page)).toHaveText('$500,000.00');
  // The retry must attach the file exactly once.
  await expect(page.getByRole('main').getByText('rent.pdf')).toHaveCount(1);

  await button(page, 'Delete').click();
  await answerAlert(page, /remove this expense/, 'Delete');
  await page.waitForURL('/expenses');
  await expect(page.getByText('We have eliminated this expense')).toBeVisible();
  // If the double click had stored a second expense, its amount would still be in the list.
  await expect(page.getByText('$500,000.00')).toHaveCount(0);
});

test('payments of bills or invoices can’t be edited as expenses', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  // Both addresses belong to the expense form, but the payment decides where the user ends up:
  // number 6 opens its expense detail, number 1 the payment page of an invoice.
  await page.goto('/expenses-edit/6');
  await page.waitForURL('/expenses-detail/6');
  await expect(page.getByRole('heading', { name: 'Supplier invoices' })).toBeVisible();
  await page.goto('/expenses-edit/1');
  await page.waitForURL('/invoices/1/detailPayment');
  await expect(page.getByText('Cash receipt: 31')).toBeVisible();
});
