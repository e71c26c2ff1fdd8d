/** Lists, and records within a record, by the names that they have in all families. */
const parts = new Set([
  'attachments',
  'bills',
  'categories',
  'comments',
  'customFields',
  'fiscalResponsabilities',
  'identificationObject',
  'images',
  'internalContacts',
  'invoices',
  'items',
  'payments',
  'purchases',
  'quotas',
  'remissions',
  'retentions',
  'tax',
  'warehouses',
]);

/** An item has a list of prices, too. Further down, as in a document's lines, a price is a figure. */
const ownParts = new Set([...parts, 'price']);

/**
 * Where the service writes null in place of a list, the answer has none. In other fields null says something: a stock
 * without a cost isn't one whose cost is unknown.
 */
export function dropNullLists(value: unknown, names = ownParts): void {
  if (Array.isArray(value)) value.forEach((row) => dropNullLists(row, names));
  else if (value && typeof value === 'object')
    for (const [name, part] of Object.entries(value)) {
      if (part === null && names.has(name)) Reflect.deleteProperty(value, name);
      else dropNullLists(part, parts);
    }
}
