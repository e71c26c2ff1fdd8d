/** Lists, and records within a record, by the names that they have in all families. */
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

/** An item has a list of prices, too. Further down, as in a document's lines, a price is a figure. */
const topLevelFields = new Set([...nestedFields, 'price']);

type JsonObject = Record<string, unknown>;

const isRecord = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * Some countries send a person's name in its parts, and a number with its type, in the fields that are texts elsewhere,
 * and get them back so. Here the texts are texts, and the records stand beside them.
 */
function flattenNames(record: JsonObject): void {
  const { name, identification, identificationObject } = record;
  if (isRecord(name)) {
    const { firstName, secondName, lastName, secondLastName } = name;
    record.name = [firstName, secondName, lastName, secondLastName].filter(Boolean).join(' ');
    record.nameObject = name;
  }
  if (isRecord(identification)) {
    record.identification = identification.number;
    record.identificationObject = { ...(identificationObject as JsonObject), ...identification };
  }
}

/** A currency that was taken off is written as an empty list. */
const isEmptied = (name: string, part: unknown): boolean =>
  name === 'currency' && Array.isArray(part) && !part.length;

/**
 * Brings an answer into the one shape that screens know. Where the service writes null in place of a list, there is
 * none. In other fields null says something: a stock without a cost isn't one whose cost is unknown.
 */
export function normalizeResponse(value: unknown, names = topLevelFields): void {
  if (Array.isArray(value)) value.forEach((row) => normalizeResponse(row, names));
  else if (isRecord(value)) {
    flattenNames(value);
    for (const [name, part] of Object.entries(value)) {
      if ((part === null && names.has(name)) || isEmptied(name, part)) Reflect.deleteProperty(value, name);
      // Nobody reads it: it goes back with the company as it came.
      else if (name !== 'legalRepresentative') normalizeResponse(part, nestedFields);
    }
  }
}
