/*
 * Covers sign-ins that take more than a correct password: a second code, a forced change of
 * password, or a Google account. Each test goes through the forms itself instead of using the
 * shared shortcut, because it has to stop halfway. Between the steps, the tests look at
 * localStorage, the URL and the analytics events to show that a session begins only when the last
 * step has succeeded.
 */
import { randomUUID } from 'node:crypto';
import { expect, type Page, test } from '@playwright/test';
import { chooseOption, eventsOf, newAccount, sendSignIn } from './support';

async function enterCode(page: Page, code: string): Promise<void> {
  await page.locator('#inputCode1').click();
  await page.keyboard.type(code);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

test('two-step sign-in needs a valid code', async ({ page }) => {
  const account = await newAccount(page, { twoStep: true });
  await page.goto('/login');
  // Leaves out the last letter, so that the refused password can be completed rather than typed
  // anew.
  await sendSignIn(page, { ...account, password: account.password.slice(0, -1) });
  await expect(page.getByRole('alertdialog')).toContainText(/password/i);
  await page.getByRole('button', { name: 'OK' }).click();

  // Adds the missing last letter.
  await page.getByRole('textbox', { name: 'Password' }).press('End');
  await page.keyboard.press(account.password.slice(-1));
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await enterCode(page, '135790');
  await expect(page.getByText('The code you entered is invalid')).toBeVisible();
  // The password was right but the code wasn't, so no session may be stored yet.
  expect(await page.evaluate(() => localStorage.getItem('ledmor_authHeader'))).toBeNull();
  await enterCode(page, '246810');
  await page.waitForURL('/dashboard');
  expect(await eventsOf(page, 'app-two-step-authentication-used')).toMatchObject([
    { eventProperties: { error: 'codeNotValid' } },
    { eventProperties: { error: '' } },
  ]);
  // Unlike the event above, which comes with each attempt, this one is sent once for both codes.
  expect(await eventsOf(page, 'ac-two-step-authentication-used')).toHaveLength(1);
});

test('closing the dialog for the code cancels the sign-in', async ({ page }) => {
  const account = await newAccount(page, { twoStep: true });
  await page.goto('/login');
  await sendSignIn(page, account);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('textbox', { name: 'Email address' })).toHaveValue(account.email);
  await expect(page).toHaveURL('/login');
});

test('a user who must change the password gets a link by e-mail', async ({ page }) => {
  const account = await newAccount(page, { state: 'mustChangePassword' });
  await page.goto('/login');
  await sendSignIn(page, account);
  await page.waitForURL('/change-password');
  await expect(page.getByText(account.email)).toBeVisible();

  // The address is encoded because a character such as + or & would change the meaning of the
  // query.
  await page.goto(`/sandbox/mailbox?to=${encodeURIComponent(account.email)}`);
  // A click needs a single match, so this also fails if the user got two messages with links.
  await page.getByRole('article').getByRole('link').click();
  const password = 'Mostrador-28';
  await page.getByLabel('New password').fill(password);
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('link', { name: 'sign in' }).click();
  await sendSignIn(page, { ...account, password });
  await page.waitForURL('/dashboard');
});

async function chooseGoogleAccount(page: Page, button: string, email: string): Promise<void> {
  await page.getByRole('button', { name: button }).click();
  // The account is chosen by typing its address into a dialog of the page, so no real Google
  // window is involved.
  await page.getByRole('alertdialog').getByRole('textbox').fill(email);
  await page.getByRole('button', { name: 'Accept' }).click();
}

test('an existing Google account with two-step sign-in also needs its code on the sign-up page', async ({
  page,
}) => {
  const { email } = await newAccount(page, { twoStep: true });
  await page.goto('/signup');
  await chooseOption(page, 'Country', 'Colombia');
  await chooseGoogleAccount(page, 'Sign up with Google', email);
  // Types three digits and takes two back. An incomplete code must not sign in, and the full code
  // must still be accepted afterwards.
  await page.locator('#inputCode1').click();
  await page.keyboard.type('245');
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  expect(await page.evaluate(() => localStorage.getItem('ledmor_authHeader'))).toBeNull();
  await enterCode(page, '246810');
  await page.waitForURL('/dashboard');
});

test('a sign-in with an unknown Google account creates a company in the chosen country', async ({ page }) => {
  // Random, because a fixed address would already have an account on a second run against the same
  // sandbox.
  const email = `${randomUUID()}@shop.example`;
  await page.goto('/login');
  await chooseGoogleAccount(page, 'Sign in with Google', email);
  await page.getByRole('button', { name: 'Peru' }).click();
  await page.waitForURL('/wizard-onboarding');
  expect(await page.evaluate(() => localStorage.getItem('ledmor_companyDetails'))).toContain('"peru"');
  // The source is "login" because the company was created from the sign-in page. The array also
  // demands that there is exactly one such event.
  expect(await eventsOf(page, 'account-created')).toMatchObject([
    { company: { creationMethod: 'googleAuth', registerSource: 'login', email } },
  ]);
});
