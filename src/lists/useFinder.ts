import { reactive, ref, shallowRef } from 'vue';
import { openModal } from '@/components/openModal';
import type { Id } from '@/core/company';
import type { Field } from '@/forms/fields';
import { type ListOptions, type RecordList, useRecordList } from './useRecordList';

/** How a list can be searched. `start` is only given for the pages after the first. */
export interface ListSearch<Row, Filter extends { number?: string }> {
  /** Without it, the list has no search field for numbers. */
  byNumber?: (number: string, start?: number) => Promise<Row[]>;
  byFilters: (filter: Filter, start?: number) => Promise<Row[]>;
  /** The fields of the filter sheet. */
  fields: readonly Field<{ record: Filter }>[];
}

/** Phones add a space after a suggested word, and not all endpoints ignore it. */
const trimTexts = <Filter extends object>(filter: Filter): Filter =>
  Object.fromEntries(
    Object.entries(filter).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  ) as Filter;

/**
 * Searches a list by number or by filters. For example, the user has scrolled through 60 invoices and searches for
 * number 12: the result is a list of its own (`found`), so that the 60 invoices are there again after the search.
 */
export function useFinder<Row extends { id?: Id }, Filter extends { number?: string }>(
  { byNumber, byFilters, fields }: ListSearch<Row, Filter>,
  list: RecordList<Row>,
  { transformRows = (rows) => rows, on401 }: Pick<ListOptions<Row>, 'transformRows' | 'on401'> = {},
) {
  /** What the user has entered: the number and the filters. */
  const searchInput = reactive({ record: {} }) as { record: Filter };
  /** How the visible rows were found; `undefined` while the whole list is shown. */
  const activeSearch = ref<'number' | 'filters'>();
  /** The filters that the user searched by last. */
  const filter = shallowRef<Filter>();
  /** Changes with each search, and when it ends. */
  const searchId = ref(0);
  let fetchFound: (start?: number) => Promise<Row[]> = () => Promise.resolve([]);
  const found = useRecordList<Row>({
    fetchPage: (start) => fetchFound(start || undefined),
    transformRows,
    on401,
  });
  /** The user has visited another screen during the search, and may have changed records of the whole list. */
  let isListOutdated = false;

  function startSearch(kind: 'number' | 'filters', fetchRows: typeof fetchFound): Promise<void> {
    if (!activeSearch.value) {
      // The whole list stays visible until the response. If that is slow, a skeleton replaces it.
      found.rows.value = list.rows.value;
      found.state.value = list.state.value;
    }
    activeSearch.value = kind;
    searchId.value++;
    fetchFound = fetchRows;
    return found.load();
  }

  function endSearch(): void {
    if (activeSearch.value) searchId.value++;
    activeSearch.value = undefined;
    if (isListOutdated) void list.refresh();
    isListOutdated = false;
  }

  async function findNumber(number: string): Promise<void> {
    searchInput.record.number = number;
    if (number && byNumber) await startSearch('number', (start) => byNumber(number, start));
    else endSearch();
  }

  function clearSearch(): void {
    searchInput.record = {} as Filter;
    endSearch();
  }

  /** Loads pages until a row can be shown, because `transformRows` may remove all rows of a page. */
  async function fetchFirstRows(filters: Filter): Promise<Row[]> {
    const rows: Row[] = [];
    let page: Row[];
    do {
      page = await byFilters(filters, rows.length || undefined);
      rows.push(...page);
    } while (page.length && !transformRows(rows).length);
    return transformRows(rows).length ? rows : [];
  }

  async function openFilters(): Promise<void> {
    let usedFilters = {} as Filter;
    const find = (input: Filter) => fetchFirstRows((usedFilters = trimTexts(input)));
    const sheet = { context: searchInput, fields, find, clear: clearSearch, on401 };
    // The sheet loads the first rows itself, because it stays open if there are none.
    let firstRows = await openModal<Row[]>(() => import('./FilterSheet.vue'), sheet);
    if (!firstRows) return;
    filter.value = usedFilters;
    await startSearch('filters', (start) => {
      const page = firstRows ? Promise.resolve(firstRows) : byFilters(usedFilters, start);
      firstRows = undefined;
      return page;
    });
  }

  /** Runs when the user comes back. Refreshes the found rows. If there are none, ends the search and returns false. */
  function resume(): boolean {
    const hasRows = Boolean(activeSearch.value && found.rows.value.length);
    isListOutdated = hasRows;
    if (hasRows) void found.refresh();
    else clearSearch();
    return hasRows;
  }

  return {
    searchInput,
    activeSearch,
    filter,
    searchId,
    found,
    hasNumberSearch: Boolean(byNumber),
    findNumber,
    openFilters,
    clearSearch,
    resume,
  };
}

export type Finder<Row extends { id?: Id }> = ReturnType<typeof useFinder<Row, { number?: string }>>;
