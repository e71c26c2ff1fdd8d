/*
 * Compares records before and after `normalizeResponse`, which returns nothing and changes its
 * argument in place.
 */
import { expect, it } from 'vitest';
import { normalizeResponse } from './normalizeResponse';

/**
 * The empty and the null part are left out before joining, so `Ana Ruiz` has a single space.
 */
const parts = { firstName: 'Ana', secondName: '', lastName: 'Ruiz', secondLastName: null };
const ana = { name: 'Ana Ruiz', nameObject: parts };
const passport = { type: 'PP', number: '007' };

// In the row with `price`, the record's own null goes, but the one inside `items` stays: below the
// top level, null is a valid price.
it.each<[string, object, object]>([
  ['turns the parts of a name into a text', { name: parts }, ana],
  [
    'turns the parts of a client’s name into a text',
    { client: { id: 1, name: parts } },
    { client: { id: 1, ...ana } },
  ],
  [
    'turns an identification of type and number into the number',
    { identification: passport },
    { identification: '007', identificationObject: passport },
  ],
  [
    'adds the type and the number to a stored `identificationObject`',
    { identification: passport, identificationObject: { type: 'DNI', number: '1', dv: '5' } },
    { identification: '007', identificationObject: { ...passport, dv: '5' } },
  ],
  [
    'leaves texts as they are',
    { name: 'Ana', identification: '007' },
    { name: 'Ana', identification: '007' },
  ],
  [
    'leaves a legal representative as it is',
    { legalRepresentative: { name: parts } },
    { legalRepresentative: { name: parts } },
  ],
  [
    'removes null in place of a list',
    { items: [{ tax: null, price: null }], price: null },
    { items: [{ price: null }] },
  ],
  ['removes null in place of an object', { route: null, stamp: null }, { stamp: null }],
  ['removes an empty list in place of a currency', { currency: [], currencies: [] }, { currencies: [] }],
])('%s', (_, record, normalized) => {
  // The clone keeps `parts` and `passport` intact for the other rows. The list around it doesn't
  // count as a level, so the record still gets the rules for top-level fields.
  const response = [structuredClone(record)];
  normalizeResponse(response);
  // Strict, because a field left behind as `undefined` would pass `toEqual`.
  expect(response).toStrictEqual([normalized]);
});
