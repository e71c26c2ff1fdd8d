/*
 * Calls the options of the shared tax field directly, without a form.
 */
import { expect, it } from 'vitest';
import { contextOf, exempt, iva, line } from '../testContext';
import { commonFields } from './lineFields';

it('does not offer inactive taxes for a line', () => {
  const taxes = [iva, { ...exempt, status: 'inactive' }];
  const document = contextOf('invoice', { lists: { taxes } });
  // The lengths must match too, so a third option would fail.
  expect(commonFields.tax.options({ record: line(), document })).toMatchObject([
    { value: null },
    { value: iva },
  ]);
});
