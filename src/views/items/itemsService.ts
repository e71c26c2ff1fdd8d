import { request } from '@/core/api';
import type { Id } from '@/core/company';
import { attachFile } from '@/core/upload';
import type { Category } from '@/services/categories';
import type { CustomField } from '@/services/customFields';
import type { Tax } from '@/services/taxes';
import type { Warehouse } from '@/services/warehouses';

/** A number, which the service may write as a text. */
type Figure = number | string;

/** A figure as a number; null where there is none. */
export function asNumber(figure: unknown): number | null {
  const number = parseFloat(String(figure));
  return Number.isNaN(number) ? null : number;
}

/** Costa Rica and the Dominican Republic keep a reference with its kind. */
export interface ItemReference {
  reference?: string | null;
  type?: string | null;
}

/** The price in one list. The first row is the base price, which belongs to list 1. */
export interface ItemPrice {
  idPriceList?: Id;
  name?: string;
  type?: 'amount' | 'percentage';
  price: Figure;
  /** What a percentage list takes off the base price. */
  value?: Figure | null;
}

/** What a warehouse has of an item. */
export interface ItemWarehouse extends Warehouse {
  initialQuantity: Figure;
  /** The service's: it moves with every document. */
  availableQuantity?: Figure;
}

export interface ItemInventory {
  unit?: string;
  /** Only inventoried items have one; sent as null it ends the stock-keeping, left out it stays. */
  unitCost?: Figure | null;
  /** The quantities of all warehouses together. */
  initialQuantity?: Figure | null;
  availableQuantity?: Figure | null;
  warehouses?: ItemWarehouse[];
  /** Whether more can be sold than there is. */
  negativeSale?: boolean;
}

/** What an item has in a field of the company's own. Sent, the id or the key is enough. */
export interface ItemCustomField extends Partial<Pick<CustomField, 'id' | 'key' | 'name' | 'type'>> {
  value?: string | number | boolean | null;
}

/** What is read as it was sent. */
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

/** A product or service of the company's catalog, as the service answers. */
export interface Item extends ItemFields {
  id: Id;
  status: 'active' | 'inactive';
  price?: ItemPrice[];
  tax?: Tax[];
  /** "service" for what has no stock, which a bill can't take. */
  type?: string;
  /** The item's pictures, the newest last. */
  images?: { name: string; url: string }[];
  /** The unit's name, where the service knows it. */
  unit?: string;
  /** Colombia: free of VAT on certain days. */
  hasNoIvaDays?: boolean;
  noIvaDaysCategory?: string;
  /** Costa Rica. */
  discount?: { discount?: Figure; nature?: string };
}

/** An item as it is sent: with the taxes' ids, or one without id for none. */
export interface ItemBody extends ItemFields {
  id?: Id;
  price: ItemPrice[];
  tax?: { id: Id | null }[];
}

const resource = 'items';

/** The kinds that can be sold, and what the service says of them only when asked. */
const details = { type: 'simple,kit,variant', fields: 'negativeSale' };

/** Warehouse 0 stands for all of them. */
export const getItems = (start = 0, limit = 30, idWarehouse?: Id | null): Promise<Item[]> =>
  request('GET', resource, { query: { order_direction: 'asc', limit, start, idWarehouse, ...details } });

export const searchItems = (query: string, idWarehouse?: Id | null): Promise<Item[]> =>
  request('GET', [resource, 'query'], { query: { query, idWarehouse, ...details } });

export const getItemById = (id: Id): Promise<Item> =>
  request('GET', [resource, id], { reportedQuery: { fields: details.fields } });

export const createItem = (item: ItemBody): Promise<Item> => request('POST', resource, { body: item });

export const updateItem = (id: Id, item: ItemBody): Promise<Item> =>
  request('PUT', [resource, id], { body: item });

export const deleteItemById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);

export const uploadItemImage = (file: File, id: Id): Promise<string | undefined> =>
  attachFile(file, resource, id, 'image');
