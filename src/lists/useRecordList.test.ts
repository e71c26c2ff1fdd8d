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

const rowsOf = (count: number, active = (id: number) => id > 0): Row[] =>
  Array.from({ length: count }, (_, index) => ({ id: index + 1, active: active(index + 1) }));

/** A service that knows these rows and answers so many at once. */
const serve = (rows: Row[], size = 30) =>
  vi.fn((start: number) => Promise.resolve(rows.slice(start, start + size)));

const starts = (page: ReturnType<typeof serve>) => page.mock.calls.map(([start]) => start);

beforeEach(() => vi.clearAllMocks());

describe('paging', () => {
  it.each([
    ['stops at a page that isn’t full', 29, 30, undefined, [0], 29, false],
    ['asks once more after a full last page', 30, 30, undefined, [0, 30], 30, false],
    ['takes an answer of everything as all', 80, 80, false, [0], 80, false],
    ['goes on through small pages until the screen is full', 70, 10, 'anySize', [0, 10, 20], 30, true],
  ] as const)('%s', async (_, count, size, paged, asked, shown, more) => {
    const fetchPage = serve(rowsOf(count), size);
    const list = useRecordList({ fetchPage, paged });
    await list.load();
    if (list.hasMore.value && asked.length > fetchPage.mock.calls.length) await list.loadNext();
    expect([starts(fetchPage), list.rows.value.length, list.hasMore.value]).toEqual([asked, shown, more]);
  });

  it('reads again as many rows as were on show, and shows them until they are there', async () => {
    const rows = rowsOf(100);
    const fetchPage = serve(rows);
    const list = useRecordList({ fetchPage });
    await list.load();
    await list.loadNext();
    rows.shift();
    const refreshed = list.refresh();
    expect(list.rows.value).toHaveLength(60);
    await refreshed;
    expect(list.rows.value.map(({ id }) => id)).toEqual(rows.slice(0, 60).map(({ id }) => id));
    expect([starts(fetchPage), list.hasMore.value]).toEqual([[0, 30, 0, 30], true]);
  });

  it('counts what came, not what is shown, and looks for rows that can be', async () => {
    const fetchPage = serve(rowsOf(70, (id) => id > 58));
    const list = useRecordList({ fetchPage, transformRows: (rows) => rows.filter(({ active }) => active) });
    await list.load();
    expect(starts(fetchPage)).toEqual([0, 30, 60]);
    expect(list.rows.value).toHaveLength(12);
  });

  it.each([
    ['reads on past pages that show nothing', false, [0, 30, 60, 90], 40],
    ['gives that up once it is left', true, [0, 30], 30],
  ])('%s', async (_, isLeft, asked, shown) => {
    const { end } = beginVisit();
    const fetchPage = serve(rowsOf(130, (id) => id <= 30 || id > 110));
    const list = useRecordList({ fetchPage, transformRows: (rows) => rows.filter(({ active }) => active) });
    await list.load();
    const reading = list.loadNext();
    if (isLeft) end();
    await reading;
    expect([starts(fetchPage), list.rows.value.length]).toEqual([asked, shown]);
  });

  it('stops after the first page if the user leaves while it is loading', async () => {
    const { end } = beginVisit();
    const fetchPage = serve(rowsOf(70));
    const loading = useRecordList({ fetchPage, transformRows: () => [] }).load();
    end();
    await loading;
    expect(starts(fetchPage)).toEqual([0]);
  });

  it('fills the window as it will be once the phone is turned', async () => {
    vi.stubGlobal('innerWidth', 1500);
    const list = useRecordList({ fetchPage: serve(rowsOf(70), 10), paged: 'anySize' });
    await list.load();
    vi.unstubAllGlobals();
    expect(list.rows.value).toHaveLength(40);
  });

  it('ends where a service doesn’t know pages', async () => {
    const fetchPage = vi.fn(() => Promise.resolve(rowsOf(20, () => false)));
    const list = useRecordList({ fetchPage, paged: 'anySize', transformRows: () => [] });
    await list.load();
    expect(fetchPage).toHaveBeenCalledTimes(2);
    expect([list.rows.value, list.state.value]).toEqual([[], 'ready']);
  });
});

describe('failures', () => {
  it.each([
    [403, undefined, 'refused', 0],
    [500, undefined, 'offline', 0],
    [undefined, undefined, 'offline', 0],
    [429, undefined, 'ready', 3],
    [429, { 429: 'offline' }, 'offline', 0],
    [402, { 402: 'refused' }, 'refused', 0],
  ] as const)('a refresh refused with %s, %o', async (status, failures, state, shown) => {
    const fetchPage = vi.fn(() => Promise.resolve(rowsOf(3)));
    const list = useRecordList({ fetchPage, failures });
    await list.load();
    fetchPage.mockRejectedValueOnce(new ServiceError('/x', status));
    await list.refresh();
    expect([list.state.value, list.rows.value.length]).toEqual([state, shown]);
    expect(presentAlertOnce).toHaveBeenCalledTimes(status === 429 ? 1 : 0);
  });

  it('a first page that comes too soon after others can be asked for again', async () => {
    const fetchPage = vi.fn().mockRejectedValue(new ServiceError('/x', 429));
    // The first alert takes a while to load.
    vi.mocked(presentAlertOnce).mockImplementationOnce(() => new Promise((done) => setTimeout(done, 250)));
    const list = useRecordList({ fetchPage });
    await list.load();
    expect(list.state.value).toBe('offline');
  });

  it('a next page that fails leaves the rows, and goes on from there', async () => {
    const fetchPage = serve(rowsOf(40));
    const list = useRecordList({ fetchPage });
    await list.load();
    fetchPage.mockRejectedValueOnce(new ServiceError('/x', 429));
    await list.loadNext();
    expect([list.rows.value.length, list.nextPageFailed.value]).toEqual([30, true]);
    expect(presentAlertOnce).not.toHaveBeenCalled();
    await list.loadNext();
    expect([list.rows.value.length, list.nextPageFailed.value]).toEqual([40, false]);
  });
});

describe('search', () => {
  it('drops an answer that a newer search has overtaken', async () => {
    let answerLate: (rows: Row[]) => void = () => undefined;
    const late = new Promise<Row[]>((resolve) => (answerLate = resolve));
    const find = vi.fn((text: string) => (text === 'a' ? late : Promise.resolve(rowsOf(2))));
    const list = useRecordList({ fetchPage: serve(rowsOf(40)), find });
    const overtaken = list.search('a');
    await list.search('ab');
    answerLate(rowsOf(9));
    await overtaken;
    expect([list.rows.value.length, list.hasMore.value]).toEqual([2, false]);
    await list.refresh();
    expect(find).toHaveBeenLastCalledWith('ab');
    await list.search('');
    expect([list.rows.value.length, list.hasMore.value]).toEqual([30, true]);
  });
});
