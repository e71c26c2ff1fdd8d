import { expect, it, test } from 'vitest';
import type { Choice } from '@/forms/fields';
import { fieldsOf } from '../invoiceFields';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import panama from './panama';

const sale = {
  type: 'INTERNAL_OPERATION',
  operationType: 'SALE',
  saleType: 'ORDER',
  saleCondition: 'CASH',
};

it.each<[string, Record<string, string | undefined>, RegExp | undefined]>([
  ['nothing', { type: '', operationType: '', saleCondition: '' }, /tipo de factura/],
  ['no operation', { operationType: '', saleCondition: '' }, /tipo de operación/],
  ['no kind of sale', { saleType: undefined, saleCondition: '' }, /tipo de Venta/],
  ['no kind of transfer', { operationType: 'TRANSFER', saleType: undefined }, undefined],
  ['no way to pay', { saleCondition: undefined }, /forma de pago es/],
  ['another way to pay', { saleCondition: 'OTHER' }, /descripción/],
  ['a sale', {}, undefined],
])('%s', (_, typed, refusal) => {
  const given = { typed: { ...sale, ...typed } };
  for (const stored of [undefined, {}]) {
    expect(refusalOf(contextOf('panama', panama, { ...given, stored })) ?? '').toMatch(refusal ?? /^$/);
  }
  expect(refusalOf(contextOf('panama', panama, { ...given, company: { settings: {} } }))).toBeUndefined();
});

test('what was told of another choice is not sent', () => {
  const context = contextOf('panama', panama, { typed: sale });
  choose(context, 'saleCondition', 'OTHER');
  choose(context, 'saleConditionDescription', 'Trueque');
  const sent = { ...sale, saleCondition: 'OTHER', saleConditionDescription: 'Trueque' };
  expect(sentLike(context, sent)).toEqual(sent);
  choose(context, 'operationType', 'TRANSFER');
  choose(context, 'saleCondition', 'VOUCHER');
  expect(sentLike(context, sent)).toEqual({
    type: 'INTERNAL_OPERATION',
    operationType: 'TRANSFER',
    saleType: undefined,
    saleCondition: 'VOUCHER',
    saleConditionDescription: undefined,
  });
});

test('only an invoice that is an export can be one again after another choice', () => {
  const offers = (stored?: object) => {
    const context = contextOf('panama', panama, { stored, typed: sale });
    return fieldsOf(panama)
      .flatMap((field) => (field.kind === 'select' ? (field.options(context) as Choice[]) : []))
      .filter(({ value, disabled }) => /^EXPORT/.test(String(value)) && !disabled)
      .map(({ value }) => value);
  };
  expect(offers()).toEqual([]);
  expect(offers({ type: 'EXPORT', operationType: 'EXPORTATION' })).toEqual(['EXPORT', 'EXPORTATION']);
});
