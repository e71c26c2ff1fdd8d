/*
 * Exercises the settings, the profile, two-step sign-in, the notifications and the chat, with a
 * new account for each test. Many steps check what a failure or a step back leaves behind: an open
 * form, an unchanged list or the same heading. Where order matters, the recorded analytics events
 * or widget calls are compared as whole arrays, so an additional or missing entry fails the test
 * too.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext, newAccount, signIn } from './support';

/**
 * Has an effect only if the last full load had ionic:hardwareBackButton=true in its URL, because
 * Ionic otherwise doesn't listen for this event in a desktop browser.
 */
const phoneBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
/**
 * Names match by part and regardless of case unless exact is set: "Activate" would also find
 * "Deactivate".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const expectHeading = (page: Page, title: string) =>
  expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);

async function typeCode(page: Page, code: string): Promise<void> {
  // Clicks the first box only and relies on the form to move the focus on with each digit.
  await page.getByRole('textbox', { name: '1', exact: true }).click();
  await page.keyboard.type(code);
}

test('the settings open their screens, and the phone’s back button returns', async ({ page }) => {
  await signIn(page, await newAccount(page, { country: 'mexico', language: 'en', deny: ['company.edit'] }));
  await page.goto('/settings?ionic:hardwareBackButton=true');
  // Asking for the collapsed state picks the button that unfolds the section.
  await page.getByRole('button', { name: 'Company', expanded: false }).click();
  await expect(
    page.getByRole('main').filter({ hasText: /Tax liability\s*General de Ley.*Country\s*Mexico/ }),
  ).toBeVisible();
  // With the section unfolded, more than one button can have this name; the last one opens the
  // screen.
  await button(page, 'Company').last().click();
  await expectHeading(page, 'Company');
  // Without the permission to change the company, there is no row for it.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText(['My profile', 'Security']);
  await phoneBack(page);
  await expectHeading(page, 'Settings');
  await button(page, 'Vendors').click();
  await expectHeading(page, 'Vendors');
  await button(page, 'Back').click();
  await expectHeading(page, 'Settings');
  const shortcut = button(page, 'Estimate');
  await button(page, 'Add').click();
  await expect(shortcut).toBeVisible();
  await expect(button(page, 'Add')).toHaveAttribute('aria-expanded', 'true');
  // The step back may close only the shortcuts. If it also left the page, the heading below would
  // no longer be "Settings".
  await phoneBack(page);
  await expect(shortcut).toBeHidden();
  await expectHeading(page, 'Settings');
  await button(page, 'Add').click();
  await expect(shortcut).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(shortcut).toBeHidden();
});

test('a new language applies immediately, and a refused save keeps the entered data', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/profile');
  await chooseOption(page, 'Language', 'Spanish');
  // An emptied field has to be sent as an empty string: if it were left out of the request, the
  // server couldn't tell that it was cleared.
  await page.getByRole('textbox', { name: 'Last name' }).fill('');
  await failNext(page, account, { kind: '401', path: 'users/self' });
  await button(page, 'Save').click();
  await answerAlert(page, /while loading data/);
  // Starts waiting before the click, since a request that is sent earlier would be missed. The
  // refused first save is over by now, so this catches the second.
  const sent = page.waitForRequest((request) => request.method() === 'PUT');
  await button(page, 'Save').click();
  expect((await sent).postDataJSON()).toMatchObject({ language: 'es', lastName: '' });
  // The Spanish title appears without a reload, which shows that the language was applied at once.
  await expectHeading(page, 'Configuración');
  await expect(page.locator('ion-toast')).toHaveCount(0);
});

test('two-step sign-in can be switched on and off, and errors are shown', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/security?ionic:hardwareBackButton=true');
  const openWithPassword = async (buttonName: 'Activate' | 'Manage'): Promise<void> => {
    await button(page, buttonName).click();
    await page.getByRole('textbox', { name: 'Password' }).fill(account.password);
    await button(page, 'Continue').click();
  };
  await button(page, 'Activate').click();
  // The password stays empty in all three rounds, and the dialog stays open after each alert, so
  // pressing "Continue" again is enough.
  for (const [kind, text] of [
    ['none', /internet connection/],
    ['429', /limit of transactions/],
    ['401', /password/],
  ] as const) {
    await failNext(page, account, { kind, path: 'validate-credentials' });
    await button(page, 'Continue').click();
    await answerAlert(page, text);
  }
  // Leaving here produces the first of the four events that are compared at the end.
  await button(page, 'Cancel').click();

  await openWithPassword('Activate');
  await button(page, 'Start').click();
  await button(page, 'Continue').click();
  await typeCode(page, '111111');
  await button(page, 'Activate').click();
  await expect(page.getByRole('alert')).toContainText('invalid');
  // Types over the refused digits, starting at the first box again, without emptying the boxes.
  await typeCode(page, '246810');
  await button(page, 'Activate').click();
  // Waits for the final screen, so that the step back closes this one and not the one before.
  await expect(page.locator('ion-modal li')).toHaveCount(10);
  await phoneBack(page);

  await openWithPassword('Manage');
  await page.getByRole('switch', { name: 'Activate' }).click();
  await typeCode(page, '246810');
  await button(page, 'Deactivate').click();
  await expect(button(page, 'Activate')).toBeVisible();
  const events = await eventsOf(page, 'eco-two-step-authentication-configured');
  // Cancelling, the code 111111, the code 246810 and switching off give one event each, in this
  // order. The three failed password checks must not add any.
  expect(events.map(({ company }) => company)).toMatchObject([
    { action: 'leave', status: 'successful' },
    { action: 'activate', status: 'error' },
    { action: 'activate', status: 'successful' },
    { action: 'desactivate', status: 'successful' },
  ]);
});

test('a notification can be marked as read, and stays in the list if its deletion fails', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en', records: 'many' });
  await signIn(page, account);
  await page.goto('/notifications');
  const rows = page.locator('ion-item-sliding');
  await expect(rows).toHaveCount(10);
  const menuEntry = (name: string) => page.locator('ion-popover').getByRole('button', { name, exact: true });
  await rows.first().getByRole('heading').click();
  // "Mark as read", which exists only in Spanish.
  await menuEntry('Leída').click();
  await expect(page.locator('.unread')).toHaveCount(0);
  // Opens the row's hidden buttons by Ionic's own method, which is steadier than a simulated
  // swipe.
  await rows.first().evaluate((row: HTMLIonItemSlidingElement) => row.open('end'));
  await expect(rows.first()).toHaveClass(/active-slide/);
  // Clicks near the left edge, away from the buttons uncovered at the other end. This click should
  // only close the row.
  await rows.first().click({ position: { x: 20, y: 20 } });
  await expect(rows.first()).not.toHaveClass(/active-slide/);
  await failNext(page, account, { kind: '500', path: 'notifications' });
  await rows.first().getByRole('heading').click();
  await expect(menuEntry('Leída')).toHaveCount(0);
  await menuEntry('Delete').click();
  await answerAlert(page, /try again later/);
  // A row removed before the server's answer would have to be back by now.
  await expect(rows).toHaveCount(10);
});

/** Replaces the chat widget and records its calls. */
function fakeChatWidget(): void {
  // The function is run inside the browser, so it can use only what it defines itself and what the
  // page offers.
  const calls: unknown[] = [];
  // Copies the settings at the time of the call; with a mere reference, later changes by the app
  // would alter the record.
  const settings = () => ({ ...window.hsConversationsSettings });
  Object.assign(window, {
    chatCalls: calls,
    HubSpotConversations: {
      widget: { load: () => calls.push(['load', settings()]), remove: () => calls.push('remove') },
      clear: (options: object) => calls.push(['clear', options]),
    },
  });
}

test('the chat widget gets the user’s identity, and without a widget a page with the chat opens', async ({
  page,
}) => {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  await signIn(page, account);
  await page.goto('/helpcenter');
  await button(page, 'Chat with an advisor').click();
  await expectHeading(page, 'Support');
  // The wait must begin before the click, or a window that opens quickly would be missed.
  const chat = page.waitForEvent('popup');
  await button(page, 'Chat with an advisor').click();
  await expect((await chat).getByText(account.email)).toBeVisible();

  // Takes effect with the next full load, before the app's own scripts run, so the app finds the
  // fake already in place.
  await page.addInitScript(fakeChatWidget);
  await failNext(page, account, { kind: 'none', path: 'visitor-token' });
  await page.goto('/livechat');
  await button(page, 'Refresh').click();
  const calls = () => page.evaluate(() => (window as unknown as { chatCalls: unknown[] }).chatCalls);
  await expect.poll(calls).toHaveLength(5);
  // The first attempt failed for want of a token, yet the user may be reported only once.
  const [event, ...others] = await eventsOf(page, 'userIdentified');
  expect(others).toEqual([]);
  const { email } = account;
  const { hubspot } = event!.ledmorUser as { hubspot: { token: string } };
  expect(event).toMatchObject({ ledmorUser: { email, id: '1', name: 'Rosa' } });
  // One reset is two calls. Two resets and one load make the five calls awaited above, and the
  // load must carry the same token as the event.
  const reset = ['remove', ['clear', { resetWidget: true }]];
  const identified = { identificationEmail: email, identificationToken: hubspot.token };
  expect(await calls()).toEqual([...reset, ...reset, ['load', expect.objectContaining(identified)]]);
});
