import { openModal } from './openModal';
import SearchPicker from './SearchPicker.vue';

/** Lets the user choose from a long table, by the text of its rows. Screen readers call it a search, or by its name. */
export const pickRow = <T>(
  rows: readonly T[],
  text: (row: T) => string,
  name?: string,
): Promise<T | undefined> => openModal(SearchPicker, { rows, text }, { name });

/** Lets the user choose from rows that the service searches. A row that the search can only mean is chosen at once. */
export const pickFound = <T>(
  find: (text: string) => Promise<readonly T[]>,
  text: (row: T) => string,
  isExactMatch?: (row: T, query: string) => boolean,
): Promise<T | undefined> => openModal(SearchPicker, { find, text, isExactMatch });
