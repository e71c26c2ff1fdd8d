import type { CountryVersion } from '@/core/company';
import type { Check, FormContext } from './checks';
import type { ListLoaders } from './optionLists';

/** The differences of a form in one country. */
export interface CountryForm<Context extends FormContext & { lists?: object }, Fields, Body> {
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
 * Returns a function that loads one country's file, or `plain.ts` if there is none. `files` comes from `import.meta.glob`.
 */
export const countryLoader =
  <File>(files: Record<string, () => Promise<File>>) =>
  (country: CountryVersion): Promise<File> =>
    (files[`./${country}.ts`] ?? files['./plain.ts']!)();
