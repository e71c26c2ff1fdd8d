/*
 * Drives the transportation receipt screens in a browser through three flows: converting an
 * invoice, saving and editing a draft, and stamping a stored receipt with a failing outcome. Small
 * helpers find elements by role and fill one sheet each, and the tests chain them in the order the
 * form needs. The tests then compare the body of the saving request with what was typed, and the
 * screen with what came back. Labels are expected in English, but validation messages and receipt
 * states in Spanish, even for an English account.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, failNext, newAccount, signIn, type TestAccount } from './support';

/**
 * `exact` counts only for string names; Playwright ignores it for a regular expression.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const row = (page: Page, name: string | RegExp) =>
  page.getByRole('main').getByRole('listitem').filter({ hasText: name });
const toast = (page: Page) => page.locator('ion-toast').last();

/** The topmost sheet or list. */
const modal = (page: Page) => page.locator('ion-modal').last();

/**
 * Each call makes a new account, so two tests can both expect T001-124 as the number of their
 * receipt. The account is returned for `failNext`, which needs it.
 */
async function signInAndOpen(page: Page, path: string): Promise<TestAccount> {
  const account = await newAccount(page, { country: 'peru', language: 'en' });
  await signIn(page, account);
  await page.goto(path);
  return account;
}

/** The body of the next request that saves a receipt. */
async function sentBody(page: Page): Promise<unknown> {
  // Leaving out GET skips the requests that merely load receipts. Call this before the click that
  // saves and await it afterwards: it sees only requests sent after the call.
  const request = await page.waitForRequest(
    (sent) => sent.method() !== 'GET' && sent.url().includes('/transportation-receipts'),
  );
  return request.postDataJSON();
}

async function chooseAction(page: Page, entry: string): Promise<void> {
  await button(page, 'More options').click();
  await button(page, entry).click();
}

/**
 * Needs an open sheet with the field, over which a list opens as a second modal.
 */
async function pick(page: Page, field: RegExp, name: string): Promise<void> {
  await modal(page).getByRole('button', { name: field }).click();
  await modal(page).getByRole('listitem').filter({ hasText: name }).first().click();
  // Waits until the list is gone and just the sheet is left. Otherwise `modal`, which takes the
  // last one, could still find the closing list in the next step.
  await expect(page.locator('ion-modal')).toHaveCount(1);
}

async function addData(page: Page): Promise<void> {
  await button(page, 'Add data').click();
  // A refused sheet stays open, so this also proves that the data was accepted.
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/**
 * Leaves the sheet open, because some reasons ask for more, such as the two warehouses of a
 * transfer. The caller finishes with `addData`.
 */
async function addGeneralData(page: Page, reason: string, modality: string): Promise<void> {
  await button(page, 'Add general data').click();
  await chooseOption(page, 'Reason', reason);
  await modal(page).getByRole('button', { name: 'Transfer date' }).click();
  await modal(page)
    .getByRole('button', { name: /^Today/ })
    .click();
  await chooseOption(page, 'Transport mode', modality);
}

async function addShipping(page: Page): Promise<void> {
  await button(page, 'Add shipping information').click();
  await pick(page, /District of origin/, 'Miraflores');
  // Both address fields have the same name: the first belongs to the origin, the last to the
  // destination.
  await modal(page).getByRole('textbox', { name: 'Address' }).first().fill('Av. Larco 345');
  await pick(page, /Destination district/, 'Wanchaq');
  await modal(page).getByRole('textbox', { name: 'Address' }).last().fill('Calle Nueva 12');
  await modal(page).getByRole('textbox', { name: 'Total gross weight' }).fill('250');
  await modal(page).getByRole('textbox', { name: 'Number of packages' }).fill('3');
  await addData(page);
}

test('an invoice is converted to a transportation receipt, which is stamped and then accepted', async ({
  page,
}) => {
  await signInAndOpen(page, '/invoices-detail/15');
  await chooseAction(page, 'Convert to transportation receipts');
  await addGeneralData(page, 'Venta', 'Transporte privado');
  await addData(page);
  await addShipping(page);
  await button(page, 'Add carrier').click();
  await pick(page, /Select driver/, 'Marina');
  // Clicks directly instead of calling `addData`, which would wait for the sheet to close, while
  // here the missing licence keeps it open.
  await button(page, 'Add data').click();
  await answerAlert(page, /la licencia de conducir es obligatoria/);
  const license = modal(page).getByRole('textbox', { name: "Driver's license" });
  await license.focus();
  // Messengers add invisible characters to copied text, which would be part of the number.
  await license.evaluate((field) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', '\u2068Q123456789\u2069');
    // A browser inserts no text for a paste event made by a script, so the value can only come
    // from the app's own paste handling.
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
  });
  // Undo has to empty the field and redo has to bring the pasted number back, so the app's
  // insertion must be part of the undo history.
  await license.press('ControlOrMeta+z');
  await expect(license).toHaveValue('');
  await license.press('ControlOrMeta+Shift+z');
  await modal(page).getByRole('textbox', { name: 'Vehicle plate' }).fill('ABC-123');
  await addData(page);

  // Not awaited yet: the listener must be in place before the click, and awaiting it here would
  // wait for a request that nobody has sent.
  const sent = sentBody(page);
  // The second click must not create a second receipt; the missing T001-125 further down proves
  // it.
  await button(page, 'Stamp').dblclick();
  // Extra properties are ignored, but `items` must have exactly two entries. Their quantities come
  // from the invoice, as the test enters none. The weight travels as text, the number of packages
  // as a number.
  expect(await sent).toMatchObject({
    status: 'open',
    stamp: { generateStamp: true },
    invoice: '15',
    client: { id: '2' },
    origin: '1',
    transferReason: 'SELL',
    transferModality: 'PRIVATE',
    route: { districtOrigin: { id: '150122' }, addressDestination: 'Calle Nueva 12' },
    weight: '250',
    packages: 3,
    transporter: { id: '1', licenseNumber: 'Q123456789', vehiclePlate: 'ABC-123' },
    items: [{ quantity: 15 }, { quantity: 10 }],
  });
  await expect(toast(page)).toContainText('The transportation receipt has been successfully created');
  await expect(page.getByRole('heading', { name: 'Sales invoices' })).toBeVisible();
  await button(page, 'More options').click();
  await expect(button(page, 'Stamp')).toHaveCount(0);
  // A browser without a PDF viewer downloads the file.
  const hasPdfViewer = await page.evaluate(() => navigator.pdfViewerEnabled);
  const opened = hasPdfViewer
    ? page.waitForEvent('popup').then((tab) => tab.close())
    : page
        .waitForEvent('download')
        .then((file) => expect(file.suggestedFilename()).toMatch(/^T001124.*\.pdf$/));
  await button(page, 'Download').click();
  await opened;

  await button(page, 'Back').click();
  // Finding this row first shows that the list has loaded, so that the absence of T001-125 on the
  // next line means something.
  await expect(row(page, /T001-124.*En proceso/s)).toHaveCount(1);
  await expect(row(page, 'T001-125')).toHaveCount(0);
  await page.reload();
  await expect(row(page, /T001-124.*Aceptada/s)).toBeVisible();
  await page.goto('/invoices-detail/15');
  await button(page, 'More options').click();
  await expect(button(page, 'Download')).toBeVisible();
  await expect(button(page, 'Convert to transportation receipts')).toHaveCount(0);
});

test('a draft without a driver is refused, completed, saved, found and edited', async ({ page }) => {
  const account = await signInAndOpen(page, '/transportation-receipts-create');
  await chooseAction(page, 'Save as draft');
  await answerAlert(page, /el destinatario es obligatorio/);
  await button(page, 'Select addressee').click();
  await modal(page).getByRole('listitem').filter({ hasText: 'Marina' }).click();
  await addGeneralData(page, 'Traslado entre tus almacenes', 'Transporte público');
  await chooseOption(page, 'Source warehouse', 'Main');
  await chooseOption(page, 'Destination warehouse', 'Shop');
  await addData(page);
  await addShipping(page);
  await chooseAction(page, 'Save as draft');
  await answerAlert(page, /el conductor es obligatorio/);
  await expect(page.getByRole('main').getByText('el conductor es obligatorio')).toBeVisible();
  await button(page, 'Add carrier').click();
  await pick(page, /Select driver/, 'Marina');
  await addData(page);
  await expect(page.getByRole('main').getByText('el conductor es obligatorio')).toHaveCount(0);

  await button(page, 'Add products and services').click();
  await modal(page).getByRole('listitem').filter({ hasText: 'Canned tuna' }).click();
  const quantity = page.getByRole('textbox', { name: 'Quantity' });
  // The quantity stops at 1: reducing it further doesn't give 0.
  await button(page, 'Quantity -1').click();
  await expect(quantity).toHaveValue('1');
  await quantity.fill('');
  await chooseAction(page, 'Save as draft');
  await answerAlert(page, /de por lo menos 1/);
  await quantity.fill('2');
  // 2 typed plus 1 gives the 3 expected in the body.
  await button(page, 'Quantity +1').click();
  await failNext(page, account, { kind: '401', path: 'transportation-receipts' });
  await chooseAction(page, 'Save as draft');
  await button(page, 'OK').click();
  // Starts listening only after the failed attempt, so the body is that of the repeated save,
  // which shows that the form kept its data.
  const sent = sentBody(page);
  await chooseAction(page, 'Save as draft');
  expect(await sent).toMatchObject({ status: 'draft', destination: '2', items: [{ quantity: 3 }] });
  expect(await sent).not.toHaveProperty('stamp');

  await button(page, 'Back').click();
  // Small letters and no hyphen still find T001-124.
  await page.getByRole('searchbox', { name: 'Number' }).fill('t001124');
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(1);
  await row(page, /T001-124.*Borrador/s).click();
  await chooseAction(page, 'Edit');
  await button(page, 'Quantity +1').click();
  // Saving the edit also moves the receipt on from "Borrador" to "Generada", as the last line
  // checks.
  await button(page, 'Save').click();
  await expect(toast(page)).toContainText('has been successfully edited');
  await expect(page.getByRole('heading', { name: 'Detail' })).toBeVisible();
  await button(page, 'Back').click();
  await expect(row(page, /T001-124.*Generada/s)).toBeVisible();
});

test('if stamping a stored receipt fails, the error is shown and the button "Stamp" stays', async ({
  page,
}) => {
  // The number template of receipt 5 isn't electronic.
  await signInAndOpen(page, '/transportation-receipts-detail/5');
  const sent = sentBody(page);
  await chooseAction(page, 'Stamp');
  expect(await sent).toMatchObject({ id: '5', status: 'open', stamp: { generateStamp: true } });
  await expect(toast(page)).toContainText('quedó guardada, pero no se emitió');
  // When the action ends, focus is back on the button that opened the menu, so keyboard users keep
  // their place.
  await expect(button(page, 'More options')).toBeFocused();
  await button(page, 'More options').click();
  await expect(button(page, 'Stamp')).toBeVisible();
  await expect(button(page, 'Edit')).toBeVisible();
});
