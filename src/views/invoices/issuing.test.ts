import dayjs from 'dayjs';
import { expect, it } from 'vitest';
import type { ItemInventory } from '@/views/items/itemsService';
import { mayIssue } from './issueDate';
import { isShort } from './issuing';

it.each<[number, ItemInventory | undefined, boolean]>([
  [3, { availableQuantity: 3 }, false],
  [1, { availableQuantity: 1 }, false],
  [4, { availableQuantity: '3' }, true],
  [1, { availableQuantity: null }, true],
  [1, { unit: 'unit' }, false],
  [9, { availableQuantity: 0, negativeSale: true }, false],
  [9, undefined, false],
])('%i of %o are too many: %s', (quantity, inventory, short) => {
  expect(isShort({ quantity }, { inventory })).toBe(short);
});

it.each([
  ['2027-02-27', false],
  ['2027-02-28', true],
  ['2027-03-01', true],
  ['2027-03-02', false],
])('a sale of %s may be issued on March 1: %s', (date, may) => {
  expect(mayIssue(date, dayjs('2027-03-01T23:30'))).toBe(may);
});
