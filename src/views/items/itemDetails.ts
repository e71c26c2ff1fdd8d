/*
 * Turns a stored item into rows of labels and texts for its details, with separate functions for
 * prices, stock, general data and inventory. Numbers may arrive as numbers or as texts, so they
 * are converted before they are compared or formatted. What differs by country comes in through
 * `ItemDetailRules`, and without it the defaults apply. The rows are built synchronously from the
 * item itself, while the two asynchronous functions at the end look up the name for a stored key.
 */
import { type AmountRow, type DetailRow, optionalRow } from '@/components/details';
import { getCompanyCountry, isExplicitlyAllowed } from '@/core/company';
import { filters } from '@/core/filters';
import { storage } from '@/core/storage';
import { taxName } from '@/documents/rows';
import { isEmpty } from '@/forms/checks';
import { label, sentence, t, ucfirst } from '@/i18n';
import { searchProductKeys } from '@/services/productKeys';
import { type Tax, taxOn } from '@/services/taxes';
import { getAllUnits } from '@/services/units';
import { referenceText } from './item';
import type { Item, ItemCustomField, ItemPrice } from './itemsService';
import { priceTypeText } from './priceLists';
import { isInventoried } from './stock';

/** How a country's detail page differs from the others. */
export interface ItemDetailRules {
  /** The rows after the reference, such as its type or the tax authority's codes. Default: the product key. */
  codes?: (item: Item) => DetailRow[];
  /** The text for a unit's key. Default: the unit's name. */
  unitName?: (key: string) => Promise<string | undefined>;
}

type OptionalNumber = ItemPrice['price'] | null | undefined;

/** "32.0000" is 32. */
const formatQuantity = (quantity: OptionalNumber): string => String(Number(quantity ?? 0));

/**
 * For "100.00" with taxes of 19% and 4%, the tax amounts are 19 and 4, and the total is 123.
 */
export function priceRows(price: OptionalNumber, taxes: readonly Tax[] = []): AmountRow[] {
  // A missing price becomes NaN because `Number(null)` would make it a real price of 0.
  const base = Number(price ?? NaN);
  // Each tax is calculated on the base price, not on a sum that includes earlier taxes. The order
  // matches `taxes`, and the rows below rely on that index.
  const taxAmounts = taxes.map((tax) => taxOn(base, tax));
  const total = taxAmounts.reduce((sum, amount) => sum + amount, base);
  const rows = [{ label: label('price'), amount: filters.currency(base) }];
  // Without taxes, a total would only repeat the price.
  if (!taxes.length) return rows;
  return [
    ...rows,
    ...taxes.map((tax, index) => ({
      label: taxName(tax),
      amount: `+ ${filters.currency(taxAmounts[index])}`,
    })),
    { label: sentence(t('price'), t('total')), amount: filters.currency(total) },
  ];
}

/** The available quantities. Empty if the item isn't inventoried and nothing is left. */
export function stockRows({ inventory }: Item): AmountRow[] {
  const { availableQuantity, warehouses = [] } = inventory ?? {};
  // A missing quantity gives NaN and "0.0000" gives 0, and both count as nothing left. A negative
  // quantity such as -1 is still shown.
  if (!isInventoried({ inventory }) && !Number(availableQuantity)) return [];
  // Added below only if a total exists, since `formatQuantity` would turn a missing one into 0.
  const sum = { label: label('quantityAvailable'), amount: formatQuantity(availableQuantity) };
  return [
    ...warehouses.map((warehouse) => ({
      label: warehouse.name,
      amount: formatQuantity(warehouse.availableQuantity),
    })),
    ...(isEmpty(availableQuantity) ? [] : [sum]),
  ];
}

/**
 * The item's own unit text wins over the inventory's key, so "Box" is shown rather than "box".
 */
const unitRow = ({ unit, inventory }: Item): DetailRow[] =>
  optionalRow(label('unit'), unit || inventory?.unit);

function customFieldText({ type, value }: ItemCustomField): string {
  // Tested before the value is turned into text, so a boolean field without a value reads as "no"
  // instead of being empty.
  if (type === 'boolean') return label(value ? 'yes' : 'no');
  const text = String(value ?? '');
  return type === 'date' && text ? filters.dateFormat(text) : text;
}

/**
 * A country's `codes` replace the product key row even if they return an empty list, because `??`
 * falls back only on null or undefined.
 */
export function detailRows(item: Item, { codes }: ItemDetailRules = {}): DetailRow[] {
  const { status, description, productKey, tax = [], inventory, customFields = [] } = item;
  const inactive = { text: label('inactive'), tone: 'danger' } as const;
  const customField = (key: string) => customFields.find((field) => field.key === key);
  const [barcode, importRequest] = [customField('barcode'), customField('importRequest')];
  // The two special fields have rows of their own, so they are left out here by object identity.
  // If the item lacks them, nothing is removed.
  const others = customFields.filter((field) => field !== barcode && field !== importRequest);
  return [
    ...(status === 'inactive' ? [{ heading: label('status'), lines: [inactive] }] : []),
    ...optionalRow(label('reference'), referenceText(item) || label('anyF')),
    ...(codes?.(item) ?? optionalRow(label('productKey'), productKey)),
    ...optionalRow(label('Barcode'), barcode && customFieldText(barcode)),
    ...optionalRow(
      label('importRequest'),
      importRequest && label(importRequest.value ? 'activatedM' : 'inactivatedM'),
    ),
    ...optionalRow(label('description'), description || label('anyF')),
    ...optionalRow(label('tax'), ...tax.map(taxName)),
    // If there is stock, `inventoryRows` shows the unit.
    ...(Number(inventory?.availableQuantity) ? [] : unitRow(item)),
    ...optionalRow(
      label('customFields'),
      ...others.map((field) => {
        // An empty text is passed on without the field's name, so that the field gets no line. A
        // value of 0 becomes "0", which isn't empty, and stays.
        const text = customFieldText(field);
        return text && `${field.name}: ${text}`;
      }),
    ),
  ];
}

export const priceListRows = ({ price = [] }: Item) =>
  price.map((row) => ({
    name: row.name,
    type: ucfirst(priceTypeText(row)),
    price: filters.currency(String(row.price)),
  }));

export function inventoryRows(item: Item): DetailRow[] {
  const { unitCost, warehouses = [] } = item.inventory ?? {};
  // Only undefined ends here. A cost of null goes on and still gives the unit and the initial
  // quantities.
  if (unitCost === undefined) return [];
  // `Number(null)` is 0, so a cost of null or 0 is hidden even from users who have the permission.
  const showsCost = Number(unitCost) !== 0 && isExplicitlyAllowed('company', 'user-view-costs');
  return [
    ...unitRow(item),
    ...optionalRow(label('costPerUnit'), showsCost && filters.currency(String(unitCost))),
    ...optionalRow(
      label('initialQuantity'),
      ...warehouses.map(({ name, initialQuantity }) => `${name}: ${formatQuantity(initialQuantity)}`),
    ),
  ];
}

/**
 * Tries the cheapest source first: the item's own unit text, then the country's lookup, then the
 * list of units for the company's country and the user's language. The result is undefined if that
 * list lacks the key.
 */
export async function findUnitName(
  { unit, inventory }: Item,
  detail: ItemDetailRules = {},
): Promise<string | undefined> {
  const key = inventory?.unit;
  if (unit || !key) return unit;
  if (detail.unitName) return detail.unitName(key);
  const units = await getAllUnits(getCompanyCountry(), storage.read('userLanguage'));
  return units.find((row) => row.key === key)?.value;
}

export async function findProductKeyText({ productKey }: Item): Promise<string | undefined> {
  if (!productKey) return undefined;
  const found = await searchProductKeys(productKey, getCompanyCountry());
  // The search may return several entries, so only the exact key counts. For "0101" with the name
  // Bread, the text is "0101 - Bread", and without an exact match there is none.
  const match = found.find(({ key }) => key === productKey);
  return match && `${match.key} - ${match.name}`;
}
