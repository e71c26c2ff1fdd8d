/*
 * Takes new users from the first start through sign-up, the wizard and sign-in links, with
 * failures at the points where an account could be left half finished. The tests that create an
 * account make up an e-mail address first and use it as the key for everything that follows: the
 * form, the failures planned with failNext, and the sandbox's CRM and mailbox. Within a test the
 * order matters, because later steps rely on the session, storage or account that earlier ones
 * left behind.
 */
import { randomUUID } from 'node:crypto';
import { expect, type Route, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext } from './support';

/**
 * Each call returns a different address, so a test must keep the result if it needs the same
 * account again.
 */
const newEmail = () => `${randomUUID()}@shop.example`;

test('the introduction slides are shown only at the first start', async ({ page }) => {
  await page.goto('/');
  await page.waitForURL('/slides');
  await page.getByRole('button', { name: 'skip' }).first().click();
  await page.waitForURL('/login');
  // The second visit uses the same page and therefore the same browser storage, which is how the
  // app can know that the slides were already shown.
  await page.goto('/');
  await page.waitForURL('/login');
});

test('after a sign-up with a password, the wizard saves the company’s data', async ({ page }) => {
  const email = newEmail();
  await page.goto('/signup');
  await chooseOption(page, 'Country', 'Mexico');
  await page.getByRole('textbox', { name: 'Email address' }).fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill('Mostrador-27');
  // The request reaches the service and is carried out there, but the browser sees a broken
  // connection. The second click on "Create account" therefore has to cope with what the first one
  // already did.
  const loseResponse = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/company?fields=jwt', loseResponse, { times: 1 });
  await page.getByRole('button', { name: 'Create account' }).click();
  await answerAlert(page, /connection/);
  await page.getByRole('button', { name: 'Create account' }).click();

  await page.waitForURL('/wizard-onboarding');
  await page.getByRole('button', { name: "I'm an employee" }).click();
  await page.getByRole('button', { name: 'Start' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('escribir un nombre');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('textbox', { name: 'Company name' }).fill('Abarrotes Luna');
  await page.getByRole('textbox', { name: 'Phone' }).fill('55 1234 5678');
  await chooseOption(page, 'Your role', 'Vendedor');
  await chooseOption(page, 'Sector you belong to', 'Retail');
  // The service saves the company, but its response is empty.
  const emptyResponse = async (route: Route) => route.fulfill({ response: await route.fetch(), body: '' });
  // The handler keeps the real status and headers and replaces only the body. It works once, so
  // later requests to this path get their normal answers.
  await page.route('**/api/v1/company', emptyResponse, { times: 1 });
  await page.getByRole('button', { name: 'Start' }).click();

  await page.waitForURL('/dashboard');
  const company = await page.evaluate(
    () => JSON.parse(localStorage.getItem('ledmor_companyDetails')!) as Record<string, unknown>,
  );
  // The stored data must be complete although the service returned nothing to copy it from. The
  // phone also gets the prefix of the chosen country: "55 1234 5678" becomes "+52 55 1234 5678".
  expect(company).toMatchObject({ name: 'Abarrotes Luna', phone: '+52 55 1234 5678', sector: 'retail' });
  expect(await eventsOf(page, 'app-account-information-filled')).toMatchObject([
    { eventProperties: { error: '' } },
  ]);
  const properties = [{ value: 'sales' }, { value: 'employee' }];
  const sentProperties = () => page.request.get('/sandbox/crm/v1/send-properties', { params: { email } });
  // The check is repeated until it passes, since the CRM may receive the data only after the
  // dashboard is visible.
  await expect(async () =>
    expect(await (await sentProperties()).json()).toMatchObject([{ properties }]),
  ).toPass();
});

test('a new user can leave the wizard only after trying to save', async ({ page }) => {
  const email = newEmail();
  // The failure is planned by e-mail address alone, because the account doesn't exist yet.
  await failNext(page, { email }, { kind: '402', path: 'company?fields=interface', times: 2 });
  // The parameter switches on Ionic's handling of the hardware back button, which a desktop
  // browser doesn't have. The "backbutton" events sent below depend on it.
  await page.goto('/login?ionic:hardwareBackButton=true');
  await page.getByText('Create free account').click();
  // The array demands exactly one level 1 heading, so the heading of the login page must no longer
  // be exposed.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(['Create account']);
  await page.getByRole('textbox', { name: 'Email address' }).fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill('Mostrador-27');
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('Select your country');
  await page.getByRole('button', { name: 'OK' }).click();
  await chooseOption(page, 'Country', 'Colombia');
  await page.getByRole('button', { name: 'Create account' }).click();
  await page.waitForURL('/wizard-onboarding');
  await answerAlert(page, /plan/, 'Refresh');

  const profile = page.getByRole('button', { name: "I'm a student" });
  const school = page.getByRole('textbox', { name: 'study' });
  const phoneBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  const browserBack = () => page.evaluate(() => history.back());
  // For both kinds of going back, the first step returns from the student form to the choice of
  // profile, and the second tries to leave the wizard. That the second one fails shows in the next
  // click on the profile, which needs the wizard to be still there.
  for (const stepBack of [phoneBack, browserBack]) {
    await profile.click();
    await expect(school).toBeVisible();
    await stepBack();
    await expect(profile).toBeVisible();
    await stepBack();
  }
  await profile.click();
  await expect(page).toHaveURL('/wizard-onboarding');

  await school.fill('Universidad del Valle');
  // Both planned failures must be set up before the click on "Start". This failed attempt to save
  // is what makes the second step back below leave the wizard, unlike in the loop above.
  await failNext(page, { email }, { kind: '401', path: 'company', times: 2 });
  await page.getByRole('button', { name: 'Start' }).click();
  await answerAlert(page, /sesión/);
  await phoneBack();
  await expect(profile).toBeVisible();
  // The app ignores a second step back until it has restored the URL after the first.
  await expect(page).toHaveURL('/wizard-onboarding');
  await browserBack();
  // The dashboard's first request shows that the session has ended.
  await page.waitForURL('/login');
  await expect(page.getByRole('alertdialog')).toContainText('For security reasons');
});

test('a new user can open the terms before accepting them', async ({ page }) => {
  await page.goto('/signup');
  for (const [name, address] of [
    ['terms and conditions', /terms$/],
    ['personal data', /personal-data$/],
  ] as const) {
    // The popup is awaited from before the click, so that it can't open unnoticed.
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name }).click();
    await expect(await opened).toHaveURL(address);
  }
});

test('requesting a sign-in link creates an account, and the link works only once', async ({ page }) => {
  const email = newEmail();
  const requestLink = async (): Promise<void> => {
    await page.goto('/signup');
    await page.goto('/magic-link');
    await page.getByRole('textbox', { name: 'Email address' }).fill(email);
    await page.getByRole('button', { name: 'Send magic link' }).click();
  };
  await failNext(page, { email }, { kind: '500', path: 'send-magic-link' });
  await requestLink();
  // The country is chosen only in the first round. The second round reaches the confirmation
  // without that step, although the first request failed.
  await page.getByRole('button', { name: 'Chile' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('connection');
  await requestLink();
  await expect(page.getByText('You can request another link in')).toBeVisible();

  await page.goto(`/sandbox/mailbox?to=${email}`);
  const href = await page.getByRole('link', { name: 'Open the app' }).getAttribute('href');
  // E-mail services add parameters to links.
  const link = href!.replace('&', '&utm_source=mail&');
  // A request that fails once after the link is opened must not keep the user from reaching the
  // wizard.
  await failNext(page, { email }, { kind: '500', path: 'company?fields' });
  await page.goto(link);
  await page.waitForURL('/wizard-onboarding');

  // Without the stored header the browser is signed out, so the second visit depends on the link
  // alone, which has already been used.
  await page.evaluate(() => localStorage.removeItem('ledmor_authHeader'));
  await page.goto(link);
  await expect(page.getByRole('alertdialog')).toContainText('expired');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
  await expect(page).toHaveURL('/login');
});
