/*
 * Fills in the form for new and stored items as a user would and compares the request of the save
 * with what was entered. The helpers find the fields, the save button and the open sheet, and
 * sendAndGetBody ties a save to the request it causes. The tests cover calculated prices, numbers
 * with a decimal comma, refused saves, taxes that fail to load and a list price entered by hand.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, eventsOf, failNext, newAccount, saveButton, signIn } from './support';

/** Required fields end with an asterisk. */
const field = (page: Page | Locator, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
const save = (page: Page) => saveButton(page).click();
/**
 * Several modals can be in the document at once, so the last one is taken.
 */
const sheet = (page: Page) => page.locator('ion-modal').last();

/**
 * Returns the parsed body of the request that sendRequest causes. It does not wait for the
 * response, so callers that depend on the stored result wait for the next page themselves.
 */
async function sendAndGetBody(
  page: Page,
  method: string,
  sendRequest: () => Promise<void>,
): Promise<unknown> {
  // Listening starts before sendRequest, or a fast request could be missed. The pattern ends after
  // the optional number: /items and /items/1 match, but a longer path such as /items/1/attachment
  // does not.
  const request = page.waitForRequest(
    (request) => request.method() === method && /\/items(\/\d+)?$/.test(request.url()),
  );
  await sendRequest();
  return (await request).postDataJSON();
}

test('a new item is saved with its price lists, tax, stock and image', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/items-create');
  await field(page, 'Name').fill('Rye bread');
  await field(page, 'Reference').fill('RYE-01');
  await save(page);
  await answerAlert(page, /price/);
  await field(page, 'Sale price').fill('200');

  await page.getByRole('button', { name: 'Add price list' }).click();
  await sheet(page)
    .getByRole('button', { name: /Wholesale.*10%/ })
    .click();
  // The price of this list is calculated from the sale price.
  await expect(page.getByRole('button', { name: /Wholesale.*180/ })).toBeVisible();
  // A second amount shows that the list price follows the sale price: 10% off 200 is 180, and 10%
  // off 300 is 270.
  await field(page, 'Sale price').fill('300');
  await expect(page.getByRole('button', { name: /Wholesale.*270/ })).toBeVisible();

  await chooseOption(page, 'Tax', 'IVA (19%)');
  // The tax is added to the sale price: 300 + 19% = 357.
  await expect(page.getByText('$357.00')).toBeVisible();
  await page.getByRole('checkbox', { name: 'Is it inventoried?' }).click();
  await field(page, 'Unit cost').fill('120.1255');
  await save(page);
  // An inventoried item needs its quantities by warehouse. After the alert, the focus must be on
  // the button that adds them.
  await answerAlert(page, /by warehouse/);
  const split = page.getByRole('button', { name: 'Split by warehouse' });
  await expect(split).toBeFocused();
  await split.click();
  await chooseOption(page, 'Warehouse', 'Shop');
  await field(sheet(page), 'Initial quantity').fill('8');
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(field(page, 'Shop')).toHaveValue('8');

  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Attach a file' }).click();
  const picture = { name: 'bread.png', mimeType: 'image/png', buffer: Buffer.from('picture') };
  await (await chooser).setFiles(picture);
  await expect(page.getByRole('button', { name: 'bread.png' })).toBeVisible();

  // toMatchObject ignores extra properties of the body, but arrays must have the same length, so a
  // third price or a second tax would fail. The four decimals of the unit cost must arrive
  // unrounded.
  expect(await sendAndGetBody(page, 'POST', () => save(page))).toMatchObject({
    name: 'Rye bread',
    reference: 'RYE-01',
    price: [{ price: 300 }, { idPriceList: '2', price: 270 }],
    tax: [{ id: '1' }],
    inventory: { unit: 'unit', unitCost: 120.1255, warehouses: [{ id: '2', initialQuantity: 8 }] },
  });
  await page.waitForURL(/items-detail/);
  await expect(page.getByRole('button', { name: 'bread.png' })).toBeVisible();
  await expect(page.locator('ion-toast').last()).toContainText('saved your product');
  const [created] = await eventsOf(page, 'app-item-created');
  expect(created).toMatchObject({ eventProperties: { isInventorable: true, error: '' } });
});

test.describe('on a phone with a decimal comma', () => {
  test.use({ locale: 'en-ZA' });

  test('"28.500" is 28500 as a price, but "1.500" is 1.5 as a quantity', async ({ page }) => {
    await signIn(page, await newAccount(page, { language: 'en', country: 'panama' }));
    await page.goto('/items-create');
    await field(page, 'Name').fill('Coffee');
    // "32.000" is 32000, because the third decimal of a price is hardly ever 0.
    await field(page, 'Sale price').pressSequentially('32.000');
    await expect(field(page, 'Sale price')).toHaveValue('32,000');
    await page.getByRole('button', { name: 'Add price list' }).click();
    await sheet(page)
      .getByRole('button', { name: /Distributors/ })
      .click();
    // pressSequentially types key by key, so the field handles each character as it does for a
    // real user. fill would set the whole value at once.
    await page.getByRole('alertdialog').locator('input').pressSequentially('28.500');
    await page.getByRole('button', { name: 'Accept', exact: true }).click();

    await page.getByRole('checkbox', { name: 'Is it inventoried?' }).click();
    // Here both signs occur, so the dot can only group thousands and the comma starts the
    // decimals: 12480.5.
    await field(page, 'Unit cost').pressSequentially('12.480,5');
    await page.getByRole('button', { name: 'Split by warehouse' }).click();
    await chooseOption(page, 'Warehouse', 'Shop');
    // This has the same pattern as the price 28.500, but a quantity reads the dot as a decimal
    // sign, which gives 1.5 and not 1500.
    await field(sheet(page), 'Initial quantity').pressSequentially('1.500');
    await page.getByRole('button', { name: 'Accept', exact: true }).click();

    expect(await sendAndGetBody(page, 'POST', () => save(page))).toMatchObject({
      price: [{ price: 32000 }, { price: 28500 }],
      inventory: { unitCost: 12480.5, warehouses: [{ initialQuantity: 1.5 }] },
    });
  });
});

test('a refused change keeps the entered data, and the next save sends it again', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/items-detail/1');
  await page.getByRole('button', { name: 'Edit' }).click();
  await field(page, 'Name').fill('Country bread');
  // Each round queues one failure, saves and closes the alert, so the next round starts from the
  // same open form. With 'none' the message says that the data may have arrived, because without a
  // response the app can't know.
  for (const [kind, text] of [
    ['402', /could not be saved/],
    ['403', /permission to save/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    await failNext(page, account, { kind, path: 'items/1' });
    await save(page);
    await answerAlert(page, text);
  }
  await page.getByRole('button', { name: 'Back' }).click();
  await answerAlert(page, /changes have not been applied/, 'No');
  const body = await sendAndGetBody(page, 'PUT', () => save(page));
  // The name was entered before four failed saves and a cancelled exit, and it must still be sent.
  expect(body).toMatchObject({ id: '1', name: 'Country bread', inventory: { availableQuantity: 41 } });
  // The dot makes this a path: unitCost must be absent inside inventory.
  expect(body).not.toHaveProperty('inventory.unitCost');
  await page.waitForURL('/items-detail/1');
  await expect(page.getByText('Country bread', { exact: true })).toBeVisible();
});

test('taxes that failed to load are loaded again with a tap on their field', async ({ page }) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  // Two failures are needed: one for the load with the page and one for the first tap. The second
  // tap then succeeds and opens the list of taxes.
  await failNext(page, account, { kind: '500', path: '/taxes', times: 2 });
  await page.goto('/items-create');
  const taxField = page.getByRole('button', { name: /^Tax.* could not be loaded/i });
  await taxField.click();
  await answerAlert(page, /try again/);
  await taxField.click();
  await page.getByRole('radio', { name: 'IVA (19%)' }).click();
  await field(page, 'Sale price').fill('100');
  await expect(page.getByText('$119.00')).toBeVisible();
});

test('the entered price of a price list stays, even if the sale price was changed just before', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/items-edit/4');
  await field(page, 'Sale price').fill('50000');
  const list = page.getByRole('button', { name: /^Distributors/ });
  // Like a tap on an iPhone, this click leaves the focus in the field.
  await list.evaluate((button: HTMLElement) => button.click());
  await page.getByRole('alertdialog').locator('input').fill('777');
  await page.getByRole('button', { name: 'Accept' }).click();
  // 777 was entered after the sale price, so a late recalculation must not replace it. The
  // Wholesale price still follows the new sale price: 50000 less 10% is 45000.
  await expect(list).toContainText('$777.00');
  await expect(page.getByRole('button', { name: /^Wholesale/ })).toContainText('$45,000.00');
});
