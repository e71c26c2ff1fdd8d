/*
 * Tests the invoice form in several countries: prices and exchange rates, refused or lost saves,
 * and the fields that Costa Rica, Mexico and Peru add. The helpers pick entries from sheets and
 * press `Save`, which exists both in sheets and in the form, so they depend on a closing sheet
 * being gone first. Tests then compare the amounts shown, the request body and the page reached.
 * Routes and failures are set up right before the step they are meant for, and some stay active
 * until they are removed or the test ends.
 */
import { expect, type Page, type Route, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext, newAccount, signIn } from './support';

/** A sheet that is still closing also has a button "Save", so this waits until it is gone. */
async function save(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: 'Save', exact: true });
  await expect(button).toHaveCount(1);
  await button.click();
}
const sheet = (page: Page) => page.locator('ion-modal').last();
const total = (page: Page) => page.locator('.result dd');
/**
 * The name is only the beginning, because the button's text goes on with quantity and price. The
 * `^` keeps out the button that deletes the same line.
 */
const line = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

async function pick(page: Page, button: string, name: string): Promise<void> {
  await page.getByRole('button', { name: button }).click();
  await sheet(page).getByRole('listitem').filter({ hasText: name }).click();
}

/**
 * Doesn't wait for the sheet to close, because an alert may keep it open, as with a quantity above
 * the stock. The next `save` does the waiting.
 */
async function addItem(page: Page, name: string, quantity: string): Promise<void> {
  await pick(page, 'Add product or service', name);
  // The quantity is typed with the keyboard, so the field must have the focus first.
  await expect(sheet(page).getByRole('textbox', { name: 'Quantity' })).toBeFocused();
  await page.keyboard.type(quantity);
  await save(page);
}

/** The service saves the change, but its response is empty. */
async function emptyResponse(route: Route): Promise<void> {
  // Other methods go on to the next matching route or to the network, so this handler can cover a
  // wide range of URLs.
  if (route.request().method() !== 'PUT') return route.fallback();
  // `route.fetch` really sends the request, so the change is stored. Status and headers are kept,
  // and only the body is emptied.
  await route.fulfill({ response: await route.fetch(), body: '' });
}

/**
 * Call this before the click and await it afterwards. It takes the first matching request, so a
 * refused attempt has to be over before it is called.
 */
const sentBody = (page: Page) =>
  page
    .waitForRequest((request) => request.method() !== 'GET' && request.url().includes('/invoices'))
    .then((request) => request.postDataJSON() as Record<string, unknown>);

test('the prices of an invoice follow the exchange rate, until the user enters a price', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'usa' });
  await signIn(page, account);
  // If the app can't check whether this is the first invoice, its event says `first: false`.
  await failNext(page, account, { kind: '500', path: '/invoices?' });
  await page.goto('/invoices-create');
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Claw hammer', '3');
  // 3 × 14.00 plus 7% tax is 44.94.
  await expect(total(page)).toHaveText('$44.94');
  await chooseOption(page, 'Currency', 'EUR');
  // The line shows the price without tax, converted from 14.00 dollars.
  await expect(line(page, 'Claw hammer')).toContainText('3 x €12.04');

  await page.getByRole('button', { name: 'Rate' }).click();
  await page.getByRole('alertdialog').getByRole('textbox').fill('1.4');
  await page.getByRole('button', { name: 'Accept' }).click();
  // 14.00 / 1.4 is 10.00 euros, and 3 × 10.00 plus 7% is 32.10.
  await expect(total(page)).toHaveText('€32.10');
  await line(page, 'Claw hammer').click();
  await sheet(page).getByRole('textbox', { name: 'Price' }).fill('9');
  await save(page);
  // The entered price is used as it is, in euros: 3 × 9 plus 7% is 28.89.
  await expect(total(page)).toHaveText('€28.89');

  const body = sentBody(page);
  await save(page);
  expect(await body).toMatchObject({
    currency: { code: 'EUR', exchangeRate: '1.4' },
    items: [{ name: 'Claw hammer', price: 9, quantity: 3 }],
  });
  await expect(page.locator('ion-toast').last()).toContainText('successfully created');
  await expect(page).toHaveURL(/invoices-detail/);
  await expect(page.getByText('€28.89').last()).toBeVisible();
  const [created] = await eventsOf(page, 'app-invoice-created');
  expect(created).toMatchObject({ eventProperties: { error: '', first: false } });
});

test('an invoice that bills a remission needs no other lines, unless the remission is removed', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'spain' }));
  // The English app calls remissions quotes.
  await page.goto('/remission/convert/invoice/5');
  await expect(page.getByRole('heading', { name: /^Quote/ })).toBeVisible();
  const body = sentBody(page);
  await save(page);
  // The invoice refers to the remission by its id and doesn't repeat its products as items.
  expect(await body).toMatchObject({ items: [], remissions: [5] });
  await expect(page).toHaveURL(/invoices-detail/);

  await page.goto('/remission/convert/invoice/3');
  // Without the remission the invoice is empty, so the rule that it needs a product applies again.
  await page.getByRole('button', { name: 'Delete quote' }).click();
  await save(page);
  await answerAlert(page, /Add at least one product/);
});

test('a refused save keeps the entered data and can be sent again', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'usa' });
  await signIn(page, account);
  await page.goto('/invoices-create');
  await save(page);
  await answerAlert(page, /assign a client/);
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Padlock', '12');
  await answerAlert(page, /greater than the available/);
  // The alert must leave the sheet open, so that the quantity can be lowered from 12 to 2.
  await sheet(page).getByRole('textbox', { name: 'Quantity' }).fill('2');
  await save(page);
  await addItem(page, 'Hammer drill', '1');
  await answerAlert(page, /want to continue/, 'Cancel');
  // After Cancel the sheet still holds the quantity 1, and the button raises it to 2. `Continue`
  // then adds the line despite the warning.
  await page.getByRole('button', { name: 'Quantity +1' }).click();
  await save(page);
  await answerAlert(page, /want to continue/, 'Continue');
  await expect(line(page, 'Hammer drill')).toContainText('2 x');
  for (const [kind, text] of [
    ['403', /not authorized/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    // Set again in each round, because it affects just one request. Client and lines are never
    // entered again, so every failure has to keep them.
    await failNext(page, account, { kind, path: 'invoices' });
    await save(page);
    await answerAlert(page, text);
  }
  await expect(line(page, 'Padlock')).toContainText('2 x');
  // After the first tap, the next line is in the same place. The second tap must not delete it, too.
  await page.getByRole('button', { name: 'Delete Padlock' }).dblclick();
  await expect(line(page, 'Padlock')).toHaveCount(0);
  // The focus must move to the next line's button, as the one that had it has disappeared.
  await expect(page.getByRole('button', { name: 'Delete Hammer drill' })).toBeFocused();
  await save(page);
  await expect(page).toHaveURL(/invoices-detail/);
});

test('an invoice whose response was lost is stored only once', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'usa' }));
  // The parameter in the URL turns on Ionic's handling of the hardware back button, which a
  // desktop browser doesn't use by default.
  await page.goto('/invoices-create?ionic:hardwareBackButton=true');
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Claw hammer', '7');
  // The back button must not close an alert that has just opened, because the user hasn't read it yet.
  await page.evaluate(() => {
    const phoneBack = () => document.dispatchEvent(new Event('backbutton'));
    // `once` limits this to the first alert, so the question about unsaved changes further down is
    // answered normally.
    document.addEventListener('ionAlertDidPresent', phoneBack, { once: true });
  });
  await page.route('**/invoices', async (route) => {
    // The order matters: the invoice is stored first, and then the connection breaks. The app
    // can't tell this from a request that never arrived.
    await route.fetch();
    await route.abort('connectionreset');
  });
  await save(page);
  await answerAlert(page, /No answer came, but it may have arrived/);
  await expect(line(page, 'Claw hammer')).toContainText('7 x');

  // Removed before leaving the form, so that later requests to this address get their answers
  // again.
  await page.unroute('**/invoices');
  await page.getByRole('button', { name: 'Back' }).click();
  await answerAlert(page, /changes have not been applied/, 'Yes');
  // 7 × 14.00 plus 7% is 104.86. Exactly one such row shows that the invoice was stored and that
  // the app didn't send it twice.
  await expect(page.getByRole('listitem').filter({ hasText: '$104.86' })).toHaveCount(1);
});

test('after a change of a stored record, an empty response counts as success', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'usa' }));
  // Stays active for the whole test, but changes only the responses to PUT. The POST requests
  // below get their own routes, which Playwright asks first because they were added later.
  await page.route('**/api/v1/**', emptyResponse);
  for (const [form, detail] of [
    ['/invoices-edit/13', '/invoices-detail/13'],
    ['/expenses-edit/11', '/expenses-detail/11'],
    ['/items-edit/1', '/items-detail/1'],
  ]) {
    await page.goto(form!);
    await save(page);
    await expect(page).toHaveURL(detail!);
  }
  // After creating an item, the app needs the id in the response to upload the item's files.
  await page.route('**/items', (route) => route.fulfill({ json: {} }), { times: 1 });
  await page.goto('/items-create');
  await page.getByRole('textbox', { name: 'Name' }).fill('Chisel');
  await page.getByRole('textbox', { name: 'Sale price' }).fill('9');
  await save(page);
  // The empty object has no id, so the app must not report success here.
  await answerAlert(page, /No answer came/);
  // Estimates have no files, so the app doesn't need the id of a new estimate.
  await page.route('**/estimates', (route) => route.fulfill({ json: {} }), { times: 1 });
  await page.goto('/estimates-create');
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Claw hammer', '1');
  await save(page);
  // Without an id there is no detail page to open, so the list is the expected destination.
  await expect(page).toHaveURL('/estimates');
});

test('a Costa Rican contingency invoice stays the same when it is edited and saved without changes', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'costaRica' }));
  await page.goto('/invoices-create');
  const stamp = page.getByRole('checkbox', { name: 'Stamp' });
  await expect(stamp).toBeChecked();
  await chooseOption(page, 'Document type', 'Contingencia');
  // A contingency invoice can't be stamped, so the checkbox disappears, and the body below must
  // say `generateStamp: false` although the box was ticked before.
  await expect(stamp).toHaveCount(0);
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Oat biscuits', '2');
  await chooseOption(page, 'Condition of sale', 'Crédito');
  await chooseOption(page, 'Payment method', 'Recaudo por terceros');
  // The first attempt lacks the reason and must be refused. The choices made above have to
  // survive, as they aren't repeated.
  await save(page);
  await answerAlert(page, /campo razón es obligatorio/);
  await page.getByRole('textbox', { name: 'Reason' }).fill('No hay conexión');

  const contingency = { note: 'No hay conexión', desiredDocumentType: 'NATIONAL' };
  // Shared by both checks: what was sent when the invoice was created must be sent again when it
  // is changed.
  const choices = {
    saleCondition: '02',
    paymentMethod: 'collection-by-third',
    type: 'NATIONAL',
    contingency,
  };
  // Waits for the response instead of the request, because the test needs both the body sent and
  // the record stored. Like the other waits, it has to start before the click.
  const responseTo = (method: string) =>
    page.waitForResponse(
      (response) => response.request().method() === method && response.url().includes('/invoices'),
    );
  const created = responseTo('POST');
  await save(page);
  expect((await created).request().postDataJSON()).toMatchObject({
    ...choices,
    stamp: { generateStamp: false },
  });
  await expect(page.locator('ion-toast').last()).toContainText('factura de contingencia');
  const stored = (await (await created).json()) as { id: string };

  await page.goto(`/invoices-edit/${stored.id}`);
  // Waits until the stored data is in the form. Saving earlier could send a form that isn't filled
  // yet.
  await expect(page.getByRole('textbox', { name: 'Reason' })).toHaveValue(contingency.note);
  const changed = responseTo('PUT');
  await save(page);
  expect((await changed).request().postDataJSON()).toMatchObject(choices);
  // Compares the whole record, so a field that the form drops or changes on the way is noticed
  // even if it isn't listed in `choices`.
  expect(await (await changed).json()).toEqual(stored);
});

test('a Mexican client’s missing data is completed without leaving the invoice', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'mexico' });
  await signIn(page, account);
  await page.goto('/invoices-create');
  await pick(page, 'Select contact', 'INÉS CABRERA');
  const notice = page.getByRole('button', { name: 'Le faltan datos para su CFDI 4.0' });
  // Opens, closes and reopens the sheet, since closing it must not stop the notice from opening it
  // again.
  await notice.click();
  await sheet(page).getByRole('button', { name: 'Close' }).click();
  // The closing sheet has to be gone, or the next steps could find its fields instead of the new
  // ones.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await notice.click();
  const zipCode = sheet(page).getByRole('textbox', { name: 'Código postal' });
  await expect(zipCode).toBeVisible();
  // The two refusals come in this order: first the missing kind of client, then the remaining
  // empty fields.
  await save(page);
  await answerAlert(page, /tipo de tercero/);
  await chooseOption(page, 'Tipo de tercero', 'Nacional');
  await save(page);
  await answerAlert(page, /todos los campos/);
  await zipCode.fill('03100');
  for (const [kind, text] of [
    ['402', /could not be updated/],
    ['403', /permission to edit contacts/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    // The sheet must keep its data through all four failures. Each has its own message, and the
    // zip code isn't entered again.
    await failNext(page, account, { kind, path: 'contacts/5' });
    await save(page);
    await answerAlert(page, text);
  }
  await page.route('**/contacts/5', emptyResponse);
  await save(page);
  // The contact's response was empty, but the notice must still go away, because the change was
  // stored.
  await expect(notice).toHaveCount(0);

  await addItem(page, 'Claw hammer', '1');
  await chooseOption(page, 'Payment method', 'Deferred');
  await chooseOption(page, 'Payment type', 'Por definir');
  const body = sentBody(page);
  await save(page);
  // The client in the invoice must contain the data just completed, although the service didn't
  // return it. `Deferred` and `Por definir` appear in the body as the last two values.
  expect(await body).toMatchObject({
    client: { identification: 'CASI880704QX2', thirdType: 'NATIONAL', address: { zipCode: '03100' } },
    stamp: { generateStamp: true, version: '4.0' },
    regimeClient: 'BUSINESS_ACTIVITIES_REGIME',
    paymentType: 'PPD',
    paymentMethod: 'other',
  });
  await answerAlert(page, /certificación/);
});

test('if a Mexican invoice is stored, but can’t be stamped, its form closes', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'mexico' });
  await signIn(page, account);
  const headers = { Authorization: `Bearer ${account.jwt}` };
  const regime = 'BUSINESS_ACTIVITIES_REGIME';
  // Has everything the test above had to complete, but no identification. The invoice can
  // therefore be stored, while its stamping fails.
  const client = {
    name: 'SIN RFC',
    thirdType: 'NATIONAL',
    regime,
    cfdiUse: 'G03',
    address: { zipCode: '03100' },
  };
  await page.request.post('/sandbox/main/api/v1/contacts', { headers, data: client });
  await page.goto('/invoices-create');
  await pick(page, 'Select contact', 'SIN RFC');
  await addItem(page, 'Claw hammer', '1');
  await chooseOption(page, 'Payment method', 'Deferred');
  await chooseOption(page, 'Payment type', 'Por definir');
  await save(page);
  await answerAlert(page, /quedó guardada/);
  // Leaving the form matters here: the invoice exists already, and another save from the same form
  // would store a second one.
  await expect(page).toHaveURL(/invoices-detail/);
});

test('the instalments of a Peruvian sale on credit must add up to its total', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'peru' }));
  await page.goto('/invoices-create');
  await pick(page, 'Select contact', 'Marina Duarte');
  await addItem(page, 'Rice', '3');
  await chooseOption(page, 'Forma de pago', 'Crédito');
  await chooseOption(page, 'Número de cuotas', '3');
  await chooseOption(page, 'Periodicidad', 'Mensual');
  const amount = (number: number) => page.getByRole('textbox', { name: `Monto ${number}` });
  // The total of 92.04 is split evenly into three instalments.
  await expect(amount(3)).toHaveValue('30.68');
  await addItem(page, 'Rice', '3');
  // The instalments follow the total as long as none was edited: 184.08 / 3 is 61.36.
  await expect(amount(3)).toHaveValue('61.36');

  // From here on the amounts no longer add up: 100 + 61.36 + 61.36 is 222.72 instead of 184.08.
  await amount(1).fill('100');
  await save(page);
  await answerAlert(page, /suma total de las cuotas/);
  // The focus goes to the first amount, so the user can correct it right away.
  await expect(amount(1)).toBeFocused();
  // The rest of the total: 184.08 − 100 − 61.36 = 22.72.
  await amount(3).fill('22.72');
  const body = sentBody(page);
  await save(page);
  // The instalments are taken out to be compared on their own, as one amount is a computed
  // fraction and needs `closeTo`.
  const { quotas, ...invoice } = await body;
  // `Mensual` was chosen, but once amounts have been entered by hand, the body must say `MANUAL`.
  expect(invoice).toMatchObject({ paymentMethod: 'CREDIT', numberQuotas: 3, periodicity: 'MANUAL' });
  expect(quotas).toMatchObject([
    { number: '1', amount: 100 },
    { amount: expect.closeTo(61.36) },
    { amount: 22.72 },
  ]);
  await answerAlert(page, /Hemos registrado tu factura/);
  await expect(page.getByRole('heading', { name: 'Detalle de cuotas' })).toBeVisible();
});

test('neither scrolling over a tab nor changing the calendar’s month selects anything', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'peru' }));
  await page.goto('/invoices-create');
  const ticket = page.getByRole('tab', { name: 'Sale ticket' });
  const { x, y } = (await ticket.boundingBox())!;
  // A real touch scroll needs the DevTools protocol, which Playwright offers only for Chromium.
  const devTools = await page.context().newCDPSession(page);
  // The gesture starts inside the tab and moves 35 pixels, a short distance that could be mistaken
  // for a tap.
  const scroll = { x: x + 20, y: y + 20, yDistance: -35, gestureSourceType: 'touch' } as const;
  await devTools.send('Input.synthesizeScrollGesture', scroll);
  await expect(ticket).toHaveAttribute('aria-selected', 'false');

  const dateButton = page.getByRole('button', { name: /^Date/ });
  const chosenDate = (await dateButton.textContent())!;
  await dateButton.click();
  const month = page.locator('#toggle-wrapper');
  const firstMonth = (await month.textContent())!;
  await page.getByRole('button', { name: 'Next month' }).click();
  // Waits for the new month before its text is read, or `nextMonth` could still hold the first
  // one.
  await expect(month).not.toHaveText(firstMonth);
  const nextMonth = (await month.textContent())!;
  const yearPicker = page.getByRole('button', { name: 'Show year picker' });
  await yearPicker.focus();
  // After the last control, the tab key starts again at the first one.
  for (let times = 0; times < 4; times++) await page.keyboard.press('Tab');
  // Four presses go once around the calendar's controls. If one is added or removed, the count has
  // to change too.
  await expect(yearPicker).toBeFocused();
  // Clicks the icon inside the button, so that the tap's target is the icon and not the button
  // itself.
  await yearPicker.locator('ion-icon').click();
  await page.getByRole('slider', { name: 'Select a year' }).press('PageUp');
  await expect(month).not.toHaveText(nextMonth);
  // Only the year changes, not the month.
  await expect(month).toHaveText(new RegExp(nextMonth.split(' ')[0]!));
  await page.keyboard.press('Escape');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // Paging through months and years only changes the view. After Escape the date must be the one
  // from before the calendar was opened.
  await expect(dateButton).toHaveText(chosenDate);
});
