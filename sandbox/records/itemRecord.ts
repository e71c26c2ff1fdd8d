/*
 * Turns what is sent for a product or service into the record to be stored. itemRecord gives each
 * part of the item to a helper, which mostly looks up what was sent in the account's own lists, so
 * that the record holds the account's data and not the sender's copies. Input that breaks a rule
 * ends the call through badRequest, so no half-built item comes back. The stored item, when there
 * is one, supplies the fields that can't be sent and the earlier quantities from which new stock
 * is derived.
 */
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

/** Rounded to six decimals, like all numbers of an item in the service. */
function nonNegativeNumber(value: unknown, name: string): number {
  // Number() turns null and '' into 0, so both are made NaN first; undefined becomes NaN by
  // itself.
  const number = value === null || value === '' ? NaN : Number(value);
  // NaN fails this comparison too, so one test refuses negatives and what isn't a number.
  // "2.3456789" becomes 2.345679.
  return number >= 0 ? Number(number.toFixed(6)) : badRequest(`${name} debe ser un número mayor o igual a 0`);
}

/** The first price belongs to the main list. The app has already calculated the prices of percentage lists. */
function pricesOf(account: Account, sent: ItemBody['price'] = []): Item['price'] {
  // Stricter than nonNegativeNumber below: the first price can't be 0, though those of other lists
  // can. The negated test also catches a missing first row.
  if (!(Number(sent[0]?.price) > 0)) badRequest('El precio debe ser mayor que 0');
  const lists = priceLists(account).rows;
  const rows = sent.map(({ idPriceList, price }, index) => {
    // The first row takes the account's first list whatever id it was sent with; later rows must
    // name a list that exists.
    const { id, name, type, value } =
      (index ? findReferenced(lists, idPriceList) : lists[0]) ?? badRequest('Falta la lista');
    return { idPriceList: id, name, type, price: nonNegativeNumber(price, 'El precio'), value };
  });
  // Compares the ids that were found, not the sent ones, so a later row that names the main list
  // counts as a repetition too.
  const isRepeated = new Set(rows.map(({ idPriceList }) => idPriceList)).size < rows.length;
  return isRepeated ? badRequest('Cada lista de precios tiene un solo precio') : rows;
}

type Category = ReturnType<typeof categories>[number];
/**
 * Flattens the tree, each parent before its children, so that a nested category can be found by a
 * plain search.
 */
const withDescendants = (nodes: Category[]): Category[] =>
  nodes.flatMap((node) => [node, ...withDescendants(node.children)]);

function categoryOf(account: Account, sent: ItemBody['category']): Item['category'] {
  const category = findReferenced(withDescendants(categories(account)), sent);
  // The copy drops the subtree, and leaves the category in the account's tree unchanged. A
  // category that isn't found gives undefined and no error.
  return category && ({ ...category, children: [] } as Item['category']);
}

type Quantities = Pick<ItemInventory, 'initialQuantity' | 'availableQuantity'>;

/** The available quantity changes as much as the initial one, because their difference was sold or bought. */
function quantitiesOf(sent: unknown, before: Quantities = {}) {
  // With 10 initial and 7 available, sending 15 is a change of 5 and leaves 12 available. A
  // quantity that wasn't sent keeps the stored one; if there is none either, the request is
  // refused. For a new item both quantities are the same.
  const initialQuantity = nonNegativeNumber(sent ?? before.initialQuantity, 'La cantidad inicial');
  const change = initialQuantity - Number(before.initialQuantity ?? 0);
  return { initialQuantity, availableQuantity: Number(before.availableQuantity ?? 0) + change };
}

function inventoryOf(account: Account, sent: ItemInventory = {}, before: ItemInventory = {}): ItemInventory {
  const unit = textOf(sent.unit) || undefined;
  const units = unitsOf(account.company.applicationVersion, 'es');
  if (unit && !units.some(({ key }) => key === unit)) badRequest('La unidad de medida no es válida', 1013);

  // Only undefined keeps the stored cost. An explicit null goes through, and ends the inventory on
  // the next line.
  const cost = sent.unitCost === undefined ? before.unitCost : sent.unitCost;
  // Without a cost there is no stock, and itemRecord takes the missing unitCost to mean a service.
  if (cost === undefined || cost === null) return { unit };
  const stock = {
    unit,
    unitCost: nonNegativeNumber(cost, 'El costo'),
    negativeSale: before.negativeSale ?? true,
  };
  if (!sent.warehouses?.length) return { ...stock, ...quantitiesOf(sent.initialQuantity, before) };

  const allWarehouses = warehouses(account).rows;
  // Stock that was never split by warehouse is in the first one.
  const stored: (Quantities & { id?: Id })[] = before.warehouses ?? [{ ...before, id: allWarehouses[0]?.id }];
  // A warehouse without stored quantities starts from zero. If an item with 10 initial and 7
  // available is split for the first time into 6 and 4, the first warehouse gets 7 + (6 - 10) = 3
  // available and the second 4, so the total is still 7.
  const rows = sent.warehouses.map((row) => {
    const warehouse = findReferenced(allWarehouses, row) ?? badRequest('Falta la bodega');
    return {
      ...warehouse,
      ...quantitiesOf(
        row.initialQuantity,
        stored.find(({ id }) => id === warehouse.id),
      ),
    };
  });
  // The totals are added up from the rows, so a total sent along with warehouses is ignored.
  return {
    ...stock,
    initialQuantity: sum(rows.map((row) => row.initialQuantity)),
    availableQuantity: sum(rows.map((row) => row.availableQuantity)),
    warehouses: rows,
  };
}

/** Text fields store text, so `true` becomes "1". */
function customValue(type: string, value: ItemCustomField['value']): ItemCustomField['value'] {
  // Comes before the test for empty values, so an unset boolean is stored as false and not as
  // null.
  if (type === 'boolean') return Boolean(value);
  // 0 isn't among the empty values, so a numeric field can hold it.
  if (value === undefined || value === null || value === '' || value === false) return null;
  if (type === 'int' || type === 'decimal') return Number(value);
  return value === true ? '1' : String(value);
}

/** In the order of the company's custom fields, not in the order in which they were sent. */
function customFieldsOf(account: Account, sent: ItemCustomField[] = []): ItemCustomField[] {
  const fields = customFields(account).rows;
  // An entry with an id is matched by that alone; the key counts only when there is no id.
  const isSameField = (entry: ItemCustomField, { id, key }: ItemCustomField) =>
    entry.id ? String(entry.id) === id : entry.key === key;
  // The loop below goes through the company's fields and would silently drop an unknown entry, so
  // it has to be refused here.
  if (!sent.every((entry) => fields.some((field) => isSameField(entry, field)))) {
    badRequest('El campo adicional no existe');
  }
  return fields.flatMap(({ id, key, name, type }) => {
    const entry = sent.find((entry) => isSameField(entry, { id, key }));
    return entry ? [{ id, key, name, type, value: customValue(type, entry.value) }] : [];
  });
}

function referenceOf(country: CountryVersion, sent: ItemBody['reference']): Item['reference'] {
  // The reference can come as an object or as the bare value; both end up in the same variable.
  const { reference, type } = isJsonObject(sent) ? sent : { reference: sent };
  const text = textOf(reference);
  if (country !== 'costaRica' && country !== 'republicaDominicana') return text;
  // These two countries store an object with a type, but without a text the type alone isn't kept.
  return text ? { reference: text, type: textOf(type) } : undefined;
}

/** The item as the service stores it: with records instead of ids, and without fields that only the form uses. */
export function itemRecord(
  account: Account,
  sent: Partial<ItemBody>,
  before?: Partial<StoredItem>,
): Omit<StoredItem, 'id'> {
  const country = account.company.applicationVersion;
  const name = textOf(sent.name) || badRequest('El nombre del producto o servicio es obligatorio');
  // Worked out before the record, because the item's type depends on the resulting cost.
  const inventory = inventoryOf(account, sent.inventory, before?.inventory);
  // The order matters: defaults, then the stored item, then what was sent. Status and images
  // therefore survive a change, while a field listed after `before` is replaced even if it wasn't
  // sent: a missing tax list empties the stored one.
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
