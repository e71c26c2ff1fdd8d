/*
 * Pins down three kinds of rounding, the rounding chosen by a company's settings, and currency
 * conversion. Results are compared with `toBe`, so a leftover floating-point error would fail a
 * row.
 */
import { expect, test } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { convert, type Pricing, roundHalfUp, roundings, roundWithMathRound, roundWithToFixed } from './money';

// For -0.125, `toFixed` rounds the half away from zero, but `Math.round(-12.5)` is -12. The last
// two rows are numbers that JavaScript prints with an exponent, which `roundHalfUp` has to split
// off.
test.each([
  [0.125, 2, 0.13, 0.13, 0.13],
  [1.005, 2, 1, 1, 1.01],
  [1.115, 2, 1.11, 1.12, 1.12],
  [(267.9 * 15) / 100, 2, 40.18, 40.18, 40.19],
  [0.125, 6, 0.125, 0.125, 0.125],
  [-0.125, 2, -0.13, -0.12, -0.12],
  [1e-7, 2, 0, 0, 0],
  [1.5e21, 2, 1.5e21, 1.5e21, 1.5e21],
])(
  'rounds %d to %i decimals: %d with toFixed, %d with Math.round, %d half up',
  (amount, decimals, withToFixed, withMathRound, halfUp) => {
    expect(roundWithToFixed(amount, decimals)).toBe(withToFixed);
    expect(roundWithMathRound(amount, decimals)).toBe(withMathRound);
    expect(roundHalfUp(amount, decimals)).toBe(halfUp);
  },
);

// A scale of '0' is a real setting and must not fall back to `decimalPrecision`; only a missing
// scale does.
test.each([
  [{ calculationScale: '6', decimalPrecision: 2 }, 0.123457, 0.12],
  [{ calculationScale: '0', decimalPrecision: 2 }, 0, 0.12],
  [{ decimalPrecision: '4' }, 0.1235, 0.1235],
  [{}, 0.12, 0.12],
])(
  'a company with %j rounds 0.1234567 to %d for calculations, and to %d for display',
  (settings, calculated, shown) => {
    const company = settings as CompanyDetails;
    expect(roundings.calculationScale(company)(0.1234567)).toBe(calculated);
    expect(roundings.decimalPrecision(company)(0.1234567)).toBe(shown);
  },
);

// 3 EUR are 3 * 4500 / 4000 = 3.375, so 3.38. The USD amount keeps its third decimal because it
// isn't converted.
test.each([
  ["the document's currency", 'USD', 1.005, 1.005],
  ["the company's currency", 'COP', 10_000, 2.5],
  ['a third currency', 'EUR', 3, 3.38],
])('converts an amount in %s: %s %d is USD %d', (_, from, amount, converted) => {
  const rates = { COP: 1, USD: 4000, EUR: 4500 };
  const pricing: Pricing = {
    companyCurrency: 'COP',
    documentCurrency: 'USD',
    rates,
    round: (price) => roundWithToFixed(price, 2),
  };
  expect(convert(amount, from, pricing)).toBe(converted);
});
