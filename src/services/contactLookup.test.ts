/*
 * Passes `registeredName` a company, persons and responses without a name, and compares the whole
 * result.
 */
import { expect, it } from 'vitest';
import { registeredName } from './contactLookup';

it.each([
  ['a company', 'Altamira S.A.S.', { socialReason: 'Altamira S.A.S.' }],
  [
    'a person',
    { firstName: 'Ana', secondName: 'Luz', lastName: 'Ruiz Mora' },
    { firstName: 'Ana', secondName: 'Luz', firstLastname: 'Ruiz', secondLastname: 'Mora' },
  ],
  [
    'a person with one last name',
    { firstName: 'Ana', lastName: 'Ruiz' },
    { firstName: 'Ana', firstLastname: 'Ruiz' },
  ],
  ['an unknown number', undefined, {}],
  ['an empty response', undefined, undefined],
])('for %s, the registered name is %j', (_, name, found) => {
  // `toEqual` ignores properties that are `undefined`, so the person without a `secondName`
  // matches an expected object that lacks the key.
  expect(registeredName(found)).toEqual(name);
});
