import { reactive, ref, shallowRef } from 'vue';
import { openModal } from '@/components/openModal';
import type { Id } from '@/core/company';
import type { Field } from '@/forms/fields';
import { type ListOptions, type RecordList, useRecordList } from './useRecordList';

/** How a list is searched beside reading on in it. Only the pages after the first are asked for by their start. */
export interface ListSearch<Row, Filter extends { number?: string }> {
  /** Without it there is no field for a number above the rows. */
  byNumber?: (number: string, start?: number) => Promise<Row[]>;
  byFilters: (filter: Filter, start?: number) => Promise<Row[]>;
  /** What the filter sheet asks for. */
  fields: readonly Field<{ record: Filter }>[];
}

/** Phones put a blank behind a word that they suggest, and some services mind. */
const withoutBlanks = <Filter extends object>(filter: Filter): Filter =>
  Object.fromEntries(
    Object.entries(filter).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  ) as Filter;

/** Finds rows by their number or by filters. The list below waits as it is. */
export function useFinder<Row extends { id?: Id }, Filter extends { number?: string }>(
  { byNumber, byFilters, fields }: ListSearch<Row, Filter>,
  list: RecordList<Row>,
  { transformRows = (rows) => rows, session }: Pick<ListOptions<Row>, 'transformRows' | 'session'> = {},
) {
  /** What was typed and chosen, the number among it. */
  const searchInput = reactive({ record: {} }) as { record: Filter };
  /** What the rows on show were found by, if they were. */
  const searchedBy = ref<'number' | 'filters'>();
  /** The filters that the rows on show were found by. */
  const filter = shallowRef<Filter>();
  /** Counts what was asked for. */
  const searchId = ref(0);
  let readRows: (start?: number) => Promise<Row[]> = () => Promise.resolve([]);
  const found = useRecordList<Row>({
    fetchPage: (start) => readRows(start || undefined),
    transformRows,
    session,
  });
  /** Whether the list was read before the last visit to another screen. */
  let isOutdated = false;

  function show(kind: 'number' | 'filters', next: typeof readRows): Promise<void> {
    if (!searchedBy.value) {
      // What stood there stays until there is an answer, or a sign of waiting.
      found.rows.value = list.rows.value;
      found.state.value = list.state.value;
    }
    searchedBy.value = kind;
    searchId.value++;
    readRows = next;
    return found.load();
  }

  function end(): void {
    if (searchedBy.value) searchId.value++;
    searchedBy.value = undefined;
    if (isOutdated) void list.refresh();
    isOutdated = false;
  }

  async function findNumber(number: string): Promise<void> {
    searchInput.record.number = number;
    if (number && byNumber) await show('number', (start) => byNumber(number, start));
    else end();
  }

  function clean(): void {
    searchInput.record = {} as Filter;
    end();
  }

  /** Reads on until there is a row to show. */
  async function findFirst(searchInput: Filter): Promise<Row[]> {
    const rows: Row[] = [];
    let answer: Row[];
    do {
      answer = await byFilters(searchInput, rows.length || undefined);
      rows.push(...answer);
    } while (answer.length && !transformRows(rows).length);
    return transformRows(rows).length ? rows : [];
  }

  async function openFilters(): Promise<void> {
    let usedFilter = {} as Filter;
    const find = (record: Filter) => findFirst((usedFilter = withoutBlanks(record)));
    const sheet = { context: searchInput, fields, find, clean, session };
    let rows = await openModal<Row[]>(() => import('./FilterSheet.vue'), sheet);
    if (!rows) return;
    filter.value = usedFilter;
    await show('filters', (start) => {
      const answer = rows ? Promise.resolve(rows) : byFilters(usedFilter, start);
      rows = undefined;
      return answer;
    });
  }

  /** For whoever comes back: found rows are read again. Without any, all starts over. */
  function resume(): boolean {
    isOutdated = Boolean(searchedBy.value && found.rows.value.length);
    if (isOutdated) void found.refresh();
    else clean();
    return isOutdated;
  }

  const hasNumbers = Boolean(byNumber);
  return {
    searchInput,
    searchedBy,
    filter,
    searchId,
    found,
    hasNumbers,
    findNumber,
    openFilters,
    clean,
    resume,
  };
}

export type Finder<Row extends { id?: Id }> = ReturnType<typeof useFinder<Row, { number?: string }>>;
