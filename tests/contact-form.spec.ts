/*
 * Goes through the form for contacts as a user would: with required fields, dependent lists, a
 * seller created on the way, refused saves and unsaved changes. The tests share small helpers that
 * find a field by its label, with or without the asterisk, and a contact by its row. Many checks
 * concern what must survive: the entered data after an error, the focus in an open sheet, and the
 * accessible name of a field's options. A failure is requested right before the step that should
 * meet it, because it applies to the next matching request.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext, newAccount, saveButton, signIn } from './support';

const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name });
/** Required fields end with an asterisk. */
const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
const save = (page: Page) => saveButton(page).click();

/**
 * Chooses from a list that opens in a modal with a search. It waits until the modal is gone,
 * because an open one would cover the form and block the next click.
 */
async function pick(page: Page, name: string, text: string): Promise<void> {
  await page.getByRole('button', { name }).click();
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('button', { name: text, exact: true }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

const nit = 'Número de identificación tributaria';

test('a contact is created with a new seller, found, changed and deleted', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', records: 'none' }));
  await page.goto('/contacts');
  await page.getByRole('button', { name: 'New contact' }).click();
  // The empty form is saved first, to see that the name is required.
  await save(page);
  await answerAlert(page, /name is required/);
  await chooseOption(page, 'Identification type', nit);
  await field(page, 'Tax ID').fill('900123456');
  // The check digit is calculated while the form is open: the weighted digits of 900123456 add up
  // to 586, 586 mod 11 is 3, and 11 - 3 = 8.
  await expect(page.getByText('DV 8')).toBeVisible();
  await field(page, 'Name').fill('Panadería Sol');
  // With "off", Android's keyboard suggests no words.
  await expect(field(page, 'Name')).not.toHaveAttribute('autocomplete', 'off');
  await page.getByRole('checkbox', { name: 'Client' }).click();
  await pick(page, 'Department', 'Antioquia');
  await chooseOption(page, 'City', 'Medellín');
  await save(page);
  // A department and a city are not enough; the address itself is required with them.
  await answerAlert(page, /Debes incluir la dirección/);
  await field(page, 'Address').fill('Calle 10 # 4-20');

  await page.getByRole('button', { name: 'Vendor' }).click();
  // The locator is evaluated anew at each use, so `last` finds whichever modal is on top at that
  // moment.
  const modal = page.locator('ion-modal').last();
  await modal.getByRole('button', { name: 'Create vendor' }).click();
  await modal.getByRole('textbox', { name: 'Name' }).fill('Irene Salas');
  await modal.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The new seller is not only created but also chosen in the contact's form.
  await expect(page.getByRole('button', { name: 'Vendor Irene Salas' })).toBeVisible();
  await save(page);
  await expect(page.locator('ion-toast').last()).toContainText('saved your contact');
  const [created] = await eventsOf(page, 'app-contact-created');
  expect(created).toMatchObject({ eventProperties: { error: '' } });

  // Listens before the text is typed, because the search may start without the Enter key.
  const searchResponse = page.waitForResponse(/query=/);
  await page.getByRole('searchbox').fill('900123456');
  // The search key closes a phone's keyboard.
  await page.getByRole('searchbox').press('Enter');
  await expect(page.getByRole('searchbox')).not.toBeFocused();
  // Until the response is here, the list could still be replaced under the click on the row.
  await searchResponse;
  await row(page, 'Panadería Sol').click();
  await expect(page.getByRole('list').getByText('900123456 - 8')).toBeVisible();
  await expect(page.getByRole('list').getByText('Irene Salas')).toBeVisible();
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: 'Department Antioquia' })).toBeVisible();
  await field(page, 'Email address').fill('sol@cliente.example');
  await save(page);
  await expect(page.getByRole('list').getByText('sol@cliente.example')).toBeVisible();
  await page.getByRole('button', { name: 'Delete' }).click();
  // The search is limited to the alert, because the page behind it has a "Delete" button, too.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.locator('ion-toast').last()).toContainText('deleted the contact');
  await expect(row(page, 'Panadería Sol')).toHaveCount(0);
});

test('a choice can be cleared, and a stored address is visible even if the cities fail to load', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en', country: 'costaRica' });
  await signIn(page, account);
  await page.goto('/contacts-create');
  await field(page, 'Name').fill('Soda Tica');
  await chooseOption(page, 'Department', 'Heredia');
  await chooseOption(page, 'City', 'Belén');
  // In this country, the address needs more than a department and a city, so the save is refused.
  await save(page);
  await answerAlert(page, /debes seleccionar un/);
  // Without a department, the rest of the address is no longer demanded, and the save succeeds.
  await chooseOption(page, 'Department', 'Clear');
  await save(page);
  await row(page, 'Soda Tica').click();

  // The first round changes nothing, so the form closes without a question. The second one changes
  // the email address, so the form asks first.
  for (const typed of ['', 'soda@cliente.example']) {
    // Has to be repeated in each round, because the failure is used up when the page loads.
    await failNext(page, account, { kind: '500', path: 'cities' });
    await page.goto('/contacts-edit/1');
    await answerAlert(page, /loading data/);
    if (typed) await field(page, 'Email address').fill(typed);
    // The button shows the stored neighborhood although the list of cities is missing.
    await page.getByRole('button', { name: /^Neighborhood.* Centro/ }).click();
    await page.getByRole('button', { name: 'Cancel' }).click();
    // Values that the app sets after reloading a list don't count as changes.
    await page.getByRole('button', { name: 'Back' }).click();
    if (typed) await answerAlert(page, /changes have not been applied/, 'Yes');
    await expect(page).toHaveURL(/contacts-detail\/1$/);
  }
});

test('the keyboard reaches all options of a select, and the focus stays in its sheet', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts-edit/1');
  const term = page.getByRole('button', { name: 'Payment term' });
  await term.press('Enter');
  await expect(page.getByRole('radio', { name: 'Manual due date' })).toBeFocused();
  // From the radio buttons, Shift+Tab wraps around to the sheet's last button instead of leaving
  // the sheet, and Tab returns from there.
  await page.keyboard.press('Shift+Tab');
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Tab');
  // The arrow key moves from "Manual due date" to "Cash", and Enter chooses it and closes the
  // sheet.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(term).toHaveAccessibleName('Payment term, Cash');
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  await term.press('Enter');
  // When opened again, the sheet focuses the chosen option.
  await expect(page.getByRole('radio', { name: 'Cash' })).toBeFocused();
});

test('saving a contact with another contact’s identification needs a confirmation each time', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/contacts-create');
  await chooseOption(page, 'Identification type', nit);
  // Another contact in the account already has this number.
  await field(page, 'Tax ID').fill('900345672');
  await field(page, 'Name').fill('Las Palmas Norte');
  await save(page);
  // The Spanish message and the English question are in the same alert. "No" returns to the form
  // with its data.
  await answerAlert(page, /Ya existe un contacto.*another contact with this tax ID/, 'No');
  await expect(field(page, 'Name')).toHaveValue('Las Palmas Norte');
  // The first answer isn't remembered: the same save asks again, and only "Yes" stores the
  // contact.
  await save(page);
  await answerAlert(page, /Ya existe un contacto/, 'Yes');
  await expect(page.locator('ion-toast').last()).toContainText('saved your contact');
  await expect(row(page, 'Las Palmas Norte')).toBeVisible();
});

test('a refused save keeps the entered data, and the form asks before changes are lost', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/contacts');
  await row(page, 'Marina Duarte').click();
  const edit = page.getByRole('button', { name: 'Edit' });
  const back = page.getByRole('button', { name: 'Back' });
  await edit.click();
  await expect(field(page, 'First name')).toHaveValue('Marina');
  // Nothing has been changed yet, so the form closes without a question.
  await back.click();
  await edit.click();
  await field(page, 'First name').fill('Martina');
  // Each failure has its own message. With "none" there is no response, so the app can't know
  // whether the change was saved and says so.
  for (const [kind, text] of [
    ['403', /permission to edit contacts/],
    ['429', /limit of transactions/],
    ['500', /could not be updated/],
    ['none', /may have arrived/],
  ] as const) {
    await failNext(page, account, { kind, path: 'contacts/1' });
    await save(page);
    await answerAlert(page, text);
  }
  await back.click();
  await answerAlert(page, /changes have not been applied/, 'No');
  await expect(field(page, 'First name')).toHaveValue('Martina');
  // The back button ignores a second tap so soon after the first.
  await page.evaluate(() => history.back());
  // "Yes" discards the changes: the contact is still called Marina, not Martina.
  await answerAlert(page, /changes have not been applied/, 'Yes');
  await expect(page.getByRole('heading', { name: 'Marina Duarte' })).toBeVisible();
});

test('for screen readers, a sheet, popover or list with a field’s options has the name of the field', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  // A phone's and a tablet's width, because the options can open in a different kind of overlay on
  // each.
  for (const width of [390, 1024]) {
    await page.setViewportSize({ width, height: 844 });
    await page.goto('/contacts-create');
    // Twice, because Ionic removes the name when it opens the options.
    for (const name of ['Identification type', 'Identification type', 'Department']) {
      await page.getByRole('button', { name }).press('Enter');
      await expect(page.getByRole('dialog', { name })).toBeVisible();
      await page.keyboard.press('Escape');
      // The dialog must be gone before the next button is pressed, otherwise the next check could
      // find the old one.
      await expect(page.getByRole('dialog')).toHaveCount(0);
    }
  }
});
