import { label, t } from '@/i18n';
import type { Warehouse } from '@/services/warehouses';
import type { ItemCheck, ItemContext } from './item';
import { asNumber, type Item, type ItemInventory, type ItemWarehouse } from './itemsService';

/** How much of an item lies in one warehouse. */
export type StockRow = Omit<ItemWarehouse, 'initialQuantity'> & { initialQuantity: number | null };

export interface StockDraft extends Omit<ItemInventory, 'warehouses'> {
  unitCost: number | null;
  initialQuantity: number | null;
  warehouses: StockRow[];
}

/** Only what has a cost is kept in stock, be it 0. */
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

const activeWarehouses = ({ lists }: ItemContext): Warehouse[] =>
  lists.warehouses?.filter(({ status }) => status === 'active') ?? [];

/** Nobody knows yet whether a first quantity has to be distributed. What has one already goes on as it is. */
export const lacksWarehouses = ({ lists, record, stored }: ItemContext): boolean =>
  !lists.warehouses && !record.inventory.warehouses.length && !isInventoried(stored);

/** A single quantity does while there is one place for it and nothing was distributed. */
export const hasOneQuantity = (context: ItemContext): boolean =>
  activeWarehouses(context).length <= 1 &&
  !context.record.inventory.warehouses.length &&
  !lacksWarehouses(context);

/** The places that the item can be distributed to, too. */
export function freeWarehouses(context: ItemContext): Warehouse[] {
  const active = activeWarehouses(context);
  const taken = context.record.inventory.warehouses.map(({ id }) => String(id));
  return active.length > 1 ? active.filter(({ id }) => !taken.includes(String(id))) : [];
}

/** The stock as it is sent. What there is now is the service's to say, but for an item that had none. */
export function sentInventory(context: ItemContext): ItemInventory {
  const { record, stored } = context;
  const { warehouses, ...inventory } = record.inventory;
  const { unit, unitCost, initialQuantity } = inventory;
  const had = isInventoried(stored);
  if (!record.isInventariable)
    return had ? { unit, unitCost: null, initialQuantity: null } : { ...stored?.inventory, unit };
  const isSameCost = had && unitCost !== 0 && unitCost === Number(stored?.inventory?.unitCost);
  const isSingle = hasOneQuantity(context);
  return {
    ...inventory,
    unitCost: isSameCost ? undefined : unitCost,
    availableQuantity: isSingle && !had ? initialQuantity : inventory.availableQuantity,
    warehouses: isSingle ? undefined : (warehouses as ItemWarehouse[]),
  };
}

const isKept = ({ record }: ItemContext): boolean => record.isInventariable;
const isKeptInOne = (context: ItemContext): boolean => isKept(context) && hasOneQuantity(context);
const isDistributed = (context: ItemContext): boolean => isKept(context) && !hasOneQuantity(context);

export const stockChecks: ItemCheck[] = [
  { required: 'inventory.unit', when: isKept, message: 'RememberToSelectTheUnitForTheInventoryItem' },
  {
    required: 'inventory.unitCost',
    when: isKept,
    message: 'RememberThatTheUnitCostOfTheItemMustBeGreaterThanOrEqualTo0',
  },
  {
    path: 'inventory.initialQuantity',
    when: (context) => isKept(context) && lacksWarehouses(context),
    message: () => `${label('warehouse')}: ${t('couldNotBeLoadedTryAgain')}`,
  },
  {
    required: 'inventory.initialQuantity',
    when: isKeptInOne,
    message: 'RememberThatTheInitialAmountOfTheItemMustBeGreaterThanOrEqualTo0',
  },
  {
    when: isDistributed,
    path: 'inventory.warehouses',
    isInvalid: ({ record }) => !record.inventory.warehouses.length,
    message:
      'RememberThatIfTheItemIsInventoriedMustDistributeAtLeastWarehoseWithTheirRespectiveInitialAmount',
  },
  {
    when: isDistributed,
    findInvalidLine: ({ record }) => record.inventory.warehouses.find((row) => row.initialQuantity === null),
    message: 'RememberThatTheAmountOfTheItemInEachWarehouseMustBeGreaterThanOrEqualTo0',
  },
];
