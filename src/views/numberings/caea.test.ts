/*
 * Checks the CAEA rules from choosing a parent to building the request body. The cases for parents
 * and companies each change one value of a valid base, so a failure points at a single condition.
 */
import { expect, it } from 'vitest';
import type { NumberTemplate } from '@/services/numberTemplates';
import { bodyOf, canUseCaea, contextOf, possibleParents } from './caea';

/**
 * Meets every condition of `possibleParents`. Its id is text, while the stored `idParent` below is
 * the number 12, so the match also proves that ids are compared as text.
 */
const parent: NumberTemplate = {
  id: '12',
  name: 'Facturas A',
  documentType: 'invoice',
  isElectronic: true,
  status: 'active',
};

it.each<[string, Partial<NumberTemplate>, boolean]>([
  ['an active electronic template for invoices', {}, true],
  ['an inactive template', { status: 'inactive' }, false],
  ['a template for paper invoices', { isElectronic: false }, false],
  [
    'a template with the text "true" in `isElectronic`',
    { isElectronic: 'true' as unknown as boolean },
    false,
  ],
  ['a template for credit notes', { documentType: 'creditNote' }, false],
  ['another CAEA point of sale', { documentType: 'contingency' }, false],
])('%s can be the parent of a CAEA point of sale: $2', (_, changes, canBeParent) => {
  expect(possibleParents([{ ...parent, ...changes }])).toHaveLength(canBeParent ? 1 : 0);
});

it('selects the stored parent unless it is inactive, and sends it with the other stored fields', () => {
  // All these fields have to survive the trip through `contextOf` and `bodyOf`, including
  // `idParent`, which is computed again from the parent's id.
  const stored: NumberTemplate = {
    id: 7,
    name: 'CAEA',
    documentType: 'contingency',
    prefix: '5',
    idParent: 12,
  };
  expect(bodyOf(contextOf([parent], stored))).toEqual({ ...stored, subDocumentTypeTemp: parent });
  // The id still matches, but an inactive template is filtered out before the search.
  expect(contextOf([{ ...parent, status: 'inactive' }], stored).record.parent).toBeUndefined();
});

it.each([
  [{}, true],
  [{ canStampInvoices: 'true' }, false],
  [{ electronicInvoicing: false }, false],
  [{ statusElectronicInvoicingOnProvider: 'PENDING' }, false],
])('an Argentine company with %o can have CAEA points of sale: %o', (changes, expected) => {
  const settings = {
    canStampInvoices: true,
    electronicInvoicing: true,
    statusElectronicInvoicingOnProvider: 'ACTIVE',
    ...changes,
  } as object;
  expect(canUseCaea({ id: 1, applicationVersion: 'argentina', settings })).toBe(expected);
  // The country decides here: even the settings that pass for Argentina fail.
  expect(canUseCaea({ id: 1, applicationVersion: 'chile', settings })).toBe(false);
});
