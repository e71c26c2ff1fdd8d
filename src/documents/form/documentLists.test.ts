import { expect, test, vi } from 'vitest';
import { copyFromClient } from '../changes';
import type { DocumentName } from '../kinds';
import { contextOf, dollar, line } from '../testContext';
import { reloadList } from './documentLists';

const list = (id: number) => ({ id, name: `Lista ${id}`, status: 'active' });

vi.mock('@/services/priceLists', async (original) => ({
  ...(await original<object>()),
  getPriceLists: () => Promise.resolve([list(1), list(2)]),
}));
vi.mock('@/services/currencies', () => ({ getCurrencies: () => Promise.resolve([dollar]) }));

const notLoaded = { priceLists: undefined, currencies: undefined };
const ana = { id: 3, name: 'Ana' };

test.each<[string, DocumentName, object | undefined, object, (number | undefined)[], number[]]>([
  ['a client with its own list', 'invoice', undefined, { ...ana, priceList: list(2) }, [2, 2], [7, 9000]],
  ['a client without one', 'invoice', undefined, ana, [1, 1], [7, 10_000]],
  [
    'a client whose list is gone',
    'remission',
    {},
    { ...ana, priceList: list(9) },
    [9, undefined],
    [7, 10_000],
  ],
])(
  '%s decides the price list before and after the lists are loaded, and typed prices stay',
  async (_, name, stored, client, ids, prices) => {
    const context = contextOf(name, { lists: notLoaded, stored, typed: { client: client as typeof ana } });
    copyFromClient(context);
    const [before, after] = ids;
    context.record.lines = [line({ price: 7 }), line({ price: prices[1] })];
    expect(context.record.priceList?.id).toBe(before);
    await reloadList(context, 'priceLists');
    expect(context.record.priceList?.id).toBe(after);
    expect(context.record.lines.map(({ price }) => price)).toEqual(prices);
  },
);

test('an edited rate stays when the currencies are loaded later', async () => {
  const context = contextOf('estimate', { lists: notLoaded, stored: { currency: dollar } });
  context.record.currencyTemp = { ...dollar, exchangeRate: '5000' };
  await reloadList(context, 'currencies');
  expect(context.lists.currencies).toMatchObject([{ code: 'USD', exchangeRate: '5000' }, { code: 'COP' }]);
});
