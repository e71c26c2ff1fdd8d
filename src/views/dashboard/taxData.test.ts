import { expect, it } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { taxDataDue } from './taxData';

const company: CompanyDetails = {
  id: 1,
  applicationVersion: 'colombia',
  identificationObject: { type: 'NIT', number: '901234567' },
  settings: { electronicInvoicing: true, hasSeenFAJ43b: false },
};
const release = { settings: { country: { colombia: { activateModalUpdateDataDianFE: true } } } };

it.each([
  ['all holds', {}, release, true],
  ['the switch is missing', {}, { settings: {} }, false],
  ['the settings could not be read', {}, undefined, false],
  ['it is another country', { applicationVersion: 'peru' }, release, false],
  ['invoices are on paper', { settings: { hasSeenFAJ43b: false } }, release, false],
  ['nothing says whether it was done', { settings: { electronicInvoicing: true } }, release, false],
  ['it is a person', { identificationObject: { type: 'CC', number: '1' } }, release, false],
  ['there is no number', { identificationObject: { type: 'NIT' } }, release, false],
] as const)('asks the register when %s', (_, changes, settings, due) => {
  expect(taxDataDue({ ...company, ...changes }, settings)).toBe(due);
});

it('asks nothing for whoever may not change the company', () => {
  storage.write('userSesionData', { id: 1, permissions: { company: { edit: 'deny' } } });
  expect(taxDataDue(company, release)).toBe(false);
});
