import { ref, shallowRef } from 'vue';
import type { Id } from '@/core/company';
import { handleLoadError, isRateLimited, reportOnly } from '@/core/failures';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { currentVisit } from '@/core/visit';

/** The shape of rows to come; the rows, or that there are none; a refusal; the way to try again. */
export type ListState = 'loading' | 'ready' | 'refused' | 'offline';

export const pageSize = 30;

/** How long a list may still show what it showed: an answer that comes at once needs no sign of waiting. */
const loadingDelayMs = 200;

/**
 * The lowest rows that fill the window, however the phone is turned. A list that fits its screen can't be scrolled on
 * to the next page.
 */
const screenful = (): number => Math.max(innerHeight, innerWidth) / 48;

export interface ListOptions<Row> {
  /** Reads the rows from `start` on. */
  fetchPage: (start: number, limit: number) => Promise<Row[]>;
  /** Reads the rows that match a text. */
  find?: (text: string) => Promise<Row[]>;
  /** Leaves out or enriches rows of each answer. */
  transformRows?: (rows: Row[]) => Row[];
  /** Pages have 30 rows, unless the service alone decides on their size or answers everything at once. */
  paged?: 'anySize' | boolean;
  /** What a failure shows, by status or code, where that isn't as everywhere. */
  failures?: Record<number, 'refused' | 'offline'>;
  /** After a 401: the session ends unless said. */
  session?: 'stay';
}

/** The rows of a list screen or picker, read page by page. */
export function useRecordList<Row extends { id?: Id }>(options: ListOptions<Row>) {
  const { fetchPage, find, transformRows = (rows) => rows, paged, session = 'end' } = options;
  const failures: NonNullable<ListOptions<Row>['failures']> = { 403: 'refused', ...options.failures };

  const rows = shallowRef<Row[]>([]);
  const state = ref<ListState>('loading');
  const more = ref(false);
  /** The next page didn't come: the rows stay, and the user can ask for it again. */
  const nextPageFailed = ref(false);
  const query = ref('');
  /** Counts what was asked for. Reading the same again doesn't count. */
  const searchId = ref(0);

  /** The ids that came, shown or not, and how many rows they came in. */
  const known = new Set<string>();
  let received = 0;
  /** Counts the questions: an answer to any but the newest is dropped. */
  let latestRequest = 0;

  function clear(next: ListState): void {
    known.clear();
    received = 0;
    rows.value = [];
    more.value = false;
    nextPageFailed.value = false;
    state.value = next;
  }

  /** Whether more rows may follow an answer. */
  const isFull = ({ length }: Row[]): boolean =>
    length > 0 && (paged === 'anySize' || (paged !== false && length >= pageSize));

  function appendRows(answer: Row[]): void {
    const fresh = answer.filter(({ id }) => !known.has(String(id)));
    for (const { id } of fresh) known.add(String(id));
    received += answer.length;
    rows.value = [...rows.value, ...transformRows(fresh)];
    more.value = isFull(answer) && fresh.length > 0 && !query.value;
    state.value = rows.value.length || !more.value ? 'ready' : 'loading';
  }

  /**
   * Reads on, until there is more to scroll. A page may show nothing, and whoever stands at the end of a list can't ask
   * for the next one.
   */
  async function loadNextPages(): Promise<void> {
    const requestNumber = latestRequest;
    const visit = currentVisit();
    const enough = Math.max(screenful(), rows.value.length + 1);
    nextPageFailed.value = false;
    do {
      try {
        const answer = await fetchPage(received, pageSize);
        if (requestNumber === latestRequest) appendRows(answer);
      } catch (cause) {
        if (requestNumber === latestRequest) nextPageFailed.value = true;
        await handleLoadError(cause, { ...reportOnly, session });
      }
    } while (
      requestNumber === latestRequest &&
      visit.isActive &&
      more.value &&
      !nextPageFailed.value &&
      rows.value.length < enough
    );
  }

  /** Each question has its own: a late page of the one before holds up nothing. */
  let next = ignoreWhileBusy(loadNextPages);

  /** Reads the first page, and on to as many rows as were on show: whoever comes back finds their place. */
  async function loadPages(count: number, requestNumber: number): Promise<Row[][]> {
    if (query.value && find) return [await find(query.value)];
    const answers: Row[][] = [];
    let read = 0;
    do {
      const answer = await fetchPage(read, pageSize);
      answers.push(answer);
      read += answer.length;
    } while (requestNumber === latestRequest && read < count && isFull(answers.at(-1)!));
    return answers;
  }

  /** Asks for the first rows or the search on show. What stands there goes when it is another's and the answer is slow. */
  async function loadFirstPage(isNewSearch: boolean): Promise<void> {
    const requestNumber = ++latestRequest;
    next = ignoreWhileBusy(loadNextPages);
    const visit = currentVisit();
    const hadMore = more.value;
    const stays = !isNewSearch && rows.value.length > 0;
    more.value = false;
    const wait = setTimeout(() => {
      if (requestNumber === latestRequest && !stays) clear('loading');
    }, loadingDelayMs);
    try {
      const answers = await loadPages(stays ? received : 0, requestNumber).finally(() => clearTimeout(wait));
      if (requestNumber !== latestRequest) return;
      clear('loading');
      answers.forEach(appendRows);
    } catch (cause) {
      if (requestNumber !== latestRequest) return;
      await handleLoadError(cause, {
        visit,
        session,
        otherwise: 'silent',
        intercept(error) {
          const shown = failures[error.status ?? 0] ?? failures[Number(error.body.code)];
          if (shown || !isRateLimited(error) || !stays) clear(shown ?? 'offline');
          else more.value = hadMore;
          return false;
        },
      });
    }
    if (visit.isActive && more.value && rows.value.length < screenful()) await next();
  }

  /** Asks again. The rows stay until the answer is there. */
  const refresh = (): Promise<void> => loadFirstPage(false);

  /** Shows what matches the text; without one, the whole list. */
  function search(text: string): Promise<void> {
    query.value = text;
    searchId.value++;
    return loadFirstPage(true);
  }

  const load = (): Promise<void> => search('');

  return { rows, state, more, nextPageFailed, query, searchId, next: () => next(), refresh, search, load };
}

export type RecordList<Row extends { id?: Id }> = ReturnType<typeof useRecordList<Row>>;
