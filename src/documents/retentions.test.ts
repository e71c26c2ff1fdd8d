import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import { pricingOf } from './document';
import {
  offersRetentions,
  rememberEnteredAmount,
  repriceRetention,
  retentionAmount,
  withoutRetention,
} from './retentions';
import { contextOf, dollar, iva } from './testContext';
import { sumLines } from './totals';

const tax = (type: string, percentage: Tax['percentage'], id = 1): Tax => ({
  id,
  name: type,
  type,
  percentage,
});
const retention = (type: string | undefined, percentage: Retention['percentage']): Retention => ({
  id: 4,
  name: 'Retención',
  type,
  percentage,
});

/** Lines of a price each, with its taxes. */
const totalsOf = (...lines: [price: number, ...taxes: Tax[]][]) =>
  sumLines(
    lines.map(([price, ...taxes]) => ({ price, quantity: 1, discount: 10, tax: taxes })),
    { round: (amount) => amount },
  );

const usual = tax('IVA', '20.00');
const reduced = tax('IVA', 5, 2);

test.each<[string, CountryVersion, Tax[], Retention, ReturnType<typeof totalsOf>, number]>([
  [
    'the first tax of its type',
    'colombia',
    [usual],
    retention('IVA', '15.00'),
    totalsOf([1000, usual], [500, reduced]),
    27,
  ],
  ['no tax of its type', 'colombia', [usual], retention('IVA', 15), totalsOf([1000]), 0],
  [
    'all taxes that the list lacks',
    'colombia',
    [],
    retention('IVA', 10),
    totalsOf([1000, usual, tax('ICA', 10, 3)], [1000, reduced]),
    22.5,
  ],
  ['the same in Panama', 'panama', [], retention('ITBMS', 50), totalsOf([100, tax('ITBMS', 10)]), 4.5],
  ['none of them', 'republicaDominicana', [], retention('ITBIS', 30), totalsOf([100]), 0],
  [
    'a tax whose type only the list knows, out of force by now',
    'colombia',
    [usual, { ...reduced, status: 'inactive' }],
    retention('IVA', 10),
    totalsOf([1000, { ...reduced, type: undefined }]),
    4.5,
  ],
  [
    'the subtotal where such a tax is out of force',
    'peru',
    [{ ...usual, status: 'inactive' }],
    retention('IVA', 10),
    totalsOf([1000, usual]),
    100,
  ],
  ['another tax than its country has', 'republicaDominicana', [], retention('IVA', 30), totalsOf([100]), 30],
  ['the subtotal before discounts', 'mexico', [], retention('IVA', 4), totalsOf([1000, usual]), 40],
  ['an exempt sale', 'mexico', [], retention('IVA', 4), totalsOf([1000, tax('IVA', '0')]), 0],
  [
    'a sale of which a part is exempt',
    'mexico',
    [],
    retention('IVA', 4),
    totalsOf([1000, usual], [500, tax('IVA', 0, 2)]),
    60,
  ],
  ['an exempt sale, by number', 'mexico', [], retention('IVA', 4), totalsOf([1000, tax('IVA', 0)]), 0],
  ['the subtotal, rounded as people do', 'panama', [usual], retention('RENTA', 2), totalsOf([333.25]), 6.67],
  [
    'a type that nobody named',
    'peru',
    [{ ...usual, type: undefined }],
    retention(undefined, 10),
    totalsOf([50]),
    5,
  ],
])('withholds on %s', (_, country, taxes, withheld, totals, amount) => {
  expect(retentionAmount(withheld, totals, { taxes, country })).toBe(amount);
});

test('is offered everywhere but where companies have none', () => {
  expect(offersRetentions([], 'colombia')).toBe(true);
  expect(offersRetentions([], 'usa')).toBe(false);
  expect(offersRetentions([iva], 'usa')).toBe(true);
});

test('keeps its worth in another currency, there and back', () => {
  const bill = contextOf('bill');
  const inDollars = pricingOf({ ...bill, record: { ...bill.record, currencyTemp: dollar } });
  const withheld = rememberEnteredAmount({ ...retention('IVA', 15), amount: 10_020 }, bill.pricing);
  const converted = repriceRetention(withheld, bill.pricing, inDollars);
  expect(converted.amount).toBe(2.51);
  // Another one that joins it leaves it alone.
  expect(rememberEnteredAmount(converted, inDollars)).toEqual(converted);
  const corrected = { ...inDollars, rates: { ...inDollars.rates, USD: 5000 } };
  expect(repriceRetention(converted, inDollars, corrected).amount).toBe(2);
  expect(repriceRetention(converted, inDollars, bill.pricing)).toEqual(withheld);
});

test('goes with its double, but not with one of another amount', () => {
  const [one, other] = [5, 6].map((amount) => ({ ...retention('IVA', 15), amount }));
  expect(
    withoutRetention([one!, other!, { ...one!, enteredAmount: { price: 5, code: 'COP' } }], one!),
  ).toEqual([other]);
});
