/*
 * Checks when the company's name is compared with the tax register. A company and a remote config
 * that meet all conditions are the starting point, and each further case breaks one condition.
 */
import { expect, it } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { shouldCheckName } from './registeredName';

const company: CompanyDetails = {
  id: 1,
  applicationVersion: 'colombia',
  identificationObject: { type: 'NIT', number: '901234567' },
  settings: { electronicInvoicing: true, hasSeenFAJ43b: false },
};
const remoteConfig = { settings: { country: { colombia: { activateModalUpdateDataDianFE: true } } } };

// The changes replace whole properties, as the spread is shallow: `settings` with only
// `hasSeenFAJ43b` has no `electronicInvoicing`. A missing `hasSeenFAJ43b` isn't the same as
// `false`, so the name isn't checked then.
it.each([
  ['all conditions are met', true, {}, remoteConfig],
  ['the feature flag is missing', false, {}, { settings: {} }],
  ['the remote config could not be loaded', false, {}, undefined],
  ['the company is in another country', false, { applicationVersion: 'peru' }, remoteConfig],
  ['the company doesn’t invoice electronically', false, { settings: { hasSeenFAJ43b: false } }, remoteConfig],
  ['the company has no `hasSeenFAJ43b`', false, { settings: { electronicInvoicing: true } }, remoteConfig],
  ['the company is a person', false, { identificationObject: { type: 'CC', number: '1' } }, remoteConfig],
  ['the company has no tax number', false, { identificationObject: { type: 'NIT' } }, remoteConfig],
] as const)('if %s, the name is checked: %s', (_, isChecked, changes, config) => {
  expect(shouldCheckName({ ...company, ...changes }, config)).toBe(isChecked);
});

it('doesn’t check the name if the user may not change the company', () => {
  // The permission comes from the stored session, not from an argument, so it can't be a row of
  // the table.
  storage.write('userSesionData', { id: 1, permissions: { company: { edit: 'deny' } } });
  expect(shouldCheckName(company, remoteConfig)).toBe(false);
});
