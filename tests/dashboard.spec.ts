/*
 * Tests the start page after signing in: its charts and periods, its layout, the order of its
 * requests, and the offers that can appear on it. The charts are read through the tables that
 * screen readers get, with one row for each month or day. Some tests control the page's clock or
 * hold back requests, and set this up before the step that depends on it, usually before the
 * sign-in. Others prepare the account's company or remote config, so that a prompt for an update
 * or for the registered name appears.
 */
import { expect, type Page, test } from '@playwright/test';
import dayjs from 'dayjs';
import { answerAlert, eventsOf, failNext, newAccount, sendSignIn, signIn } from './support';

/** The rows of a chart's table for screen readers. */
const chartRows = (page: Page, name: string) => page.getByRole('table', { name }).getByRole('row');

/**
 * The exact name is needed, because a period's name could be a part of another one.
 */
async function choosePeriod(page: Page, name: string): Promise<void> {
  await page.locator('ion-select', { hasText: 'Period' }).click();
  await page.getByRole('radio', { name, exact: true }).click();
}

test('the dashboard shows charts of half a year, then of the chosen period', async ({ page }) => {
  await signIn(page, await newAccount(page, { country: 'kenya', language: 'en' }));
  for (const name of ['Income', 'Expenses']) {
    await expect(chartRows(page, name)).toHaveCount(6);
    // A row consists of the month's name and an amount in the country's currency with two
    // decimals.
    await expect(chartRows(page, name).first()).toContainText(/^[A-Z][a-z]+\s*KSh[\d,]+\.\d\d$/);
  }
  await choosePeriod(page, 'Last year');
  await expect(chartRows(page, 'Income')).toHaveCount(12);
  const year = new Date().getFullYear() - 1;
  // Last year is a full calendar year: twelve rows, from 1 January to 31 December.
  await expect(page.getByRole('heading', { name: 'Income' })).toHaveText(
    `Income - 01/01/${year} - 31/12/${year}`,
  );
  await choosePeriod(page, 'Today');
  await expect(chartRows(page, 'Expenses')).toHaveCount(1);
});

test('on a phone in landscape, the camera and the system’s buttons cover nothing', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  const devTools = await page.context().newCDPSession(page);
  // Simulates the insets through the browser's DevTools protocol, which works only in Chromium.
  await devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: 44, right: 48 } });
  await page.setViewportSize({ width: 640, height: 360 });
  const box = (selector: string) => page.locator(selector).first().boundingBox();
  // Between the insets, 640 - 44 - 48 = 548 pixels remain. The card keeps 12 on each side, which
  // leaves 548 - 24 = 524.
  await expect.poll(() => box('#main-content ion-card')).toMatchObject({ x: 44 + 12, width: 524 });
  // A menu's rows must not add these insets, too, otherwise they have no room for their text.
  await page.locator('.company').click();
  await expect.poll(() => box('ion-popover ion-label')).toMatchObject({ width: 146 });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'menu' }).click();
  // Ionic's rows outside a card would add these insets a second time.
  await expect.poll(() => box('ion-menu ion-item ion-icon')).toMatchObject({ x: 44 + 8 + 16 });
});

test('a dashboard that was left open overnight shows the new day when it is visible again', async ({
  page,
}) => {
  const heading = page.getByRole('heading', { name: 'Income' });
  /** Sets the clock to this many days after today and returns the heading of that day. */
  const setClock = async (days: number) => {
    // Counts from the real date, because `dayjs` runs in the test and not in the page, so
    // successive calls don't add up. Noon keeps a distance from midnight.
    const then = dayjs().add(days, 'day').hour(12);
    await page.clock.setSystemTime(then.toDate());
    return `Income - ${then.format('DD/MM/YYYY')} - ${then.format('DD/MM/YYYY')}`;
  };
  // The clock must be replaced before the app starts, so that the app uses it from the beginning.
  await page.clock.install();
  await signIn(page, await newAccount(page, { language: 'en' }));
  await choosePeriod(page, 'Today');
  const tomorrow = await setClock(1);
  // Setting the time fires no timers, so the app has to react to this event. It is dispatched by
  // hand, because the page is never really hidden here.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(heading).toHaveText(tomorrow);
  // This time no event is sent: going to the dashboard through the menu must be enough to update
  // the day.
  const dayAfter = await setClock(2);
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Home').click();
  await expect(heading).toHaveText(dayAfter);
  await expect(chartRows(page, 'Income')).toHaveCount(1);

  await choosePeriod(page, 'This semester');
  await expect(chartRows(page, 'Income')).toHaveCount(6);
  // The clock was at day 2, so it moves on by 31 days, which leads into another month from any
  // date. From 1 January, for example, it goes from 3 January to 3 February.
  await setClock(33);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The new month is the last row, and there are still six, so the oldest month has dropped out.
  await expect(chartRows(page, 'Income').last()).toContainText(dayjs().add(33, 'day').format('MMMM'));
  await expect(chartRows(page, 'Income')).toHaveCount(6);
});

/** Delays the requests whose URLs contain these texts until all of them have been sent. */
async function holdUntilAllRequested(page: Page, ...urlParts: string[]): Promise<void> {
  // Counts the texts whose request hasn't been sent yet.
  let missing = urlParts.length;
  let release: () => void;
  // The function given to a promise runs at once, so `release` is set before any route can call
  // it.
  const allRequested = new Promise<void>((resolve) => (release = resolve));
  for (const urlPart of urlParts) {
    await page.route(
      ({ href }) => href.includes(urlPart),
      async (route) => {
        // The last request to arrive lets all of them go. If the app waited for one response
        // before sending the next request, the count would never reach 0 and the test would time
        // out.
        if (--missing === 0) release();
        await allRequested;
        await route.continue();
      },
      { times: 1 },
    );
  }
}

test('the dashboard sends independent requests in parallel', async ({ page }) => {
  await page.goto('/login');
  // The sign-in page also requests `releases-app-mobile`, which must not count.
  await expect(page.getByText('Create free account')).toBeVisible();
  // The company and the user are requested first.
  await holdUntilAllRequested(page, 'fields=interfaceSettings&', 'users/self');
  await holdUntilAllRequested(page, 'releases-app-mobile', 'employeesNumber', 'type=income');
  await sendSignIn(page, await newAccount(page, { language: 'en' }));
  await expect(chartRows(page, 'Income')).toHaveCount(6);
});

test('charts that failed to load can be loaded again with a tap', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  // Two requests fail, but the user gets one alert: after "OK", none is left.
  await failNext(page, account, { kind: 'none', path: 'reports', times: 2 });
  await signIn(page, account);
  await expect(page.getByRole('alertdialog')).toContainText('while loading the data');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // A lost connection is shown to the user but not reported as an error.
  expect(await eventsOf(page, 'app-error-triggered')).toEqual([]);
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(chartRows(page, 'Income')).toHaveCount(6);
});

test('without the permission for reports, the app does not request them', async ({ page }) => {
  const requested: string[] = [];
  // Listens before the sign-in, so that no request of the dashboard is missed. Only the path is
  // kept, without the query.
  page.on('request', (request) => requested.push(new URL(request.url()).pathname));
  await signIn(page, await newAccount(page, { language: 'en', deny: ['reports.view-dashboard-info'] }));
  await expect(page.getByText('You do not have permission to view reports')).toBeVisible();
  await expect(page.locator('.waiting p')).toHaveCount(0);
  // Shows that requests were recorded at all; otherwise the next check would prove nothing.
  expect(requested).toContainEqual(expect.stringMatching(/releases-app-mobile$/));
  expect(requested).not.toContainEqual(expect.stringMatching(/reports$/));
});

/** A company that has another name in the tax register. */
const companyWithOtherName = {
  name: 'Tienda Altamira',
  identificationObject: { type: 'NIT', number: '901234567' },
  settings: { hasSeenFAJ43b: false },
};

test('a newer version and the registered name are offered until the user accepts them', async ({ page }) => {
  const remoteConfig = { number: 9999, version: '2.0.0' };
  const account = await newAccount(page, { language: 'en', company: companyWithOtherName, remoteConfig });
  await signIn(page, account);
  // The text tells this alert from others that can appear on the dashboard. The locator is used
  // again after the reload.
  const prompt = page.getByRole('alertdialog').filter({ hasText: 'Update 2.0.0 is available! Upgrade now' });
  await prompt.getByRole('button', { name: 'Remember later' }).click();
  // The first attempt to accept the registered name is refused. The offer must remain, so that
  // "Continue" can be pressed again.
  await failNext(page, account, { kind: '402', path: 'company' });
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('the company has not been updated');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('ion-toast')).toContainText('successfully edited');
  await expect(page.getByRole('button', { name: 'Tienda Altamira del Norte S.A.S.' })).toBeVisible();

  // "Remember later" lasts only until the next start, so the reload brings the prompt back.
  await page.reload();
  // The store opens in a new window, and the wait for it must start before the click.
  const store = page.waitForEvent('popup');
  await prompt.getByRole('button', { name: 'Update' }).click();
  await (await store).waitForURL(/store/);
  await page.reload();
  // The charts and the end of the waiting texts show that the dashboard is complete. Only then
  // does the absence of prompts count.
  await expect(chartRows(page, 'Income')).toHaveCount(6);
  await expect(page.locator('.waiting p')).toHaveCount(0);
  await expect(page.locator('ion-alert, ion-modal:visible')).toHaveCount(0);
});

test('the app works before its remote config has loaded, and applies it afterwards', async ({ page }) => {
  const remoteConfig = { number: 9999, version: '2.0.0' };
  const account = await newAccount(page, { language: 'en', remoteConfig });
  await page.goto('/login');
  await expect(page.getByText('Create free account')).toBeVisible();
  // Does nothing until the request arrives; then the route puts the function here that lets it
  // continue.
  let continueRequest = (): void => undefined;
  await page.route('**/releases-app-mobile', async (route) => {
    await new Promise<void>((resolve) => (continueRequest = resolve));
    await route.continue();
  });
  await sendSignIn(page, account);
  // The period is changed while the config is still held back, which shows that the app doesn't
  // wait for it.
  await choosePeriod(page, 'Today');
  continueRequest();
  await answerAlert(page, /Update 2\.0\.0 is available/, 'Remember later');
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Expenses').click();
  await page.getByRole('button', { name: 'New expense' }).click();
  await expect(page.getByRole('button', { name: 'Scan and create' })).toBeVisible();
});

test('if the session ends right after a save, only the alert about the session is shown', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en', company: companyWithOtherName });
  await signIn(page, account);
  await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
  // The company itself is saved; the session ends with a later request, to a path with "sector".
  await failNext(page, account, { kind: '401', path: 'sector' });
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.waitForURL('/login');
  // This check fails if there is more than one alert, so the one about the session must be alone.
  // The message about the successful save must not appear either.
  await expect(page.getByRole('alertdialog')).toHaveText(/^For security reasons/);
  await expect(page.locator('ion-toast')).toHaveCount(0);
});
