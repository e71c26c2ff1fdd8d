/*
 * Builds the stored items of an account. `demoItems` joins two lists by position: the goods of the
 * country's shop give names and dollar prices, while `goodsOptions` adds taxes, stock, price
 * lists, custom fields and files. Each pair becomes an item body that goes through `itemRecord`,
 * with inventory, status and images as a separate argument. Accounts with many or mostly inactive
 * records get a longer list of plain items instead. Ids are positions counted from 1, so the order
 * of the goods decides them.
 */
import { normalizeForSearch } from '@/i18n/text';
import type { ItemBody, ItemCustomField, ItemInventory } from '@/views/items/itemsService';
import type { Account } from '../accounts';
import { sum } from '../fields';
import { itemRecord, type StoredItem } from '../records/itemRecord';
import { collection } from '../store';
import { customFields, priceLists, warehouses } from './lists';
import { fromDollars } from './money';
import { goodsOf, manyGoods, shopOf } from './shops';
import { taxes } from './taxes';
import { translatorFor } from './wording';

interface GoodsOptions {
  kind?: 'service';
  /** The default is the country's main tax. */
  tax?: 'none' | 'two' | 'former';
  /** The ids of the price lists for which the item has a price. */
  lists?: string[];
  /** By warehouse: the initial and the available quantity. */
  stock?: Record<string, [number, number]>;
  /** Can't be sold without stock. */
  isLimited?: boolean;
  hasZeroCost?: boolean;
  isInactive?: boolean;
  /** Has only a name, a price and the fields that the country requires. */
  isBare?: boolean;
  /** The shop's price includes the tax. */
  isPricedWithTax?: boolean;
  /** Its category on days without VAT. */
  vatFreeCategory?: string;
  /** By key. For `size`, the option's index. */
  custom?: Record<string, ItemCustomField['value']>;
  files?: ('picture' | 'pdf')[];
}

/** The options of a shop's ten items, in their order. */
const goodsOptions: GoodsOptions[] = [
  {
    lists: ['2'],
    stock: { 1: [40, 32], 2: [12, 9] },
    vatFreeCategory: 'SCHOOL_SUPPLIES',
    files: ['picture'],
  },
  { stock: { 1: [6, 0] } },
  { kind: 'service' },
  { lists: ['2', '3', '4'], stock: { 2: [25, 18] } },
  {
    stock: { 1: [60, 44] },
    vatFreeCategory: 'TOYS_AND_GAMES',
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
  // The inactive warehouse still has stock.
  { tax: 'former', stock: { 1: [15, 11], 3: [4, 4] }, hasZeroCost: true },
  {
    stock: { 1: [20, 2], 2: [5, 1] },
    isLimited: true,
    isPricedWithTax: true,
    custom: { size: 0, unitsPerBox: 0, weight: null, bestBefore: '2028-01-31', fragile: false },
    files: ['pdf'],
  },
];

function stockOf(account: Account, stock: NonNullable<GoodsOptions['stock']>): ItemInventory {
  const rows = Object.entries(stock).map(([id, [initialQuantity, availableQuantity]]) => ({
    id,
    initialQuantity,
    availableQuantity,
  }));
  const allWarehouses = warehouses(account).rows;
  // Returning an empty array drops a warehouse that the account doesn't have. The ids match
  // because `Object.entries` gives the numeric keys as strings.
  const byWarehouse = rows.flatMap((row) => {
    const warehouse = allWarehouses.find(({ id }) => id === row.id);
    return warehouse ? { ...warehouse, ...row } : [];
  });
  // With one warehouse, stock isn't split by warehouse, except for an item that was also in the former one.
  if (allWarehouses.length > 1 || stock[3]) return { warehouses: byWarehouse };
  // Sums `rows` and not `byWarehouse`, so quantities drafted for a warehouse that the account
  // lacks still count: { 1: [40, 32], 2: [12, 9] } gives 52 and 41.
  return {
    initialQuantity: sum(rows.map((row) => row.initialQuantity)),
    availableQuantity: sum(rows.map((row) => row.availableQuantity)),
  };
}

function customFieldsOf(account: Account, values: GoodsOptions['custom'] = {}): ItemCustomField[] {
  const { size, ...others } = values;
  // Starts from the account's fields, so a value without a field, such as `importRequest` outside
  // Mexico, is left out. Testing for the key and not for the value keeps 0, null and false. A
  // `size` of 2 becomes the third option.
  return customFields(account)
    .rows.filter(({ key }) => key in values)
    .map(({ id, key, options }) => ({ id, value: key === 'size' ? options[Number(size)] : others[key] }));
}

function demoItems(account: Account): StoredItem[] {
  const country = account.company.applicationVersion;
  const translate = translatorFor(account);
  const taxRows = taxes(account).rows;
  const mainTax = taxRows[0]!;
  // Counts from the end of the company's list, so the former tax has to stay last and the second
  // tax of `two` right before it.
  const chosenTaxes = { none: [], two: [mainTax, taxRows.at(-2)!], former: [taxRows.at(-1)!] };
  const files = {
    picture: {
      name: translate('foto.png', 'photo.png'),
      url: `/sandbox/files/pictures/${shopOf(country)}.png`,
    },
    pdf: { name: translate('FICHA.PDF', 'DATASHEET.PDF'), url: '/sandbox/files/sample/ficha.pdf' },
  };
  const units =
    country === 'mexico' ? { product: 'H87', service: 'E48' } : { product: 'unit', service: 'service' };
  // In these countries even a bare item keeps its unit.
  const needsUnit = ['mexico', 'peru', 'costaRica', 'argentina'].includes(country);

  return goodsOf(country).map(({ spanish, english, dollars, productKey }, index) => {
    // Goods beyond the tenth would have no options: active products with the main tax and no
    // quantities.
    const options = goodsOptions[index] ?? {};
    const { kind = 'product', isBare } = options;
    const shelfPrice = fromDollars(account, dollars);
    // Takes the main tax out of the shelf price, so that adding it gives that price again: with a
    // tax of 20 %, 120 becomes 100.
    const price = options.isPricedWithTax ? shelfPrice / (1 + Number(mainTax.percentage) / 100) : shelfPrice;
    // Each chosen list gets a price of its own below. It is lowered by the list's value, or by 5 %
    // if that is empty: from 100, list 2 gets 90 and list 3 gets 95.
    const lists = priceLists(account).rows.filter(({ id }) => options.lists?.includes(id));
    // Undefined for goods without stock, which leaves just the unit in the body's inventory. The
    // cost is converted from 60 % of the dollar price, so it is rounded separately from the price.
    const inventory = options.stock && {
      ...stockOf(account, options.stock),
      unitCost: options.hasZeroCost ? 0 : fromDollars(account, dollars * 0.6),
      negativeSale: !options.isLimited,
    };
    const name = translate(spanish, english);
    // Follows the translated name, so it differs by language. If the first item's name normalizes
    // to `cuaderno`, its code is CUA-01.
    const code = `${normalizeForSearch(name).slice(0, 3).toUpperCase()}-${String(index + 1).padStart(2, '0')}`;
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
      tax: options.tax ? chosenTaxes[options.tax] : [mainTax],
      inventory: { ...inventory, unit: isBare && !needsUnit ? undefined : units[kind] },
      customFields: customFieldsOf(account, options.custom),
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
      status: options.isInactive ? 'inactive' : 'active',
      images: options.files?.map((file) => files[file]) ?? [],
    });
    const vatFreeFields = { hasNoIvaDays: true, noIvaDaysCategory: options.vatFreeCategory };
    // Spreading a false or undefined condition adds nothing, so the VAT-free fields need both the
    // company's setting and a category. The id comes last and replaces any that the record has.
    return {
      ...record,
      ...(account.company.isActiveNoIvaDay && options.vatFreeCategory && vatFreeFields),
      id: String(index + 1),
    };
  });
}

export const items = collection<StoredItem>((account) => {
  const { records } = account.traits;
  if (records !== 'many' && records !== 'mostlyInactive') return demoItems(account);
  // Taxes alternate between ids 1 and 2. If most are to be inactive, the items at index 0, 12, 24
  // and so on stay active, which is one in twelve.
  return manyGoods(translatorFor(account)).map(({ name, dollars }, index) => ({
    ...itemRecord(account, {
      name,
      price: [{ price: fromDollars(account, dollars) }],
      tax: [{ id: index % 2 ? '2' : '1' }],
    }),
    id: String(index + 1),
    status: records === 'mostlyInactive' && index % 12 ? 'inactive' : 'active',
  }));
});
