/*
 * Tests the form with the company's data: what it demands before a save, what the request then
 * contains, and what remains after an error or a cancelled step. The bodies are read from the
 * browser's own PUT requests, so the tests see what the app really sends. `sentBody` catches only
 * requests that start after its call, so it has to be called before the click that saves.
 */
import { expect, type Page, test } from '@playwright/test';
import { answerAlert, chooseOption, failNext, newAccount, saveButton, signIn } from './support';

/** Required fields end with an asterisk. */
const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${name}( \\*)?$`) });
const save = (page: Page) => saveButton(page).click();

/** The body of the next save. */
const sentBody = async (page: Page): Promise<unknown> =>
  (await page.waitForRequest((request) => request.method() === 'PUT')).postDataJSON();

const nationality = 'Tipo de persona según nacionalidad';

test('a company that is a natural person can load its registered name, and save it after an error', async ({
  page,
}) => {
  const account = await newAccount(page, {
    language: 'en',
    company: {
      kindOfPerson: 'PERSON_ENTITY',
      identification: '1020304050',
      identificationObject: { number: '1020304050' },
      settings: { hasSeenFAJ43b: false },
    },
    // Keeps the dashboard from offering the registered name.
    remoteConfig: { settings: { country: { colombia: { activateModalUpdateDataDianFE: false } } } },
  });
  await signIn(page, account);
  await page.getByRole('button', { name: /Panadería/ }).click();
  await page.getByRole('button', { name: 'Company' }).click();
  // The form has no first name yet, so it can't be saved before the search has filled in the
  // names.
  await save(page);
  // Some messages exist only in Spanish, except for the field's name.
  await answerAlert(page, /el first name es obligatorio/);
  await page.getByRole('button', { name: 'Search tax ID' }).click();
  await expect(field(page, 'Last name')).toHaveValue('Cárdenas Rojas');
  await chooseOption(page, nationality, 'Nacional');
  await chooseOption(page, 'Decimal precision', '0');

  await failNext(page, account, { kind: '403', path: '/company' });
  await save(page);
  await answerAlert(page, /permission to update the company/);
  // `sentBody` comes first, so that it is listening when the click sends the request. The refused
  // PUT is over by now, so this is the body of the second save.
  const [body] = await Promise.all([sentBody(page), save(page)]);
  // The check digit follows from the number: its digits, multiplied by the weights for a NIT, add
  // up to 289; 289 mod 11 is 3, and 11 - 3 = 8.
  expect(body).toMatchObject({
    name: { firstName: 'Mariana', secondName: 'Isabel', lastName: 'Cárdenas Rojas' },
    kindOfPerson: 'PERSON_ENTITY',
    identificationObject: { type: 'NIT', number: '1020304050', dv: '8', nationalityKindOfPerson: 'NATIONAL' },
    phone: '+57 3104567890',
    decimalPrecision: 0,
  });
  await expect(page).toHaveURL('/dashboard');
  await expect(page.getByRole('button', { name: 'Mariana Isabel Cárdenas Rojas' })).toBeVisible();
});

test('after a change of the province, the rest of the address must be chosen again', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', country: 'costaRica' }));
  await page.goto('/settings-company');
  await chooseOption(page, 'Department', 'Heredia');
  // The new province has cleared the city, so the form refuses to save until one is chosen.
  await save(page);
  await answerAlert(page, /debes seleccionar un city/);
  await chooseOption(page, 'City', 'Belén');
  await chooseOption(page, 'District', 'La asunción');
  const [body] = await Promise.all([sentBody(page), save(page)]);
  // No neighborhood was chosen after the change, so the old one must not be sent.
  expect(body).toMatchObject({
    address: { department: 'Heredia', city: 'Belén', district: 'La asunción', neighborhood: null },
  });
  await expect(page.locator('ion-toast').last()).toContainText('successfully edited');
});

test('a logo is cropped from a photo, and stays after a save', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', country: 'spain' });
  await signIn(page, account);
  await page.goto('/settings-company');
  // The right half of the photo is white.
  const jpeg = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
    const pen = canvas.getContext('2d')!;
    pen.fillStyle = 'white';
    // The left half stays transparent. JPEG has no transparency, so that half becomes black.
    pen.fillRect(2000, 0, 2000, 3000);
    // Only the base64 part after the comma is returned, because the file's buffer is made in Node,
    // not in the browser.
    return canvas.toDataURL('image/jpeg').split(',')[1]!;
  });
  const photo = { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(jpeg, 'base64') };
  const logo = page.getByRole('img', { name: 'Logo' });
  const before = await logo.getAttribute('src');

  async function choosePhoto(): Promise<void> {
    await page.getByRole('button', { name: 'Change logo' }).click();
    // The wait must start before the click, because the event can fire during it.
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Attach photo' }).click();
    await (await chooser).setFiles(photo);
    // The slider shows that the photo has been loaded and can be cropped.
    await expect(page.getByRole('slider')).toBeVisible();
  }

  // First the dialog is closed, then the upload fails. In both cases the old logo must stay.
  await choosePhoto();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(logo).toHaveAttribute('src', before!);

  await failNext(page, account, { kind: '500', path: 'attachment' });
  await choosePhoto();
  await page.getByRole('button', { name: 'Accept' }).click();
  await answerAlert(page, /error occurred while loading data/, 'Cancel');
  await expect(logo).toHaveAttribute('src', before!);

  await choosePhoto();
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(logo).not.toHaveAttribute('src', before!);
  const size = () => logo.evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]);
  // The new image loads only after `src` has changed, so its size is polled. A photo of 4:3 can't
  // get this much flatter shape by scaling in proportion.
  await expect.poll(size).toEqual([178, 53]);
  const shades = await logo.evaluate((image: HTMLImageElement) => {
    const pen = document.createElement('canvas').getContext('2d')!;
    pen.drawImage(image, 0, 0);
    // Reads one pixel at each end of a middle row: in an image 178 pixels wide, x runs from 0 to
    // 177. Black on the left and white on the right show that the crop spans the photo's middle.
    return [0, 177].map((x) => pen.getImageData(x, 26, 1, 1).data[0]);
  });
  expect(shades).toEqual([0, 255]);
  const url = await logo.getAttribute('src');
  const [body] = await Promise.all([sentBody(page), save(page)]);
  expect(body).toMatchObject({ logo: url });
});

test('without the permission to change the company, there is no form', async ({ page }) => {
  await signIn(page, await newAccount(page, { language: 'en', deny: ['company.edit'] }));
  await page.getByRole('button', { name: /Panadería/ }).click();
  // Shows that the menu is open. Without this, the next check could pass before there are any
  // buttons.
  await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Company' })).toHaveCount(0);
  await page.goto('/settings-company');
  await expect(page.getByText('permission to update the company')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
});
