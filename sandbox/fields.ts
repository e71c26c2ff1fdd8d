import type { Id } from '@/core/company';
import { plain } from '@/i18n/text';
import { HttpError } from './httpError';

export type JsonObject = Record<string, unknown>;

/** All fields of a record, also those that may be empty: types name a new one that was forgotten. */
export type Whole<T> = { [Name in keyof Required<T>]: T[Name] };

export const isJsonObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** What was sent as text, without the blanks around it; anything else counts as nothing. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

export const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** Without the trace that binary fractions leave: three thirds of 3.685 are as much. */
export const stripFloatError = (number: number): number => Number(number.toPrecision(12));

export { plain };

/** Fields that a screen keeps for itself and that the service never stores. */
const isWorkingField = (name: string): boolean =>
  /Temp(String)?$|^tempFiscalResp\d+$|^nameString$/.test(name);

/** A record as sent, without its working fields at any depth. */
export function omitFormFields<T>(sent: T): T {
  if (Array.isArray(sent)) return sent.map(omitFormFields) as T;
  if (!isJsonObject(sent)) return sent;
  const kept = Object.entries(sent).filter(([name]) => !isWorkingField(name));
  return Object.fromEntries(kept.map(([name, value]) => [name, omitFormFields(value)])) as T;
}

/** The stored record with the sent one laid over it: records merge, everything else is replaced. */
export function deepMerge<T>(stored: T, sent: unknown): T {
  if (!isJsonObject(stored) || !isJsonObject(sent)) return omitFormFields(sent) as T;
  const changes = Object.entries(sent).filter(([name]) => !isWorkingField(name));
  return {
    ...stored,
    ...Object.fromEntries(changes.map(([name, value]) => [name, deepMerge(stored[name], value)])),
  };
}

/** Nothing where nothing was filled in, so that a field left alone and one emptied are alike. */
export function omitEmpty<T extends object>(record: T | undefined): Partial<T> | undefined {
  const entries = Object.entries(record ?? {}).filter(([, value]) => value != null && value !== '');
  return entries.length ? (Object.fromEntries(entries) as Partial<T>) : undefined;
}

export const idOf = (value: unknown): Id => (isJsonObject(value) ? (value.id ?? '') : (value ?? '')) as Id;

/** The record that an id, or a record with one, stands for. */
export function findReferenced<T extends { id: Id }>(rows: T[], value: unknown): T | undefined {
  const id = idOf(value);
  if (id === '') return undefined;
  const row = rows.find((row) => String(row.id) === String(id));
  if (!row) throw new HttpError(400, 400, `No existe el registro ${id} al que se hace referencia`);
  return row;
}

/** A request's body, which has to be a record. */
export async function bodyOf<T extends object = JsonObject>(request: {
  json(): Promise<unknown>;
}): Promise<Partial<T>> {
  const body = await request.json().catch(() => undefined);
  if (!isJsonObject(body)) throw new HttpError(400, 400, 'El cuerpo de la solicitud no es válido');
  return body as Partial<T>;
}

/** The part of a list that was asked for: 30 rows, unless a limit is sent. */
export const pageOf = <T>(rows: T[], { start, limit }: Record<string, string | undefined>): T[] => {
  const from = Number(start) || 0;
  return rows.slice(from, from + (Number(limit) || 30));
};

const bare = (text = ''): string => plain(text).replaceAll('-', '').trim();

/** The rows that hold all that a query says of them. What is empty in it doesn't count. */
export const matching = <T>(
  rows: T[],
  query: Record<string, string | undefined>,
  searched: Record<string, (row: T) => string | undefined>,
): T[] =>
  rows.filter((row) =>
    Object.entries(searched).every(([name, read]) => bare(read(row)).includes(bare(query[name]))),
  );

/** Parts of a record that are answered only to whoever names them. */
export const pickRequested = (fields = '', parts: JsonObject): JsonObject =>
  Object.fromEntries(Object.entries(parts).filter(([name]) => fields.split(',').includes(name)));
