import { expect, type Page, test } from '@playwright/test';
import { failNext, newAccount, signIn } from './support';

const name = (page: Page) => page.getByRole('textbox', { name: 'Name' });
const question = (page: Page) => page.getByRole('alertdialog').filter({ hasText: 'changes have not been' });
const phoneBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

async function answer(page: Page, text: 'Yes' | 'No'): Promise<void> {
  await question(page).getByRole('button', { name: text, exact: true }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

test('every way out of a changed form asks first', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts?ionic:hardwareBackButton=true');
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  const email = page.getByRole('textbox', { name: 'Email address' });
  await email.fill('sol@cliente.example');
  const form = /\/contacts-edit\/\d+$/;
  const browserBack = () => page.evaluate(() => history.back());
  const ways: (() => Promise<unknown>)[] = [
    () => page.getByRole('button', { name: 'Back' }).click(),
    () => phoneBack(page),
    browserBack,
    async () => {
      await page.evaluate(() => document.querySelector('ion-menu')?.open());
      await page.locator('ion-menu').getByText('Home').click();
    },
    // Two steps back are one question.
    async () => {
      await browserBack();
      await expect(question(page)).toBeVisible();
      await browserBack();
      await expect(page).toHaveURL(/contacts\?/);
    },
  ];
  for (const leave of ways) {
    await leave();
    await answer(page, 'No');
    await expect(page).toHaveURL(form);
    await expect(email).toHaveValue('sol@cliente.example');
  }
  await browserBack();
  await answer(page, 'Yes');
  await expect(page).toHaveURL(/contacts-detail/);
  await expect(page.getByRole('heading', { name: 'Marina Duarte' })).toBeVisible();
});

test('back on a page, what led away from it has the focus', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts');
  const create = page.getByRole('button', { name: 'New contact' });
  await expect(page.getByRole('listitem').filter({ hasText: 'Marina Duarte' })).toBeVisible();
  for (let times = 0; times < 2; times++) {
    await create.press('Enter');
    await expect(page).toHaveTitle('New contact · Ledmor');
    await page.getByRole('button', { name: 'Back' }).press('Enter');
    await expect(page).toHaveTitle('Contacts · Ledmor');
    await expect(create).toBeFocused();
  }
  await page.keyboard.press('Tab');
  await page.keyboard.press('Shift+Tab');
  await expect(create).toBeFocused();
});

test('a closed tab asks about a changed form, but not when the app starts over by itself', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/sellers-create');
  const asked: string[] = [];
  page.on('dialog', (dialog) => {
    asked.push(dialog.type());
    void dialog.dismiss();
  });
  await name(page).fill('Irene Salas');
  await page.close({ runBeforeUnload: true });
  await expect.poll(() => asked).toEqual(['beforeunload']);
  await expect(name(page)).toHaveValue('Irene Salas');

  // Somebody else signs in, in another tab. Until the form has gone, it takes nothing more.
  await page.route('/', (route) => route.abort('aborted'), { times: 1 });
  const { jwt } = await newAccount(page, { language: 'en', company: { name: 'Second company' } });
  const other = await page.context().newPage();
  await other.goto('/icon.svg');
  await other.evaluate((header) => localStorage.setItem('ledmor_authHeader', header), `Bearer ${jwt}`);
  await expect(page.locator('.waiting.up')).toHaveCount(1);
  await expect(name(page)).toHaveValue('Irene Salas');
  // So a step back ends what was to take its place.
  await page.evaluate(() => dispatchEvent(new PopStateEvent('popstate', history)));
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  expect(asked).toHaveLength(1);
});

test('what a save refuses can be read before the next question comes', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/sellers');
  await page.getByRole('button', { name: 'New vendor' }).click();
  const taxId = page.getByRole('textbox', { name: 'Tax ID' });
  await taxId.fill('900123456');
  await page.getByRole('button', { name: 'Save' }).click();
  const refusal = page.getByRole('alertdialog').filter({ hasText: 'The name is required' });
  await expect(refusal).toBeVisible();
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL('/sellers');
  await refusal.getByRole('button', { name: 'OK' }).click();
  await answer(page, 'No');
  await expect(taxId).toHaveValue('900123456');
});

test('a click beside a list closes it, but one beside a form takes nothing along', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 });
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/invoices-create');
  const select = page.getByRole('button', { name: 'Select contact' });
  const create = page.getByRole('button', { name: 'New contact' });
  await select.click();
  await create.click({ trial: true });
  await page.mouse.click(20, 400);
  await expect(create).toHaveCount(0);

  await select.click();
  await create.click();
  await name(page).fill('Irene Salas');
  await page.mouse.click(20, 400);
  await expect(name(page)).toHaveValue('Irene Salas');
  await page.keyboard.press('Escape');
  await expect(name(page)).toHaveCount(0);
});

test('nothing gets past a save, and the enter key is none', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/sellers?ionic:hardwareBackButton=true');
  await page.getByRole('button', { name: 'New vendor' }).click();
  await name(page).fill('Irene Salas');
  await name(page).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Tax ID' })).toBeFocused();
  await failNext(page, account, { kind: 'late', path: 'sellers', seconds: 2 });
  await page.getByRole('button', { name: 'Save' }).click();
  await phoneBack(page);
  await page.evaluate(() => history.back());
  await expect(page.getByText('saving...')).toBeVisible();
  await expect(page.locator('ion-toast')).toContainText('saved your vendor');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page).toHaveURL(/\/sellers/);
  await expect(page.getByRole('listitem').filter({ hasText: 'Irene Salas' })).toHaveCount(1);
});

test('voice control presses buttons below a wait, but waits as everybody does', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/sellers-create');
  await name(page).fill('Irene Salas');
  await page.addStyleTag({ content: '.waiting { pointer-events: none !important; }' });
  await failNext(page, account, { kind: 'late', path: 'sellers', seconds: 1 });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('ion-toast')).toContainText('saved your vendor');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});
