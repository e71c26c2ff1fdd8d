/*
 * Checks the sums of document lines in the document's currency and the total converted to the
 * company's currency. The rows pass plain lines to `sumLines` or `companyTotal`, and most of them
 * pin down when amounts are rounded. Comparisons are exact, without a tolerance for floating-point
 * errors.
 */
import { expect, test } from 'vitest';
import { type Pricing, type Round, roundWithToFixed } from './money';
import { companyTotal, sumLines } from './totals';

const iva = { id: 1, name: 'IVA', percentage: '19.00' };
const ico = { id: 2, name: 'ICO', percentage: 8.5 };
const round: Round = (amount) => roundWithToFixed(amount, 2);
/**
 * Leaves amounts as they are, to show that `sumLines` itself rounds only through the function it
 * is given.
 */
const exact: Round = (amount) => amount;

const line = { price: 10, quantity: 3, discount: 0, tax: [iva] };

// In the first row, 3 x 10 = 30, less 10 % is 27, and 19 % of that is 5.13, so the total is 30 - 3
// + 5.13 = 32.13. For two lines of 0.333, each tax of 0.06327 becomes 0.06 before they are added.
// The discount of 40 % on 1.125 is 1.13 - 0.67 = 0.46, not 0.45.
test.each([
  ['discount and tax', [{ ...line, discount: 10 }], round, [30, 3, [5.13], 32.13]],
  [
    'taxes with the ids 1 and "1" as one',
    [line, { ...line, tax: [{ ...iva, id: '1' }] }],
    round,
    [60, 0, [11.4], 71.4],
  ],
  ['every tax of a line', [{ ...line, tax: [iva, ico] }], round, [30, 0, [5.7, 2.55], 38.25]],
  [
    'the rounded taxes of each line',
    [0.333, 0.333].map((price) => ({ ...line, price, quantity: 1 })),
    round,
    [0.666, 0, [0.12], 0.786],
  ],
  [
    'a discount that is the difference of two rounded amounts',
    [{ ...line, price: 1.125, quantity: 1, discount: 40, tax: [] }],
    round,
    [1.125, 0.46, [], 0.665],
  ],
  ['exact sums', [{ ...line, price: 0.125, quantity: 1 }], exact, [0.125, 0, [0.02375], 0.14875]],
  ['no lines', [], round, [0, 0, [], 0]],
])('adds up %s', (_, lines, rounding, [subtotal, discounts, taxes, total]) => {
  const totals = sumLines(lines, { round: rounding });
  const values = totals.invoiceTaxes.map(({ value }) => value);
  expect([totals.subtotal, totals.invoiceDiscounts, values, totals.total]).toEqual([
    subtotal,
    discounts,
    taxes,
    total,
  ]);
});

test('does not change the taxes of the lines', () => {
  sumLines([line], { round });
  // All rows share `iva`, so a sum written into it would carry over from one calculation to the
  // next.
  expect(iva).not.toHaveProperty('value');
});

const pesos: Pricing = { companyCurrency: 'MXN', documentCurrency: 'MXN', rates: { MXN: 1, USD: 20 }, round };

// From dollars, 2.5 x 20 = 50 per unit, times 4 is 200, plus 16 % is 232.
test.each([
  ['is 0 for a document in the company’s currency', pesos, [line], 0],
  [
    'is converted from dollars',
    { ...pesos, documentCurrency: 'USD' },
    [{ ...line, price: 2.5, quantity: 4, tax: [{ ...iva, percentage: '16.00' }] }],
    232,
  ],
  // If 8.5 % was rounded to 9 %, the total would be 128.
  [
    'uses the exact rates of two taxes',
    { ...pesos, documentCurrency: 'USD' },
    [{ ...line, price: 5, quantity: 1, tax: [iva, ico] }],
    127.5,
  ],
])('the total in the company’s currency %s', (_, pricing, lines, total) => {
  expect(companyTotal(lines, pricing)).toBe(total);
});
