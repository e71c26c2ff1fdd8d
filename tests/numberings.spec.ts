/*
 * Fills in the numbering forms in a browser and compares the request that leaves the page with the
 * expected data. Both tests sign in with a new account and open the numbering list, so neither
 * needs records left by the other. The Colombian test first goes through the refusals of the form
 * and then saves once; the Argentine test edits the record that it has just created, so its second
 * half depends on the first.
 */
import { expect, type Page, test } from '@playwright/test';
import dayjs from 'dayjs';
import { chooseOption, eventsOf, newAccount, saveButton, signIn } from './support';

const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const save = (page: Page) => saveButton(page).click();

/**
 * The last check waits until the dialog has gone. Otherwise it could still cover the next button,
 * or be taken for the next alert.
 */
async function closeAlert(page: Page, text: string): Promise<void> {
  await expect(page.getByRole('alertdialog')).toContainText(text);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
}

/** Today in the browser's time zone. The calendar opens in this month. */
const today = dayjs(new Date().toLocaleDateString('en-CA', { timeZone: 'America/Bogota' }));

/**
 * The day replaces the day of the current month, and the button is found by weekday, month and
 * day. Use days from 1 to 28: dayjs moves a day that the month lacks into the next month, which
 * the open calendar doesn't show.
 */
async function chooseDay(page: Page, name: string, day: number): Promise<void> {
  await page.getByRole('button', { name }).click();
  await page.getByRole('button', { name: today.date(day).format('dddd, MMMM D') }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

async function saveAndGetBody(page: Page, method: 'POST' | 'PUT'): Promise<unknown> {
  // The wait starts before the click, because a request sent earlier than that would be missed.
  const request = page.waitForRequest(
    (request) => request.method() === method && request.url().includes('number-templates'),
  );
  await save(page);
  return (await request).postDataJSON();
}

test('a Colombian number template is saved with a generated invoice text', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en' }));
  await page.goto('/numberTemplates');
  await page.getByRole('button', { name: 'Create numbering' }).click();
  await field(page, 'Name').fill('Counter');
  await field(page, 'Prefix').fill('FÉ');
  await field(page, 'Initial number').fill('1');
  await field(page, 'Final number').fill('5000');
  await chooseDay(page, 'Valid from', 10);
  await chooseDay(page, 'Valid until', 20);
  // Day 9 is before the start on day 10, so it is refused. The body below still has day 20, which
  // shows that the refused choice didn't replace the earlier one.
  await chooseDay(page, 'Valid until', 9);
  await closeAlert(page, 'cannot be earlier');
  await save(page);
  await closeAlert(page, 'Número de resolución');
  await field(page, 'Número de resolución').fill('18760000009');
  // The save waits until the invoice text contains the new resolution number.
  await save(page);
  await closeAlert(page, 'should not contain accents');
  await field(page, 'Prefix').fill('FE');
  const [startDate, endDate] = [10, 20].map((day) => today.date(day).format('YYYY-MM-DD'));
  const invoiceText = `Autorización de numeración de facturación N°18760000009 de ${startDate} Modalidad Factura Electrónica Desde N°\u00a01 hasta 5000 con vigencia hasta ${endDate}`;
  // The comparison covers the whole body, so an additional field with a value would fail the test.
  // Both invoice numbers are sent as strings.
  expect(await saveAndGetBody(page, 'POST')).toEqual({
    name: 'Counter',
    prefix: 'FE',
    autoincrement: true,
    nextInvoiceNumber: '1',
    maxInvoiceNumber: '5000',
    startDate,
    endDate,
    resolutionNumber: '18760000009',
    invoiceText,
    documentTypeTemp: { value: null, name: '' },
  });
  await page.getByRole('listitem').filter({ hasText: 'Counter' }).click();
  await expect(page.getByText(invoiceText)).toBeVisible();
  // Save was clicked three times, but there are two events: a refused save with an error code,
  // then the successful one. The array must match in length and order.
  const events = await eventsOf(page, 'app-numbering-created');
  expect(events).toMatchObject([
    { eventProperties: { error: { code: 20012 } } },
    { eventProperties: { error: '' } },
  ]);
});

test('an Argentine CAEA point of sale can be created and edited', async ({ page }) => {
  await signIn(page, await newAccount(page, { country: 'argentina', language: 'en' }));
  await page.goto('/numberTemplates');
  await page.getByRole('button', { name: 'Configurar CAEA' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await field(page, 'Nombre de la numeración CAEA').fill('Emergencia');
  await chooseOption(page, 'Punto de venta CAE', 'Facturas B');
  await field(page, 'Punto de venta CAEA').fill('00012');
  // The same parent is sent twice, as the number 4 and, inside the object, as the string '4'.
  expect(await saveAndGetBody(page, 'POST')).toEqual({
    name: 'Emergencia',
    prefix: '00012',
    documentType: 'contingency',
    idParent: 4,
    subDocumentTypeTemp: expect.objectContaining({ id: '4', name: 'Facturas B' }) as object,
  });
  await page.locator('ion-segment-button', { hasText: 'CAEA' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Emergencia' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await field(page, 'Punto de venta CAEA').fill('00013');
  // Only the listed fields are compared here, so the PUT may carry more of the record.
  expect(await saveAndGetBody(page, 'PUT')).toMatchObject({
    name: 'Emergencia',
    prefix: '00013',
    documentType: 'contingency',
    idParent: 4,
    status: 'active',
  });
  await expect(page.getByText('00013')).toBeVisible();
});
