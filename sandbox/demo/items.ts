import type { ItemBody, ItemCustomField, ItemInventory } from '@/views/items/itemsService';
import type { Account } from '../accounts';
import { plain, sum } from '../fields';
import { itemRecord, type StoredItem } from '../records/itemRecord';
import { collection } from '../store';
import { customFields, priceLists, warehouses } from './lists';
import { worth } from './money';
import { goodsOf, shopOf, stockroom } from './shops';
import { taxes } from './taxes';
import { translatorFor } from './wording';

interface Role {
  kind?: 'service';
  /** The country's main one unless said. */
  tax?: 'none' | 'two' | 'former';
  /** The price lists that it has a price of its own in. */
  lists?: string[];
  /** By warehouse: how many there were, and how many are left. */
  stock?: Record<string, [number, number]>;
  /** No more can be sold than there is. */
  isLimited?: boolean;
  isFree?: boolean;
  isInactive?: boolean;
  /** Nothing but a name and a price, where the country asks for no more. */
  isBare?: boolean;
  /** What the shelf says has the tax in it. */
  isPricedWithTax?: boolean;
  /** What it counts as on a day without VAT. */
  vatFree?: string;
  custom?: Record<string, ItemCustomField['value']>;
  files?: ('picture' | 'pdf')[];
}

/** What is special about each of a shop's goods, in their order. */
const roles: Role[] = [
  { lists: ['2'], stock: { 1: [40, 32], 2: [12, 9] }, vatFree: 'SCHOOL_SUPPLIES', files: ['picture'] },
  { stock: { 1: [6, 0] } },
  { kind: 'service' },
  { lists: ['2', '3', '4'], stock: { 2: [25, 18] } },
  {
    stock: { 1: [60, 44] },
    vatFree: 'TOYS_AND_GAMES',
    custom: {
      barcode: '0770123456789',
      size: 2,
      unitsPerBox: 12,
      weight: 0.375,
      bestBefore: '2027-06-30',
      fragile: true,
      color: 'Beige',
      importRequest: true,
    },
  },
  { tax: 'two', stock: { 1: [24, 20] } },
  { isInactive: true },
  { tax: 'none', isBare: true },
  // The former warehouse still has some.
  { tax: 'former', stock: { 1: [15, 11], 3: [4, 4] }, isFree: true },
  {
    stock: { 1: [20, 2], 2: [5, 1] },
    isLimited: true,
    isPricedWithTax: true,
    custom: { size: 0, unitsPerBox: 0, weight: null, bestBefore: '2028-01-31', fragile: false },
    files: ['pdf'],
  },
];

function stockOf(account: Account, stock: NonNullable<Role['stock']>): ItemInventory {
  const rows = Object.entries(stock).map(([id, [initialQuantity, availableQuantity]]) => ({
    id,
    initialQuantity,
    availableQuantity,
  }));
  const places = warehouses(account).rows;
  const known = rows.flatMap((row) => {
    const place = places.find(({ id }) => id === row.id);
    return place ? { ...place, ...row } : [];
  });
  // With one warehouse nothing is distributed, but for what had been when there were more.
  if (places.length > 1 || stock[3]) return { warehouses: known };
  return {
    initialQuantity: sum(rows.map((row) => row.initialQuantity)),
    availableQuantity: sum(rows.map((row) => row.availableQuantity)),
  };
}

function customFieldsOf(account: Account, values: Role['custom'] = {}): ItemCustomField[] {
  const { size, ...others } = values;
  return customFields(account)
    .rows.filter(({ key }) => key in values)
    .map(({ id, key, options }) => ({ id, value: key === 'size' ? options[Number(size)] : others[key] }));
}

function demoItems(account: Account): StoredItem[] {
  const country = account.company.applicationVersion;
  const translate = translatorFor(account);
  const taxRows = taxes(account).rows;
  const main = taxRows[0]!;
  const chosenTaxes = { none: [], two: [main, taxRows.at(-2)!], former: [taxRows.at(-1)!] };
  const files = {
    picture: {
      name: translate('foto.png', 'photo.png'),
      url: `/sandbox/files/pictures/${shopOf(country)}.png`,
    },
    pdf: { name: translate('FICHA.PDF', 'DATASHEET.PDF'), url: '/sandbox/files/sample/ficha.pdf' },
  };
  const units =
    country === 'mexico' ? { product: 'H87', service: 'E48' } : { product: 'unit', service: 'service' };
  const needsUnit = ['mexico', 'peru', 'costaRica', 'argentina'].includes(country);

  return goodsOf(country).map(({ spanish, english, dollars, productKey }, index) => {
    const role = roles[index] ?? {};
    const { kind = 'product', isBare } = role;
    const shelfPrice = worth(account, dollars);
    const price = role.isPricedWithTax ? shelfPrice / (1 + Number(main.percentage) / 100) : shelfPrice;
    const lists = priceLists(account).rows.filter(({ id }) => role.lists?.includes(id));
    const inventory = role.stock && {
      ...stockOf(account, role.stock),
      unitCost: role.isFree ? 0 : worth(account, dollars * 0.6),
      negativeSale: !role.isLimited,
    };
    const name = translate(spanish, english);
    const code = `${plain(name).slice(0, 3).toUpperCase()}-${String(index + 1).padStart(2, '0')}`;
    const body: ItemBody = {
      name,
      description: index ? '' : translate('Lo que más se vende', 'Our best seller'),
      price: [
        { price },
        ...lists.map(({ id, value }) => ({
          idPriceList: id,
          price: price * (1 - (Number(value) || 5) / 100),
        })),
      ],
      tax: role.tax ? chosenTaxes[role.tax] : [main],
      inventory: { ...inventory, unit: isBare && !needsUnit ? undefined : units[kind] },
      customFields: customFieldsOf(account, role.custom),
      itemType: kind,
      productKey,
      ...(!isBare && {
        reference: country === 'costaRica' ? { reference: code, type: 'CODE_OF_THE_SELLER' } : code,
        category: { id: '41', name: '' },
        tariffHeading: country === 'costaRica' && kind === 'product' ? '190590900000' : '',
      }),
    };
    const record = itemRecord(account, body, {
      inventory,
      status: role.isInactive ? 'inactive' : 'active',
      images: role.files?.map((file) => files[file]) ?? [],
    });
    const marks = { hasNoIvaDays: true, noIvaDaysCategory: role.vatFree };
    return {
      ...record,
      ...(account.company.isActiveNoIvaDay && role.vatFree && marks),
      id: String(index + 1),
    };
  });
}

export const items = collection<StoredItem>((account) => {
  const { records } = account.traits;
  if (records !== 'many' && records !== 'mostlyInactive') return demoItems(account);
  return stockroom(translatorFor(account)).map(({ name, dollars }, index) => ({
    ...itemRecord(account, {
      name,
      price: [{ price: worth(account, dollars) }],
      tax: [{ id: index % 2 ? '2' : '1' }],
    }),
    id: String(index + 1),
    status: records === 'mostlyInactive' && index % 12 ? 'inactive' : 'active',
  }));
});
