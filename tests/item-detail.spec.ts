/*
 * Checks the page of a stored item in the browser: the amounts and code names it shows, the upload
 * of files, and the refusal of a deletion. Each test makes its own account, signs in and only then
 * opens an item by the number in its URL.
 */
import { expect, test } from '@playwright/test';
import { failNext, newAccount, signIn } from './support';

const photo = { name: 'Shelf.PNG', mimeType: 'image/png', buffer: Buffer.from('a picture') };

test('an item shows its price, stock and the names of its codes, and uploads files immediately', async ({
  page,
}) => {
  const account = await newAccount(page, { country: 'mexico', language: 'en' });
  await signIn(page, account);
  await page.goto('/items-detail/1');
  const sums = page.locator('.amount-rows > :last-child');
  await expect(sums).toHaveText(['Price total$301.60', 'Quantity available41']);
  await expect(page.getByText('H87 - Piece')).toBeVisible();
  await expect(page.getByText('27111600 - Herramientas para forjar')).toBeVisible();

  const attach = async () => {
    // The wait starts before the click and is awaited after it. Awaited at once, it would never
    // end, because the click opens the chooser.
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Attach a file' }).click();
    await (await chooser).setFiles(photo);
  };
  const files = page.locator('.attachment-name');
  await failNext(page, account, { kind: '402', path: 'attachment' });
  await attach();
  await expect(page.getByRole('alertdialog')).toContainText('Tu plan no permite esta acción');
  await expect(files).toHaveText(['photo.png']);
  // No new file is chosen here, so the page must have kept the refused one.
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(files).toHaveText(['Shelf.PNG', 'photo.png']);
  // Only the newest image of a stored item is visible.
  await page.reload();
  await expect(files).toHaveText(['Shelf.PNG']);
});

test('after a refused deletion, the item is still visible', async ({ page }) => {
  const account = await newAccount(page, { language: 'en', deny: ['items.edit', 'items.delete'] });
  await signIn(page, account);
  await page.goto('/items-detail/8');
  await page.getByRole('button', { name: 'Delete product/service' }).click();
  // Without exact, the name would also match "Delete product/service".
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toContainText('You do not have permission to delete products');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('Paper bag')).toBeVisible();
  // Checked last, when the item has loaded: on an empty page a count of 0 would pass for no
  // reason.
  await expect(page.getByRole('button', { name: 'Edit product/service' })).toHaveCount(0);
});
