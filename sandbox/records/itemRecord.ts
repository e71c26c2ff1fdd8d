import type { CountryVersion, Id } from '@/core/company';
import type { Item, ItemBody, ItemCustomField, ItemInventory } from '@/views/items/itemsService';
import type { Account } from '../accounts';
import { categories } from '../demo/categories';
import { customFields, priceLists, warehouses } from '../demo/lists';
import { taxes } from '../demo/taxes';
import { unitsOf } from '../demo/units';
import { findReferenced, isJsonObject, omitEmpty, sum, textOf } from '../fields';
import { badRequest } from '../httpError';

export type StoredItem = Item & { id: string };

/** With six decimals, as the service keeps all numbers of an item. */
function numberOf(value: unknown, name: string): number {
  const number = value === null || value === '' ? NaN : Number(value);
  return number >= 0 ? Number(number.toFixed(6)) : badRequest(`${name} debe ser un número mayor o igual a 0`);
}

/** A row for each list. What a percentage list makes of the base price is for whoever sends it. */
function pricesOf(account: Account, sent: ItemBody['price'] = []): Item['price'] {
  if (!(Number(sent[0]?.price) > 0)) badRequest('El precio debe ser mayor que 0');
  const lists = priceLists(account).rows;
  const rows = sent.map(({ idPriceList, price }, index) => {
    const { id, name, type, value } =
      (index ? findReferenced(lists, idPriceList) : lists[0]) ?? badRequest('Falta la lista');
    return { idPriceList: id, name, type, price: numberOf(price, 'El precio'), value };
  });
  const isRepeated = new Set(rows.map(({ idPriceList }) => idPriceList)).size < rows.length;
  return isRepeated ? badRequest('Cada lista de precios tiene un solo precio') : rows;
}

type Category = ReturnType<typeof categories>[number];
const withThoseBelow = (nodes: Category[]): Category[] =>
  nodes.flatMap((node) => [node, ...withThoseBelow(node.children)]);

function categoryOf(account: Account, sent: ItemBody['category']): Item['category'] {
  const category = findReferenced(withThoseBelow(categories(account)), sent);
  return category && ({ ...category, children: [] } as Item['category']);
}

type Quantities = Pick<ItemInventory, 'initialQuantity' | 'availableQuantity'>;

/** A quantity that changed moves what there is by as much: the rest was sold or bought. */
function quantities(sent: unknown, before: Quantities = {}) {
  const initialQuantity = numberOf(sent ?? before.initialQuantity, 'La cantidad inicial');
  const change = initialQuantity - Number(before.initialQuantity ?? 0);
  return { initialQuantity, availableQuantity: Number(before.availableQuantity ?? 0) + change };
}

function inventoryOf(account: Account, sent: ItemInventory = {}, before: ItemInventory = {}): ItemInventory {
  const unit = textOf(sent.unit) || undefined;
  const units = unitsOf(account.company.applicationVersion, 'es');
  if (unit && !units.some(({ key }) => key === unit)) badRequest('La unidad de medida no es válida', 1013);

  const cost = sent.unitCost === undefined ? before.unitCost : sent.unitCost;
  if (cost === undefined || cost === null) return { unit };
  const stock = { unit, unitCost: numberOf(cost, 'El costo'), negativeSale: before.negativeSale ?? true };
  if (!sent.warehouses?.length) return { ...stock, ...quantities(sent.initialQuantity, before) };

  const places = warehouses(account).rows;
  // What was never distributed lies in the first one.
  const stored: (Quantities & { id?: Id })[] = before.warehouses ?? [{ ...before, id: places[0]?.id }];
  const rows = sent.warehouses.map((row) => {
    const place = findReferenced(places, row) ?? badRequest('Falta la bodega');
    return {
      ...place,
      ...quantities(
        row.initialQuantity,
        stored.find(({ id }) => id === place.id),
      ),
    };
  });
  return {
    ...stock,
    initialQuantity: sum(rows.map((row) => row.initialQuantity)),
    availableQuantity: sum(rows.map((row) => row.availableQuantity)),
    warehouses: rows,
  };
}

/** Texts stay texts, so a ticked import request becomes "1". */
function customValue(type: string, value: ItemCustomField['value']): ItemCustomField['value'] {
  if (type === 'boolean') return Boolean(value);
  if (value === undefined || value === null || value === '' || value === false) return null;
  if (type === 'int' || type === 'decimal') return Number(value);
  return value === true ? '1' : String(value);
}

/** In the order of the company's own fields, however they were sent. */
function customFieldsOf(account: Account, sent: ItemCustomField[] = []): ItemCustomField[] {
  const fields = customFields(account).rows;
  const isFor = (entry: ItemCustomField, { id, key }: ItemCustomField) =>
    entry.id ? String(entry.id) === id : entry.key === key;
  if (!sent.every((entry) => fields.some((field) => isFor(entry, field)))) {
    badRequest('El campo adicional no existe');
  }
  return fields.flatMap(({ id, key, name, type }) => {
    const entry = sent.find((entry) => isFor(entry, { id, key }));
    return entry ? [{ id, key, name, type, value: customValue(type, entry.value) }] : [];
  });
}

function referenceOf(country: CountryVersion, sent: ItemBody['reference']): Item['reference'] {
  const { reference, type } = isJsonObject(sent) ? sent : { reference: sent };
  const text = textOf(reference);
  if (country !== 'costaRica' && country !== 'republicaDominicana') return text;
  return text ? { reference: text, type: textOf(type) } : undefined;
}

/** What the service makes of an item that was sent: other records whole, and nothing that only the form needs. */
export function itemRecord(
  account: Account,
  sent: Partial<ItemBody>,
  before?: Partial<StoredItem>,
): Omit<StoredItem, 'id'> {
  const country = account.company.applicationVersion;
  const name = textOf(sent.name) || badRequest('El nombre del producto o servicio es obligatorio');
  const inventory = inventoryOf(account, sent.inventory, before?.inventory);
  return {
    status: 'active',
    images: [],
    ...before,
    name,
    description: textOf(sent.description),
    reference: referenceOf(country, sent.reference),
    price: pricesOf(account, sent.price),
    tax: (sent.tax ?? []).flatMap((tax) => findReferenced(taxes(account).rows, tax) ?? []),
    category: categoryOf(account, sent.category),
    inventory: omitEmpty(inventory),
    type: inventory.unitCost === undefined ? 'service' : 'product',
    customFields: customFieldsOf(account, sent.customFields),
    itemType: country === 'republicaDominicana' ? (sent.itemType ?? 'product') : undefined,
    productKey: textOf(sent.productKey),
    tariffHeading: textOf(sent.tariffHeading),
  };
}
