/*
 * Tests the rules for saving an item: which error comes first in each country, and what is sent
 * for the inventory, taxes, units and prices. `contextOf` builds the form's state from a country,
 * a stored item, typed values and loaded lists. The tests then pass it to `firstError`, `bodyOf`
 * or the functions that offer choices. Where the reaction to a change matters, `changeField` makes
 * the change, so that the field's own handler runs, too.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { startTranslations } from '@/i18n';
import { bodyOf, taxChoices, taxesOf } from './item';
import type { ItemInventory } from './itemsService';
import { recalculatePrices } from './priceLists';
import { addableWarehouses } from './stock';
import { changeField, contextOf, firstError } from './testContext';

await startTranslations();

/**
 * Enough to save in the first country below. The cases add to it or take something away.
 */
const validItem = { name: 'Pan', basePrice: 10 };
const warehouse = (id: number, status = 'active') => ({ id, name: `Bodega ${id}`, status });
/**
 * Warehouse 3 is inactive in both lists, so a rule that counted it would see two warehouses
 * instead of one.
 */
const [oneActiveWarehouse, twoActiveWarehouses] = [
  { warehouses: [warehouse(1), warehouse(3, 'inactive')] },
  { warehouses: [warehouse(1), warehouse(2), warehouse(3, 'inactive')] },
];
const inventoriedItem = { ...validItem, isInventariable: true };
/**
 * Serves as a product key and as a unit, since both fields hold a code with a key and a name.
 */
const productKeyOrUnit = { key: '01010101', name: '01010101 - Pan' };

// The error is a part of the expected message. If several values are missing, the order of the
// checks matters: an inventoried item without unit, cost and quantity first reports the unit, then
// the cost, then the quantity. A cost or quantity of 0 counts as filled in, but a base price of 0
// doesn't. If the warehouses couldn't be loaded, a new inventoried item is refused, while an
// unchanged stored one can still be saved.
it.each<[CountryVersion, typed: Record<string, unknown>, error: string | undefined, context?: object]>([
  ['usa', { basePrice: 10 }, 'name'],
  ['usa', { name: 'Pan' }, 'price'],
  ['usa', { name: 'Pan', basePrice: 0 }, 'price'],
  ['usa', { name: 'Pan', basePrice: -1 }, 'greater than or equal to 0'],
  ['usa', validItem, undefined],
  ['usa', { ...validItem, 'inventory.unit': undefined }, undefined],
  ['usa', validItem, 'only add inventoried', { documentKind: 'bill' }],
  ['usa', validItem, undefined, { documentKind: 'invoice' }],
  [
    'usa',
    { ...inventoriedItem, 'inventory.unit': undefined },
    'unit of the inventoried',
    { lists: oneActiveWarehouse },
  ],
  ['usa', inventoriedItem, 'cost', { lists: oneActiveWarehouse }],
  ['usa', { ...inventoriedItem, 'inventory.unitCost': 0 }, 'initial quantity', { lists: oneActiveWarehouse }],
  [
    'usa',
    { ...inventoriedItem, 'inventory.unitCost': 0, 'inventory.initialQuantity': 0 },
    undefined,
    { lists: oneActiveWarehouse },
  ],
  [
    'usa',
    { ...inventoriedItem, 'inventory.unitCost': 1, 'inventory.initialQuantity': 5 },
    'by warehouse',
    { lists: twoActiveWarehouses },
  ],
  [
    'usa',
    {
      ...inventoriedItem,
      'inventory.unitCost': 1,
      'inventory.warehouses': [{ id: 2, initialQuantity: null }],
    },
    'each warehouse',
    { lists: twoActiveWarehouses },
  ],
  [
    'usa',
    { ...inventoriedItem, 'inventory.unitCost': 1, 'inventory.initialQuantity': 5 },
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
  // An item with quantities by warehouse keeps them, even if there is only one warehouse.
  [
    'usa',
    { ...inventoriedItem, 'inventory.unitCost': 1, 'inventory.warehouses': [{ id: 1, initialQuantity: 4 }] },
    undefined,
    { lists: oneActiveWarehouse },
  ],
  ['peru', { ...validItem, 'inventory.unit': undefined }, 'unit'],
  ['argentina', { ...validItem, 'inventory.unit': undefined }, 'unit'],
  ['costaRica', { ...validItem, 'inventory.unit': undefined }, 'unit'],
  ['costaRica', { ...validItem, 'reference.reference': 'PAN' }, 'select its type'],
  ['costaRica', { ...validItem, tariffHeading: '19059090000' }, '12'],
  ['costaRica', { ...validItem, tariffHeading: '1905-9090000' }, '12'],
  ['costaRica', { ...validItem, tariffHeading: '190590900000' }, undefined],
  // Inventoried items skip Costa Rica's checks.
  [
    'costaRica',
    { ...inventoriedItem, tariffHeading: '1', 'inventory.unitCost': 1, 'inventory.initialQuantity': 1 },
    undefined,
  ],
  ['mexico', validItem, 'unit'],
  ['mexico', { ...validItem, unitTemp: productKeyOrUnit }, undefined],
  ['mexico', { ...validItem, unitTemp: productKeyOrUnit }, 'key', { settings: { stampVersion: '3.3' } }],
])('in %s, saving %o shows the error "%s"', async (country, typed, message, context) => {
  const error = firstError(await contextOf(country, { typed, ...context }));
  // Cases without a message must pass all checks, not just avoid a certain error.
  if (message) expect(error).toContain(message);
  else expect(error).toBeUndefined();
});

// The same typed reference is sent as plain text or as an object with a type, depending on the
// country.
it.each<[CountryVersion, Record<string, unknown>, object]>([
  ['colombia', { 'reference.reference': '007' }, { reference: '007' }],
  ['costaRica', { 'reference.reference': '007' }, { reference: { reference: '007', type: '' } }],
  ['republicaDominicana', {}, { itemType: 'product', reference: { reference: '', type: '' } }],
  ['mexico', { productKeyTemp: productKeyOrUnit }, { productKey: '01010101' }],
])('in %s, %o is sent as %o', async (country, typed, sent) => {
  expect(bodyOf(await contextOf(country, { typed }))).toMatchObject(sent);
});

// An empty text removes the stored key. If nothing is stored, there is nothing to remove, so the
// key is undefined and JSON leaves it out.
it.each([
  [undefined, undefined],
  ['', undefined],
  ['0101', ''],
])('if the product key in the form is empty, the stored key %j is sent as %j', async (stored, productKey) => {
  const context = await contextOf('mexico', { stored: { productKey: stored } });
  expect(bodyOf(context)).toMatchObject({ id: 1, productKey });
});

/**
 * The amounts are texts, as in a stored item. The cases below show which of them are sent as
 * numbers and which are passed on as they are.
 */
const stock: ItemInventory = {
  unit: 'box',
  unitCost: '12.5000',
  initialQuantity: '40',
  availableQuantity: '32',
};
const row = { ...warehouse(1), initialQuantity: 40, availableQuantity: 32 };

// An unchanged cost is left out of the request, unless it is 0. A changed cost is sent, even if
// the new one is 0. An item that is no longer inventoried sends null for cost and initial
// quantity, which differs from leaving them out. With rows for warehouses, the quantities are sent
// in those rows.
it.each<[string, object, ItemInventory | undefined, Record<string, unknown>]>([
  ['a new service', { unit: 'unit' }, undefined, {}],
  [
    'a new product',
    { unit: 'unit', unitCost: 2, initialQuantity: 5, availableQuantity: 5 },
    undefined,
    { isInventariable: true, 'inventory.unitCost': 2, 'inventory.initialQuantity': 5 },
  ],
  ['an unchanged product', { unit: 'box', initialQuantity: 40, availableQuantity: '32' }, stock, {}],
  ['a product with another cost', { unitCost: 13 }, stock, { 'inventory.unitCost': 13 }],
  ['a product whose cost is changed to 0', { unitCost: 0 }, stock, { 'inventory.unitCost': 0 }],
  ['an unchanged product with a cost of 0', { unitCost: 0 }, { ...stock, unitCost: 0 }, {}],
  [
    'a product that is no longer inventoried',
    { unit: 'box', unitCost: null, initialQuantity: null },
    stock,
    { isInventariable: false },
  ],
  [
    'a product with a quantity for each warehouse',
    { availableQuantity: '32', warehouses: [row] },
    { ...stock, warehouses: [row] },
    {},
  ],
])('%s is sent with the inventory %j', async (_, sent, storedInventory, typed) => {
  // Stays undefined for the new items, so that the context has no stored item at all.
  const stored = storedInventory && { inventory: storedInventory };
  const body = bodyOf(await contextOf('colombia', { stored, typed, lists: oneActiveWarehouse })).inventory!;
  expect(body).toMatchObject(sent);
  // `toMatchObject` ignores additional properties, so a cost that shouldn't be sent needs its own
  // check.
  if (!('unitCost' in sent)) expect(body.unitCost).toBeUndefined();
});

it.each<[CountryVersion, string, unknown[]]>([
  ['republicaDominicana', 'itemType', ['service', 'product']],
  ['colombia', 'isInventariable', [false, true]],
])(
  'in %s, the inventory is unchanged after the user has changed %s and changed it back',
  async (country, path, values) => {
    // The only unit is the stored one, and it is for products. When the type is "product" again,
    // `unitFor` has to find "box" through the stored item.
    const lists = {
      ...oneActiveWarehouse,
      units: [{ key: 'box', value: 'Caja', itemType: 'product' as const }],
    };
    // The type and the inventory are both stored, because the way back relies on them: the handler
    // of `itemType` makes the item inventoried again only if the stored one was.
    const stored = { itemType: 'product' as const, inventory: stock };
    const context = await contextOf(country, { stored, lists });
    const untouched = bodyOf(context);
    // One after the other, because a handler can be asynchronous: the one of `itemType` waits for
    // the units before it sets the unit.
    for (const value of values) await changeField(context, path, value);
    expect(bodyOf(context)).toEqual(untouched);
  },
);

it('offers active warehouses that the item doesn’t have yet, unless only one is active', async () => {
  // The rows stand for the warehouses that the item already has.
  const offered = async (rows: object[], lists: object) =>
    addableWarehouses(await contextOf('colombia', { typed: { 'inventory.warehouses': rows }, lists }));
  expect(await offered([], oneActiveWarehouse)).toEqual([]);
  // The item's only row is for the inactive warehouse 3, so both active ones are still offered.
  expect(await offered([{ id: '3' }], twoActiveWarehouses)).toEqual([warehouse(1), warehouse(2)]);
  // The row's id is the text "2" and the warehouse's id is the number 2, but they have to count as
  // the same warehouse.
  expect(await offered([{ id: '2' }, { id: '3' }], twoActiveWarehouses)).toEqual([warehouse(1)]);
});

const tax = (id: number, status = 'active') => ({ id, name: `IVA ${id}`, percentage: '19.00', status });

// The form edits only the first tax, and further taxes have to survive a save. If the first is
// removed, a row with the id null takes its place, so [9, 1] becomes [null, 1]. If it is
// untouched, even an inactive tax is sent back as it was stored.
it.each([
  ['a new item with a tax', [{ id: 2 }], undefined, 2],
  ['a new item without a tax', undefined, undefined, ''],
  ['a stored item without a tax', [{ id: null }], [], ''],
  [
    'an unchanged item with an inactive and an active tax',
    [tax(9, 'inactive'), tax(1)],
    [tax(9, 'inactive'), tax(1)],
    undefined,
  ],
  ['an item whose first tax is changed', [tax(2), tax(1)], [tax(9, 'inactive'), tax(1)], 2],
  ['an item whose first tax is removed', [{ id: null }, tax(1)], [tax(9), tax(1)], ''],
])('%s is sent with the taxes %j', async (_, sent, stored, chosen) => {
  // An empty text means that the user chose no tax. Undefined means that the field wasn't touched,
  // so the stored tax stays.
  const typed = chosen === undefined ? undefined : { taxIdTemp: chosen };
  // Tax 9 isn't in the list, so an item that keeps it has to take it from its stored taxes.
  const lists = { taxes: [tax(1), tax(2)] };
  const context = await contextOf('colombia', { stored: stored && { tax: stored }, typed, lists });
  expect(bodyOf(context).tax).toEqual(sent);
  // Rows with the id null are placeholders for the request and don't count as taxes of the item.
  expect(taxesOf(context)).toHaveLength((sent ?? []).filter(({ id }) => id !== null).length);
});

it('offers the first tax of an item, even if inactive, and active taxes that the item doesn’t have', async () => {
  const lists = { taxes: [tax(1), tax(2), tax(3, 'inactive')] };
  const context = await contextOf('colombia', { stored: { tax: [tax(9, 'inactive'), tax(1)] }, lists });
  // Tax 9 is offered because it is the item's first, although it is inactive. Tax 1 is left out as
  // the item's second tax, and tax 3 because it is inactive.
  expect(taxChoices(context).map(({ id }) => id)).toEqual([9, 2]);
});

// "box" is a unit for products, so a service gets the first service unit, "hour". A product keeps
// "box", and without a stored unit it gets the first product unit, "unit".
it.each([
  ['service', 'box', 'hour'],
  ['product', 'box', 'box'],
  ['product', undefined, 'unit'],
] as const)(
  'after the type is changed to %s, an item with the stored unit %s has the unit %s',
  async (itemType, unit, expected) => {
    const units = (['unit product', 'box product', 'hour service', 'day service'] as const).map((row) => {
      // Each text holds a key and a type: "hour service" becomes the unit "hour" for services.
      const [key, itemType] = row.split(' ') as [string, 'product' | 'service'];
      return { key, value: key, itemType };
    });
    const stored = unit && { inventory: { unit } };
    const context = await contextOf('republicaDominicana', { stored, lists: { units } });
    // The unit changes in the field's handler, so setting the type directly in the record wouldn't
    // be enough.
    await changeField(context, 'itemType', itemType);
    expect(context.record.inventory.unit).toBe(expected);
  },
);

it('a new base price changes list 1 and percentage lists, but not fixed prices', async () => {
  // List 2 takes 10 percent off the base price: 200 gives the stored 180.
  const price = [
    { idPriceList: 1, price: 200 },
    { idPriceList: 2, type: 'percentage' as const, value: '10', price: '180' },
    { idPriceList: 3, type: 'amount' as const, price: '150' },
  ];
  const context = await contextOf('colombia', { stored: { price }, typed: { basePrice: 19.99 } });
  context.record.priceLists = recalculatePrices(context.record);
  // With the new base price of 19.99, list 2 gets 19.99 × 0.9 = 17.991, which isn't rounded. The
  // fixed price of list 3 is still the stored text.
  expect(bodyOf(context).price.map((row) => [row.idPriceList, row.price])).toEqual([
    [1, 19.99],
    [2, 17.991],
    [3, '150'],
  ]);
});
