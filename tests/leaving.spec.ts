/*
 * Tries the ways out of a form with unsaved changes or a running save, and checks what the app
 * asks, keeps and focuses. The ways out include buttons, the back button of a phone, steps in the
 * history, the menu, a closed tab and a restart. Where the question about unsaved changes is
 * expected, answerQuestion answers it and makes sure that no other alert is left behind it.
 */
import { expect, type Page, test } from '@playwright/test';
import { failNext, newAccount, signIn } from './support';

const name = (page: Page) => page.getByRole('textbox', { name: 'Name' });
const question = (page: Page) => page.getByRole('alertdialog').filter({ hasText: 'changes have not been' });
/**
 * Ionic listens for this event of the document, which a native shell sends for the hardware
 * button. In a browser it needs the ionic:hardwareBackButton parameter, so the tests that use this
 * helper open their page with it.
 */
const phoneBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

async function answerQuestion(page: Page, text: 'Yes' | 'No'): Promise<void> {
  await question(page).getByRole('button', { name: text, exact: true }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

test('a changed form asks for a confirmation, however the user leaves it', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts?ionic:hardwareBackButton=true');
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  const email = page.getByRole('textbox', { name: 'Email address' });
  await email.fill('sol@cliente.example');
  const formUrl = /\/contacts-edit\/\d+$/;
  const browserBack = () => page.evaluate(() => history.back());
  const waysToLeave: (() => Promise<unknown>)[] = [
    () => page.getByRole('button', { name: 'Back' }).click(),
    () => phoneBack(page),
    browserBack,
    async () => {
      await page.evaluate(() => document.querySelector('ion-menu')?.open());
      await page.locator('ion-menu').getByText('Home').click();
    },
    // Two steps back open only one question.
    async () => {
      // The first step opens the question, and the second moves the URL on to the list while the
      // question is open. After "No" the app must make up for both steps, or the URL check in the
      // loop fails.
      await browserBack();
      await expect(question(page)).toBeVisible();
      await browserBack();
      await expect(page).toHaveURL(/contacts\?/);
    },
  ];
  // "No" must leave the form as it was, because the next way out starts from it.
  for (const leave of waysToLeave) {
    await leave();
    await answerQuestion(page, 'No');
    await expect(page).toHaveURL(formUrl);
    await expect(email).toHaveValue('sol@cliente.example');
  }
  await browserBack();
  await answerQuestion(page, 'Yes');
  await expect(page).toHaveURL(/contacts-detail/);
  await expect(page.getByRole('heading', { name: 'Marina Duarte' })).toBeVisible();
});

test('after returning to a page, the button that opened the next page has the focus', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts');
  const create = page.getByRole('button', { name: 'New contact' });
  await expect(page.getByRole('listitem').filter({ hasText: 'Marina Duarte' })).toBeVisible();
  for (let times = 0; times < 2; times++) {
    // press focuses the button before it sends the key, so there is a focused element to return
    // to.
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

test('a changed form asks for a confirmation if its browser tab is closed, but not if the app restarts by itself', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/sellers-create');
  const dialogs: string[] = [];
  page.on('dialog', (dialog) => {
    dialogs.push(dialog.type());
    // With a listener in place, Playwright leaves the dialogs to it, and the page would hang
    // without an answer. Dismissing a beforeunload dialog keeps the page open.
    void dialog.dismiss();
  });
  await name(page).fill('Irene Salas');
  await page.close({ runBeforeUnload: true });
  // A close with runBeforeUnload does not wait for the page to close, so the dialog has to be
  // polled for.
  await expect.poll(() => dialogs).toEqual(['beforeunload']);
  await expect(name(page)).toHaveValue('Irene Salas');

  // Another user signs in, in another tab. Until the app has restarted, the form is blocked.
  await page.route('/', (route) => route.abort('aborted'), { times: 1 });
  const { jwt } = await newAccount(page, { language: 'en', company: { name: 'Second company' } });
  const otherTab = await page.context().newPage();
  // An image of the same origin gives access to the same localStorage without starting the app in
  // this tab.
  await otherTab.goto('/icon.svg');
  // Browsers send the storage event to the other tabs of an origin, not to the one that writes, so
  // the page under test could not write this itself and get the event.
  await otherTab.evaluate((header) => localStorage.setItem('ledmor_authHeader', header), `Bearer ${jwt}`);
  await expect(page.locator('.waiting.up')).toHaveCount(1);
  await expect(name(page)).toHaveValue('Irene Salas');
  // A step back cancels the restart, so the app must restart again.
  await page.evaluate(() => dispatchEvent(new PopStateEvent('popstate', history)));
  // The route aborted only one load, so this restart goes through.
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  // The list still holds just the dialog of the attempted close, so neither restart has asked.
  expect(dialogs).toHaveLength(1);
});

test('after a step back, the question about unsaved changes waits until the error of the save is closed', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/sellers');
  await page.getByRole('button', { name: 'New vendor' }).click();
  const taxId = page.getByRole('textbox', { name: 'Tax ID' });
  // Only the tax ID is filled in: the form counts as changed, and its save fails because the name
  // is missing.
  await taxId.fill('900123456');
  await page.getByRole('button', { name: 'Save' }).click();
  const error = page.getByRole('alertdialog').filter({ hasText: 'The name is required' });
  await expect(error).toBeVisible();
  await page.evaluate(() => history.back());
  // The URL has already changed, but the question must not cover the error, whose button is
  // clicked next.
  await expect(page).toHaveURL('/sellers');
  await error.getByRole('button', { name: 'OK' }).click();
  await answerQuestion(page, 'No');
  await expect(taxId).toHaveValue('900123456');
});

test('a click beside a list closes it, but a click beside a form does not', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 800 });
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/invoices-create');
  const select = page.getByRole('button', { name: 'Select contact' });
  const create = page.getByRole('button', { name: 'New contact' });
  await select.click();
  // A trial click only waits until the button could be clicked, so the list is open and at rest
  // before the click beside it.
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

test('a save can’t be interrupted, and the enter key does not save', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/sellers?ionic:hardwareBackButton=true');
  await page.getByRole('button', { name: 'New vendor' }).click();
  await name(page).fill('Irene Salas');
  await name(page).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Tax ID' })).toBeFocused();
  // The response comes 2 seconds late, so both steps back fall into the running save.
  await failNext(page, account, { kind: 'late', path: 'sellers', seconds: 2 });
  await page.getByRole('button', { name: 'Save' }).click();
  await phoneBack(page);
  await page.evaluate(() => history.back());
  await expect(page.getByText('saving...')).toBeVisible();
  await expect(page.locator('ion-toast')).toContainText('saved your vendor');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page).toHaveURL(/\/sellers/);
  // One entry means that the save was neither lost nor stored twice.
  await expect(page.getByRole('listitem').filter({ hasText: 'Irene Salas' })).toHaveCount(1);
});

test('if voice control presses a button below the loading overlay, the button waits for the save', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/sellers-create');
  await name(page).fill('Irene Salas');
  // Voice control can press a button even below an overlay. Without pointer events, the overlay
  // lets the click of the test through in the same way.
  await page.addStyleTag({ content: '.waiting { pointer-events: none !important; }' });
  await failNext(page, account, { kind: 'late', path: 'sellers', seconds: 1 });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('ion-toast')).toContainText('saved your vendor');
  // The press on Back must not count as leaving a changed form, because the save is done by the
  // time it takes effect.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});
