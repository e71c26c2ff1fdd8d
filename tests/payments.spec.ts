/*
 * Records payments on invoices and bills through the app and checks both sides of each save: the
 * body that is sent and the balance that is shown afterwards. Amounts are tried one cent above the
 * limit and then within it, so the expected figures hang together and must be changed together.
 * The tests rely on fixed records of a new account, addressed by their numbers in the URL, and
 * each starts with its own account so that payments don't add up between them.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, failNext, newAccount, saveButton, signIn } from './support';

/**
 * An exact name keeps "Payment" from also matching "Payment 3". Playwright ignores this option for
 * regular expressions.
 */
const button = (page: Page | Locator, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
/**
 * Accepts a label with or without the mark of a required field, such as "Amount" and "Amount *".
 * The name goes into the pattern unescaped, so it must not contain characters with a special
 * meaning there.
 */
const field = (page: Page | Locator, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
/**
 * Several sheets can be in the document at once; the last one is taken as the topmost.
 */
const sheet = (page: Page) => page.locator('ion-modal').last();
const amountOf = (page: Page, name: string) =>
  page.getByRole('main').locator('dl > div', { hasText: name }).locator('dd').last();

async function saveAndGetBody(page: Page): Promise<unknown> {
  // Any method but GET counts, so the same helper serves for creating and editing.
  const request = page.waitForRequest(
    (request) => request.method() !== 'GET' && request.url().includes('/payments'),
  );
  await saveButton(page).click();
  return (await request).postDataJSON();
}

test('a payment in dollars with a retention can be created, edited and deleted', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  // An invoice of 36.72 dollars, half of which is paid.
  await page.goto('/invoices-detail/9');
  await button(page, 'Payment').click();
  await saveButton(page).click();
  await answerAlert(page, /greater than zero/);
  // Half of 36.72 is 18.36, so this is one cent more than the open balance.
  await field(page, 'Payment value').fill('18.37');
  await saveButton(page).click();
  await answerAlert(page, /greater than the balance/);
  // The field is emptied so that the value checked after the withholding comes from the app: 18.36
  // − 0.77 = 17.59.
  await field(page, 'Payment value').fill('');
  await button(page, 'Add withholding').click();
  await chooseOption(page, 'Withholding', 'Retención en la fuente (2.5%)');
  await expect(field(sheet(page), 'Amount')).toHaveValue('0.77');
  await button(sheet(page), 'Accept').click();
  await expect(field(page, 'Payment value')).toHaveValue('17.59');
  await expect(amountOf(page, 'COP')).toHaveText('$69,814.71');
  await saveButton(page).click();
  await answerAlert(page, /specify the account/);
  await chooseOption(page, 'Account', 'Cash desk');

  // The failure is planned only now, when the form is complete, because the earlier attempts were
  // stopped by its own checks. The next save sends the same data without filling in anything
  // again.
  await failNext(page, account, { kind: '500', path: '/payments' });
  await saveButton(page).click();
  await answerAlert(page, /./);
  expect(await saveAndGetBody(page)).toMatchObject({
    invoices: [{ id: '9', amount: 17.59, retentions: [{ id: '2', amount: 0.77 }] }],
    bankAccount: { id: '2', name: 'Cash desk' },
    currency: { code: 'USD', exchangeRate: '4050' },
  });
  await expect(page.locator('ion-toast').last()).toContainText('payment was saved successfully');
  // The withholding counts towards the balance: 17.59 + 0.77 = 18.36, so nothing is left to pay.
  await expect(page.getByRole('main').filter({ hasText: 'To pay $0.00' })).toBeVisible();

  await button(page, 'Edit').click();
  await button(page, 'Delete Retención en la fuente').click();
  // Without the withholding, its 0.77 goes back to the payment, which again covers the full 18.36.
  await expect(field(page, 'Payment value')).toHaveValue('18.36');
  await field(page, 'Payment value').fill('10');
  expect(await saveAndGetBody(page)).toMatchObject({ invoices: [{ id: '9', amount: 10, retentions: [] }] });
  // 18.36 − 10 = 8.36. Deleting the payment below brings the balance back to 18.36.
  await expect(page.getByRole('main').filter({ hasText: 'To pay $8.36' })).toBeVisible();

  await button(page, 'Delete').click();
  await answerAlert(page, /delete this payment/, 'Delete');
  await page.waitForURL('/invoices-detail/9');
  await expect(amountOf(page, 'To pay')).toHaveText('$18.36');
});

test('changing the amount for one bill of a payment keeps the amount for the other', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/bills-detail/3');
  await page.getByText('Expense voucher: #36').click();
  await expect(page.getByRole('main').filter({ hasText: 'Missing amount $83,520.00' })).toBeVisible();
  await button(page, 'Edit').click();
  // The limit is 167,040 and not the missing 83,520, because the new amount replaces what this
  // payment already gave to the bill.
  await field(page, 'Payment value').last().fill('167,040.01');
  await saveButton(page).click();
  await answerAlert(page, /greater than the balance/);
  await field(page, 'Payment value').last().clear();
  // Typing key by key runs the field's handling of each character, which fill would skip. The dot
  // must end up as a thousands separator: 167040 is sent, not 167.04.
  await field(page, 'Payment value').last().pressSequentially('167.040');
  expect(await saveAndGetBody(page)).toMatchObject({
    id: '6',
    bills: [
      { id: '1', amount: 145_736.92 },
      { id: '3', amount: 167_040 },
    ],
  });
  await expect(page.locator('ion-toast').last()).toContainText("We've updated the payment");
  // The sum of both bills: 145,736.92 + 167,040 = 312,776.92.
  await expect(page.getByRole('main').filter({ hasText: '$312,776.92' })).toBeVisible();
  await button(page, 'Back').click();
  await page.waitForURL('/bills-detail/1');
  await expect(amountOf(page, 'To pay')).toHaveText('$0.00');
  await page.goto('/bills-detail/3');
  await expect(amountOf(page, 'To pay')).toHaveText('$0.00');
});

test('Peruvian instalments are paid one by one', async ({ page }) => {
  await signIn(page, await newAccount(page, { country: 'peru', language: 'en' }));
  await page.goto('/invoices-detail/15');
  await button(page, 'Payment 3').click();
  // The first instalment is already paid.
  await expect(field(page, 'Monto')).toHaveCount(2);
  // The two fields belong to the open instalments 2 and 3, so the last one is number 3. It takes
  // at most 93.88.
  await field(page, 'Monto').last().fill('93.89');
  await chooseOption(page, 'Account', 'Banco 1');
  await saveButton(page).click();
  await answerAlert(page, /no puede superar el total de la cuota/);
  await field(page, 'Monto').last().fill('93.88');
  expect(await saveAndGetBody(page)).toMatchObject({
    invoices: [{ id: '15', quotaNumber: '3', totalQuota: 93.88, amount: 93.88 }],
  });
  await expect(page.getByRole('main').filter({ hasText: 'Cuota: 3' })).toBeVisible();
  await button(page, 'Back').click();
  // The third instalment was paid before the second, so the second one's 93.88 is still open and
  // keeps its button.
  await expect(amountOf(page, 'To pay')).toHaveText('S/93.88');
  await expect(button(page, 'Payment 3')).toHaveCount(0);
  await expect(button(page, 'Payment 2')).toBeVisible();
});
