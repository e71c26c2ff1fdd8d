import { expect, test } from '@playwright/test';
import { eventsOf, failNext, newAccount, saveButton, sendSignIn, signIn } from './support';

test('a stored session leads to the first page', async ({ page }) => {
  const account = await newAccount(page);
  await signIn(page, account);
  await page.goto('/');
  await page.waitForURL('/dashboard');
  const [signedIn] = await eventsOf(page, 'page-viewed');
  expect(signedIn).toMatchObject({ company: { pageVisited: 'dashboard', email: account.email } });
});

for (const [part, file] of [
  ['code', 'index-*.js'],
  ['stylesheet', 'style-*.css'],
])
  test(`a start whose own ${part} does not arrive can be tried again`, async ({ page }) => {
    await page.route(`**/assets/${file}`, (route) => route.abort(), { times: 1 });
    await page.goto('/login');
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
  });

test('a refused sign-in says why and keeps what was typed', async ({ page }) => {
  const account = await newAccount(page);
  await page.goto('/login');
  const told = async (text: RegExp): Promise<void> => {
    await expect(page.getByRole('alertdialog')).toContainText(text);
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  };
  await sendSignIn(page, { ...account, password: 'wrong password' });
  await told(/password/i);
  await expect(page.getByRole('textbox', { name: 'Email address' })).toHaveValue(account.email);
  await sendSignIn(page, { ...account, email: 'nobody@ledmor.example' });
  await told(/nobody@ledmor\.example/);
  for (const [kind, text] of [
    ['none', /connection/i],
    ['429', /limit of transactions/],
    ['500', /connection|error/i],
  ] as const) {
    await failNext(page, account, { kind, path: 'login' });
    await sendSignIn(page, account);
    await told(text);
  }
  await sendSignIn(page, account);
  await page.waitForURL('/dashboard');
});

test('signing in works after a step back, and no further step leads out of the session', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  const shows = (heading: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([heading]);
  const signUp = page.getByText('Create free account').filter({ visible: true });
  const stepBack = async (): Promise<void> => {
    // A busy app holds it.
    await expect(page.locator('.waiting.up')).toHaveCount(0);
    await page.goBack();
  };
  await page.goto('/remember-password');
  await signUp.click();
  await shows('Create account');
  await page.getByRole('link', { name: 'Go back' }).click();
  await shows('Sign in to your account');
  await signUp.click();
  await shows('Create account');
  await stepBack();
  await shows('Sign in to your account');
  await sendSignIn(page, account);
  await shows('Home');

  await page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        // A step that is refused leads there and back again.
        let steps = 0;
        addEventListener('popstate', () => ++steps === 2 && resolve());
        history.back();
      }),
  );
  await page.getByRole('button', { name: 'menu' }).click();
  await page.locator('ion-menu').getByText('Contacts').click();
  await page.getByRole('listitem').filter({ hasText: 'Marina Duarte' }).click();
  await shows('Detail');
  await stepBack();
  await shows('Contacts');
  await expect(page).toHaveURL('/contacts');
});

test('whoever signed in without being told their rights is told before anything shows', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', deny: ['reports.view-dashboard-info'] });
  await failNext(page, account, { kind: '500', path: 'users/self', times: 2 });
  await page.goto('/login?ionic:hardwareBackButton=true');
  await sendSignIn(page, account);
  const refresh = page.getByRole('button', { name: 'Refresh' });
  await refresh.waitFor();
  // During the first 500 ms, every alert ignores the phone's back button.
  await page.waitForTimeout(600);
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await page.waitForTimeout(200);
  await refresh.click();
  await expect(page.getByText('You do not have permission to view reports')).toBeVisible();
});

test('a session that the service no longer takes ends once, with its alert', async ({ page }) => {
  await signIn(page, await newAccount(page));
  // Calls still under way would find the session ended first.
  await page.locator('canvas').first().waitFor();
  await page.evaluate(() =>
    localStorage.setItem('ledmor_authHeader', `Bearer x.${btoa(JSON.stringify({ exp: 1 }))}.x`),
  );
  await page.goto('/');
  await page.waitForURL('/login');
  await expect(page.getByRole('alertdialog')).toContainText('se cerrará tu sesión');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The alert speaks the user's language, the page after it the phone's.
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
});

test('who signs in after another sees nothing of them', async ({ page }) => {
  await signIn(page, await newAccount(page, { company: { name: 'First company' }, language: 'en' }));
  await expect(page.getByRole('button', { name: 'First company' })).toBeVisible();
  await page.getByRole('button', { name: 'menu' }).click();
  await page.getByText('Sign out').click();
  await page.waitForURL('/login');
  await expect(page.getByRole('button', { name: 'First company' })).toHaveCount(0);
  await sendSignIn(page, await newAccount(page, { company: { name: 'Second company' }, language: 'en' }));
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'First company' })).toHaveCount(0);
});

test('a page that the browser has kept goes on in its own session only', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  const covered = page.locator('.waiting.up');
  // A new start doesn't get through, and can be seen.
  await page.route('/', (route) => route.abort('aborted'));
  // On a slow line a new page has this event only now.
  await page.evaluate(() => dispatchEvent(new Event('pageshow')));
  await expect(covered).toHaveCount(0);

  const { jwt } = await newAccount(page, { language: 'en', company: { name: 'Second company' } });
  await page.goto('/sellers-create');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Irene Salas');
  // Playwright switches that cache off: the page is only told so.
  const leaveAndReturn = (header?: string) =>
    page.evaluate((next) => {
      dispatchEvent(new Event('pagehide'));
      if (next) localStorage.setItem('ledmor_authHeader', next);
      dispatchEvent(new Event('pageshow'));
    }, header);
  await leaveAndReturn();
  await expect(covered).toHaveCount(0);

  await leaveAndReturn(`Bearer ${jwt}`);
  await expect(covered).toHaveCount(1);
  await expect(name).toHaveValue('Irene Salas');
  const saves: string[] = [];
  page.on('request', (request) => request.method() === 'POST' && saves.push(request.url()));
  // The app's own clicks get past the cover, as does all that still runs.
  await saveButton(page).dispatchEvent('click');
  await page.unroute('/');
  await leaveAndReturn();
  await expect(page.getByRole('button', { name: 'Second company' })).toBeVisible();
  expect(saves).toEqual([]);
});
