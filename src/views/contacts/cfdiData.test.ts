/*
 * Tests which CFDI fields a Mexican client still lacks and which error comes first. Each row
 * changes one complete client, then compares the card of missing fields, the count from
 * `missingForCfdi` and the first failing check.
 */
import { expect, it } from 'vitest';
import { firstProblem } from '@/forms/checks';
import { cfdiCards, cfdiChecks } from './cfdiData';
import type { Contact } from './contactsService';
import mexico from './countries/mexico';
import { missingForCfdi } from './pickers';
import { contextOf } from './testContext';

const numberPath = 'identificationObjectTemp.number';
const completeClient = {
  id: 1,
  name: 'SOL',
  thirdType: 'NATIONAL',
  identification: 'HPA990101AB2',
  regime: 'NO_REGIME',
  address: { country: 'MEX', zipCode: '03100' },
};

// A missing field and an invalid one are different: 'HPA' is present, so no field is listed as
// missing, yet the check of its length fails.
it.each<[string, string[], RegExp | undefined, Partial<Contact>]>([
  ['a complete client', [], undefined, {}],
  ['a client without a `thirdType`', ['thirdType', 'fiscalId'], /tipo de tercero/, { thirdType: undefined }],
  ['a foreign client', ['fiscalId'], /todos los campos/, { thirdType: 'FOREIGN' }],
  [
    'a client without an address',
    ['address.zipCode', 'address.country'],
    /todos los campos/,
    { address: undefined },
  ],
  ['a client without a tax number', [numberPath], /todos los campos/, { identification: '' }],
  ['a client with an invalid tax number', [], /menos de 12/, { identification: 'HPA' }],
])('for %s, the missing fields are %j, and the error is %s', (_, missing, error, changes) => {
  const stored = { ...completeClient, ...changes };
  const context = contextOf('mexico', mexico, { stored });
  const missingCard = cfdiCards(context)[0]!.map((field) => 'path' in field && field.path);
  // Both lists are sorted because the card follows the order of the form, not that of the table.
  expect(missingCard.sort()).toEqual(missing.sort());
  expect(missingForCfdi(stored)).toHaveLength(missing.length);
  // Without a problem the message becomes an empty string, and a row without an expected error
  // must match `/^$/`, so an unexpected error fails the test.
  expect(firstProblem(context, cfdiChecks(context))?.message ?? '').toMatch(error ?? /^$/);
});
