import { expect, it } from 'vitest';
import { firstProblem } from '@/forms/checks';
import { cfdiCards, cfdiChecks } from './cfdiData';
import type { Contact } from './contactsService';
import mexico from './countries/mexico';
import { missingForCfdi } from './pickers';
import { contextOf } from './testContext';

const number = 'identificationObjectTemp.number';
const completeClient = {
  id: 1,
  name: 'SOL',
  thirdType: 'NATIONAL',
  identification: 'HPA990101AB2',
  regime: 'NO_REGIME',
  address: { country: 'MEX', zipCode: '03100' },
};

it.each<[string, string[], Partial<Contact>, RegExp | undefined]>([
  ['a complete client', [], {}, undefined],
  ['a client without a `thirdType`', ['thirdType', 'fiscalId'], { thirdType: undefined }, /tipo de tercero/],
  ['a foreign client', ['fiscalId'], { thirdType: 'FOREIGN' }, /todos los campos/],
  [
    'a client without an address',
    ['address.zipCode', 'address.country'],
    { address: undefined },
    /todos los campos/,
  ],
  ['a client without a tax number', [number], { identification: '' }, /todos los campos/],
  ['a client with an invalid tax number', [], { identification: 'HPA' }, /menos de 12/],
])('for %s, the first card shows the missing fields %j', (_, missing, changes, error) => {
  const stored = { ...completeClient, ...changes };
  const context = contextOf('mexico', mexico, { stored });
  const missingCard = cfdiCards(context)[0]!.map((field) => 'path' in field && field.path);
  expect(missingCard.sort()).toEqual(missing.sort());
  expect(missingForCfdi(stored)).toHaveLength(missing.length);
  expect(firstProblem(context, cfdiChecks(context))?.message ?? '').toMatch(error ?? /^$/);
});
