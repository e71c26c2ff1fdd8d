/*
 * Checks what a late load of the lists does to values that the form already has. The services give
 * fixed answers, the lists start as not loaded, and reloadList then runs on a context whose client
 * or currency is already set.
 */
import { expect, test, vi } from 'vitest';
import { copyFromClient } from '../changes';
import type { DocumentName } from '../kinds';
import { contextOf, dollar, line } from '../testContext';
import { reloadList } from './documentLists';

const priceList = (id: number) => ({ id, name: `Lista ${id}`, status: 'active' });

vi.mock('@/services/priceLists', async (original) => ({
  ...(await original<object>()),
  // Has no list 9, so the client's deleted list can't be found after loading.
  getPriceLists: () => Promise.resolve([priceList(1), priceList(2)]),
}));
vi.mock('@/services/currencies', () => ({ getCurrencies: () => Promise.resolve([dollar]) }));

const notLoaded = { priceLists: undefined, currencies: undefined };
const ana = { id: 3, name: 'Ana' };

test.each<[string, (number | undefined)[], DocumentName, object | undefined, object, number[]]>([
  ['has list 2', [2, 2], 'invoice', undefined, { ...ana, priceList: priceList(2) }, [7, 9000]],
  ['has no list', [1, 1], 'invoice', undefined, ana, [7, 10_000]],
  [
    'has the deleted list 9',
    [9, undefined],
    'remission',
    {},
    { ...ana, priceList: priceList(9) },
    [7, 10_000],
  ],
])(
  'if the client %s, the price list before and after loading the lists is %j, and the lines keep their prices',
  async (_, ids, name, stored, client, prices) => {
    const context = contextOf(name, { lists: notLoaded, stored, typed: { client: client as typeof ana } });
    copyFromClient(context);
    const [before, after] = ids;
    // Set after the client is copied, so only the reload could still change these prices.
    context.record.lines = [line({ price: 7 }), line({ price: prices[1] })];
    expect(context.record.priceList?.id).toBe(before);
    await reloadList(context, 'priceLists');
    expect(context.record.priceList?.id).toBe(after);
    expect(context.record.lines.map(({ price }) => price)).toEqual(prices);
  },
);

test('an edited rate stays when the currencies are loaded later', async () => {
  const context = contextOf('estimate', { lists: notLoaded, stored: { currency: dollar } });
  // A copy, because a change to `dollar` itself would also change the answer of getCurrencies.
  // This way the 5000 expected in the loaded list has to come from the record.
  context.record.currencyTemp = { ...dollar, exchangeRate: '5000' };
  await reloadList(context, 'currencies');
  expect(context.lists.currencies).toMatchObject([{ code: 'USD', exchangeRate: '5000' }, { code: 'COP' }]);
});
