/*
 * Covers the stock of an item in the form: turns the stored inventory into a draft, decides how
 * the initial quantity is entered, and builds the inventory of the request. The quantity is either
 * one total or a row for each warehouse. `inventoryBody` and the checks both ask
 * `usesTotalQuantity` about this, so the way that is checked is also the way that is sent.
 */
import { label, t } from '@/i18n';
import type { Warehouse } from '@/services/warehouses';
import type { ItemCheck, ItemContext } from './item';
import { asNumber, type Item, type ItemInventory, type ItemWarehouse } from './itemsService';

/** The initial quantity of an item in one warehouse. */
export type StockRow = Omit<ItemWarehouse, 'initialQuantity'> & { initialQuantity: number | null };

/**
 * Null stands for a number that is missing or unreadable. This keeps 0 as a valid cost or
 * quantity.
 */
export interface StockDraft extends Omit<ItemInventory, 'warehouses'> {
  unitCost: number | null;
  initialQuantity: number | null;
  warehouses: StockRow[];
}

/** An item is inventoried if it has a unit cost, even if that is 0. */
export const isInventoried = (item?: Pick<Item, 'inventory'>): boolean =>
  (asNumber(item?.inventory?.unitCost) ?? -1) >= 0;

export const stockOf = ({ inventory }: Pick<Item, 'inventory'>): StockDraft => ({
  ...inventory,
  unitCost: asNumber(inventory?.unitCost),
  initialQuantity: asNumber(inventory?.initialQuantity),
  warehouses: (inventory?.warehouses ?? []).map((row) => ({
    ...row,
    initialQuantity: asNumber(row.initialQuantity),
  })),
});

/**
 * Empty also if the list failed to load. `needsWarehouseList` tells the two cases apart.
 */
const activeWarehouses = ({ lists }: ItemContext): Warehouse[] =>
  lists.warehouses?.filter(({ status }) => status === 'active') ?? [];

/**
 * Whether the warehouses failed to load, but are needed: their number decides how the initial quantity is entered,
 * except for an item that is already inventoried.
 */
export const needsWarehouseList = ({ lists, record, stored }: ItemContext): boolean =>
  !lists.warehouses && !record.inventory.warehouses.length && !isInventoried(stored);

/** Whether the user enters one total quantity, not one for each warehouse. */
export const usesTotalQuantity = (context: ItemContext): boolean =>
  activeWarehouses(context).length <= 1 &&
  !context.record.inventory.warehouses.length &&
  !needsWarehouseList(context);

/**
 * Ids are compared as text, because one side may have 2 and the other "2". With the active
 * warehouses 1, 2 and 3 and a row for 2, the user can add 1 and 3. With a single active warehouse
 * there is nothing to add.
 */
export function addableWarehouses(context: ItemContext): Warehouse[] {
  const active = activeWarehouses(context);
  const usedIds = context.record.inventory.warehouses.map(({ id }) => String(id));
  return active.length > 1 ? active.filter(({ id }) => !usedIds.includes(String(id))) : [];
}

/** The service calculates the available quantity, except for new stock. */
export function inventoryBody(context: ItemContext): ItemInventory {
  const { record, stored } = context;
  const { warehouses, ...inventory } = record.inventory;
  const { unit, unitCost, initialQuantity } = inventory;
  const wasInventoried = isInventoried(stored);
  // An item that stops being inventoried sends null to remove its cost. One that never was keeps
  // its stored inventory, and only the unit can change.
  if (!record.isInventariable)
    return wasInventoried ? { unit, unitCost: null, initialQuantity: null } : { ...stored?.inventory, unit };
  // The service expects the cost only if it has changed or is 0.
  const isSameCost = wasInventoried && unitCost !== 0 && unitCost === Number(stored?.inventory?.unitCost);
  // Example for a new item: a total of 5 is sent as the initial and the available quantity,
  // without warehouses. For a stored cost of "12.5000" and an unchanged 12.5, the cost is left
  // undefined, so the service keeps it.
  const usesTotal = usesTotalQuantity(context);
  return {
    ...inventory,
    unitCost: isSameCost ? undefined : unitCost,
    availableQuantity: usesTotal && !wasInventoried ? initialQuantity : inventory.availableQuantity,
    warehouses: usesTotal ? undefined : (warehouses as ItemWarehouse[]),
  };
}

/**
 * Follows the user's choice in the form, while `isInventoried` goes by the cost of the item that
 * it is given.
 */
const willBeInventoried = ({ record }: ItemContext): boolean => record.isInventariable;
/**
 * For an item that will be inventoried, either this or `needsWarehouseQuantities` is true, never
 * both. So only one way of entering quantities is checked.
 */
const needsTotalQuantity = (context: ItemContext): boolean =>
  willBeInventoried(context) && usesTotalQuantity(context);
const needsWarehouseQuantities = (context: ItemContext): boolean =>
  willBeInventoried(context) && !usesTotalQuantity(context);

export const stockChecks: ItemCheck[] = [
  {
    required: 'inventory.unit',
    when: willBeInventoried,
    message: 'RememberToSelectTheUnitForTheInventoryItem',
  },
  {
    required: 'inventory.unitCost',
    when: willBeInventoried,
    message: 'RememberThatTheUnitCostOfTheItemMustBeGreaterThanOrEqualTo0',
  },
  {
    path: 'inventory.initialQuantity',
    // A list that failed to load also makes `usesTotalQuantity` false, so the warehouse checks
    // further down apply too. They would ask for rows that the user can't add, so this check has
    // to stay before them.
    when: (context) => willBeInventoried(context) && needsWarehouseList(context),
    message: () => `${label('warehouse')}: ${t('couldNotBeLoadedTryAgain')}`,
  },
  {
    required: 'inventory.initialQuantity',
    when: needsTotalQuantity,
    message: 'RememberThatTheInitialAmountOfTheItemMustBeGreaterThanOrEqualTo0',
  },
  {
    when: needsWarehouseQuantities,
    path: 'inventory.warehouses',
    isInvalid: ({ record }) => !record.inventory.warehouses.length,
    message:
      'RememberThatIfTheItemIsInventoriedMustDistributeAtLeastWarehoseWithTheirRespectiveInitialAmount',
  },
  {
    when: needsWarehouseQuantities,
    // Only null is invalid here: a row with the quantity 0 passes.
    findInvalidLine: ({ record }) => record.inventory.warehouses.find((row) => row.initialQuantity === null),
    message: 'RememberThatTheAmountOfTheItemInEachWarehouseMustBeGreaterThanOrEqualTo0',
  },
];
