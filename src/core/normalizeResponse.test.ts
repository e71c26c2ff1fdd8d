import { expect, it } from 'vitest';
import { normalizeResponse } from './normalizeResponse';

const parts = { firstName: 'Ana', secondName: '', lastName: 'Ruiz', secondLastName: null };
const ana = { name: 'Ana Ruiz', nameObject: parts };
const passport = { type: 'PP', number: '007' };

it.each<[string, object, object]>([
  ['a name in its parts', { name: parts }, ana],
  ['that of a client', { client: { id: 1, name: parts } }, { client: { id: 1, ...ana } }],
  [
    'a number with its type',
    { identification: passport },
    { identification: '007', identificationObject: passport },
  ],
  [
    'one beside an older record',
    { identification: passport, identificationObject: { type: 'DNI', number: '1', dv: '5' } },
    { identification: '007', identificationObject: { ...passport, dv: '5' } },
  ],
  ['texts', { name: 'Ana', identification: '007' }, { name: 'Ana', identification: '007' }],
  ['a representative', { legalRepresentative: { name: parts } }, { legalRepresentative: { name: parts } }],
  [
    'null in place of a list',
    { items: [{ tax: null, price: null }], price: null },
    { items: [{ price: null }] },
  ],
  ['null in place of a record', { route: null, stamp: null }, { stamp: null }],
  ['a currency that was taken off', { currency: [], currencies: [] }, { currencies: [] }],
])('%s', (_, answer, shaped) => {
  const rows = [structuredClone(answer)];
  normalizeResponse(rows);
  expect(rows).toStrictEqual([shaped]);
});
