import { openModal } from './openModal';
import SearchPicker from './SearchPicker.vue';

/** Lets the user search and choose one of the rows. `name` is for screen readers. */
export const pickRow = <T>(
  rows: readonly T[],
  text: (row: T) => string,
  name?: string,
): Promise<T | undefined> => openModal(SearchPicker, { rows, text }, { name });

/** Lets the user choose from rows that the service finds. An exact match is chosen at once. */
export const pickFromSearch = <T>(
  find: (text: string) => Promise<readonly T[]>,
  text: (row: T) => string,
  isExactMatch?: (row: T, query: string) => boolean,
): Promise<T | undefined> => openModal(SearchPicker, { find, text, isExactMatch });
