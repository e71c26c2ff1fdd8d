import { expect, type Page, test } from '@playwright/test';
import dayjs from 'dayjs';
import { answerAlert, eventsOf, failNext, newAccount, sendSignIn, signIn } from './support';

/** The figures behind a chart, as a screen reader finds them. */
const figures = (page: Page, name: string) => page.getByRole('table', { name }).getByRole('row');

async function choosePeriod(page: Page, name: string): Promise<void> {
  await page.locator('ion-select', { hasText: 'Period' }).click();
  await page.getByRole('radio', { name, exact: true }).click();
}

test('the first page charts half a year, then whatever period is chosen', async ({ page }) => {
  await signIn(page, await newAccount(page, { country: 'kenya', language: 'en' }));
  for (const name of ['Income', 'Expenses']) {
    await expect(figures(page, name)).toHaveCount(6);
    await expect(figures(page, name).first()).toContainText(/^[A-Z][a-z]+\s*KSh[\d,]+\.\d\d$/);
  }
  await choosePeriod(page, 'Last year');
  await expect(figures(page, 'Income')).toHaveCount(12);
  const year = new Date().getFullYear() - 1;
  await expect(page.getByRole('heading', { name: 'Income' })).toHaveText(
    `Income - 01/01/${year} - 31/12/${year}`,
  );
  await choosePeriod(page, 'Today');
  await expect(figures(page, 'Expenses')).toHaveCount(1);
});

test('on a phone that lies on its side, nothing is under its camera or its buttons', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: 44, right: 48 } });
  await page.setViewportSize({ width: 640, height: 360 });
  const box = (selector: string) => page.locator(selector).first().boundingBox();
  await expect.poll(() => box('#main-content ion-card')).toMatchObject({ x: 44 + 12, width: 524 });
  // Rows of a menu that did so, too, would have no room left for their words.
  await page.locator('.company').click();
  await expect.poll(() => box('ion-popover ion-label')).toMatchObject({ width: 146 });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'menu' }).click();
  // Rows outside a card would keep clear by themselves, too.
  await expect.poll(() => box('ion-menu ion-item ion-icon')).toMatchObject({ x: 44 + 8 + 16 });
});

test('left open overnight, the first page shows the new day to whoever looks again', async ({ page }) => {
  const heading = page.getByRole('heading', { name: 'Income' });
  const inDays = async (days: number) => {
    const then = dayjs().add(days, 'day').hour(12);
    await page.clock.setSystemTime(then.toDate());
    return `Income - ${then.format('DD/MM/YYYY')} - ${then.format('DD/MM/YYYY')}`;
  };
  await page.clock.install();
  await signIn(page, await newAccount(page, { language: 'en' }));
  await choosePeriod(page, 'Today');
  const tomorrow = await inDays(1);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(heading).toHaveText(tomorrow);
  const dayAfter = await inDays(2);
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Home').click();
  await expect(heading).toHaveText(dayAfter);
  await expect(figures(page, 'Income')).toHaveCount(1);

  await choosePeriod(page, 'This semester');
  await expect(figures(page, 'Income')).toHaveCount(6);
  await inDays(33);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(figures(page, 'Income').last()).toContainText(dayjs().add(33, 'day').format('MMMM'));
  await expect(figures(page, 'Income')).toHaveCount(6);
});

/** Holds back the answers to these calls until all of them have been asked for. */
async function answerTogether(page: Page, ...calls: string[]): Promise<void> {
  let missing = calls.length;
  let answer: () => void;
  const allAsked = new Promise<void>((resolve) => (answer = resolve));
  for (const call of calls) {
    await page.route(
      ({ href }) => href.includes(call),
      async (route) => {
        if (--missing === 0) answer();
        await allAsked;
        await route.continue();
      },
      { times: 1 },
    );
  }
}

test('the first page asks at once for whatever needs no other answer', async ({ page }) => {
  await page.goto('/login');
  // The form has read the settings by then, which the first page reads again.
  await expect(page.getByText('Create free account')).toBeVisible();
  await answerTogether(page, 'fields=interfaceSettings&', 'users/self');
  await answerTogether(page, 'releases-app-mobile', 'employeesNumber', 'type=income');
  await sendSignIn(page, await newAccount(page, { language: 'en' }));
  await expect(figures(page, 'Income')).toHaveCount(6);
});

test('charts that got no answer come back with a tap', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await failNext(page, account, { kind: 'none', path: 'reports', times: 2 });
  await signIn(page, account);
  await expect(page.getByRole('alertdialog')).toContainText('while loading the data');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  expect(await eventsOf(page, 'app-error-triggered')).toEqual([]);
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(figures(page, 'Income')).toHaveCount(6);
});

test('who may not see the figures does not ask for them', async ({ page }) => {
  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  await signIn(page, await newAccount(page, { language: 'en', deny: ['reports.view-dashboard-info'] }));
  await expect(page.getByText('You do not have permission to view reports')).toBeVisible();
  await expect(page.locator('.waiting p')).toHaveCount(0);
  expect(asked).toContainEqual(expect.stringMatching(/releases-app-mobile$/));
  expect(asked).not.toContainEqual(expect.stringMatching(/reports$/));
});

/** A company whose name the tax register has otherwise. */
const misnamed = {
  name: 'Tienda Altamira',
  identificationObject: { type: 'NIT', number: '901234567' },
  settings: { hasSeenFAJ43b: false },
};

test('a newer build and the registered name are offered until they are taken', async ({ page }) => {
  const release = { number: 9999, version: '2.0.0' };
  const account = await newAccount(page, { language: 'en', company: misnamed, release });
  await signIn(page, account);
  const prompt = page.getByRole('alertdialog').filter({ hasText: 'Update 2.0.0 is available! Upgrade now' });
  await prompt.getByRole('button', { name: 'Remember later' }).click();
  await failNext(page, account, { kind: '402', path: 'company' });
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('the company has not been updated');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('ion-toast')).toContainText('successfully edited');
  await expect(page.getByRole('button', { name: 'Tienda Altamira del Norte S.A.S.' })).toBeVisible();

  await page.reload();
  const store = page.waitForEvent('popup');
  await prompt.getByRole('button', { name: 'Update' }).click();
  await (await store).waitForURL(/store/);
  await page.reload();
  await expect(figures(page, 'Income')).toHaveCount(6);
  await expect(page.locator('.waiting p')).toHaveCount(0);
  await expect(page.locator('ion-alert, ion-modal:visible')).toHaveCount(0);
});

test('settings that are late hold nobody up, and count once they come', async ({ page }) => {
  const release = { number: 9999, version: '2.0.0' };
  const account = await newAccount(page, { language: 'en', release });
  await page.goto('/login');
  await expect(page.getByText('Create free account')).toBeVisible();
  let answer = (): void => undefined;
  await page.route('**/releases-app-mobile', async (route) => {
    await new Promise<void>((resolve) => (answer = resolve));
    await route.continue();
  });
  await sendSignIn(page, account);
  await choosePeriod(page, 'Today');
  answer();
  await answerAlert(page, /Update 2\.0\.0 is available/, 'Remember later');
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Expenses').click();
  await page.getByRole('button', { name: 'New expense' }).click();
  await expect(page.getByRole('button', { name: 'Scan and create' })).toBeVisible();
});

test('a session that ends right after the save has the last word', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', company: misnamed });
  await signIn(page, account);
  await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
  await failNext(page, account, { kind: '401', path: 'sector' });
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.waitForURL('/login');
  await expect(page.getByRole('alertdialog')).toHaveText(/^For security reasons/);
  await expect(page.locator('ion-toast')).toHaveCount(0);
});
