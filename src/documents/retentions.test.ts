/*
 * Checks what a retention is calculated on, when retentions are offered, and how their amounts are
 * converted and removed. The table builds totals with `sumLines` and passes them to
 * `retentionAmount` with the company's taxes and country. The conversion test instead starts from
 * a bill's context and follows one entered amount through several changes of pricing.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import { pricingOf } from './document';
import {
  offersRetentions,
  repriceRetention,
  retentionAmount,
  withEnteredAmount,
  withoutRetention,
} from './retentions';
import { contextOf, dollar, iva } from './testContext';
import { sumLines } from './totals';

/**
 * Two different taxes in one test need different ids, because the default is 1.
 */
const tax = (type: string, percentage: Tax['percentage'], id = 1): Tax => ({
  id,
  name: type,
  type,
  percentage,
});
/**
 * The id is the same for all retentions made here, so only the amount tells them apart in the
 * removal test.
 */
const retention = (type: string | undefined, percentage: Retention['percentage']): Retention => ({
  id: 4,
  name: 'Retención',
  type,
  percentage,
});

/** The totals of lines, each given by its price and taxes, with a discount of 10 %. */
const totalsOf = (...lines: [price: number, ...taxes: Tax[]][]) =>
  sumLines(
    lines.map(([price, ...taxes]) => ({ price, quantity: 1, discount: 10, tax: taxes })),
    { round: (amount) => amount },
  );

const vat = tax('IVA', '20.00');
const reducedVat = tax('IVA', 5, 2);

// Taxes are calculated after the 10 % discount, but the subtotal is taken before it. In the first
// row, 1000 becomes 900, its 20 % tax is 180, and 15 % of that is 27; the reduced tax of the
// second line doesn't count. In the Peruvian row with an inactive tax, 10 % of the full 1000 is
// 100. An exempt line still counts if another line is taxed: 4 % of 1000 + 500 is 60.
test.each<[string, CountryVersion, Tax[], Retention, ReturnType<typeof totalsOf>, number]>([
  [
    'the first tax of its type',
    'colombia',
    [vat],
    retention('IVA', '15.00'),
    totalsOf([1000, vat], [500, reducedVat]),
    27,
  ],
  ['nothing, if no line has a tax of its type', 'colombia', [vat], retention('IVA', 15), totalsOf([1000]), 0],
  [
    'all taxes of its type, if the company has no taxes',
    'colombia',
    [],
    retention('IVA', 10),
    totalsOf([1000, vat, tax('ICA', 10, 3)], [1000, reducedVat]),
    22.5,
  ],
  [
    'all taxes of its type in Panama',
    'panama',
    [],
    retention('ITBMS', 50),
    totalsOf([100, tax('ITBMS', 10)]),
    4.5,
  ],
  [
    'nothing, if the sale has no tax of its type',
    'republicaDominicana',
    [],
    retention('ITBIS', 30),
    totalsOf([100]),
    0,
  ],
  [
    'an inactive tax whose type is missing in the line, but known from the company’s list',
    'colombia',
    [vat, { ...reducedVat, status: 'inactive' }],
    retention('IVA', 10),
    totalsOf([1000, { ...reducedVat, type: undefined }]),
    4.5,
  ],
  [
    'the subtotal, if the tax is inactive',
    'peru',
    [{ ...vat, status: 'inactive' }],
    retention('IVA', 10),
    totalsOf([1000, vat]),
    100,
  ],
  [
    'the subtotal, if its type is not the country’s VAT',
    'republicaDominicana',
    [],
    retention('IVA', 30),
    totalsOf([100]),
    30,
  ],
  ['the subtotal before discounts in Mexico', 'mexico', [], retention('IVA', 4), totalsOf([1000, vat]), 40],
  ['nothing, if the sale is exempt', 'mexico', [], retention('IVA', 4), totalsOf([1000, tax('IVA', '0')]), 0],
  [
    'the whole subtotal, if only a part of the sale is exempt',
    'mexico',
    [],
    retention('IVA', 4),
    totalsOf([1000, vat], [500, tax('IVA', 0, 2)]),
    60,
  ],
  [
    'nothing, if the sale is exempt and the percentage is a number',
    'mexico',
    [],
    retention('IVA', 4),
    totalsOf([1000, tax('IVA', 0)]),
    0,
  ],
  ['the subtotal, with halves rounded up', 'panama', [vat], retention('RENTA', 2), totalsOf([333.25]), 6.67],
  [
    'the subtotal, if the retention has no type',
    'peru',
    [{ ...vat, type: undefined }],
    retention(undefined, 10),
    totalsOf([50]),
    5,
  ],
])('a retention is calculated on %s', (_, country, taxes, withheld, totals, amount) => {
  expect(retentionAmount(withheld, totals, { taxes, country })).toBe(amount);
});

// An empty list hides retentions in one country but not in the other, so the country has to be
// checked along with the list.
test('in some countries, retentions are only offered if the company has any', () => {
  expect(offersRetentions([], 'colombia')).toBe(true);
  expect(offersRetentions([], 'usa')).toBe(false);
  expect(offersRetentions([iva], 'usa')).toBe(true);
});

test('retentions are converted into another currency, and back to the entered amount', () => {
  const bill = contextOf('bill');
  const inDollars = pricingOf({ ...bill, record: { ...bill.record, currencyTemp: dollar } });
  // Remembers 10,020 in the bill's currency as the entered amount, from which the later
  // conversions start.
  const withheld = withEnteredAmount({ ...retention('IVA', 15), amount: 10_020 }, bill.pricing);
  const converted = repriceRetention(withheld, bill.pricing, inDollars);
  expect(converted.amount).toBe(2.51);
  // Adding another retention doesn't change this one.
  expect(withEnteredAmount(converted, inDollars)).toEqual(converted);
  // With the new rate, 10,020 / 5000 is 2.004, so 2. Starting from the converted 2.51 dollars
  // instead would leave the amount at 2.51.
  const corrected = { ...inDollars, rates: { ...inDollars.rates, USD: 5000 } };
  expect(repriceRetention(converted, inDollars, corrected).amount).toBe(2);
  // Compares the whole object, so the entered amount must also have survived the conversion to
  // dollars.
  expect(repriceRetention(converted, inDollars, bill.pricing)).toEqual(withheld);
});

// The third retention is a copy with an `enteredAmount` that the first lacks. It must still go, so
// neither object identity nor that field may decide what a duplicate is.
test('removing a retention also removes its duplicates, but not one with another amount', () => {
  const [one, other] = [5, 6].map((amount) => ({ ...retention('IVA', 15), amount }));
  expect(
    withoutRetention([one!, other!, { ...one!, enteredAmount: { price: 5, code: 'COP' } }], one!),
  ).toEqual([other]);
});
