import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { storage } from '@/core/storage';
import { router } from '@/shell/router';
import type { OpenDocument } from './openBalances';
import { useOpenBalances } from './useOpenBalances';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/report' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));

/** Returns pages of `count` open documents, each with a balance of 1. */
const serve = (count: number) =>
  vi.fn((start: number, limit: number) => {
    const all = Array.from({ length: count }, (_, id): OpenDocument => ({
      id,
      date: '2026-12-01',
      balance: 1,
    }));
    return Promise.resolve({ metadata: { total: count }, data: all.slice(start, start + limit) });
  });
const settle = () => new Promise((done) => setTimeout(done));

beforeEach(() => storage.write('ledmor_authHeader', 'Bearer x'));

it.each([
  [0, [0]],
  [30, [0]],
  [31, [0, 30]],
  [90, [0, 30, 60]],
])('requests each page of %i documents only once for the list and the total', async (count, starts) => {
  const fetchPage = serve(count);
  const { loadPage, total } = useOpenBalances(fetchPage);
  expect((await loadPage(0)).length).toBe(Math.min(count, 30));
  expect((await loadPage(30)).length).toBe(Math.min(Math.max(count - 30, 0), 30));
  await settle();
  expect([fetchPage.mock.calls.map(([start]) => start), total.value]).toEqual([starts, count]);
});

it('has no total after a page failed, and continues there when the list loads that page again', async () => {
  const fetchPage = serve(70);
  const { loadPage, total } = useOpenBalances(fetchPage);
  fetchPage.mockImplementationOnce(serve(70)).mockRejectedValueOnce(new ServiceError('/invoices', 500));
  await loadPage(0);
  await settle();
  expect(total.value).toBe('failed');
  expect(await loadPage(30)).toHaveLength(30);
  await settle();
  expect(total.value).toBe(70);
  // After a rejected reload, the list keeps its rows, so the total and further pages stay, too.
  fetchPage.mockRejectedValueOnce(new ServiceError('/invoices', 429));
  await expect(loadPage(0)).rejects.toThrow();
  expect([total.value, (await loadPage(60)).length]).toEqual([70, 10]);
});

it('loads further pages only for the latest request, and only until the user leaves the page', async () => {
  const fetchPage = serve(70);
  const { loadPage, total } = useOpenBalances(fetchPage);
  const first = loadPage(0);
  fetchPage.mockImplementation(serve(40));
  await Promise.all([first, loadPage(0)]);
  await settle();
  expect([fetchPage.mock.calls.length, total.value]).toEqual([3, 40]);
  const again = loadPage(0);
  router.currentRoute.value = { ...router.currentRoute.value };
  await again;
  await settle();
  expect(fetchPage.mock.calls.length).toBe(4);
});
