/*
 * Serves an account's items. Each route checks a permission first, and items leave through
 * `toResponse`, which shapes stock and image addresses without touching the stored item. Creating
 * and editing run the request body through `itemRecord` before the account's collection is
 * changed. Deletion looks at the invoices first, and an uploaded image is added to the stored item
 * directly.
 */
import { type Context, Hono } from 'hono';
import { normalizeForSearch } from '@/i18n/text';
import type { ItemBody } from '@/views/items/itemsService';
import { invoices } from '../demo/invoices';
import { items as itemsOf } from '../demo/items';
import { warehouses } from '../demo/lists';
import { bodyOf, isJsonObject, pageOf } from '../fields';
import { HttpError } from '../httpError';
import { itemRecord, type StoredItem } from '../records/itemRecord';
import { requirePermission, type Session } from '../session';
import { uploadedFile } from './files';

/**
 * The id that means no single warehouse. It is also the default, so a request without
 * `idWarehouse` gets the item's overall quantity.
 */
const allWarehousesId = '0';

/** The item with the stock of the requested warehouse, and with `negativeSale` only if the request names it. */
function toResponse(c: Context<Session>, item: StoredItem): StoredItem {
  const { fields, idWarehouse = allWarehousesId } = c.req.query();
  const { inventory, images = [] } = item;
  const [first] = warehouses(c.get('account')).rows;
  // An item without a warehouse list counts as stored wholly in the account's first warehouse:
  // asking for that id finds the item's own quantity.
  const rows = inventory?.warehouses ?? [{ ...inventory, id: first?.id }];
  // A warehouse where the item isn't listed has 0 in stock.
  const warehouseQuantity = rows.find(({ id }) => id === idWarehouse)?.availableQuantity ?? 0;
  return {
    ...item,
    inventory: inventory && {
      ...inventory,
      availableQuantity:
        idWarehouse === allWarehousesId || inventory.unitCost === undefined
          ? inventory.availableQuantity
          : warehouseQuantity,
      negativeSale: fields === 'negativeSale' ? inventory.negativeSale : undefined,
    },
    images: images.map(({ name, url }) => ({ name, url: new URL(url, c.req.url).href })),
  };
}

/**
 * Missing parts become empty text in the join, so an item without a barcode or reference can still
 * be searched by name.
 */
function searchTextOf({ name, reference, productKey, customFields = [] }: StoredItem): string {
  const barcode = customFields.find(({ key }) => key === 'barcode')?.value;
  return normalizeForSearch(
    [name, isJsonObject(reference) ? reference.reference : reference, productKey, barcode].join(' '),
  );
}

function list(c: Context<Session>) {
  const { query = '', ...page } = c.req.query();
  // `filter` makes a new array, so sorting it leaves the stored order alone. An empty query
  // matches every item.
  const rows = itemsOf(c.get('account'))
    .rows.filter((item) => searchTextOf(item).includes(normalizeForSearch(query.trim())))
    .sort((one, other) => one.name.localeCompare(other.name));
  return c.json(pageOf(rows, page).map((item) => toResponse(c, item)));
}

export const items = new Hono<Session>()
  .get('/', requirePermission('items', 'index'), list)
  .get('/query', requirePermission('items', 'index'), list)
  .post('/', requirePermission('items', 'add'), async (c) => {
    const account = c.get('account');
    const record = itemRecord(account, await bodyOf<ItemBody>(c.req));
    return c.json(toResponse(c, itemsOf(account).add(record)), 201);
  })
  .get('/:id', requirePermission('items', 'view'), (c) =>
    c.json(toResponse(c, itemsOf(c.get('account')).find(c.req.param('id')))),
  )
  .put('/:id', requirePermission('items', 'edit'), async (c) => {
    const account = c.get('account');
    // The stored item is found before the body is read, and its own id is used for the
    // replacement.
    const before = itemsOf(account).find(c.req.param('id'));
    const record = itemRecord(account, await bodyOf<ItemBody>(c.req), before);
    return c.json(toResponse(c, itemsOf(account).replace(before.id, record)));
  })
  .delete('/:id', requirePermission('items', 'delete'), (c) => {
    const account = c.get('account');
    const { id } = itemsOf(account).find(c.req.param('id'));
    // An item on an invoice line must stay, so this check has to come before the removal.
    if (invoices(account).rows.some(({ items }) => items.some((item) => item.id === id))) {
      throw new HttpError(400, undefined, 'No puedes eliminar el producto porque está en un documento');
    }
    itemsOf(account).remove(id);
    return c.json({ code: 200, message: 'El producto fue eliminado' });
  })
  .post('/:id/attachment', requirePermission('items', 'edit'), async (c) => {
    const account = c.get('account');
    const item = itemsOf(account).find(c.req.param('id'));
    const file = await uploadedFile(c, 'image');
    // This changes the stored item in place, so no `replace` call follows. The fallback covers an
    // item without images.
    item.images = [...(item.images ?? []), file];
    return c.json({ url: file.url });
  });
