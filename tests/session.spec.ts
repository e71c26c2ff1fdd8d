/*
 * Follows a session from sign-in through reloads, expiry and a change of user to its end. The app
 * keeps the session in localStorage under ledmor_authHeader, so tests replace that entry to
 * imitate an expired token or another user, and then load a page or dispatch an event to make the
 * app notice. Checks that something is absent follow a wait for something visible wherever the
 * page could still be loading.
 */
import { expect, test } from '@playwright/test';
import { eventsOf, failNext, newAccount, saveButton, sendSignIn, signIn } from './support';

test('with a stored session, the app opens the dashboard', async ({ page }) => {
  const account = await newAccount(page);
  await signIn(page, account);
  await page.goto('/');
  await page.waitForURL('/dashboard');
  // The full load above started a new dataLayer, so the first event is from this start and not
  // from the sign-in before it.
  const [signedIn] = await eventsOf(page, 'page-viewed');
  expect(signedIn).toMatchObject({ company: { pageVisited: 'dashboard', email: account.email } });
});

for (const [part, file] of [
  ['code', 'index-*.js'],
  ['stylesheet', 'style-*.css'],
])
  test(`if the app’s ${part} fails to load, the user can try again`, async ({ page }) => {
    // Only the first request is aborted, so the attempt after "Try again" gets the real file. The
    // asterisk covers the part of the file name that varies.
    await page.route(`**/assets/${file}`, (route) => route.abort(), { times: 1 });
    await page.goto('/login');
    await page.getByRole('button', { name: 'Try again' }).click();
    // Needs the exact name, because "Sign in with Google" contains it too.
    await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
  });

test('a refused sign-in shows the reason and keeps the e-mail address', async ({ page }) => {
  const account = await newAccount(page);
  await page.goto('/login');
  const closeAlert = async (text: RegExp): Promise<void> => {
    await expect(page.getByRole('alertdialog')).toContainText(text);
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  };
  // Spoils one field and keeps the other, so each alert has a single possible cause.
  await sendSignIn(page, { ...account, password: 'wrong password' });
  await closeAlert(/password/i);
  await expect(page.getByRole('textbox', { name: 'Email address' })).toHaveValue(account.email);
  await sendSignIn(page, { ...account, email: 'nobody@ledmor.example' });
  await closeAlert(/nobody@ledmor\.example/);
  // From here on the credentials are right, and only the ordered fault can refuse them.
  for (const [kind, text] of [
    ['none', /connection/i],
    ['429', /limit of transactions/],
    ['500', /connection|error/i],
  ] as const) {
    await failNext(page, account, { kind, path: 'login' });
    await sendSignIn(page, account);
    await closeAlert(text);
  }
  // After five refusals, the same page must still be able to sign in without a reload.
  await sendSignIn(page, account);
  await page.waitForURL('/dashboard');
});

test('signing in works after a step back, and later steps back don’t return to the sign-in page', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  // Given an array, toHaveText wants exactly one such heading with exactly this text, so it also
  // waits until the page being left no longer shows its own.
  const expectHeading = (heading: string) =>
    expect(page.getByRole('heading', { level: 1 })).toHaveText([heading]);
  // Pages that were left can stay in the document while hidden, and a click fails if the text
  // matches twice.
  const signUp = page.getByText('Create free account').filter({ visible: true });
  const stepBack = async (): Promise<void> => {
    // During loading, the app blocks steps back.
    await expect(page.locator('.waiting.up')).toHaveCount(0);
    await page.goBack();
  };
  await page.goto('/remember-password');
  await signUp.click();
  await expectHeading('Create account');
  await page.getByRole('link', { name: 'Go back' }).click();
  await expectHeading('Sign in to your account');
  await signUp.click();
  await expectHeading('Create account');
  await stepBack();
  await expectHeading('Sign in to your account');
  await sendSignIn(page, account);
  await expectHeading('Home');

  // Resolves at the second popstate. If the step back weren't blocked, only one would come, and
  // the test would run into its timeout here.
  await page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        // A blocked step changes the URL twice: back, and forward again.
        let steps = 0;
        addEventListener('popstate', () => ++steps === 2 && resolve());
        history.back();
      }),
  );
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Contacts').click();
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await expectHeading('Detail');
  // Between pages of the session, steps back must still work: only the way to the sign-in page is
  // closed.
  await stepBack();
  await expectHeading('Contacts');
  await expect(page).toHaveURL('/contacts');
});

test('if the permissions fail to load at sign-in, they are loaded before any page is visible', async ({
  page,
}) => {
  // The denied permission gives the dashboard a text of its own, which proves at the end that the
  // permissions really arrived.
  const account = await newAccount(page, { language: 'en', deny: ['reports.view-dashboard-info'] });
  // With two failures in a row, a single silent repeat by the app wouldn't be enough to get past
  // the error.
  await failNext(page, account, { kind: '500', path: 'users/self', times: 2 });
  // The query turns on Ionic's handling of the phone's back button, which is off in a desktop
  // browser. Without it, the event dispatched below would do nothing.
  await page.goto('/login?ionic:hardwareBackButton=true');
  await sendSignIn(page, account);
  const refresh = page.getByRole('button', { name: 'Refresh' });
  await refresh.waitFor();
  // During the first 500 ms, every alert ignores the phone's back button.
  await page.waitForTimeout(600);
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  // Gives a wrongly closed alert time to disappear; the click on Refresh would then fail.
  await page.waitForTimeout(200);
  await refresh.click();
  await expect(page.getByText('You do not have permission to view reports')).toBeVisible();
});

test('an expired session ends with a single alert', async ({ page }) => {
  await signIn(page, await newAccount(page));
  // Waits for the charts, because running requests would end the session first.
  await page.locator('canvas').first().waitFor();
  // Stores a token whose payload has exp 1, which is one second into Unix time and so long past.
  // The outer two parts are mere filler.
  await page.evaluate(() =>
    localStorage.setItem('ledmor_authHeader', `Bearer x.${btoa(JSON.stringify({ exp: 1 }))}.x`),
  );
  await page.goto('/');
  await page.waitForURL('/login');
  // A text check accepts one matching element only, so two alerts at the same time would fail
  // here.
  await expect(page.getByRole('alertdialog')).toContainText('se cerrará tu sesión');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The alert is in the user's language, the sign-in page in the phone's.
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
});

test('after a change of user, nothing of the previous user’s company is visible', async ({ page }) => {
  await signIn(page, await newAccount(page, { company: { name: 'First company' }, language: 'en' }));
  await expect(page.getByRole('button', { name: 'First company' })).toBeVisible();
  await page.getByRole('button', { name: 'menu' }).click();
  await page.getByText('Sign out').click();
  await page.waitForURL('/login');
  await expect(page.getByRole('button', { name: 'First company' })).toHaveCount(0);
  await sendSignIn(page, await newAccount(page, { company: { name: 'Second company' }, language: 'en' }));
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  // Checked again after the second sign-in, because pages kept from the first session could come
  // back into view.
  await expect(page.getByRole('button', { name: 'First company' })).toHaveCount(0);
});

test('a page from the browser’s back/forward cache continues only in its own session', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  const loadingOverlay = page.locator('.waiting.up');
  // Keeps the app from restarting, so that the loading overlay of a restart stays visible.
  await page.route('/', (route) => route.abort('aborted'));
  // With a slow connection, a new page gets this event only after the sign-in.
  await page.evaluate(() => dispatchEvent(new Event('pageshow')));
  await expect(loadingOverlay).toHaveCount(0);

  // Creates a second user through the sandbox without signing in, so the page still belongs to the
  // first one.
  const { jwt } = await newAccount(page, { language: 'en', company: { name: 'Second company' } });
  await page.goto('/sellers-create');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Irene Salas');
  // Playwright turns the back/forward cache off, so the test dispatches its events.
  const leaveAndReturn = (header?: string) =>
    page.evaluate((next) => {
      dispatchEvent(new Event('pagehide'));
      if (next) localStorage.setItem('ledmor_authHeader', next);
      dispatchEvent(new Event('pageshow'));
    }, header);
  await leaveAndReturn();
  await expect(loadingOverlay).toHaveCount(0);

  // Now the stored session is the second user's. The overlay must stay up, and since the route
  // above stops the restart, the old form remains behind it.
  await leaveAndReturn(`Bearer ${jwt}`);
  await expect(loadingOverlay).toHaveCount(1);
  await expect(name).toHaveValue('Irene Salas');
  const saves: string[] = [];
  page.on('request', (request) => request.method() === 'POST' && saves.push(request.url()));
  // Clicks from code get through the loading overlay, but nothing may be saved any more.
  await saveButton(page).dispatchEvent('click');
  // Lets the restart through at last. The second user's header is still stored, so their company
  // has to appear.
  await page.unroute('/');
  await leaveAndReturn();
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  // Comes after the restart, so that a save set off by the click had time to be sent and recorded.
  expect(saves).toEqual([]);
});
