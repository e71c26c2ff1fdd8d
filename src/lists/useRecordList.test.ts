/*
 * Runs `useRecordList` against in-memory services and checks what it requests, shows and reports.
 * The helpers number the rows, slice them into pages and read back the requested offsets, so a
 * test can compare how much was received with how much is visible. Dialogs, session and router are
 * mocked, while tests begin and end visits themselves to leave the screen in the middle of a
 * request.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { presentAlertOnce } from '@/core/dialogs';
import { beginVisit } from '@/core/visit';
import { useRecordList } from './useRecordList';

vi.mock('@/core/dialogs', () => ({ presentAlertOnce: vi.fn() }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/here' } } } }));

interface Row {
  id: number;
  active: boolean;
}

/**
 * Ids count from 1, so the page that starts at 30 begins with id 31.
 */
const rowsOf = (count: number, active = (id: number) => id > 0): Row[] =>
  Array.from({ length: count }, (_, index) => ({ id: index + 1, active: active(index + 1) }));

/** A service with these rows, which returns at most `size` of them at once. */
const serve = (rows: Row[], size = 30) =>
  vi.fn((start: number) => Promise.resolve(rows.slice(start, start + size)));

const starts = (fetchPage: ReturnType<typeof serve>) => fetchPage.mock.calls.map(([start]) => start);

// Some tests count alerts, so no calls of an earlier test may remain.
beforeEach(() => vi.clearAllMocks());

describe('paging', () => {
  // 22 rows fill the test window.
  it.each([
    ['stops at a page that isn’t full', 29, 30, undefined, [0], 29, false],
    ['loads once more after a full last page', 30, 30, undefined, [0, 30], 30, false],
    ['loads nothing more if one response has all rows', 80, 80, false, [0], 80, false],
    ['goes on through small pages until the screen is full', 70, 10, 'anySize', [0, 10, 20], 30, true],
  ] as const)('%s', async (_, count, size, paged, expectedStarts, shownCount, hasMore) => {
    const fetchPage = serve(rowsOf(count), size);
    const list = useRecordList({ fetchPage, paged });
    await list.load();
    // A page of 30 already fills the window, so `load` stops there with `hasMore` still true. Only
    // a further request, at 30, finds the end.
    if (list.hasMore.value && expectedStarts.length > fetchPage.mock.calls.length) await list.loadNext();
    expect([starts(fetchPage), list.rows.value.length, list.hasMore.value]).toEqual([
      expectedStarts,
      shownCount,
      hasMore,
    ]);
  });

  it('a refresh loads as many rows as were visible, and shows the old ones until then', async () => {
    const rows = rowsOf(100);
    const fetchPage = serve(rows);
    const list = useRecordList({ fetchPage });
    await list.load();
    await list.loadNext();
    // The service slices this same array, so id 1 is now gone there too. The refresh requests 60
    // rows again and shows ids 2 to 61.
    rows.shift();
    const refreshed = list.refresh();
    expect(list.rows.value).toHaveLength(60);
    await refreshed;
    expect(list.rows.value.map(({ id }) => id)).toEqual(rows.slice(0, 60).map(({ id }) => id));
    expect([starts(fetchPage), list.hasMore.value]).toEqual([[0, 30, 0, 30], true]);
  });

  it('continues after the received rows, not the visible ones, until the screen is full', async () => {
    // The first page shows nothing, the second only 59 and 60, the third 61 to 70: 12 rows in all.
    // With just 10 rows, the third page counts as the last.
    const fetchPage = serve(rowsOf(70, (id) => id > 58));
    const list = useRecordList({ fetchPage, transformRows: (rows) => rows.filter(({ active }) => active) });
    await list.load();
    expect(starts(fetchPage)).toEqual([0, 30, 60]);
    expect(list.rows.value).toHaveLength(12);
  });

  it.each([
    ['loads the next page if one has no visible rows', false, [0, 30, 60, 90], 40],
    ['stops after the running request if the user leaves', true, [0, 30], 30],
  ])('%s', async (_, userLeaves, expectedStarts, shownCount) => {
    const { end } = beginVisit();
    // Rows 31 to 110 are hidden. `loadNext` needs at least one row beyond the 30 shown, so it
    // passes two pages without any and stops after the one at 90, where 111 to 120 make it 40.
    const fetchPage = serve(rowsOf(130, (id) => id <= 30 || id > 110));
    const list = useRecordList({ fetchPage, transformRows: (rows) => rows.filter(({ active }) => active) });
    await list.load();
    const loading = list.loadNext();
    if (userLeaves) end();
    await loading;
    expect([starts(fetchPage), list.rows.value.length]).toEqual([expectedStarts, shownCount]);
  });

  it('stops after the first page if the user leaves while it is loading', async () => {
    const { end } = beginVisit();
    const fetchPage = serve(rowsOf(70));
    const loading = useRecordList({ fetchPage, transformRows: () => [] }).load();
    // The first page is full but shows no row, so loading would go on at 30 if the visit were
    // still active.
    end();
    await loading;
    expect(starts(fetchPage)).toEqual([0]);
  });

  it('loads enough rows to fill the screen of a rotated phone', async () => {
    // 1500 / 48 is 31.25, so three pages of 10 are too few and a fourth is loaded.
    vi.stubGlobal('innerWidth', 1500);
    const list = useRecordList({ fetchPage: serve(rowsOf(70), 10), paged: 'anySize' });
    await list.load();
    vi.unstubAllGlobals();
    expect(list.rows.value).toHaveLength(40);
  });

  it('stops if the service has no pages and repeats its rows', async () => {
    // Hidden ids are remembered too, so the second response has no new row and sets `hasMore` to
    // false. Without that, the loop would go on forever.
    const fetchPage = vi.fn(() => Promise.resolve(rowsOf(20, () => false)));
    const list = useRecordList({ fetchPage, paged: 'anySize', transformRows: () => [] });
    await list.load();
    expect(fetchPage).toHaveBeenCalledTimes(2);
    expect([list.rows.value, list.state.value]).toEqual([[], 'ready']);
  });
});

describe('failures', () => {
  // A failed refresh clears the rows, except after a 429 that has no entry in `failureStates`. The
  // alert for a 429 appears in both cases.
  it.each([
    [403, undefined, 'refused', 0],
    [500, undefined, 'failed', 0],
    [undefined, undefined, 'failed', 0],
    [429, undefined, 'ready', 3],
    [429, { 429: 'failed' }, 'failed', 0],
    [402, { 402: 'refused' }, 'refused', 0],
  ] as const)(
    'if a refresh fails with status %s and `failureStates` is %o, the state is "%s"',
    async (status, failureStates, state, shownCount) => {
      const fetchPage = vi.fn(() => Promise.resolve(rowsOf(3)));
      const list = useRecordList({ fetchPage, failureStates });
      await list.load();
      fetchPage.mockRejectedValueOnce(new ServiceError('/x', status));
      await list.refresh();
      expect([list.state.value, list.rows.value.length]).toEqual([state, shownCount]);
      expect(presentAlertOnce).toHaveBeenCalledTimes(status === 429 ? 1 : 0);
    },
  );

  // The alert's 250 ms outlast the 200 ms after which a skeleton appears. That timer has to be
  // cleared as soon as the request settles, or it could turn "failed" back into "loading" and hide
  // the button.
  it('if the first page fails with 429, the user can try again', async () => {
    const fetchPage = vi.fn().mockRejectedValue(new ServiceError('/x', 429));
    // The first alert takes a while to load.
    vi.mocked(presentAlertOnce).mockImplementationOnce(() => new Promise((done) => setTimeout(done, 250)));
    const list = useRecordList({ fetchPage });
    await list.load();
    expect(list.state.value).toBe('failed');
  });

  it('if the next page fails, the rows stay, and loading goes on from there', async () => {
    const fetchPage = serve(rowsOf(40));
    const list = useRecordList({ fetchPage });
    await list.load();
    // The failure leaves `receivedCount` at 30, so the next call requests the same page and gets
    // the last 10 rows.
    fetchPage.mockRejectedValueOnce(new ServiceError('/x', 429));
    await list.loadNext();
    expect([list.rows.value.length, list.nextPageFailed.value]).toEqual([30, true]);
    expect(presentAlertOnce).not.toHaveBeenCalled();
    await list.loadNext();
    expect([list.rows.value.length, list.nextPageFailed.value]).toEqual([40, false]);
  });
});

describe('search', () => {
  it('ignores the response to an outdated search', async () => {
    let respondLate: (rows: Row[]) => void = () => undefined;
    const late = new Promise<Row[]>((resolve) => (respondLate = resolve));
    const searchByText = vi.fn((text: string) => (text === 'a' ? late : Promise.resolve(rowsOf(2))));
    const list = useRecordList({ fetchPage: serve(rowsOf(40)), searchByText });
    const outdated = list.search('a');
    await list.search('ab');
    respondLate(rowsOf(9));
    await outdated;
    // The 9 late rows were dropped, because the search for "ab" is the newer request. Its text
    // stays in `query`, so the refresh below repeats that search.
    expect([list.rows.value.length, list.hasMore.value]).toEqual([2, false]);
    await list.refresh();
    expect(searchByText).toHaveBeenLastCalledWith('ab');
    await list.search('');
    expect([list.rows.value.length, list.hasMore.value]).toEqual([30, true]);
  });
});
