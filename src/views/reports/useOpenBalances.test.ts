/*
 * Checks that the list and the total share their requests, and how loading copes with failures,
 * reloads and a change of route. The tests call `loadPage` as the list would, wait until the
 * background loading has come to rest, and then compare the requests with the total. Every balance
 * is 1 and every date is past, so a complete total equals the number of documents.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { storage } from '@/core/storage';
import { router } from '@/shell/router';
import type { OpenDocument } from './openBalances';
import { useOpenBalances } from './useOpenBalances';

// A plain object, so that a test can replace the current route by assignment.
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/report' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));

/** Stands for the service, which has `count` open documents with a balance of 1. */
const createFetchPage = (count: number) =>
  vi.fn((start: number, limit: number) => {
    const all = Array.from({ length: count }, (_, id): OpenDocument => ({
      id,
      date: '2026-12-01',
      balance: 1,
    }));
    return Promise.resolve({ metadata: { total: count }, data: all.slice(start, start + limit) });
  });
/**
 * A timer runs after all pending promise callbacks, so by then the stubbed pages have all been
 * loaded.
 */
const settle = () => new Promise((done) => setTimeout(done));

// Without this entry, loading would stop after the first page.
beforeEach(() => storage.write('ledmor_authHeader', 'Bearer x'));

it.each([
  [0, [0]],
  [30, [0]],
  [31, [0, 30]],
  [90, [0, 30, 60]],
])(
  'loads %i documents for the list and the total with one request for each page, starting at %j',
  async (count, starts) => {
    const fetchPage = createFetchPage(count);
    const { loadPage, total } = useOpenBalances(fetchPage);
    expect((await loadPage(0)).length).toBe(Math.min(count, 30));
    // With 31 documents, the background has already asked for this page, so the list gets the same
    // promise and no second request is sent.
    expect((await loadPage(30)).length).toBe(Math.min(Math.max(count - 30, 0), 30));
    await settle();
    expect([fetchPage.mock.calls.map(([start]) => start), total.value]).toEqual([starts, count]);
  },
);

it('has no total after a page has failed, until the list loads that page again', async () => {
  const fetchPage = createFetchPage(70);
  const { loadPage, total } = useOpenBalances(fetchPage);
  // Only the first two calls are special: page 0 succeeds and page 30 fails. Later calls use the
  // normal stub again.
  fetchPage
    .mockImplementationOnce(createFetchPage(70))
    .mockRejectedValueOnce(new ServiceError('/invoices', 500));
  await loadPage(0);
  await settle();
  expect(total.value).toBe('failed');
  // The failed page was removed from the result, so this asks for it again and then goes on to
  // page 60.
  expect(await loadPage(30)).toHaveLength(30);
  await settle();
  expect(total.value).toBe(70);
  // After a 429, the list keeps its rows, so the total and further pages stay, too.
  fetchPage.mockRejectedValueOnce(new ServiceError('/invoices', 429));
  await expect(loadPage(0)).rejects.toThrow();
  // The last 10 rows come from the earlier result, which took its place again when the reload
  // failed.
  expect([total.value, (await loadPage(60)).length]).toEqual([70, 10]);
});

it('loads further pages only for the latest request, and only until the user leaves the screen', async () => {
  const fetchPage = createFetchPage(70);
  const { loadPage, total } = useOpenBalances(fetchPage);
  const first = loadPage(0);
  fetchPage.mockImplementation(createFetchPage(40));
  // The first request still resolves, but its result has been replaced, so it loads nothing more.
  // The calls are one for it and two for the 40 documents.
  await Promise.all([first, loadPage(0)]);
  await settle();
  expect([fetchPage.mock.calls.length, total.value]).toEqual([3, 40]);
  const again = loadPage(0);
  // The path stays the same, but the copy is another object, and the route is compared by
  // identity.
  router.currentRoute.value = { ...router.currentRoute.value };
  await again;
  await settle();
  expect(fetchPage.mock.calls.length).toBe(4);
});
