import { describe, expect, test } from 'vitest';
import { type Pricing, roundToScale } from './money';
import { listPrice, rememberEnteredPrice, repriceLine } from './pricing';

const round = (amount: number) => roundToScale(amount, 2);
const pesos: Pricing = {
  companyCurrency: 'COP',
  documentCurrency: 'COP',
  rates: { COP: 1, USD: 4000, EUR: 5000 },
  round,
};
const dollars = { ...pesos, documentCurrency: 'USD' };
const euros = { ...pesos, documentCurrency: 'EUR' };
const dearer = { ...dollars, rates: { ...pesos.rates, USD: 5000 } };
const wholesale = { ...pesos, priceList: { id: '2' } };

const priceLists = [
  { idPriceList: 1, price: '10000.005' },
  { idPriceList: 2, price: 9000 },
];

test.each([
  ['the base price', pesos, 10_000.005],
  ['in dollars, rounded', dollars, 2.5],
  ['that of the chosen list', wholesale, 9000],
  ['the base price where the list has none', { ...pesos, priceList: { id: 3 } }, 10_000.005],
])('a list price is %s', (_, pricing, price) => {
  expect(listPrice({ price: 1, priceLists }, pricing)).toBe(price);
});

// What a line of 7 costs after a change.
test.each([
  ['another price list with a price of its own', pesos, wholesale, true, 9000],
  ['another price list without one', pesos, { ...pesos, priceList: { id: 3 } }, true, 7],
  ['another currency', pesos, dollars, true, 2.5],
  ["back to the company's", dollars, pesos, false, 10_000.005],
  ['another rate', dollars, dearer, true, 2],
  ['another rate in a stored remission', dollars, dearer, false, 7],
  ['the rate of a currency that it has not', pesos, { ...pesos, rates: dearer.rates }, true, 7],
  ['nothing', dollars, { ...dollars }, true, 7],
])('%s decides the price', (_, before, now, repricesOnRateChange, price) => {
  expect(repriceLine({ price: 7, priceLists }, before, now, { repricesOnRateChange }).price).toBe(price);
});

test.each([
  ['currency', pesos, dollars],
  ['price list', pesos, wholesale],
  ['rate', dollars, dearer],
])('a typed price has given way to the list, also when the %s before is chosen again', (_, before, now) => {
  const line = repriceLine(repriceLine({ price: 7, priceLists }, before, now), now, before);
  expect(line.price).toBe(listPrice(line, before));
});

describe('without price rows', () => {
  const typed = (price: number, pricing: Pricing) => rememberEnteredPrice({ price, priceLists: [] }, pricing);

  test.each([
    ['pesos into dollars', typed(1000, pesos), pesos, dollars, 0.25],
    ['dollars into pesos', typed(5, dollars), dollars, pesos, 20_000],
    ['dollars into euros', typed(5, dollars), dollars, euros, 4],
    ['dollars at another rate', typed(5, dollars), dollars, dearer, 5],
  ])('a price keeps its worth: %s', (_, line, before, now, price) => {
    expect(repriceLine(line, before, now).price).toBe(price);
  });

  test('a price is the same again after a visit to another currency, and a new one counts from then on', () => {
    const visited = repriceLine(typed(99.99, pesos), pesos, dollars);
    expect(visited.price).toBe(0.02);
    expect(repriceLine(rememberEnteredPrice(visited, dollars), dollars, pesos).price).toBe(99.99);
    expect(
      repriceLine(rememberEnteredPrice({ ...visited, price: 0.03 }, dollars), dollars, pesos).price,
    ).toBe(120);
  });
});
