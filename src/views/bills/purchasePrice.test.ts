/*
 * Tests the price that is suggested for an item from the latest bill containing it. The request is
 * replaced by a mock, and each case supplies its answer once, so the number of calls can be
 * checked at the end.
 */
import { expect, test, vi } from 'vitest';
import { contextOf, cup, dollar } from '@/documents/testContext';
import { purchasePrice } from './purchasePrice';

/**
 * Vitest moves `vi.mock` above the imports, so the mock function has to be hoisted as well to
 * exist by then.
 */
const getLatestBillWithItem = vi.hoisted(() => vi.fn<() => Promise<object[]>>());
vi.mock('./billsService', () => ({ getLatestBillWithItem }));
vi.mock('@/core/dialogs', async (original) => ({
  ...(await original<object>()),
  confirm: vi.fn(),
}));

const inPesos = contextOf('bill').pricing;
const inDollars = contextOf('bill', { typed: { currencyTemp: dollar } }).pricing;
/**
 * The wrong candidates have recognizable prices: another item costs 1, and a category with the
 * same id 7 costs 2.
 */
const billsWithItem = (price: number | string, currency?: object, id = '7') => [
  {
    currency,
    purchases: {
      items: [
        { id: '1', price: 1 },
        { id, price },
      ],
      categories: [{ id: '7', price: 2 }],
    },
  },
];
/**
 * The rate is text, as a service may send it. For a bill in pesos, 2 dollars become 2 × 3900.5 =
 * 7801 pesos.
 */
const dollarAtPurchase = { ...dollar, exchangeRate: '3900.5' };

test.each([
  ['pesos', 'bought for 12.3456 pesos', { price: 12.3456, code: 'COP' }, inPesos, billsWithItem('12.3456')],
  ['dollars', 'bought for 8000 pesos', { price: 8000, code: 'COP' }, inDollars, billsWithItem(8000)],
  [
    'pesos',
    'bought for 2 dollars',
    { price: 7801, code: 'COP' },
    inPesos,
    billsWithItem(2, dollarAtPurchase),
  ],
  [
    'dollars',
    'bought for 2.125 dollars',
    { price: 2.125, code: 'USD' },
    inDollars,
    billsWithItem(2.125, dollarAtPurchase),
  ],
  ['dollars', 'never bought', { price: 10_000, code: 'COP' }, inDollars, []],
  ['pesos', 'missing on the returned bill', undefined, inPesos, billsWithItem(5, undefined, '8')],
])(
  'on a bill in %s, the suggested price of an item that was %s is %j',
  async (_, _history, suggested, pricing, bills) => {
    getLatestBillWithItem.mockResolvedValueOnce(bills);
    expect(await purchasePrice(cup, pricing)).toEqual(suggested);
  },
);

test('there is no suggested price after a failed request, nor for an accounting category', async () => {
  getLatestBillWithItem.mockRejectedValueOnce(new Error('offline'));
  // Silences the expected error report once.
  vi.spyOn(console, 'error').mockReturnValueOnce();
  expect(await purchasePrice(cup, inPesos)).toBeUndefined();
  expect(
    await purchasePrice({ id: 7, name: 'Arriendo', depth: 1, isACategory: true }, inPesos),
  ).toBeUndefined();
  // One request per case above, one that failed, and none for the category.
  expect(getLatestBillWithItem).toHaveBeenCalledTimes(7);
});
