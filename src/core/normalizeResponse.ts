/** Lists and objects that are never null after `normalizeResponse`. Others, such as `seller`, can be. */
const nestedFields = new Set([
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
  'route',
  'tax',
  'warehouses',
]);

/** An item's `price` is a list. Further down, as in the lines of a document, `price` is a number. */
const topLevelFields = new Set([...nestedFields, 'price']);

type JsonObject = Record<string, unknown>;

const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * In some countries, `name` and `identification` are objects. Makes them texts, as everywhere else, and keeps the objects
 * beside them, because they must be sent back.
 */
function flattenNames(record: JsonObject): void {
  const { name, identification, identificationObject } = record;
  if (isObject(name)) {
    const { firstName, secondName, lastName, secondLastName } = name;
    record.name = [firstName, secondName, lastName, secondLastName].filter(Boolean).join(' ');
    record.nameObject = name;
  }
  if (isObject(identification)) {
    record.identification = identification.number;
    record.identificationObject = { ...(identificationObject as JsonObject), ...identification };
  }
}

/** The service sends an empty list for a currency that was removed. */
const isRemovedCurrency = (field: string, value: unknown): boolean =>
  field === 'currency' && Array.isArray(value) && !value.length;

/**
 * Brings a response into the shape that all screens expect. Removes those of `nestedFields` that are null. In other
 * fields null has a meaning: `unitCost: null` isn't the same as a missing `unitCost`.
 */
export function normalizeResponse(value: unknown, fields = topLevelFields): void {
  if (Array.isArray(value)) value.forEach((record) => normalizeResponse(record, fields));
  else if (isObject(value)) {
    flattenNames(value);
    for (const [field, content] of Object.entries(value)) {
      const isEmpty = content === null && fields.has(field);
      if (isEmpty || isRemovedCurrency(field, content)) Reflect.deleteProperty(value, field);
      // The legal representative stays unchanged, because the app only sends it back.
      else if (field !== 'legalRepresentative') normalizeResponse(content, nestedFields);
    }
  }
}
