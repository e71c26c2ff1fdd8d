import type { Id } from '@/core/company';
import { normalizeForSearch } from '@/i18n/text';
import { HttpError } from './httpError';

export type JsonObject = Record<string, unknown>;

/** Requires optional fields, too, so that the compiler reports a forgotten one. Their values may be `undefined`. */
export type AllFields<T> = { [Name in keyof Required<T>]: T[Name] };

export const isJsonObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The trimmed text, or "" if the value isn't a text. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

export const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** Removes floating-point errors: 0.1 + 0.2 becomes 0.3. */
export const stripFloatError = (number: number): number => Number(number.toPrecision(12));

/** Whether only the app's forms use the field. The service never stores it. */
const isFormField = (name: string): boolean => /Temp(String)?$|^tempFiscalResp\d+$|^nameString$/.test(name);

/** A copy without the fields that only forms use, at any depth. */
export function omitFormFields<T>(sent: T): T {
  if (Array.isArray(sent)) return sent.map(omitFormFields) as T;
  if (!isJsonObject(sent)) return sent;
  const kept = Object.entries(sent).filter(([name]) => !isFormField(name));
  return Object.fromEntries(kept.map(([name, value]) => [name, omitFormFields(value)])) as T;
}

/** The stored record with the sent changes: nested records are merged, everything else is replaced. */
export function deepMerge<T>(stored: T, sent: unknown): T {
  if (!isJsonObject(stored) || !isJsonObject(sent)) return omitFormFields(sent) as T;
  const changes = Object.entries(sent).filter(([name]) => !isFormField(name));
  return {
    ...stored,
    ...Object.fromEntries(changes.map(([name, value]) => [name, deepMerge(stored[name], value)])),
  };
}

/** The record without its empty fields. `undefined` if none is left, so that it is stored like a missing one. */
export function omitEmpty<T extends object>(record: T | undefined): Partial<T> | undefined {
  const entries = Object.entries(record ?? {}).filter(([, value]) => value != null && value !== '');
  return entries.length ? (Object.fromEntries(entries) as Partial<T>) : undefined;
}

export const idOf = (value: unknown): Id => (isJsonObject(value) ? (value.id ?? '') : (value ?? '')) as Id;

/** The record whose id is `value` or `value.id`. `undefined` without an id. Throws if the record doesn't exist. */
export function findReferenced<T extends { id: Id }>(rows: T[], value: unknown): T | undefined {
  const id = idOf(value);
  if (id === '') return undefined;
  const row = rows.find((row) => String(row.id) === String(id));
  if (!row) throw new HttpError(400, 400, `No existe el registro ${id} al que se hace referencia`);
  return row;
}

/** The request's body, which must be a JSON object. */
export async function bodyOf<T extends object = JsonObject>(request: {
  json(): Promise<unknown>;
}): Promise<Partial<T>> {
  const body = await request.json().catch(() => undefined);
  if (!isJsonObject(body)) throw new HttpError(400, 400, 'El cuerpo de la solicitud no es válido');
  return body as Partial<T>;
}

/** The requested page of a list: 30 rows, unless a limit is sent. */
export const pageOf = <T>(rows: T[], { start, limit }: Record<string, string | undefined>): T[] => {
  const from = Number(start) || 0;
  return rows.slice(from, from + (Number(limit) || 30));
};

/** Without case, accents and hyphens: "f001123" finds "F001-123". */
const normalize = (text = ''): string => normalizeForSearch(text).replaceAll('-', '').trim();

/** The rows that match all search fields of a query. Empty search fields are ignored. */
export const findMatching = <T>(
  rows: T[],
  query: Record<string, string | undefined>,
  searchableFields: Record<string, (row: T) => string | undefined>,
): T[] =>
  rows.filter((row) =>
    Object.entries(searchableFields).every(([name, textOfRow]) =>
      normalize(textOfRow(row)).includes(normalize(query[name])),
    ),
  );

/** The optional fields that the request asks for, such as `fields=url,xml`. */
export const pickRequested = (fields = '', optionalFields: JsonObject): JsonObject =>
  Object.fromEntries(Object.entries(optionalFields).filter(([name]) => fields.split(',').includes(name)));
