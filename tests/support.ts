import { expect, type Page } from '@playwright/test';
import type { Traits } from '../sandbox/accounts';

export interface TestAccount {
  email: string;
  password: string;
  /** A token of a running session. */
  jwt: string;
}

interface Fault {
  kind: '401' | '402' | '403' | '429' | '500' | 'late' | 'none';
  /** Part of the addresses that are meant; all of them unless said. */
  path?: string;
  times?: number;
  seconds?: number;
}

async function tellSandbox<T>(page: Page, path: string, data: object): Promise<T> {
  const answer = await page.request.post(`/sandbox/${path}`, { data });
  expect(answer.ok(), await answer.text()).toBe(true);
  return (await answer.json()) as T;
}

/** A company that only this test knows, so tests can run side by side. */
export const newAccount = (page: Page, traits: Partial<Traits> = {}): Promise<TestAccount> =>
  tellSandbox(page, 'accounts', traits);

/** Makes the next answers to this address fail, which needs no account yet. */
export const failNext = (page: Page, { email }: Pick<TestAccount, 'email'>, fault: Fault): Promise<unknown> =>
  tellSandbox(page, 'faults', { email, ...fault });

/** Fills in the sign-in form that is on the page and sends it. */
export async function sendSignIn(page: Page, { email, password }: Omit<TestAccount, 'jwt'>): Promise<void> {
  await page.getByRole('textbox', { name: 'Email address' }).fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Opens the app and signs in, up to the first page. */
export async function signIn(page: Page, account: TestAccount): Promise<void> {
  await page.goto('/login');
  await sendSignIn(page, account);
  await page.waitForURL('/dashboard');
}

/** The page's own: a sheet that closes has one, too, for a moment. */
export const saveButton = (page: Page) =>
  page.locator('#main-content').getByRole('button', { name: 'Save', exact: true });

/** Reads what an alert says and answers it. */
export async function answerAlert(page: Page, text: RegExp, answer = 'OK'): Promise<void> {
  await expect(page.getByRole('alertdialog')).toContainText(text);
  await page.getByRole('button', { name: answer, exact: true }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

/** Chooses from a select's sheet. */
export async function chooseOption(page: Page, field: string, option: string): Promise<void> {
  await page.locator('ion-select', { hasText: field }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}

/** What the page has told the tag manager so far, of one event if it is named. */
export const eventsOf = (page: Page, event?: string): Promise<Record<string, unknown>[]> =>
  page.evaluate(
    (name) =>
      (window.dataLayer as Record<string, unknown>[]).filter((entry) => !name || entry.event === name),
    event,
  );
