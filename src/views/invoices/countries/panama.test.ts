/*
 * Tests the Panamanian invoice rules: which missing value is reported first, which dependent
 * values are dropped when a choice changes, and when export options can be chosen. The cases vary
 * one complete sale, `sale`, and run it through the shared test context.
 */
import { expect, it, test } from 'vitest';
import type { Choice } from '@/forms/fields';
import { fieldsOf } from '../invoiceFields';
import { changeField, contextOf, errorOf, sentFields } from '../testContext';
import panama from './panama';

const sale = {
  type: 'INTERNAL_OPERATION',
  operationType: 'SALE',
  saleType: 'ORDER',
  saleCondition: 'CASH',
};

// Cases with several gaps fix the order of the checks: with all values empty, the invoice type is
// reported first. A transfer passes without a type of sale, since only sales need one.
it.each<[string, Record<string, string | undefined>, RegExp | undefined]>([
  ['no values', { type: '', operationType: '', saleCondition: '' }, /tipo de factura/],
  ['no operation type or payment method', { operationType: '', saleCondition: '' }, /tipo de operación/],
  ['no type of sale or payment method', { saleType: undefined, saleCondition: '' }, /tipo de Venta/],
  ['a transfer without a type of sale', { operationType: 'TRANSFER', saleType: undefined }, undefined],
  ['no payment method', { saleCondition: undefined }, /forma de pago es/],
  ['the payment method "other" without a description', { saleCondition: 'OTHER' }, /descripción/],
  ['a sale', {}, undefined],
])('%s: the error is $2', (_, typed, error) => {
  const options = { typed: { ...sale, ...typed } };
  // The same rules must hold for a new invoice and for a stored one, even an empty one.
  for (const stored of [undefined, {}]) {
    expect(errorOf(contextOf('panama', panama, { ...options, stored })) ?? '').toMatch(error ?? /^$/);
  }
  // Without its settings the company has no electronic invoicing, which turns off each of the
  // checks.
  expect(errorOf(contextOf('panama', panama, { ...options, company: { settings: {} } }))).toBeUndefined();
});

test('fields that belong to an earlier choice are not sent', () => {
  const context = contextOf('panama', panama, { typed: sale });
  changeField(context, 'saleCondition', 'OTHER');
  changeField(context, 'saleConditionDescription', 'Trueque');
  const sent = { ...sale, saleCondition: 'OTHER', saleConditionDescription: 'Trueque' };
  expect(sentFields(context, sent)).toEqual(sent);
  // Leaving SALE clears the type of sale, and leaving OTHER clears the description "Trueque".
  changeField(context, 'operationType', 'TRANSFER');
  changeField(context, 'saleCondition', 'VOUCHER');
  expect(sentFields(context, sent)).toEqual({
    type: 'INTERNAL_OPERATION',
    operationType: 'TRANSFER',
    saleType: undefined,
    saleCondition: 'VOUCHER',
    saleConditionDescription: undefined,
  });
});

test('the export options can only be chosen if the stored invoice is an export', () => {
  const exportOptions = (stored?: object) => {
    const context = contextOf('panama', panama, { stored, typed: sale });
    // Collects the options of all select fields, so one list covers both the invoice type and the
    // operation type.
    return fieldsOf(panama)
      .flatMap((field) => (field.kind === 'select' ? (field.options(context) as Choice[]) : []))
      .filter(({ value, disabled }) => /^EXPORT/.test(String(value)) && !disabled)
      .map(({ value }) => value);
  };
  expect(exportOptions()).toEqual([]);
  expect(exportOptions({ type: 'EXPORT', operationType: 'EXPORTATION' })).toEqual(['EXPORT', 'EXPORTATION']);
});
