/*
 * These tests fill in the supplier invoice form as a user would and compare both the request it
 * sends and the amounts shown afterwards. Small helpers find fields by their labels and work
 * through the sheets for contacts, concepts and withholdings. `saveAndGetBody` presses save and
 * returns what was sent, without waiting for the answer, so the tests then wait for a toast, an
 * alert or the detail page. The cases cover foreign currencies, failed requests, discarded changes
 * and a Dominican bill without a number.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, failNext, newAccount, saveButton, signIn } from './support';

/**
 * `exact` matters for names given as strings; Playwright ignores it for regular expressions.
 */
const button = (page: Page | Locator, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
/**
 * The label may end in " *". The name goes into the expression unescaped, so it must not contain
 * characters with a special meaning there.
 */
const field = (page: Page | Locator, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
/**
 * Looked up at each use, this is whichever sheet is last in the document at that moment, so it
 * needs no renewal when one sheet replaces another.
 */
const sheet = (page: Page) => page.locator('ion-modal').last();
const amountOf = (page: Page, name: string) => page.locator('dl > div', { hasText: name }).locator('dd');

async function saveAndGetBody(page: Page): Promise<unknown> {
  // Listening starts before the click, so a fast request isn't missed. The pattern fits new bills
  // (/bills) as well as changed ones (/bills/4), and leaves out reads.
  const request = page.waitForRequest(
    (request) => request.method() !== 'GET' && /\/bills(\/\d+)?$/.test(request.url()),
  );
  await saveButton(page).click();
  return (await request).postDataJSON();
}

async function chooseProvider(page: Page): Promise<void> {
  await button(page, /^Select contact/).click();
  await sheet(page).getByText('Central Distributors').click();
}

async function addConcept(page: Page, name: string, tab = 'Product/service'): Promise<void> {
  await button(page, 'Add concept').click();
  await sheet(page).locator('ion-segment-button', { hasText: tab }).click();
  await sheet(page).getByText(name, { exact: true }).click();
}

async function addWithholding(page: Page, name: string): Promise<void> {
  await button(page, 'Add withholding').click();
  // Each call first accepts the sheet with nothing chosen, so the refusal is tested as well. The
  // sheet must stay open behind the alert for the choice that follows.
  await button(sheet(page), 'Accept').click();
  await answerAlert(page, /Select a retention/);
  await chooseOption(page, 'Withholding', name);
  await button(sheet(page), 'Accept').click();
}

test('a new bill in dollars can have an item at its last price, a ledger account and a retention', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/bills');
  await button(page, 'Create supplier invoice').first().click();
  await chooseProvider(page);
  await field(page, 'Invoice number').fill('A-0099');
  await chooseOption(page, 'Currency', 'USD');
  // If the item's last price can't be loaded, the line's sheet must not cover the alert.
  await failNext(page, account, { kind: '500', path: 'item_id' });
  await addConcept(page, 'Coffee beans 500 g');
  await answerAlert(page, /error occurred while loading/);
  await button(sheet(page), 'Close').click();
  // The last bill with this item was in dollars, at another rate than today's.
  await addConcept(page, 'Coffee beans 500 g');
  await expect(field(sheet(page), 'Price')).toHaveValue('5.5');
  await field(sheet(page), 'Quantity').fill('4');
  await button(sheet(page), 'Save').click();
  await addConcept(page, 'Rent', 'Other accounts');
  await field(sheet(page), 'Price').fill('100');
  await button(sheet(page), 'Save').click();
  await addWithholding(page, 'Retención en la fuente (2.5%)');

  // The retention is 2.5% of the amount before tax: 4 x 5.50 + 100 = 122, and 2.5% of that is
  // 3.05. `toMatchObject` ignores further fields in the body, but the lists must have exactly
  // these lengths.
  expect(await saveAndGetBody(page)).toMatchObject({
    number: 'A-0099',
    provider: { id: '3' },
    currency: { code: 'USD', exchangeRate: '4050' },
    purchases: {
      items: [{ id: '4', price: 5.5, quantity: 4, tax: [{ id: '1' }] }],
      categories: [{ id: '5110', price: 100, typeItem: 'category' }],
    },
    retentions: [{ id: '2', amount: 3.05 }],
  });
  await expect(page.locator('ion-toast').last()).toContainText("We've registered your supplier invoice");
  // The item's tax adds 4.18 to the 122, and 126.18 dollars at a rate of 4050 are 511,029 pesos.
  await expect(amountOf(page, 'Total COP')).toHaveText('$511,029.00');
  // 126.18 less the retention of 3.05.
  await expect(amountOf(page, 'To pay')).toHaveText('$123.13');

  await button(page, 'Back').click();
  // The search must find "A-0099" although the hyphen and the capital letter are left out.
  await page.getByRole('searchbox', { name: 'Number' }).fill('a0099');
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(1);
  // The number is cleared first, so that the contact filter isn't combined with it.
  await page.getByRole('searchbox', { name: 'Number' }).fill('');
  await button(page, 'Filter').click();
  await field(sheet(page), 'Contact').fill('palms');
  await button(sheet(page), 'Search').click();
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(4);
});

test('entered prices stay the same after a new exchange rate, and after a change of currency and back', async ({
  page,
}) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/bills-detail/4');
  await button(page, 'Edit').click();
  await addWithholding(page, 'Retención en la fuente (2.5%)');
  const rate = page.getByRole('button', { name: /^Rate/ });
  await expect(rate).toContainText('3,928.50');
  await rate.click();
  // Zero must be refused, because prices are divided by the rate when pesos are turned into
  // dollars.
  await page.getByRole('alertdialog').locator('input').fill('0');
  await button(page, 'Accept').click();
  await answerAlert(page, /greater than zero/, 'Cancel');
  await rate.click();
  await page.getByRole('alertdialog').locator('input').fill('4000');
  await button(page, 'Accept').click();
  // The new rate must leave the price in dollars alone. The `s` flag lets the dot match line
  // breaks between the name and the amount.
  await expect(button(page, /Coffee beans.*8 x \$5\.50/s)).toBeVisible();
  await chooseOption(page, 'Currency', 'COP');
  // 5.50 dollars at the new rate of 4000 are 22,000 pesos. The way back divides by the same rate
  // and must give 5.50 again.
  await expect(button(page, /Coffee beans.*8 x \$22,000\.00/s)).toBeVisible();
  await chooseOption(page, 'Warehouse', 'Shop');
  await chooseOption(page, 'Currency', 'USD');

  // 8 x 5.50 + 15.53 = 59.53, and 2.5% of it is 1.488, rounded to 1.49.
  expect(await saveAndGetBody(page)).toMatchObject({
    id: '4',
    currency: { code: 'USD', exchangeRate: '4000' },
    warehouse: { id: '2' },
    purchases: { items: [{ price: 5.5 }], categories: [{ id: '62', price: 15.53 }] },
    retentions: [{ amount: 1.49 }],
  });
  await page.waitForURL('/bills-detail/4');
  await expect(page.getByText('Rate 1 USD = 4000 COP')).toBeVisible();
  // With 8.36 of tax on the items the total is 67.89, and 66.40 remain after the retention.
  await expect(amountOf(page, 'To pay')).toHaveText('$66.40');
});

test('a refused bill can be completed and sent again, and the form asks before changes are lost', async ({
  page,
}) => {
  const account = await newAccount(page, { language: 'en' });
  await signIn(page, account);
  await page.goto('/bills-create');
  await saveButton(page).click();
  await answerAlert(page, /Choose a client/);
  await chooseProvider(page);
  await saveButton(page).click();
  await answerAlert(page, /at least one/);
  await addConcept(page, 'Rent', 'Other accounts');
  await field(sheet(page), 'Price').fill('500000');
  await button(sheet(page), 'Save').click();
  // Nothing is entered again between the attempts, so the form must keep its content after each
  // failure. With "none" the app can't know whether the bill was saved, and its message has to say
  // so.
  for (const [kind, text] of [
    ['402', /An error has occurred, please try again/],
    ['403', /do not have permission/],
    ['429', /limit of transactions/],
    ['none', /may have arrived/],
  ] as const) {
    await failNext(page, account, { kind, path: '/bills' });
    await saveButton(page).click();
    await answerAlert(page, text);
  }
  // The attempt that succeeds is a double click, so a second press during saving must not disturb
  // the way to the detail page.
  await saveButton(page).dblclick();
  await page.waitForURL('/bills-detail/8');

  await button(page, 'Edit').click();
  await addWithholding(page, 'Retención en la fuente (2.5%)');
  await button(page, 'Back').click();
  await answerAlert(page, /changes have not been applied/, 'Yes');
  await page.waitForURL('/bills-detail/8');
  // The discarded withholding would have taken off 2.5%, which is 12,500, so the full amount shows
  // that it wasn't saved.
  await expect(amountOf(page, 'To pay')).toHaveText('$500,000.00');
});

test('a Dominican bill is saved without a number if its informal provider has no identification', async ({
  page,
}) => {
  const account = await newAccount(page, { country: 'republicaDominicana', language: 'en' });
  // The contact is created directly through the service, without an identification, and before
  // signing in, so that it exists when the app first reads contacts.
  await page.request.post('/sandbox/main/api/v1/contacts', {
    data: { name: 'Sin RNC', type: ['provider'] },
    headers: { Authorization: `Bearer ${account.jwt}` },
  });
  await signIn(page, account);
  await page.goto('/bills-create');
  await button(page, /^Select contact/).click();
  await sheet(page).getByText('Sin RNC').click();
  // A number is typed first on purpose: ticking the box removes the field, and the typed value
  // must not be sent, as the null below shows.
  await field(page, 'NCF').fill('B0100000017');
  await page.getByRole('checkbox', { name: 'Asignar NCF' }).click();
  await expect(field(page, 'NCF')).toHaveCount(0);
  await page.getByRole('checkbox', { name: 'Operación sujeta' }).click();
  await addConcept(page, 'Rent', 'Other accounts');
  await button(sheet(page), 'Save').click();
  expect(await saveAndGetBody(page)).toMatchObject({
    // "prexif" is the service's spelling.
    numberTemplate: { prexif: null, informalProvider: true },
    subjectToProportionality: true,
  });
  // The alert comes up although the bill has been sent. Once it is answered, the saved bill must
  // still open.
  await answerAlert(page, /no tiene identificación/);
  await page.waitForURL('/bills-detail/9');
  await expect(page.getByText('Operación sujeta a proporcionalidad: Sí')).toBeVisible();
});
