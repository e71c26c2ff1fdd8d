import type { CountryVersion } from '@/core/company';
import type { Check, FormContext } from './checks';
import type { ListCalls } from './optionLists';

/** What is a country's own in a family's form. */
export interface CountryForm<Context extends FormContext & { lists?: object }, Fields, Body> {
  /** What a new record has from the start. */
  start?: () => Partial<Context['record']>;
  /** Changes a loaded record into what the fields hold. */
  adaptStoredRecord?: (context: Context) => void;
  /** The lists that only this country asks for. */
  lists?: ListCalls<Context['lists']>;
  fields: Fields;
  /** In the order in which they speak. */
  checks?: Check<Context>[];
  /** The fields that are sent otherwise than the form holds them. */
  body?: (context: Context) => Body;
}

/**
 * Gives a country's file out of a folder that has one for each country with rules of its own, and `plain.ts` for
 * the others. Only that file is loaded.
 */
export const countryFiles =
  <File>(files: Record<string, () => Promise<File>>) =>
  (country: CountryVersion): Promise<File> =>
    (files[`./${country}.ts`] ?? files['./plain.ts']!)();
