/*
 * Checks how a seller's status passes through the form to the request, and which rows the detail
 * page gets.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { bodyOf, draftOf, sellerRows } from './seller';

await startTranslations();

it.each([
  ['active', 'active'],
  ['inactive', 'inactive'],
  [undefined, 'inactive'],
] as const)('the status %s is sent as %s', (status, sent) => {
  // Without a status, `draftOf` leaves `statusTemp` unset, which `bodyOf` reads as an unticked
  // checkbox, hence "inactive".
  const record = draftOf({ id: 1, name: 'Ana', status });
  expect(bodyOf({ record, country: 'colombia' })).toMatchObject({ id: 1, name: 'Ana', status: sent });
});

it('the detail page shows only filled fields, in Mexico with some Spanish labels', () => {
  const seller = { id: 1, name: 'Ana', identification: '007', observations: '', status: 'inactive' } as const;
  expect(sellerRows(seller, 'mexico')).toEqual([
    { heading: 'Identificación', lines: ['007'] },
    { heading: 'Status', lines: ['Inactive'] },
  ]);
});
