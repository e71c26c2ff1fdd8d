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
const releaseSettings = { settings: { country: { colombia: { activateModalUpdateDataDianFE: true } } } };

it.each([
  ['all conditions are met', true, {}, releaseSettings],
  ['the feature flag is missing', false, {}, { settings: {} }],
  ['the release settings could not be loaded', false, {}, undefined],
  ['the company is in another country', false, { applicationVersion: 'peru' }, releaseSettings],
  [
    'the company doesn’t invoice electronically',
    false,
    { settings: { hasSeenFAJ43b: false } },
    releaseSettings,
  ],
  ['the company has no `hasSeenFAJ43b`', false, { settings: { electronicInvoicing: true } }, releaseSettings],
  ['the company is a person', false, { identificationObject: { type: 'CC', number: '1' } }, releaseSettings],
  ['the company has no tax number', false, { identificationObject: { type: 'NIT' } }, releaseSettings],
] as const)('if %s, the name is checked: %s', (_, isChecked, changes, settings) => {
  expect(shouldCheckName({ ...company, ...changes }, settings)).toBe(isChecked);
});

it('doesn’t check the name if the user may not change the company', () => {
  storage.write('userSesionData', { id: 1, permissions: { company: { edit: 'deny' } } });
  expect(shouldCheckName(company, releaseSettings)).toBe(false);
});
