import { expect, it } from 'vitest';
import { firstProblem } from '@/forms/checks';
import { cfdiCards, cfdiChecks } from './cfdiData';
import type { Contact } from './contactsService';
import mexico from './countries/mexico';
import { missingForCfdi } from './pickers';
import { contextOf } from './testContext';

const number = 'identificationObjectTemp.number';
const complete = {
  id: 1,
  name: 'SOL',
  thirdType: 'NATIONAL',
  identification: 'HPA990101AB2',
  regime: 'NO_REGIME',
  address: { country: 'MEX', zipCode: '03100' },
};

it.each<[string, Partial<Contact>, string[], RegExp | undefined]>([
  ['a complete client', {}, [], undefined],
  ['one without a type', { thirdType: undefined }, ['thirdType', 'fiscalId'], /tipo de tercero/],
  ['one from abroad', { thirdType: 'FOREIGN' }, ['fiscalId'], /todos los campos/],
  [
    'one without an address',
    { address: undefined },
    ['address.zipCode', 'address.country'],
    /todos los campos/,
  ],
  ['one without a number', { identification: '' }, [number], /todos los campos/],
  ['one with a wrong number', { identification: 'HPA' }, [], /menos de 12/],
])('for %s, the missing fields come first', (_, more, missing, error) => {
  const stored = { ...complete, ...more };
  const context = contextOf('mexico', mexico, { stored });
  const first = cfdiCards(context)[0]!.map((field) => 'path' in field && field.path);
  expect(first.sort()).toEqual(missing.sort());
  expect(missingForCfdi(stored)).toHaveLength(missing.length);
  expect(firstProblem(context, cfdiChecks(context))?.message ?? '').toMatch(error ?? /^$/);
});
