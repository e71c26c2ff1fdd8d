import { request } from '@/core/api';
import type { Id } from '@/core/company';
import { attachFile } from '@/core/upload';
import type { NumberLike } from '@/documents/stored';
import type { Category } from '@/services/categories';
import type { CustomField } from '@/services/customFields';
import type { Tax } from '@/services/taxes';
import type { Warehouse } from '@/services/warehouses';

/** "12.5000" is 12.5. A missing number is null. */
export function asNumber(value: unknown): number | null {
  const number = parseFloat(String(value));
  return Number.isNaN(number) ? null : number;
}

/** In Costa Rica and the Dominican Republic, a reference has a type. */
export interface ItemReference {
  reference?: string | null;
  type?: string | null;
}

/** The price in one list. An item's first price is the base price, which belongs to list 1. */
export interface ItemPrice {
  idPriceList?: Id;
  name?: string;
  type?: 'amount' | 'percentage';
  price: NumberLike;
  /** The percentage that is subtracted from the base price. */
  value?: NumberLike | null;
}

/** The quantities of an item in one warehouse. */
export interface ItemWarehouse extends Warehouse {
  initialQuantity: NumberLike;
  /** Calculated by the service. */
  availableQuantity?: NumberLike;
}

export interface ItemInventory {
  /** The key of the unit. */
  unit?: string;
  /** Only inventoried items have a cost. In a request, null removes it, and a missing field keeps it. */
  unitCost?: NumberLike | null;
  /** The sum of all warehouses. */
  initialQuantity?: NumberLike | null;
  availableQuantity?: NumberLike | null;
  warehouses?: ItemWarehouse[];
  /** Whether more can be sold than is available. */
  negativeSale?: boolean;
}

/** An item's value of a custom field. A request needs only the id or the key. */
export interface ItemCustomField extends Partial<Pick<CustomField, 'id' | 'key' | 'name' | 'type'>> {
  value?: string | number | boolean | null;
}

/** Fields that are the same in requests and responses. */
interface ItemFields {
  name: string;
  description?: string;
  reference?: string | ItemReference | null;
  category?: Category | null;
  inventory?: ItemInventory;
  customFields?: ItemCustomField[];
  /** Dominican Republic. */
  itemType?: 'product' | 'service';
  /** Mexico, Costa Rica, Colombia. */
  productKey?: string;
  /** Costa Rica. */
  tariffHeading?: string;
}

/** A product or service of the company, as the service returns it. */
export interface Item extends ItemFields {
  id: Id;
  status: 'active' | 'inactive';
  price?: ItemPrice[];
  tax?: Tax[];
  /** "service" for items that aren't inventoried: bills can't contain them. */
  type?: string;
  /** The newest image is the last. */
  images?: { name: string; url: string }[];
  /** The unit's name, if the service knows it. */
  unit?: string;
  /** Colombia: free of VAT on certain days. */
  hasNoIvaDays?: boolean;
  noIvaDaysCategory?: string;
  /** Costa Rica. */
  discount?: { discount?: NumberLike; nature?: string };
}

/** An item in a request. The tax id null means no tax. */
export interface ItemBody extends ItemFields {
  id?: Id;
  price: ItemPrice[];
  tax?: { id: Id | null }[];
}

const resource = 'items';

/** The types that can be sold, and a field that the service returns only on request. */
const itemQuery = { type: 'simple,kit,variant', fields: 'negativeSale' };

export const allWarehousesId = 0;

export const getItems = (start = 0, limit = 30, idWarehouse?: Id | null): Promise<Item[]> =>
  request('GET', resource, { query: { order_direction: 'asc', limit, start, idWarehouse, ...itemQuery } });

export const searchItems = (query: string, idWarehouse?: Id | null): Promise<Item[]> =>
  request('GET', [resource, 'query'], { query: { query, idWarehouse, ...itemQuery } });

export const getItemById = (id: Id): Promise<Item> =>
  request('GET', [resource, id], { loggableQuery: { fields: itemQuery.fields } });

export const createItem = (item: ItemBody): Promise<Item> => request('POST', resource, { body: item });

export const updateItem = (id: Id, item: ItemBody): Promise<Item> =>
  request('PUT', [resource, id], { body: item });

export const deleteItemById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);

export const uploadItemImage = (file: File, id: Id): Promise<string | undefined> =>
  attachFile(file, resource, id, 'image');
