/*
 * These tests run the app with its animations on and act while pages, menus, sheets and alerts are
 * still moving. Each one signs in with a new account, except the last, which only opens the
 * sign-in page. Contacts are created and deleted, presses come twice in quick succession, and keys
 * are typed into a dialog that is still opening. Expectations that wait let the animation settle,
 * while plain checks on collected requests or console messages come last, when nothing more should
 * be added.
 */
import { expect, type Locator, test } from '@playwright/test';
import { answerAlert, failNext, newAccount, saveButton, signIn } from './support';

// Most other tests run without animations, so they can't find pages that get stuck in an animation.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test('with animations, a contact is created and deleted', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'chile' }));
  await page.getByRole('button', { name: 'menu' }).click();
  // A fast user taps before the menu has opened completely.
  await page.locator('ion-menu').getByText('Contacts').dispatchEvent('click');
  // This click succeeds only if the early tap really led to the contacts and the menu no longer
  // covers the page.
  await page.getByRole('button', { name: 'New contact' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Irene Salas' }).click();
  // Waits until the list is hidden, because its row has the same heading.
  await expect(page.getByRole('heading', { name: 'Irene Salas' })).toHaveCount(1);
  await page.getByRole('button', { name: 'Delete contact' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.locator('ion-toast').last()).toContainText('deleted the contact');
  await expect(page.getByRole('listitem').filter({ hasText: 'Irene Salas' })).toHaveCount(0);
});

test('with animations, a contact is created from an invoice, and the contact form loads its lists only once', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'usa' }));
  await page.goto('/invoices-create');
  // The locator is looked up again at each use, so the button's name must still contain "contact"
  // once Irene Salas has been chosen.
  const button = page.getByRole('button', { name: 'contact' });
  await button.click();
  // Recording starts after the first sheet has opened, so the list counts just the requests made
  // from the tap on "New contact" onwards.
  const priceListRequests: string[] = [];
  page.on(
    'request',
    (request) => request.url().includes('price-lists') && priceListRequests.push(request.url()),
  );
  await page.getByRole('button', { name: 'New contact' }).click();
  const save = page.locator('ion-modal').getByRole('button', { name: 'Save' });
  // Saving with an empty name is deliberate: it puts an alert on top of both sheets.
  await save.click();
  // Screen readers must not find the two sheets and the page below the alert.
  await expect(page.getByRole('button')).toHaveText(['OK']);
  await answerAlert(page, /name is required/);
  await page.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  await save.click();
  await expect(button).toContainText('Irene Salas');
  await expect(button).toBeFocused();
  // This check doesn't retry. It stands after the save and the return of the focus, so a second
  // load by the form would already be in the list.
  expect(priceListRequests).toHaveLength(1);
});

/** An accidental double tap. The second tap comes after `waitUntilReady`, but its timestamp is only 350 ms later. */
async function tapTwice(button: Locator, waitUntilReady: () => Promise<void>): Promise<void> {
  // A trial click waits until the button is visible, has stopped moving and isn't covered, but
  // doesn't press it. Without it, the box measured next could belong to a sheet that is still
  // sliding in.
  await button.click({ trial: true });
  const { x, y } = (await button.boundingBox())!;
  const devTools = await button.page().context().newCDPSession(button.page());
  // The protocol counts timestamps in seconds, whereas `Date.now()` gives milliseconds.
  const start = Date.now() / 1000;
  // Both timestamps are fixed before the first tap. Even if `waitUntilReady` takes a whole second,
  // the page is told that the second tap came 0.35 seconds after the first.
  for (const timestamp of [start, start + 0.35]) {
    const touch = { touchPoints: [{ x: x + 20, y: y + 20 }], timestamp };
    await devTools.send('Input.dispatchTouchEvent', { type: 'touchStart', ...touch });
    // A touch end must have no touch points left, so the empty list has to come after the spread
    // to replace the one in `touch`.
    await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', ...touch, touchPoints: [] });
    // This also runs after the second tap, where it checks that what the first tap brought about
    // is still so.
    await waitUntilReady();
  }
}

async function clickTwice(button: Locator, waitUntilReady: () => Promise<void>): Promise<void> {
  // The pointer stays where it is afterwards, so the second press hits the same spot even when the
  // button has gone and something else lies there.
  await button.hover();
  const { mouse } = button.page();
  // The count marks the second press as part of a double click. With 1 both times, the browser
  // would report two separate clicks.
  for (const clickCount of [1, 2]) {
    await mouse.down({ clickCount });
    await mouse.up({ clickCount });
    await waitUntilReady();
  }
}

test('the second tap of a double tap has no effect on what the first one has opened', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'usa' }));
  await page.goto('/invoices-create');
  const save = saveButton(page);
  // The box starts at the button's left edge, so x - 10 lies just outside it and x + 10 just
  // inside.
  const { x, y } = (await save.boundingBox())!;
  // If the first tap has missed the button, the second one works immediately.
  await page.touchscreen.tap(x - 10, y + 20);
  await page.touchscreen.tap(x + 10, y + 20);
  await answerAlert(page, /assign a client/);
  await tapTwice(save, () => page.getByRole('button', { name: 'OK' }).click({ trial: true }));
  // A tap beside the alert must not close it.
  await page.touchscreen.tap(20, 200);
  // Answering works only if the alert has outlived both the second tap and the tap beside it.
  await answerAlert(page, /assign a client/);

  const sheet = page.locator('ion-modal').last();
  await page.getByRole('button', { name: 'Select contact' }).click();
  await sheet.getByText('Marina Duarte').click();
  // The second round also checks the first: if the extra tap had opened something on the page
  // below, "Add product or service" couldn't be clicked.
  for (const pressTwice of [tapTwice, clickTwice]) {
    await page.getByRole('button', { name: 'Add product or service' }).click();
    await sheet.getByText('Claw hammer').click();
    await pressTwice(sheet.getByRole('button', { name: 'Save' }), () => expect(sheet).toHaveCount(0));
  }
  await save.click();
  await page.waitForURL(/invoices-detail/);
});

test('an exchange rate that is typed while its dialog is still opening is read correctly', async ({
  page,
}) => {
  // The phone uses a decimal point, the company's country a comma.
  await signIn(page, await newAccount(page, { language: 'en', country: 'spain' }));
  await page.goto('/invoices/9/payment');
  const rate = page.getByRole('button', { name: 'Rate' });
  await rate.click();
  // Single key presses reach the dialog as a user's would, seven keys with 50 ms between them, so
  // typing overlaps the opening. Here the dot groups thousands and the comma starts the decimals:
  // "1.250,5" is 1250.5, shown as 1,250.50.
  await page.getByRole('alertdialog').getByRole('textbox').pressSequentially('1.250,5', { delay: 50 });
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(rate).toContainText('€1,250.50 EUR');
});

test('an alert that opens during its page’s animation can be closed with the enter key', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/items');
  // The failure must be set up before the tap, since the tap sends the request that is meant to
  // fail.
  await failNext(page, account, { kind: '500', path: '/items/' });
  await page.getByRole('listitem').filter({ hasText: 'Country loaf' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('error occurred');
  // One hidden page means that the list has made way for the detail page, so the animation is over
  // while the alert is still open.
  await expect(page.locator('ion-router-outlet > .ion-page-hidden')).toHaveCount(1);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Detail' })).toBeFocused();
});

test('a slow start shows the sign-in page without a loading text', async ({ page }) => {
  // The script is installed before the page loads and watches the whole document, so it also
  // notices a text that appears only briefly. The console carries it to the test.
  await page.addInitScript(() => {
    new MutationObserver(() => {
      const text = document.querySelector('.waiting p')?.textContent;
      if (text) console.debug(`waits: ${text}`);
    }).observe(document, { childList: true, subtree: true });
  });
  const loadingTexts: string[] = [];
  page.on('console', (message) => message.text().startsWith('waits') && loadingTexts.push(message.text()));

  await page.route('**/assets/LoginPage-*.js', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    await route.continue();
  });
  // Waiting has to begin before the navigation, or the response could be missed.
  const lateResponse = page.waitForResponse('**/assets/LoginPage-*.js');
  await page.goto('/login');
  await lateResponse;
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
  // The button is visible by now, so loading has ended and an empty list is final.
  expect(loadingTexts).toEqual([]);
});
