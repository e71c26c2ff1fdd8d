import { type AmountRow, type DetailRow, optionalRow } from '@/components/details';
import { getCompanyCountry, may } from '@/core/company';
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
import { kindText } from './priceLists';
import { isInventoried } from './stock';

/** What a country's own tells of an item. */
export interface ItemDetail {
  /** What follows the reference: its kind, the tax authority's codes. The product's key alone unless said. */
  codes?: (item: Item) => DetailRow[];
  /** How a unit is called there; by its name alone unless said. */
  unitName?: (key: string) => Promise<string | undefined>;
}

type Figure = ItemPrice['price'] | null | undefined;

/** "32.0000" is 32. */
const quantity = (figure: Figure): string => String(Number(figure ?? 0));

/** How the price with all taxes comes about; without taxes it is the price alone. */
export function priceRows(price: Figure, taxes: readonly Tax[] = []): AmountRow[] {
  const base = Number(price ?? NaN);
  const added = taxes.map((tax) => taxOn(base, tax));
  const total = added.reduce((sum, amount) => sum + amount, base);
  const rows = [{ label: label('price'), amount: filters.currency(base) }];
  if (!taxes.length) return rows;
  return [
    ...rows,
    ...taxes.map((tax, place) => ({
      label: taxName(tax),
      amount: `+ ${filters.currency(added[place])}`,
    })),
    { label: sentence(t('price'), t('total')), amount: filters.currency(total) },
  ];
}

/** What is left, by warehouse and in all. Nothing for what isn't inventoried, or no longer is. */
export function stockRows({ inventory }: Item): AmountRow[] {
  const { availableQuantity, warehouses = [] } = inventory ?? {};
  if (!isInventoried({ inventory }) && !Number(availableQuantity)) return [];
  const sum = { label: label('quantityAvailable'), amount: quantity(availableQuantity) };
  return [
    ...warehouses.map((warehouse) => ({
      label: warehouse.name,
      amount: quantity(warehouse.availableQuantity),
    })),
    ...(isEmpty(availableQuantity) ? [] : [sum]),
  ];
}

const unitRow = ({ unit, inventory }: Item): DetailRow[] =>
  optionalRow(label('unit'), unit || inventory?.unit);

function customText({ type, value }: ItemCustomField): string {
  if (type === 'boolean') return label(value ? 'yes' : 'no');
  const text = String(value ?? '');
  return type === 'date' && text ? filters.dateFormat(text) : text;
}

/** What the item is, with its country's codes and the company's own fields. */
export function detailRows(item: Item, { codes }: ItemDetail = {}): DetailRow[] {
  const { status, description, productKey, tax = [], inventory, customFields = [] } = item;
  const inactive = { text: label('inactive'), tone: 'danger' } as const;
  const customField = (key: string) => customFields.find((field) => field.key === key);
  const [barcode, importRequest] = [customField('barcode'), customField('importRequest')];
  const others = customFields.filter((field) => field !== barcode && field !== importRequest);
  return [
    ...(status === 'inactive' ? [{ heading: label('status'), lines: [inactive] }] : []),
    ...optionalRow(label('reference'), referenceText(item) || label('anyF')),
    ...(codes?.(item) ?? optionalRow(label('productKey'), productKey)),
    ...optionalRow(label('Barcode'), barcode && customText(barcode)),
    ...optionalRow(
      label('importRequest'),
      importRequest && label(importRequest.value ? 'activatedM' : 'inactivatedM'),
    ),
    ...optionalRow(label('description'), description || label('anyF')),
    ...optionalRow(label('tax'), ...tax.map(taxName)),
    ...(Number(inventory?.availableQuantity) ? [] : unitRow(item)),
    ...optionalRow(
      label('customFields'),
      ...others.map((field) => {
        const text = customText(field);
        return text && `${field.name}: ${text}`;
      }),
    ),
  ];
}

/** What the item costs in each price list, and how that comes about. */
export const priceListRows = ({ price = [] }: Item) =>
  price.map((row) => ({
    name: row.name,
    kind: ucfirst(kindText(row)),
    price: filters.currency(String(row.price)),
  }));

/** How the item is kept in stock; what it costs is not for everybody. */
export function inventoryRows(item: Item): DetailRow[] {
  const { unitCost, warehouses = [] } = item.inventory ?? {};
  if (unitCost === undefined) return [];
  const showsCost = Number(unitCost) !== 0 && may.strictly('company', 'user-view-costs');
  return [
    ...unitRow(item),
    ...optionalRow(label('costPerUnit'), showsCost && filters.currency(String(unitCost))),
    ...optionalRow(
      label('initialQuantity'),
      ...warehouses.map(({ name, initialQuantity }) => `${name}: ${quantity(initialQuantity)}`),
    ),
  ];
}

/** The unit's name, unless the item brings it. */
export async function findUnitName(
  { unit, inventory }: Item,
  detail: ItemDetail = {},
): Promise<string | undefined> {
  const key = inventory?.unit;
  if (unit || !key) return unit;
  if (detail.unitName) return detail.unitName(key);
  const units = await getAllUnits(getCompanyCountry(), storage.read('userLanguage'));
  return units.find((row) => row.key === key)?.value;
}

/** The product's key with its name. */
export async function findProductKey({ productKey }: Item): Promise<string | undefined> {
  if (!productKey) return undefined;
  const found = await searchProductKeys(productKey, getCompanyCountry());
  const named = found.find(({ key }) => key === productKey);
  return named && `${named.key} - ${named.name}`;
}
