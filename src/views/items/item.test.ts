import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { startTranslations } from '@/i18n';
import { bodyOf, taxChoices, taxesOf } from './item';
import type { ItemInventory } from './itemsService';
import { repriced } from './priceLists';
import { freeWarehouses } from './stock';
import { contextOf, fill, refusalOf } from './testContext';

await startTranslations();

const priced = { name: 'Pan', basePrice: 10 };
const place = (id: number, status = 'active') => ({ id, name: `Bodega ${id}`, status });
const [one, two] = [
  { warehouses: [place(1), place(3, 'inactive')] },
  { warehouses: [place(1), place(2), place(3, 'inactive')] },
];
const kept = { ...priced, isInventariable: true };
const code = { key: '01010101', name: '01010101 - Pan' };

it.each<[CountryVersion, Record<string, unknown>, string | undefined, object?]>([
  ['usa', { basePrice: 10 }, 'name'],
  ['usa', { name: 'Pan' }, 'price'],
  ['usa', { name: 'Pan', basePrice: 0 }, 'price'],
  ['usa', { name: 'Pan', basePrice: -1 }, 'greater than or equal to 0'],
  ['usa', priced, undefined],
  ['usa', { ...priced, 'inventory.unit': undefined }, undefined],
  ['usa', priced, 'only add inventoried', { for: 'bill' }],
  ['usa', priced, undefined, { for: 'invoice' }],
  ['usa', { ...kept, 'inventory.unit': undefined }, 'unit of the inventoried', { lists: one }],
  ['usa', kept, 'cost', { lists: one }],
  ['usa', { ...kept, 'inventory.unitCost': 0 }, 'initial quantity', { lists: one }],
  ['usa', { ...kept, 'inventory.unitCost': 0, 'inventory.initialQuantity': 0 }, undefined, { lists: one }],
  [
    'usa',
    { ...kept, 'inventory.unitCost': 1, 'inventory.initialQuantity': 5 },
    'by warehouse',
    { lists: two },
  ],
  [
    'usa',
    { ...kept, 'inventory.unitCost': 1, 'inventory.warehouses': [{ id: 2, initialQuantity: null }] },
    'each warehouse',
    { lists: two },
  ],
  [
    'usa',
    { ...kept, 'inventory.unitCost': 1, 'inventory.initialQuantity': 5 },
    'could not be loaded',
    { lists: { warehouses: undefined } },
  ],
  [
    'usa',
    {},
    undefined,
    {
      lists: { warehouses: undefined },
      stored: { inventory: { unit: 'unit', unitCost: 1, initialQuantity: 5 } },
    },
  ],
  // What was distributed once stays so, even to a single place.
  [
    'usa',
    { ...kept, 'inventory.unitCost': 1, 'inventory.warehouses': [{ id: 1, initialQuantity: 4 }] },
    undefined,
    { lists: one },
  ],
  ['peru', { ...priced, 'inventory.unit': undefined }, 'unit'],
  ['argentina', { ...priced, 'inventory.unit': undefined }, 'unit'],
  ['costaRica', { ...priced, 'inventory.unit': undefined }, 'unit'],
  ['costaRica', { ...priced, 'reference.reference': 'PAN' }, 'select its type'],
  ['costaRica', { ...priced, tariffHeading: '19059090000' }, '12'],
  ['costaRica', { ...priced, tariffHeading: '1905-9090000' }, '12'],
  ['costaRica', { ...priced, tariffHeading: '190590900000' }, undefined],
  [
    'costaRica',
    { ...kept, tariffHeading: '1', 'inventory.unitCost': 1, 'inventory.initialQuantity': 1 },
    undefined,
  ],
  ['mexico', priced, 'unit'],
  ['mexico', { ...priced, unitTemp: code }, undefined],
  ['mexico', { ...priced, unitTemp: code }, 'key', { settings: { stampVersion: '3.3' } }],
])('in %s, %o is refused with %s', async (country, typed, refused, how) => {
  const refusal = refusalOf(await contextOf(country, { typed, ...how }));
  if (refused) expect(refusal).toContain(refused);
  else expect(refusal).toBeUndefined();
});

it.each<[CountryVersion, Record<string, unknown>, object]>([
  ['colombia', { 'reference.reference': '007' }, { reference: '007' }],
  ['costaRica', { 'reference.reference': '007' }, { reference: { reference: '007', type: '' } }],
  ['republicaDominicana', {}, { itemType: 'product', reference: { reference: '', type: '' } }],
  ['mexico', { productKeyTemp: code }, { productKey: '01010101' }],
])('in %s, %o is sent as %o', async (country, typed, sent) => {
  expect(bodyOf(await contextOf(country, { typed }))).toMatchObject(sent);
});

it.each([
  [undefined, undefined],
  ['', undefined],
  ['0101', ''],
])('without its code, a product that came with %s is sent with %s', async (stored, productKey) => {
  const context = await contextOf('mexico', { stored: { productKey: stored } });
  expect(bodyOf(context)).toMatchObject({ id: 1, productKey });
});

const stock: ItemInventory = {
  unit: 'box',
  unitCost: '12.5000',
  initialQuantity: '40',
  availableQuantity: '32',
};
const row = { ...place(1), initialQuantity: 40, availableQuantity: 32 };

it.each<[string, ItemInventory | undefined, Record<string, unknown>, object]>([
  ['a new service', undefined, {}, { unit: 'unit' }],
  [
    'a new product',
    undefined,
    { isInventariable: true, 'inventory.unitCost': 2, 'inventory.initialQuantity': 5 },
    { unit: 'unit', unitCost: 2, initialQuantity: 5, availableQuantity: 5 },
  ],
  ['an untouched one', stock, {}, { unit: 'box', initialQuantity: 40, availableQuantity: '32' }],
  ['one with another cost', stock, { 'inventory.unitCost': 13 }, { unitCost: 13 }],
  ['one that costs nothing any more', stock, { 'inventory.unitCost': 0 }, { unitCost: 0 }],
  ['one that never did', { ...stock, unitCost: 0 }, {}, { unitCost: 0 }],
  [
    'one that is no longer kept',
    stock,
    { isInventariable: false },
    { unit: 'box', unitCost: null, initialQuantity: null },
  ],
  ['a distributed one', { ...stock, warehouses: [row] }, {}, { availableQuantity: '32', warehouses: [row] }],
])('the stock of %s', async (_, inventory, typed, sent) => {
  const stored = inventory && { inventory };
  const body = bodyOf(await contextOf('colombia', { stored, typed, lists: one })).inventory!;
  expect(body).toMatchObject(sent);
  if (!('unitCost' in sent)) expect(body.unitCost).toBeUndefined();
});

it.each<[CountryVersion, string, unknown[]]>([
  ['republicaDominicana', 'itemType', ['service', 'product']],
  ['colombia', 'isInventariable', [false, true]],
])('in %s, a wrong %s that is put right changes no stock', async (country, path, values) => {
  const lists = { ...one, units: [{ key: 'box', value: 'Caja', itemType: 'product' as const }] };
  const stored = { itemType: 'product' as const, inventory: stock };
  const context = await contextOf(country, { stored, lists });
  const untouched = bodyOf(context);
  for (const value of values) await fill(context, path, value);
  expect(bodyOf(context)).toEqual(untouched);
});

it('is distributed to open warehouses that have none of it yet', async () => {
  const free = async (rows: object[], lists: object) =>
    freeWarehouses(await contextOf('colombia', { typed: { 'inventory.warehouses': rows }, lists }));
  expect(await free([], one)).toEqual([]);
  expect(await free([{ id: '3' }], two)).toEqual([place(1), place(2)]);
  expect(await free([{ id: '2' }, { id: '3' }], two)).toEqual([place(1)]);
});

const tax = (id: number, status = 'active') => ({ id, name: `IVA ${id}`, percentage: '19.00', status });

it.each([
  ['a new item with a tax', undefined, 2, [{ id: 2 }]],
  ['a new item without', undefined, '', undefined],
  ['a stored item without', [], '', [{ id: null }]],
  [
    'one with two, the first an old one',
    [tax(9, 'inactive'), tax(1)],
    undefined,
    [tax(9, 'inactive'), tax(1)],
  ],
  ['one with another first tax', [tax(9, 'inactive'), tax(1)], 2, [tax(2), tax(1)]],
  ['one that lost its first tax', [tax(9), tax(1)], '', [{ id: null }, tax(1)]],
])('the taxes of %s', async (_, stored, chosen, sent) => {
  const typed = chosen === undefined ? undefined : { taxIdTemp: chosen };
  const lists = { taxes: [tax(1), tax(2)] };
  const context = await contextOf('colombia', { stored: stored && { tax: stored }, typed, lists });
  expect(bodyOf(context).tax).toEqual(sent);
  expect(taxesOf(context)).toHaveLength((sent ?? []).filter(({ id }) => id !== null).length);
});

it('offers no tax that the item has beside its first', async () => {
  const lists = { taxes: [tax(1), tax(2), tax(3, 'inactive')] };
  const context = await contextOf('colombia', { stored: { tax: [tax(9, 'inactive'), tax(1)] }, lists });
  expect(taxChoices(context).map(({ id }) => id)).toEqual([9, 2]);
});

it.each([
  ['service', 'box', 'hour'],
  ['product', 'box', 'box'],
  ['product', undefined, 'unit'],
] as const)('a %s that came with the unit %s gets %s', async (itemType, unit, expected) => {
  const units = (['unit product', 'box product', 'hour service', 'day service'] as const).map((row) => {
    const [key, itemType] = row.split(' ') as [string, 'product' | 'service'];
    return { key, value: key, itemType };
  });
  const stored = unit && { inventory: { unit } };
  const context = await contextOf('republicaDominicana', { stored, lists: { units } });
  await fill(context, 'itemType', itemType);
  expect(context.record.inventory.unit).toBe(expected);
});

it('moves the percentage lists with the base price', async () => {
  const price = [
    { idPriceList: 1, price: 200 },
    { idPriceList: 2, type: 'percentage' as const, value: '10', price: '180' },
    { idPriceList: 3, type: 'amount' as const, price: '150' },
  ];
  const context = await contextOf('colombia', { stored: { price }, typed: { basePrice: 19.99 } });
  context.record.priceLists = repriced(context.record);
  expect(bodyOf(context).price.map((row) => [row.idPriceList, row.price])).toEqual([
    [1, 19.99],
    [2, 17.991],
    [3, '150'],
  ]);
});
