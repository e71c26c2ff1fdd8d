/*
 * Checks the rows of the item details by flattening each into one text, such as "Price | $100.00",
 * and comparing whole lists, so that a missing, extra or misplaced row fails too. The translations
 * are loaded first because the expected texts are labels. Company data and permissions reach the
 * tested functions through `storage`, which a test writes before the calls that depend on it.
 */
import { expect, it } from 'vitest';
import type { AmountRow, DetailRow } from '@/components/details';
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { loadItemRules } from './countries';
import { detailRows, inventoryRows, priceListRows, priceRows, stockRows } from './itemDetails';
import type { Item, ItemInventory } from './itemsService';

// The expected texts are translated labels, so this has to finish before the tests run.
await startTranslations();

/**
 * A line is a plain string or an object with a text. Other properties, such as the tone of the
 * inactive status, are dropped and so aren't compared.
 */
const detailTexts = (rows: DetailRow[]) =>
  rows.map(({ heading, lines }) =>
    [heading, ...lines.map((line) => (typeof line === 'string' ? line : line.text))].join(' | '),
  );
const amountTexts = (rows: AmountRow[]) => rows.map(({ label, amount }) => `${label} | ${amount}`);

/**
 * The defaults contain no reference, description or inventory, so a test without overrides shows
 * the texts for missing values. Overrides come last and win.
 */
const item = (overrides: Partial<Item>): Item => ({
  id: 1,
  name: 'Pan',
  status: 'active',
  price: [],
  ...overrides,
});
/**
 * The percentage is a text with decimals, as in "19.00", which has to be shown as 19%. Taxes in a
 * test share the id 1, which is harmless because `priceRows` pairs taxes and amounts by position.
 */
const tax = (name: string, percentage: string) => ({
  id: 1,
  name,
  percentage,
  type: 'IVA',
  status: 'active',
});
const warehouse = { status: 'active', initialQuantity: '40.0000' };
/**
 * One quantity is a text and the other a negative number, since both forms have to be formatted:
 * "32.0000" as 32 and -1 as -1.
 */
const warehouses = [
  { ...warehouse, id: 1, name: 'Main', availableQuantity: '32.0000' },
  { ...warehouse, id: 2, name: 'Shop', availableQuantity: -1 },
];

it.each([
  [
    '100.00',
    [tax('IVA', '19.00'), tax('INC', '4')],
    ['Price | $100.00', 'IVA (19%) | + $19.00', 'INC (4%) | + $4.00', 'Price total | $123.00'],
  ],
  // Each row is rounded separately, and the total is the sum of the unrounded amounts.
  [0.125, [tax('IVA', '10'), tax('INC', '10')], ['$0.13', '+ $0.01', '+ $0.01', '$0.15']],
  [100, [], ['Price | $100.00']],
])('a price of %s with the taxes %j has the rows %j', (price, taxes, rows) => {
  // An expected text may be just a part of the row, so "$0.13" matches the price row without its
  // label. The number and order of the rows still have to agree.
  const shown = amountTexts(priceRows(price, taxes));
  expect(shown).toEqual(rows.map((row) => expect.stringContaining(row) as string));
});

// A unit cost of 0 still counts as inventoried, so the second item has its warehouse rows although
// the total is missing. With a cost of null and a quantity of 0, no row is left.
it.each<[string, string[], ItemInventory | undefined]>([
  [
    'in two warehouses',
    ['Main | 32', 'Shop | -1', 'Quantity available | 31'],
    { unitCost: 0, availableQuantity: '31.0', warehouses },
  ],
  ['without a total quantity', ['Main | 32', 'Shop | -1'], { unitCost: 0, warehouses }],
  ['that is sold out', ['Quantity available | 0'], { unitCost: '12.5', availableQuantity: 0 }],
  ['that is no longer inventoried', [], { unit: 'unit', unitCost: null, availableQuantity: 0 }],
  ['that was never inventoried', [], undefined],
])('an item %s has the stock rows %j', (_, rows, inventory) => {
  expect(amountTexts(stockRows(item({ inventory })))).toEqual(rows);
});

// The Costa Rican item has 5 in stock, so its unit is absent here, while the Colombian one has 0
// and shows it. In the last case, false and 0 are values and get a text, but the color of null is
// left out.
it.each<[CountryVersion, Partial<Item>, string[]]>([
  ['chile', {}, ['Reference | None', 'Description | None']],
  [
    'colombia',
    {
      status: 'inactive',
      reference: 'PAN-01',
      productKey: '0101 - Bread',
      description: 'Fresh',
      tax: [tax('IVA', '19.00'), tax('INC', '8.00')],
      inventory: { unit: 'unit', availableQuantity: 0 },
    },
    [
      'Status | Inactive',
      'Reference | PAN-01',
      'Product or service code | 0101 - Bread',
      'Description | Fresh',
      'Tax | IVA (19%) | INC (8%)',
      'Unit | unit',
    ],
  ],
  [
    'costaRica',
    {
      reference: { reference: 'A', type: 'OTHER' },
      tariffHeading: '190590900000',
      unit: 'Box',
      inventory: { unit: 'box', availableQuantity: 5 },
    },
    ['Reference | A', 'Reference type | Otros', 'Tariff heading | 190590900000', 'Description | None'],
  ],
  [
    'republicaDominicana',
    { reference: { reference: 'A', type: '' } },
    ['Reference | A', 'Reference type | None', 'Description | None'],
  ],
  [
    'usa',
    {
      customFields: [
        { key: 'fragile', name: 'Fragile', type: 'boolean', value: false },
        { key: 'barcode', name: 'Code', type: 'text', value: '0770' },
        { key: 'bestBefore', name: 'Best before', type: 'date', value: '2027-06-30' },
        { key: 'importRequest', name: 'Import', type: 'text', value: null },
        { key: 'units', name: 'Units', type: 'int', value: 0 },
        { key: 'color', name: 'Color', type: 'text', value: null },
      ],
    },
    [
      'Reference | None',
      'Barcode | 0770',
      'Import | Deactivated',
      'Description | None',
      'Custom fields | Fragile: No | Best before: 06/30/2027 | Units: 0',
    ],
  ],
])('in %s, the details of an item with %j are %j', async (country, overrides, rows) => {
  storage.write('ledmor_companyDetails', { applicationVersion: country } as CompanyDetails);
  const { detail } = await loadItemRules(country);
  expect(detailTexts(detailRows(item(overrides), detail))).toEqual(rows);
});

// The first expectation has to come before the permission is stored. The item is the same both
// times, so the cost row can come only from the permission.
it('shows the unit cost only to users with the permission', () => {
  const stocked = item({ inventory: { unit: 'unit', unitCost: '8.4', warehouses } });
  const quantities = 'Initial quantity | Main: 40 | Shop: 40';
  expect(detailTexts(inventoryRows(stocked))).toEqual(['Unit | unit', quantities]);
  const permissions = { company: { 'user-view-costs': 'allow' } } as const;
  storage.write('userSesionData', { id: 1, permissions });
  expect(detailTexts(inventoryRows(stocked))).toEqual(['Unit | unit', 'Unit cost | $8.40', quantities]);
});

it('shows the type of each price list', () => {
  const price = [
    { name: 'General', type: 'amount', price: 100, value: null },
    { name: 'Wholesale', type: 'percentage', price: '90.00', value: '10' },
  ] as const;
  // The constant is a readonly tuple, so it is copied into an array that an `Item` accepts.
  expect(priceListRows(item({ price: [...price] }))).toEqual([
    { name: 'General', type: 'Specific value', price: '$100.00' },
    { name: 'Wholesale', type: 'Percentage (10%)', price: '$90.00' },
  ]);
});
