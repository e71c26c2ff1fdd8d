/*
 * Checks the conditions under which `shouldCheckName` asks for a check of the company's name. One
 * company and one set of release settings give `true`, and every other case expects `false` after
 * a single change.
 */
import { expect, it } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { shouldCheckName } from './taxData';

const company: CompanyDetails = {
  id: 1,
  applicationVersion: 'colombia',
  identificationObject: { type: 'NIT', number: '901234567' },
  settings: { electronicInvoicing: true, hasSeenFAJ43b: false },
};
const release = { settings: { country: { colombia: { activateModalUpdateDataDianFE: true } } } };

// An object in the second column takes the place of the company's property of that name, without
// merging. The case of paper invoices therefore leaves out `electronicInvoicing` instead of
// setting it to `false`.
it.each([
  ['all conditions are met', {}, release, true],
  ['the switch is missing', {}, { settings: {} }, false],
  ['the release settings could not be loaded', {}, undefined, false],
  ['it is another country', { applicationVersion: 'peru' }, release, false],
  ['invoices are on paper', { settings: { hasSeenFAJ43b: false } }, release, false],
  ['the company has no `hasSeenFAJ43b`', { settings: { electronicInvoicing: true } }, release, false],
  ['it is a person', { identificationObject: { type: 'CC', number: '1' } }, release, false],
  ['there is no number', { identificationObject: { type: 'NIT' } }, release, false],
] as const)('whether the name is checked if %s', (_, changes, settings, isChecked) => {
  expect(shouldCheckName({ ...company, ...changes }, settings)).toBe(isChecked);
});

// Company and release are the ones that pass above, so the stored denial alone makes the result
// `false`.
it('doesn’t check the name if the user may not change the company', () => {
  storage.write('userSesionData', { id: 1, permissions: { company: { edit: 'deny' } } });
  expect(shouldCheckName(company, release)).toBe(false);
});
