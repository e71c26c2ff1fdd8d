import { expect, it } from 'vitest';
import { registeredName } from './contactLookup';

it.each([
  ['a company', { socialReason: 'Altamira S.A.S.' }, 'Altamira S.A.S.'],
  [
    'a person',
    { firstName: 'Ana', secondName: 'Luz', firstLastname: 'Ruiz', secondLastname: 'Mora' },
    { firstName: 'Ana', secondName: 'Luz', lastName: 'Ruiz Mora' },
  ],
  [
    'a person with one last name',
    { firstName: 'Ana', firstLastname: 'Ruiz' },
    { firstName: 'Ana', lastName: 'Ruiz' },
  ],
  ['an unknown number', {}, undefined],
  ['an empty response', undefined, undefined],
])('reads the name of %s', (_, found, name) => {
  expect(registeredName(found)).toEqual(name);
});
