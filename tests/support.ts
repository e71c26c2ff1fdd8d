import { expect, type Page } from '@playwright/test';
import type { Traits } from '../sandbox/accounts';

export interface TestAccount {
  email: string;
  password: string;
  jwt: string;
}

interface Fault {
  /** "none": no response arrives. "late": it arrives after `seconds`. */
  kind: '401' | '402' | '403' | '429' | '500' | 'late' | 'none';
  /** Only URLs that contain this text fail. */
  path?: string;
  times?: number;
  seconds?: number;
}

async function postToSandbox<T>(page: Page, path: string, data: object): Promise<T> {
  const response = await page.request.post(`/sandbox/${path}`, { data });
  expect(response.ok(), await response.text()).toBe(true);
  return (await response.json()) as T;
}

/** Creates a company for this test alone, so that tests can run in parallel. */
export const newAccount = (page: Page, traits: Partial<Traits> = {}): Promise<TestAccount> =>
  postToSandbox(page, 'accounts', traits);

/** Makes the next responses to this user fail. The e-mail address doesn't need an account yet. */
export const failNext = (page: Page, { email }: Pick<TestAccount, 'email'>, fault: Fault): Promise<unknown> =>
  postToSandbox(page, 'faults', { email, ...fault });

/** Fills in the sign-in form that is on the page and sends it. */
export async function sendSignIn(page: Page, { email, password }: Omit<TestAccount, 'jwt'>): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Opens the app, signs in and waits for the dashboard. */
export async function signIn(page: Page, account: TestAccount): Promise<void> {
  await page.goto('/login');
  await sendSignIn(page, account);
  await page.waitForURL('/dashboard');
}

/** The page's button, because a sheet that is still closing also has one. */
export const saveButton = (page: Page) =>
  page.locator('#main-content').getByRole('button', { name: 'Save', exact: true });

/** Checks an alert's text and closes it with a button. */
export async function answerAlert(page: Page, text: RegExp, answer = 'OK'): Promise<void> {
  await expect(page.getByRole('alertdialog')).toContainText(text);
  await page.getByRole('button', { name: answer, exact: true }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

export async function chooseOption(page: Page, field: string, option: string): Promise<void> {
  await page.locator('ion-select', { hasText: field }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}

/** The analytics events that the page has sent so far, or only those with this name. */
export const eventsOf = (page: Page, event?: string): Promise<Record<string, unknown>[]> =>
  page.evaluate(
    (name) =>
      (window.dataLayer as Record<string, unknown>[]).filter((entry) => !name || entry.event === name),
    event,
  );
