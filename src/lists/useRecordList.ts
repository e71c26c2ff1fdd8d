import { ref, shallowRef } from 'vue';
import type { Id } from '@/core/company';
import { handleLoadError, isRateLimited, reportOnly } from '@/core/failures';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { trackRequests } from '@/core/trackRequests';
import { currentVisit } from '@/core/visit';

/** What the list shows: a skeleton, its rows (if any), that access is denied, or a button to try again. */
export type ListState = 'loading' | 'ready' | 'refused' | 'failed';

export const pageSize = 30;

/** The old rows stay this long after a new search: a quick response then replaces them without a skeleton. */
const loadingDelayMs = 200;

/**
 * The number of rows (48 px or higher) that fill the screen, also after it is rotated. A list that doesn't fill the
 * screen can't be scrolled, and scrolling loads the next page.
 */
const screenful = (): number => Math.max(innerHeight, innerWidth) / 48;

export interface ListOptions<Row> {
  fetchPage: (start: number, limit: number) => Promise<Row[]>;
  searchByText?: (text: string) => Promise<Row[]>;
  /** Removes or completes rows of each response. */
  transformRows?: (rows: Row[]) => Row[];
  /** "anySize" if the service decides how many rows a page has; `false` if one response has all rows. */
  paged?: 'anySize' | boolean;
  /** The state after a failed request, by HTTP status or error code. Default: "refused" for 403, else "failed". */
  failureStates?: Record<number, 'refused' | 'failed'>;
  /** After a 401, the session ends by default. */
  on401?: 'keepSession';
}

/** The rows of a list screen or picker, loaded page by page. */
export function useRecordList<Row extends { id?: Id }>(options: ListOptions<Row>) {
  const { fetchPage, searchByText, transformRows = (rows) => rows, paged, on401 = 'endSession' } = options;
  const failureStates: NonNullable<ListOptions<Row>['failureStates']> = {
    403: 'refused',
    ...options.failureStates,
  };

  const rows = shallowRef<Row[]>([]);
  const state = ref<ListState>('loading');
  const hasMore = ref(false);
  /** The rows stay, and a button loads the next page again. */
  const nextPageFailed = ref(false);
  const query = ref('');
  /** Counts the searches. A refresh doesn't count. */
  const searchId = ref(0);

  /** Includes the rows that `transformRows` has removed. */
  const receivedIds = new Set<string>();
  /** Where the next page starts. The service may repeat rows, so this isn't the number of ids. */
  let receivedCount = 0;
  const startRequest = trackRequests();

  function clear(nextState: ListState): void {
    receivedIds.clear();
    receivedCount = 0;
    rows.value = [];
    hasMore.value = false;
    nextPageFailed.value = false;
    state.value = nextState;
  }

  const mayHaveNextPage = ({ length }: Row[]): boolean =>
    length > 0 && (paged === 'anySize' || (paged !== false && length >= pageSize));

  function appendRows(page: Row[]): void {
    const newRows = page.filter(({ id }) => !receivedIds.has(String(id)));
    for (const { id } of newRows) receivedIds.add(String(id));
    receivedCount += page.length;
    rows.value = [...rows.value, ...transformRows(newRows)];
    hasMore.value = mayHaveNextPage(page) && newRows.length > 0 && !query.value;
    state.value = rows.value.length || !hasMore.value ? 'ready' : 'loading';
  }

  /** Loads pages until at least one row is added and the screen is full, because `transformRows` may remove all rows. */
  async function loadNextPages(isLatest: () => boolean): Promise<void> {
    const visit = currentVisit();
    const targetCount = Math.max(screenful(), rows.value.length + 1);
    nextPageFailed.value = false;
    do {
      try {
        const page = await fetchPage(receivedCount, pageSize);
        if (isLatest()) appendRows(page);
      } catch (cause) {
        if (isLatest()) nextPageFailed.value = true;
        await handleLoadError(cause, { ...reportOnly, on401 });
      }
    } while (
      isLatest() &&
      visit.isActive &&
      hasMore.value &&
      !nextPageFailed.value &&
      rows.value.length < targetCount
    );
  }

  let loadNext: () => Promise<unknown> = () => Promise.resolve();

  /** Loads the first page, and as many more as were shown, so that the user finds the same place after a refresh. */
  async function fetchFirstPages(count: number, isLatest: () => boolean): Promise<Row[][]> {
    if (query.value && searchByText) return [await searchByText(query.value)];
    const pages: Row[][] = [];
    let start = 0;
    do {
      const page = await fetchPage(start, pageSize);
      pages.push(page);
      start += page.length;
    } while (isLatest() && start < count && mayHaveNextPage(pages.at(-1)!));
    return pages;
  }

  /** Loads the list or the current search from the start. After a refresh, the old rows stay until the response. */
  async function loadFirstPage(isNewSearch: boolean): Promise<void> {
    const isLatest = startRequest();
    // The old `loadNext` ignores calls while a slow page of the last search is loading.
    loadNext = ignoreWhileBusy(() => loadNextPages(isLatest));
    const visit = currentVisit();
    const hadMore = hasMore.value;
    const keepsRows = !isNewSearch && rows.value.length > 0;
    hasMore.value = false;
    const skeletonTimer = setTimeout(() => {
      if (isLatest() && !keepsRows) clear('loading');
    }, loadingDelayMs);
    try {
      const pages = await fetchFirstPages(keepsRows ? receivedCount : 0, isLatest).finally(() =>
        clearTimeout(skeletonTimer),
      );
      if (!isLatest()) return;
      clear('loading');
      pages.forEach(appendRows);
    } catch (cause) {
      if (!isLatest()) return;
      await handleLoadError(cause, {
        visit,
        on401,
        otherwise: 'silent',
        intercept(error) {
          const failedState = failureStates[error.status ?? 0] ?? failureStates[Number(error.details.code)];
          if (failedState || !isRateLimited(error) || !keepsRows) clear(failedState ?? 'failed');
          // After too many requests, the old rows stay.
          else hasMore.value = hadMore;
          return false;
        },
      });
    }
    if (visit.isActive && hasMore.value && rows.value.length < screenful()) await loadNext();
  }

  const refresh = (): Promise<void> => loadFirstPage(false);

  /** Shows the rows that match the text; without a text, the whole list. */
  function search(text: string): Promise<void> {
    query.value = text;
    searchId.value++;
    return loadFirstPage(true);
  }

  const load = (): Promise<void> => search('');

  return {
    rows,
    state,
    hasMore,
    nextPageFailed,
    query,
    searchId,
    loadNext: () => loadNext(),
    refresh,
    search,
    load,
  };
}

export type RecordList<Row extends { id?: Id }> = ReturnType<typeof useRecordList<Row>>;
