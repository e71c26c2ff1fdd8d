/*
 * Checks which price a line gets when the currency, rate or price list of its document changes.
 * Lines with price lists take the listed price again, and a typed one is lost. Lines without them
 * are converted from `enteredPrice`, so several tests pass a line through `withEnteredPrice` first
 * and then through `repriceLine`.
 */
import { describe, expect, test } from 'vitest';
import { type Pricing, roundWithToFixed } from './money';
import { defaultPrice, repriceLine, withEnteredPrice } from './pricing';

const round = (amount: number) => roundWithToFixed(amount, 2);
const pesos: Pricing = {
  companyCurrency: 'COP',
  documentCurrency: 'COP',
  rates: { COP: 1, USD: 4000, EUR: 5000 },
  round,
};
const dollars = { ...pesos, documentCurrency: 'USD' };
const euros = { ...pesos, documentCurrency: 'EUR' };
const dollarsAtNewRate = { ...dollars, rates: { ...pesos.rates, USD: 5000 } };
/**
 * The id is a string here but a number in `priceLists`, so the lookup has to match both.
 */
const wholesale = { ...pesos, priceList: { id: '2' } };

/**
 * The first price has three decimals, which shows whether a price was rounded: it stays 10000.005
 * in pesos, and becomes 2.5 in dollars.
 */
const priceLists = [
  { idPriceList: 1, price: '10000.005' },
  { idPriceList: 2, price: 9000 },
];

test.each([
  ['the base price', pesos, 10_000.005],
  ['the base price in dollars, rounded', dollars, 2.5],
  ['the price in the selected list', wholesale, 9000],
  ['the base price, if the selected list has none', { ...pesos, priceList: { id: 3 } }, 10_000.005],
])('the default price is %s', (_, pricing, price) => {
  expect(defaultPrice({ price: 1, priceLists }, pricing)).toBe(price);
});

// The flag is `repricesOnRateChange`. It only matters for a new rate: the row from dollars to
// pesos passes false and is still repriced. List 3 has no price, so the same row of `priceLists`
// is found before and after, and 7 stays.
test.each([
  [9000, 'a change to a price list with another price', pesos, wholesale, true],
  [7, 'a change to a price list without another price', pesos, { ...pesos, priceList: { id: 3 } }, true],
  [2.5, 'a change to a foreign currency', pesos, dollars, true],
  [10_000.005, "a change to the company's currency", dollars, pesos, false],
  [2, 'a change of the rate', dollars, dollarsAtNewRate, true],
  [7, 'a change of the rate in a stored remission', dollars, dollarsAtNewRate, false],
  [
    7,
    'a change of the rate of a currency that the document does not use',
    pesos,
    { ...pesos, rates: dollarsAtNewRate.rates },
    true,
  ],
  [7, 'no change', dollars, { ...dollars }, true],
])('a line with the typed price 7 costs %d after %s', (price, _, before, now, repricesOnRateChange) => {
  expect(repriceLine({ price: 7, priceLists }, before, now, { repricesOnRateChange }).price).toBe(price);
});

test.each([
  ['currency', pesos, dollars],
  ['price list', pesos, wholesale],
  ['rate', dollars, dollarsAtNewRate],
])('a typed price is lost after a change of the %s, even if that is changed back', (_, before, now) => {
  // For the currency, 7 becomes 2.5 and then 10000.005, not 7 again.
  const line = repriceLine(repriceLine({ price: 7, priceLists }, before, now), now, before);
  expect(line.price).toBe(defaultPrice(line, before));
});

describe('without a price list', () => {
  const typed = (price: number, pricing: Pricing) => withEnteredPrice({ price, priceLists: [] }, pricing);

  // Euros are reached through pesos: 5 * 4000 / 5000 = 4. In the last row the line is repriced,
  // but its entered price is already in dollars, so it comes back unchanged.
  test.each([
    ['is converted from pesos into dollars', typed(1000, pesos), pesos, dollars, 0.25],
    ['is converted from dollars into pesos', typed(5, dollars), dollars, pesos, 20_000],
    ['is converted from dollars into euros', typed(5, dollars), dollars, euros, 4],
    ['in dollars stays if the rate changes', typed(5, dollars), dollars, dollarsAtNewRate, 5],
  ])('a price %s', (_, line, before, now, price) => {
    expect(repriceLine(line, before, now).price).toBe(price);
  });

  test('a price is the same again when the currency is changed back, unless the user has entered another one', () => {
    const converted = repriceLine(typed(99.99, pesos), pesos, dollars);
    expect(converted.price).toBe(0.02);
    // 0.02 equals the converted price, so `withEnteredPrice` keeps the 99.99 pesos as the source.
    // Typing 0.03 replaces that source, and 0.03 * 4000 gives 120.
    expect(repriceLine(withEnteredPrice(converted, dollars), dollars, pesos).price).toBe(99.99);
    expect(repriceLine(withEnteredPrice({ ...converted, price: 0.03 }, dollars), dollars, pesos).price).toBe(
      120,
    );
  });
});
