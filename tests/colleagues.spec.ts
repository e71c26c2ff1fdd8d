/*
 * Changes an account's records through the sandbox's API while the app has them open, then checks
 * that the app copes when it saves, stamps, bills or deletes. The order matters: the page is
 * opened first and so holds old data, then the colleague's request is sent, and only then is the
 * app's button pressed. The colleague uses the token of the signed-in account, so both work on the
 * same records. The first test has no colleague; there, the app loses the response to its own
 * payment.
 */
import { expect, type Page, test } from '@playwright/test';
import {
  answerAlert,
  chooseOption,
  failNext,
  newAccount,
  saveButton,
  signIn,
  type TestAccount,
} from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const main = (page: Page, text: string) => page.getByRole('main').filter({ hasText: text });

/**
 * Returns a function that sends requests with the account's token. They go through `page.request`,
 * which `page.route` doesn't intercept, so a colleague's calls never reach a test's route
 * handlers.
 */
const requestAsColleague =
  (page: Page, { jwt }: TestAccount) =>
  async <T>(method: string, path: string, data?: object): Promise<T> => {
    const headers = { Authorization: `Bearer ${jwt}` };
    const response = await page.request.fetch(`/sandbox/main/api/v1/${path}`, { method, data, headers });
    // Stops with the response's text, otherwise a refused change would show only later, as a
    // puzzling state of the page.
    expect(response.ok(), await response.text()).toBe(true);
    return (await response.json()) as T;
  };

test('a payment whose response was lost is not sent again', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/invoices/11/payment');
  await page.getByRole('textbox', { name: 'Payment value' }).fill('20,000');
  await chooseOption(page, 'Account', 'Cash desk');
  let requestCount = 0;
  await page.route('**/payments', async (route) => {
    requestCount++;
    // The server receives the payment, but the app sees only a broken connection.
    await route.fetch();
    await route.abort('connectionreset');
  });
  // At first, the app can't load the invoice to check whether the payment was saved.
  await page.route('**/invoices/11?*', (route) => route.abort(), { times: 1 });
  // Only the first save sends the payment. As the invoice can't be loaded then, the old balance
  // stays. The second save finds the payment in the invoice: 38,080 - 20,000 = 18,080.
  for (const balance of ['$38,080.00', '$18,080.00']) {
    await saveButton(page).click();
    await answerAlert(page, /may have arrived/);
    await expect(page.locator('dl > div', { hasText: 'To pay' }).locator('dd')).toHaveText(balance);
  }
  // The form still contains 20,000, which is more than 18,080, so no second payment is sent.
  await saveButton(page).click();
  await answerAlert(page, /greater than the balance/);
  expect(requestCount).toBe(1);
});

test('an instalment that a colleague has already collected can’t be collected again', async ({ page }) => {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  await signIn(page, account);
  await page.goto('/invoices/15/payment');
  const amounts = page.getByRole('textbox', { name: 'Monto' });
  // The last field belongs to instalment 3, which the colleague collects below, the first one to
  // instalment 2.
  await amounts.last().fill('93.88');
  await chooseOption(page, 'Account', 'Banco 1');
  await requestAsColleague(page, account)('POST', 'payments', {
    date: '2027-01-05',
    bankAccount: { id: '1' },
    invoices: [{ id: '15', quotaNumber: '3', amount: 93.88 }],
  });
  // The same amount is refused twice, with another message each time: a repeated attempt must not
  // get through either.
  await saveButton(page).click();
  await answerAlert(page, /mayor que lo que se debe/);
  await saveButton(page).click();
  await answerAlert(page, /no puede superar el total de la cuota/);
  // The other instalment is still open.
  await amounts.last().fill('');
  await amounts.first().fill('93.88');
  await saveButton(page).click();
  await expect(main(page, 'Cuota: 2')).toBeVisible();
});

test('a document that a colleague has issued or billed shows its new status, and a deleted one closes', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  const asColleague = requestAsColleague(page, account);
  await signIn(page, account);

  // Both buttons are pressed on a page that was loaded as a draft, although the invoice has been
  // issued since. Neither may lead away from the invoice.
  for (const action of ['Edit', 'Bill and stamp']) {
    const id = action === 'Edit' ? 12 : 13;
    await page.goto(`/invoices-detail/${id}`);
    await expect(main(page, 'Draft')).toBeVisible();
    await asColleague('POST', `invoices/${id}/open`, { stamp: { generateStamp: true } });
    await button(page, 'More options').click();
    // Set up after the colleague's own request to `/open`, so that the failure is left for the
    // app's request.
    if (action !== 'Edit') await failNext(page, account, { kind: '500', path: '/open' });
    await button(page, action).click();
    if (action !== 'Edit') await answerAlert(page, /try again/);
    await expect(main(page, 'Pending')).toBeVisible();
    await expect(page).toHaveURL(`/invoices-detail/${id}`);
  }

  await page.goto('/remissions-detail/5');
  await button(page, 'More options').click();
  const { date, client, items } = await asColleague<{ date: string; client: object; items: object[] }>(
    'GET',
    'remissions/5',
  );
  // The lines and the invoice both refer to remission 5, so the new invoice bills it while the
  // page still offers "Bill".
  const lines = items.map((line) => ({ ...line, remission: 5 }));
  const invoice = { date, dueDate: date, client, items: lines, remissions: [5], numberTemplate: { id: 1 } };
  await asColleague('POST', 'invoices', invoice);
  await button(page, 'Bill').click();
  await expect(main(page, 'Billed')).toBeVisible();

  await page.goto('/estimates');
  await page.getByRole('listitem').first().click();
  // Once this button is visible, the URL is the estimate's, and its last part is the id to delete.
  await expect(button(page, 'Delete')).toBeVisible();
  await asColleague('DELETE', `estimates/${page.url().split('/').at(-1)}`);
  await button(page, 'Delete').click();
  await answerAlert(page, /delete/, 'Delete');
  await expect(page.locator('ion-toast')).toContainText('deleted your estimate');
  await expect(page).toHaveURL('/estimates');
});

test('a transportation receipt is stamped with a colleague’s changes, and never twice', async ({ page }) => {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  const asColleague = requestAsColleague(page, account);
  await signIn(page, account);
  const sent: unknown[] = [];
  await page.route('**/transportation-receipts/*', async (route) => {
    // Loading a receipt uses the same URL, so only the PUT requests are recorded.
    if (route.request().method() !== 'PUT') return route.fallback();
    sent.push(route.request().postDataJSON());
    // The server handles the request, but the app gets an empty body, so it can't read the
    // receipt's new state from this response.
    await route.fulfill({ response: await route.fetch(), body: '' });
  });
  // Receipt 11 has a new weight, which the app must send along. Receipt 9 is already stamped, so
  // only its status is shown. The request for receipt 6 gets no answer, so nothing may be sent.
  for (const [id, changes, message] of [
    [11, { weight: '999' }, 'successfully edited'],
    [9, { stamp: { generateStamp: true } }, 'SUNAT status: En proceso'],
    [6, undefined, 'Unable to connect'],
  ] as const) {
    const path = `transportation-receipts/${id}`;
    await page.goto(`/transportation-receipts-detail/${id}`);
    await button(page, 'More options').click();
    if (changes) await asColleague('PUT', path, { ...(await asColleague<object>('GET', path)), ...changes });
    else await failNext(page, account, { kind: 'none', path });
    await button(page, 'Stamp').click();
    await expect(page.getByText(message)).toBeVisible();
    await expect(page).toHaveURL(/detail/);
  }
  // `toMatchObject` also compares the length of an array, so this shows that receipts 9 and 6 were
  // not sent.
  expect(sent).toMatchObject([{ id: '11', weight: '999' }]);
});

test('a save keeps the changes that a colleague has made meanwhile', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', company: { email: '', identification: '9' } });
  const asColleague = requestAsColleague(page, account);
  await signIn(page, account);
  await page.goto('/numberTemplates-edit/1');
  await page.getByRole('textbox', { name: 'Name' }).fill('Counter');
  // The form was filled in before this change, so a save that sent the old number along would undo
  // it.
  await asColleague('PUT', 'number-templates/1', { nextInvoiceNumber: '990000200' });
  await saveButton(page).click();
  await expect(main(page, '990000200').filter({ hasText: 'Counter' })).toBeVisible();

  await page.goto('/invoices-detail/11');
  // Waits until the page has loaded, so that the colleague's change comes after it.
  await expect(button(page, 'Email')).toBeVisible();
  await asColleague('PUT', 'company', { ...(await asColleague<object>('GET', 'company')), phone: '300 111' });
  await button(page, 'Email').click();
  await page.getByRole('textbox', { name: 'Email' }).fill('shop@x.example');
  await page.locator('ion-modal').getByRole('button', { name: 'Save' }).click();
  await expect(button(page, 'Send')).toBeVisible();
  expect(await asColleague('GET', 'company')).toMatchObject({ email: 'shop@x.example', phone: '300 111' });
});
