/*
 * Checks two rules without any requests: when a line exceeds the stock, and on which days a sale
 * can be stamped.
 */
import dayjs from 'dayjs';
import { expect, it } from 'vitest';
import type { ItemInventory } from '@/views/items/itemsService';
import { exceedsStock } from './issuing';
import { isStampPeriodOpen } from './stampDeadline';

// Text counts as a number, so 4 exceeds "3". A null quantity becomes 0 and blocks the line, but a
// missing one means there is no limit.
it.each<[number, ItemInventory | undefined, boolean]>([
  [3, { availableQuantity: 3 }, false],
  [1, { availableQuantity: 1 }, false],
  [4, { availableQuantity: '3' }, true],
  [1, { availableQuantity: null }, true],
  [1, { unit: 'unit' }, false],
  [9, { availableQuantity: 0, negativeSale: true }, false],
  [9, undefined, false],
])('a line with %i of an item with %o exceeds the stock: %s', (quantity, inventory, isExceeded) => {
  expect(exceedsStock({ quantity }, { inventory })).toBe(isExceeded);
});

it.each([
  ['2027-02-27', false],
  ['2027-02-28', true],
  ['2027-03-01', true],
  ['2027-03-02', false],
])('a sale of %s can be stamped on March 1: %s', (date, isOpen) => {
  // The late hour shows that the whole day counts.
  expect(isStampPeriodOpen(date, dayjs('2027-03-01T23:30'))).toBe(isOpen);
});
