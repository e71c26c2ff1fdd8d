import type { CountryVersion } from '@/core/company';
import type { Check, FormContext } from './checks';
import type { ListLoaders } from './optionLists';

/** The differences of a form in one country. */
export interface CountryForm<Context extends FormContext & { lists?: object }, Fields, Body> {
  /** The initial values of a new record. */
  initialValues?: () => Partial<Context['record']>;
  /** Converts the values of a loaded record to those of the fields. */
  adaptStoredRecord?: (context: Context) => void;
  /** Lists that are only loaded in this country. */
  lists?: ListLoaders<Context['lists']>;
  fields: Fields;
  /** Only the first check that fails shows its message. */
  checks?: Check<Context>[];
  /** The fields of the request that differ from the record's. */
  body?: (context: Context) => Body;
}

/**
 * Returns a function that loads a country's file from a folder, or `plain.ts` for countries without a file. The other
 * files aren't loaded.
 */
export const countryLoader =
  <File>(files: Record<string, () => Promise<File>>) =>
  (country: CountryVersion): Promise<File> =>
    (files[`./${country}.ts`] ?? files['./plain.ts']!)();
