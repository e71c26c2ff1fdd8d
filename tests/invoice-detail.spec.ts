/*
 * Follows stored invoices through the list and the detail page: searching, issuing a draft,
 * loading further pages and sending by e-mail. Tests start from records that the new account
 * already has and return to the list to see whether search, rows and status were kept. Where a
 * request matters, its promise is created before the click and awaited after it.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, failNext, newAccount, signIn } from './support';

/**
 * Without `exact`, `Bill` would also match `Bill and stamp`.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const rows = (page: Page) => page.getByRole('main').getByRole('listitem');

/** The body of the next request to a URL that ends with `path`. */
const sentBody = async (page: Page, path: string): Promise<unknown> =>
  (
    await page.waitForRequest((request) => request.method() !== 'GET' && request.url().endsWith(path))
  ).postDataJSON();

test('a draft is found and issued, but only if there is enough stock', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/invoices');
  const number = page.getByRole('searchbox', { name: 'Number' });
  await number.fill('990000123');
  // An array with one pattern requires exactly one row, so this also waits until the search has
  // narrowed the list. The click that follows needs a single match.
  await expect(rows(page)).toHaveText([/SETP990000123.*Draft/]);
  await rows(page).click();
  await button(page, 'More options').click();
  await button(page, 'Bill').click();
  await answerAlert(page, /inventory/);
  await button(page, 'Back').click();

  await number.fill('990000122');
  await expect(rows(page)).toHaveText([/SETP990000122.*Draft/]);
  await rows(page).click();
  await button(page, 'More options').click();
  // Not awaited yet: the call starts listening, and the click below sends the request.
  const openingBody = sentBody(page, '/open');
  await button(page, 'Bill and stamp').click();
  expect(await openingBody).toEqual({ stamp: { generateStamp: true } });
  await expect(page.locator('.document-summary')).toContainText('Pending');
  // While the tax authority checks the invoice, there are no files and it can't be changed.
  await expect(button(page, 'Email')).toBeVisible();
  // Checked after `Email` has appeared, as a page that is still loading has no such button either.
  await expect(button(page, 'More options')).toHaveCount(0);
  await button(page, 'Back').click();
  await expect(number).toHaveValue('990000122');
  // The row must show the new status, not the draft from before the detail page was opened.
  await expect(rows(page)).toHaveText([/SETP990000122.*Pending/]);
});

test('search results load more when scrolled, even while a page of the previous search is loading', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en', records: 'many' });
  await signIn(page, account);
  await page.goto('/invoices');
  const scrollToEnd = () => rows(page).last().scrollIntoViewIfNeeded();
  const number = page.getByRole('searchbox', { name: 'Number' });
  await number.fill('9900000');
  await expect(rows(page).first()).toContainText('SETP990000099');
  // Holds back the second page of the first search, so that it is still pending when the search
  // changes.
  await failNext(page, account, { kind: 'late', path: '9900000&start=30', seconds: 20 });
  const late = page.waitForRequest(/9900000&start=30$/);
  await scrollToEnd();
  // The search may only be cleared once the old request is really under way.
  await late;
  await number.fill('');
  await expect(rows(page).first()).not.toContainText('SETP990000099');
  await scrollToEnd();
  // Two pages of 30. The pending page of the old search must neither block the second one nor add
  // its rows.
  await expect(rows(page)).toHaveCount(60);

  await button(page, 'Filter').click();
  await page.getByRole('textbox', { name: 'Contact' }).fill('benitez ');
  // The `$` checks that the space after the name was removed. The service also finds the accented
  // spelling.
  const request = page.waitForRequest(/client_name=benitez$/);
  await button(page, 'Search').click();
  await request;
  const found = rows(page).filter({ hasText: 'Benítez' });
  await expect(found).toHaveCount(30);
  await scrollToEnd();
  // The second page has only the remaining 5 rows.
  await expect(found).toHaveCount(35);
  await found.last().click();
  await button(page, 'Back').click();
  // Going back must restore both pages, not just the first 30 rows.
  await expect(found).toHaveCount(35);
});

test('a company without an e-mail address must enter one before it sends an invoice', async ({ page }) => {
  const account = await newAccount(page, { country: 'mexico', language: 'en', company: { email: '' } });
  await signIn(page, account);
  await page.goto('/invoices');
  await rows(page).filter({ hasText: 'Pending' }).first().click();
  await button(page, 'Email').click();
  const address = page.getByRole('textbox', { name: 'Email' });
  await expect(address).toBeFocused();
  await address.fill('shop@x.example');
  await failNext(page, account, { kind: '500', path: 'company' });
  await button(page, 'Save').click();
  await answerAlert(page, /try again/);
  // Created after the failed attempt, because it would otherwise return the body of the refused
  // request.
  const company = sentBody(page, '/company');
  await button(page, 'Save').click();
  // Only the address was entered, yet the company's identification must be sent along with it.
  expect(await company).toMatchObject({ email: 'shop@x.example', identification: 'FYU150312AB1' });

  await expect(button(page, 'Send')).toBeVisible();
  // After a reload, the page must still know that the document is an invoice.
  await page.reload();
  await page.getByRole('textbox', { name: 'Email address' }).fill(' other@x.example ');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('checkbox', { name: 'Send a copy' })).toBeFocused();
  await page.getByRole('checkbox', { name: 'marina@' }).click();
  const mail = sentBody(page, '/email');
  await button(page, 'Send').click();
  // `toEqual` allows no further fields. The typed address has lost its spaces, and the copy is off
  // because its box was never ticked.
  expect(await mail).toEqual({
    emails: ['marina@cliente.example', 'other@x.example'],
    sendCopyToUser: false,
  });
  await expect(page).toHaveURL(/\/invoices-detail\//);
  await expect(page.locator('ion-toast')).toContainText('has been sent');
});
