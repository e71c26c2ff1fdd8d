/*
 * Checks how an item is prepared for a picker's list: its price is taken from the document's price
 * list and converted to the document's currency, and its codes are joined into one text. Both
 * parts run on tables of cases, where the last column holds the expected result.
 */
import { describe, expect, it } from 'vitest';
import { codesText, withDocumentPrice } from './itemRow';
import type { Item } from './itemsService';

/**
 * The second price is text, so the expected number 80 also covers the conversion to a number.
 */
const rows = [{ idPriceList: '1', price: 100 }, { idPriceList: '2', price: '80' }]; // prettier-ignore
const item: Item = { id: 1, name: 'Lamp', status: 'active', price: rows };

describe('an item in a picker', () => {
  it.each([
    ['the base price if the document has no price list', rows, {}, 100],
    ['the price in the document’s price list', rows, { priceList: { id: 2 } }, 80],
    [
      'the price list’s price, converted to the document’s currency',
      rows,
      { priceList: { id: 2 }, rate: 40 },
      2,
    ],
    [
      'the base price if the item has no price in the document’s price list',
      rows,
      { priceList: { id: 3 } },
      100,
    ],
    ['a converted price without rounding', [{ price: 10 }], { rate: 3 }, 10 / 3],
  ])('shows %s', (_what, price, context, shown) => {
    // Example: the price '80' of list 2 at a rate of 40 gives 80 / 40 = 2. `toBe` compares
    // exactly, so any rounding would fail the case 10 / 3.
    expect(withDocumentPrice({ ...item, price }, context).priceToshow).toBe(shown);
  });
});

it.each([
  ['colombia', { productKey: '0101', reference: 'A-1' }, 'Ref. A-1'],
  ['costaRica', { reference: { reference: 'A-1', type: 'CODE_OF_THE_SELLER' } }, 'Ref. A-1'],
  ['mexico', { productKey: '01010101', reference: 'A-1' }, 'Clave 01010101 - Ref. A-1'],
  ['mexico', { reference: 'A-1' }, 'Ref. A-1'],
  ['mexico', { productKey: '01010101' }, 'Clave 01010101'],
  ['peru', {}, ''],
] as const)('in %s the codes of an item with %j are shown as "%s"', (country, codes, text) => {
  expect(codesText({ ...item, ...codes }, country)).toBe(text);
});
