import { expect, test, vi } from 'vitest';
import { contextOf, cup, dollar } from '@/documents/testContext';
import { purchasePrice } from './purchasePrice';

const getLatestBillWithItem = vi.hoisted(() => vi.fn<() => Promise<object[]>>());
vi.mock('./billsService', () => ({ getLatestBillWithItem }));
vi.mock('@/core/dialogs', async (original) => ({
  ...(await original<object>()),
  confirm: vi.fn(),
}));

const inPesos = contextOf('bill').pricing;
const inDollars = contextOf('bill', { typed: { currencyTemp: dollar } }).pricing;
const bought = (price: number | string, currency?: object, id = '7') => [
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
/** The exchange rate was lower then. */
const formerDollar = { ...dollar, exchangeRate: '3900.5' };

test.each([
  ['last', inPesos, bought('12.3456'), { price: 12.3456, code: 'COP' }],
  ['last, for a bill in dollars', inDollars, bought(8000), { price: 8000, code: 'COP' }],
  ['last in dollars', inPesos, bought(2, formerDollar), { price: 7801, code: 'COP' }],
  [
    'last in dollars, for a bill in dollars',
    inDollars,
    bought(2.125, formerDollar),
    { price: 2.125, code: 'USD' },
  ],
  ['never', inDollars, [], { price: 10_000, code: 'COP' }],
  ['under another id', inPesos, bought(5, undefined, '8'), undefined],
])('the suggested price of an item that was bought %s is %j', async (_, pricing, bills, suggested) => {
  getLatestBillWithItem.mockResolvedValueOnce(bills);
  expect(await purchasePrice(cup, pricing)).toEqual(suggested);
});

test('there is no suggested price after a failed request, nor for an account', async () => {
  getLatestBillWithItem.mockRejectedValueOnce(new Error('offline'));
  vi.spyOn(console, 'error').mockReturnValueOnce();
  expect(await purchasePrice(cup, inPesos)).toBeUndefined();
  expect(
    await purchasePrice({ id: 7, name: 'Arriendo', depth: 1, isACategory: true }, inPesos),
  ).toBeUndefined();
  expect(getLatestBillWithItem).toHaveBeenCalledTimes(7);
});
