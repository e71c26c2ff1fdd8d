import { expect, it } from 'vitest';
import type { NumberTemplate } from '@/services/numberTemplates';
import { bodyOf, contextOf, offersCaea, parentsOf } from './caea';

const parent: NumberTemplate = {
  id: '12',
  name: 'Facturas A',
  documentType: 'invoice',
  isElectronic: true,
  status: 'active',
};

it.each<[string, Partial<NumberTemplate>, boolean]>([
  ['an active electronic series of invoices', {}, true],
  ['an inactive one', { status: 'inactive' }, false],
  ['a paper one', { isElectronic: false }, false],
  ['one that only says so', { isElectronic: 'true' as unknown as boolean }, false],
  ['one of credit notes', { documentType: 'creditNote' }, false],
  ['a point of sale for emergencies', { documentType: 'contingency' }, false],
])('%s can be stood in for: %o', (_, own, offered) => {
  expect(parentsOf([{ ...parent, ...own }])).toHaveLength(offered ? 1 : 0);
});

it('sends whom it stands in for, and keeps the rest', () => {
  const stored: NumberTemplate = {
    id: 7,
    name: 'CAEA',
    documentType: 'contingency',
    prefix: '5',
    idParent: 12,
  };
  expect(bodyOf(contextOf([parent], stored))).toEqual({ ...stored, subDocumentTypeTemp: parent });
  expect(contextOf([{ ...parent, status: 'inactive' }], stored).record.parent).toBeUndefined();
});

it.each([
  [{}, true],
  [{ canStampInvoices: 'true' }, false],
  [{ electronicInvoicing: false }, false],
  [{ statusElectronicInvoicingOnProvider: 'PENDING' }, false],
])('a company with %o has it: %o', (own, offered) => {
  const active = {
    canStampInvoices: true,
    electronicInvoicing: true,
    statusElectronicInvoicingOnProvider: 'ACTIVE',
    ...own,
  } as object;
  expect(offersCaea({ id: 1, applicationVersion: 'argentina', settings: active })).toBe(offered);
  expect(offersCaea({ id: 1, applicationVersion: 'chile', settings: active })).toBe(false);
});
