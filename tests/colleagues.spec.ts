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

/** Somebody else in the same company, who doesn't wait for this phone. */
const colleague =
  (page: Page, { jwt }: TestAccount) =>
  async <T>(method: string, path: string, data?: object): Promise<T> => {
    const headers = { Authorization: `Bearer ${jwt}` };
    const answer = await page.request.fetch(`/sandbox/main/api/v1/${path}`, { method, data, headers });
    expect(answer.ok(), await answer.text()).toBe(true);
    return (await answer.json()) as T;
  };

test('a payment whose answer was lost is not made again', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/invoices/11/payment');
  await page.getByRole('textbox', { name: 'Payment value' }).fill('20,000');
  await chooseOption(page, 'Account', 'Cash desk');
  let sent = 0;
  await page.route('**/payments', async (route) => {
    sent++;
    await route.fetch();
    await route.abort('connectionreset');
  });
  // Nor can anybody see by then what has become of it.
  await page.route('**/invoices/11?*', (route) => route.abort(), { times: 1 });
  for (const left of ['$38,080.00', '$18,080.00']) {
    await saveButton(page).click();
    await answerAlert(page, /may have arrived/);
    await expect(page.locator('dl > div', { hasText: 'To pay' }).locator('dd')).toHaveText(left);
  }
  await saveButton(page).click();
  await answerAlert(page, /greater than the balance/);
  expect(sent).toBe(1);
});

test('an instalment that a colleague has collected is not collected again', async ({ page }) => {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  await signIn(page, account);
  await page.goto('/invoices/15/payment');
  const amounts = page.getByRole('textbox', { name: 'Monto' });
  await amounts.last().fill('93.88');
  await chooseOption(page, 'Account', 'Banco 1');
  await colleague(page, account)('POST', 'payments', {
    date: '2027-01-05',
    bankAccount: { id: '1' },
    invoices: [{ id: '15', quotaNumber: '3', amount: 93.88 }],
  });
  await saveButton(page).click();
  await answerAlert(page, /mayor que lo que se debe/);
  await saveButton(page).click();
  await answerAlert(page, /no puede superar el total de la cuota/);
  // The other one is still open.
  await amounts.last().fill('');
  await amounts.first().fill('93.88');
  await saveButton(page).click();
  await expect(main(page, 'Cuota: 2')).toBeVisible();
});

test('what a colleague has issued, billed or deleted is shown as it is by now', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  const meanwhile = colleague(page, account);
  await signIn(page, account);

  for (const action of ['Edit', 'Bill and stamp']) {
    const id = action === 'Edit' ? 12 : 13;
    await page.goto(`/invoices-detail/${id}`);
    await expect(main(page, 'Draft')).toBeVisible();
    await meanwhile('POST', `invoices/${id}/open`, { stamp: { generateStamp: true } });
    await button(page, 'More options').click();
    if (action !== 'Edit') await failNext(page, account, { kind: '500', path: '/open' });
    await button(page, action).click();
    if (action !== 'Edit') await answerAlert(page, /try again/);
    await expect(main(page, 'Pending')).toBeVisible();
    await expect(page).toHaveURL(`/invoices-detail/${id}`);
  }

  await page.goto('/remissions-detail/5');
  await button(page, 'More options').click();
  const { date, client, items } = await meanwhile<{ date: string; client: object; items: object[] }>(
    'GET',
    'remissions/5',
  );
  const lines = items.map((line) => ({ ...line, remission: 5 }));
  const bill = { date, dueDate: date, client, items: lines, remissions: [5], numberTemplate: { id: 1 } };
  await meanwhile('POST', 'invoices', bill);
  await button(page, 'Bill').click();
  await expect(main(page, 'Billed')).toBeVisible();

  await page.goto('/estimates');
  await page.getByRole('listitem').first().click();
  await expect(button(page, 'Delete')).toBeVisible();
  await meanwhile('DELETE', `estimates/${page.url().split('/').at(-1)}`);
  await button(page, 'Delete').click();
  await answerAlert(page, /delete/, 'Delete');
  await expect(page.locator('ion-toast')).toContainText('deleted your estimate');
  await expect(page).toHaveURL('/estimates');
});

test('a receipt is issued as a colleague has left it, and only once', async ({ page }) => {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  const meanwhile = colleague(page, account);
  await signIn(page, account);
  const sent: unknown[] = [];
  await page.route('**/transportation-receipts/*', async (route) => {
    if (route.request().method() !== 'PUT') return route.fallback();
    sent.push(route.request().postDataJSON());
    await route.fulfill({ response: await route.fetch(), body: '' });
  });
  for (const [id, changes, said] of [
    [11, { weight: '999' }, 'successfully edited'],
    [9, { stamp: { generateStamp: true } }, 'SUNAT status: En proceso'],
    [6, undefined, 'Unable to connect'],
  ] as const) {
    const path = `transportation-receipts/${id}`;
    await page.goto(`/transportation-receipts-detail/${id}`);
    await button(page, 'More options').click();
    if (changes) await meanwhile('PUT', path, { ...(await meanwhile<object>('GET', path)), ...changes });
    else await failNext(page, account, { kind: 'none', path });
    await button(page, 'Stamp').click();
    await expect(page.getByText(said)).toBeVisible();
    await expect(page).toHaveURL(/detail/);
  }
  expect(sent).toMatchObject([{ id: '11', weight: '999' }]);
});

test('what a colleague has changed meanwhile stays', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', company: { email: '', identification: '9' } });
  const meanwhile = colleague(page, account);
  await signIn(page, account);
  await page.goto('/numberTemplates-edit/1');
  await page.getByRole('textbox', { name: 'Name' }).fill('Counter');
  await meanwhile('PUT', 'number-templates/1', { nextInvoiceNumber: '990000200' });
  await saveButton(page).click();
  await expect(main(page, '990000200').filter({ hasText: 'Counter' })).toBeVisible();

  await page.goto('/invoices-detail/11');
  await expect(button(page, 'Email')).toBeVisible();
  await meanwhile('PUT', 'company', { ...(await meanwhile<object>('GET', 'company')), phone: '300 111' });
  await button(page, 'Email').click();
  await page.getByRole('textbox', { name: 'Email' }).fill('shop@x.example');
  await page.locator('ion-modal').getByRole('button', { name: 'Save' }).click();
  await expect(button(page, 'Send')).toBeVisible();
  expect(await meanwhile('GET', 'company')).toMatchObject({ email: 'shop@x.example', phone: '300 111' });
});
