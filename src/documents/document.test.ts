import { expect, test, vi } from 'vitest';
import {
  copyFromClient,
  editRate,
  moveDueDate,
  onWarehouseChange,
  removeLine,
  reprice,
  saveLine,
} from './changes';
import { currencyChoices } from './currency';
import { bodyOf, type DocumentDraft } from './document';
import { documentFields } from './form/documentFields';
import type { DocumentName } from './kinds';
import { withEnteredPrice } from './pricing';
import type { StoredDocument } from './stored';
import { contextOf, dollar, line, pesos } from './testContext';

const askAmount = vi.hoisted(() => vi.fn());
vi.mock('@/forms/askAmount', () => ({ askAmount }));
vi.useFakeTimers({ now: new Date('2027-01-31T20:00:00-05:00') });

const priceList = (id: number) => ({ id, name: `Lista ${id}`, status: 'active', type: 'amount' as const });
const lists = { priceLists: [priceList(1), priceList(2)] };
const client = {
  id: 3,
  name: 'Ana',
  priceList: priceList(2),
  term: { id: 1, name: '', days: '15' },
  seller: { id: 4, name: 'Luis' },
};

test.each([
  ['invoice', '2027-01-31', '2027-02-15', '2027-02-16', client.seller],
  ['estimate', '2027-03-02', '2027-02-15', '2027-03-03', client.seller],
  ['remission', '2027-01-31', '2027-01-31', '2027-02-01', client.seller],
  ['bill', '2027-01-31', '2027-01-31', '2027-02-01', null],
] as const)(
  'a new %s is due on %s; after choosing a client, on %s; after changing its date to the next day, on %s; its seller is %j',
  (name, first, withClient, moved, seller) => {
    const context = contextOf(name, { lists });
    const { record } = context;
    expect([record.date, record.dueDate]).toEqual(['2027-01-31', first]);
    record.client = client;
    copyFromClient(context);
    expect(record).toMatchObject({ dueDate: withClient, seller });
    record.date = '2027-02-01';
    moveDueDate(context);
    expect(record.dueDate).toBe(moved);
    // The seller stays if the next client has none.
    record.client = { id: 5, name: 'Eva' };
    copyFromClient(context);
    expect(record.seller).toEqual(seller);
  },
);

test.each([
  ['invoice', '2027-01-15', '2027-02-10'],
  ['invoice', '2027-02-10', '2027-02-10'],
  ['invoice', '2027-02-11', '2027-02-11'],
  ['remission', '2027-02-11', '2027-02-11'],
  ['bill', '2027-02-11', '2027-02-11'],
] as const)(
  '%s due on 2027-02-10: if its date changes to %s, it is due on %s; if its date then changes to 2027-01-15, on 2027-02-10 again',
  (name, date, due) => {
    const context = contextOf(name, { typed: { date, dueDate: '2027-02-10' } });
    moveDueDate(context);
    expect(context.record.dueDate).toBe(due);
    context.record.date = '2027-01-15';
    moveDueDate(context);
    expect(context.record.dueDate).toBe('2027-02-10');
  },
);

const clientWithDeletedList = { ...client, priceList: priceList(9) };

test.each([
  ['new invoice', 2, 9000, 'has list 2', client, 'invoice', undefined],
  ['new invoice', 1, 10_000, 'has no list', { id: 5, name: 'Eva' }, 'invoice', undefined],
  ['new invoice', 2, 9000, 'has a deleted list', clientWithDeletedList, 'invoice', undefined],
  ['new estimate', undefined, 9000, 'has a deleted list', clientWithDeletedList, 'estimate', undefined],
  ['new remission', 2, 9000, 'has a deleted list', clientWithDeletedList, 'remission', undefined],
  ['stored remission', undefined, 9000, 'has a deleted list', clientWithDeletedList, 'remission', {}],
] as const)(
  'a %s with price list 2 gets the list %s and the price %i if the new client %s',
  (_, id, price, _client, chosen, name, stored) => {
    const context = contextOf(name, {
      lists,
      stored,
      typed: { priceList: priceList(2), lines: [line({ price: 9000 })] },
    });
    context.record.client = chosen;
    copyFromClient(context);
    expect(context.record.priceList?.id).toBe(id);
    expect(context.record.lines[0]!.price).toBe(price);
  },
);

test('clearing the price list changes no prices, and new lines still use that list', () => {
  const context = contextOf('invoice', {
    lists,
    typed: { priceList: priceList(2), lines: [line({ price: 7 })] },
  });
  context.record.priceList = undefined;
  documentFields.priceList.onChange(context);
  expect(context.record.lines[0]!.price).toBe(7);
  expect(context.pricing.priceList).toEqual(priceList(2));
  expect(bodyOf(context).priceList).toBe('');
});

test('lines of a remission keep their price if the client changes, and are converted if the currency changes', () => {
  const remissionLine = withEnteredPrice(line({ price: 8000, remission: 5 }), contextOf('invoice').pricing);
  const context = contextOf('invoice', { lists, typed: { client, lines: [remissionLine] } });
  copyFromClient(context);
  expect(context.record.lines[0]!.price).toBe(8000);
  context.record.currencyTemp = dollar;
  reprice(context);
  expect(context.record.lines[0]!.price).toBe(2);
});

test('an edited rate recalculates the prices, and still applies when its currency is selected again', async () => {
  const context = contextOf('invoice', { typed: { currencyTemp: dollar, lines: [line({ price: 2.5 })] } });
  const { record } = context;
  // 0 and an empty rate are refused, `undefined` means "Cancel".
  askAmount.mockResolvedValueOnce(0).mockResolvedValueOnce(null).mockResolvedValueOnce(undefined);
  await editRate(context);
  expect(askAmount).toHaveBeenCalledTimes(3);
  expect(record.currencyTemp).toBe(dollar);

  askAmount.mockResolvedValueOnce(5000);
  await editRate(context);
  expect(record.lines[0]!.price).toBe(2);
  expect(dollar.exchangeRate).toBe('4000');

  saveLine(context, { ...record.lines[0]!, price: 3 });
  expect(record.lines.map(({ price }) => price)).toEqual([3]);
  for (const code of ['COP', 'USD']) {
    record.currencyTemp = context.lists.currencies!.find((currency) => currency.code === code)!;
    reprice(context);
  }
  expect(record.lines[0]!.price).toBe(2);
  expect(bodyOf(context)).toMatchObject({ currency: { code: 'USD', exchangeRate: '5000' } });
});

test.each([
  ['invoice', 0],
  ['bill', 1],
] as const)(
  'if the warehouse of a %s with one line changes, %i lines remain; back in the first warehouse, it has one line again',
  (name, remaining) => {
    const context = contextOf(name, { typed: { lines: [line()] } });
    const { record } = context;
    const [first, second] = [1, 2].map((id) => ({ id, name: '', status: 'active' }));
    record.warehouse = second;
    onWarehouseChange(context, first);
    expect(record.lines).toHaveLength(remaining);
    record.currencyTemp = dollar;
    reprice(context);
    record.warehouse = first;
    onWarehouseChange(context, second);
    expect(record.lines).toMatchObject([{ price: 2.5 }]);
  },
);

// The warehouses that the user chooses in turn, each with the ids of the lines entered there.
test.each<[string, [warehouse: number, entered?: number[]][], number[]]>([
  ['come back if the user has entered no others meanwhile', [[1, [7]], [2], [3], [1]], [7]],
  ['are lost if the user enters lines in another warehouse', [[1, [7]], [2, [8, 9]], [1]], []],
  [
    'are lost if the user enters lines in another warehouse and then visits a third',
    [[1, [7]], [2, [8]], [3], [1]],
    [],
  ],
  ['come back if they were entered last', [[1, [7]], [2, [8, 9]], [1], [2]], [8, 9]],
])('the lines of a warehouse %s', (_, visits, ids) => {
  const context = contextOf('invoice');
  const { record } = context;
  for (const [id, entered = []] of visits) {
    const before = record.warehouse;
    record.warehouse = { id, name: '', status: 'active' };
    onWarehouseChange(context, before);
    for (const item of entered) saveLine(context, line({ id: item }));
  }
  expect(record.lines.map(({ id }) => id)).toEqual(ids);
});

test('lines that the user has removed stay removed after a change to another warehouse and back', () => {
  const context = contextOf('invoice', { typed: { lines: [line({ id: 7 }), line({ id: 8 })] } });
  const { record } = context;
  const changeWarehouseAndBack = () => {
    const [first, second] = [1, 2].map((id) => ({ id, name: '', status: 'active' }));
    record.warehouse = second;
    onWarehouseChange(context, first);
    record.warehouse = first;
    onWarehouseChange(context, second);
    return record.lines.map(({ id }) => id);
  };
  expect(changeWarehouseAndBack()).toEqual([7, 8]);
  removeLine(context, record.lines[0]!.key);
  expect(changeWarehouseAndBack()).toEqual([8]);
  removeLine(context, record.lines[0]!.key);
  expect(changeWarehouseAndBack()).toEqual([]);
});

const pound = { code: 'GBP', symbol: '£', exchangeRate: '5100' };

test.each([
  ['a new document', ['COP', 'USD'], undefined],
  ['a document in an inactive currency', ['GBP', 'COP', 'USD'], pound],
  ['a document with an older exchange rate', ['USD', 'COP'], { ...dollar, exchangeRate: '3900' }],
])('%s can have the currencies %j', (_, codes, stored) => {
  const currencies = [dollar, { ...pound, status: 'inactive' }, { code: 'EUR', status: 'active' }];
  const choices = currencyChoices(currencies, pesos, stored);
  expect(choices.map(({ code }) => code)).toEqual(codes);
  expect(choices[0]).toEqual(stored ?? pesos);
});

const comments = [
  { id: 1, comment: 'Llamar' },
  { id: 2, comment: 'Viernes' },
];
const [item, category] = [line(), line({ typeItem: 'category' }, { price: [] })];

test.each<[DocumentName, Partial<StoredDocument> | undefined, Partial<DocumentDraft>, object]>([
  ['invoice', undefined, {}, { currency: undefined, comments: undefined }],
  [
    'invoice',
    undefined,
    { currencyTemp: dollar, commentTemp: 'Hola' },
    { currency: dollar, comments: ['Hola'] },
  ],
  ['invoice', { comments }, {}, { comments: ['Llamar', 'Viernes'] }],
  ['invoice', { comments }, { commentsTemp: [] }, { comments: [] }],
  [
    'invoice',
    { status: 'open' },
    { lines: [item] },
    { status: 'open', items: [{ id: 7 }], itemsTemp: [{ id: 7 }] },
  ],
  ['invoice', { priceList: priceList(9) }, {}, { priceList: priceList(9) }],
  ['estimate', { comments }, {}, { currency: [], comments }],
  ['remission', { priceList: priceList(9) }, {}, { priceList: undefined }],
  ['remission', { priceList: priceList(9) }, { priceList: null }, { priceList: '' }],
  [
    'bill',
    undefined,
    { lines: [category, item] },
    { purchases: { items: [{ id: 7 }], categories: [{ typeItem: 'category' }] } },
  ],
])('%s (stored: %j): if the user enters %j, the request contains %j', (name, stored, typed, sent) => {
  const body = bodyOf(contextOf(name, { stored, typed }));
  expect(body).toMatchObject(sent);
});
