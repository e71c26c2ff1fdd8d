/*
 * Sets out cases for `useOpenBalances` with a stubbed service, router and session. They are about
 * the number of requests, the total after a failure, and reloads or a change of route. The stub
 * serves documents of 1 each, all with a past date, so the expected total is simply their number.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { storage } from '@/core/storage';
import { router } from '@/shell/router';
import type { OpenDocument } from './openBalances';
import { useOpenBalances } from './useOpenBalances';

// The current route is a plain value here, which a test can swap for another object.
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/report' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));

/** A service with so many open documents of 1 each. */
const serve = (count: number) =>
  vi.fn((start: number, limit: number) => {
    // The ids run from 0 to `count - 1`, so no document repeats another.
    const all = Array.from({ length: count }, (_, id): OpenDocument => ({
      id,
      date: '2026-12-01',
      balance: 1,
    }));
    // Past the end, `slice` returns fewer rows or none. For 31 documents, a start of 30 gives one
    // row, while the metadata still says 31.
    return Promise.resolve({ metadata: { total: count }, data: all.slice(start, start + limit) });
  });
/**
 * The timer fires only after the pending promise callbacks, which leaves time for work that nobody
 * awaits.
 */
const settle = () => new Promise((done) => setTimeout(done));

// `useOpenBalances` looks for this entry before it goes on to a further page.
beforeEach(() => storage.write('ledmor_authHeader', 'Bearer x'));

// The second column lists the expected starting positions: 30 documents fill exactly one page and
// need no second request, but 31 do.
it.each([
  [0, [0]],
  [30, [0]],
  [31, [0, 30]],
  [90, [0, 30, 60]],
])('asks for each page of %i documents once, for list and total', async (count, starts) => {
  const read = serve(count);
  const { page, total } = useOpenBalances(read);
  expect((await page(0)).length).toBe(Math.min(count, 30));
  expect((await page(30)).length).toBe(Math.min(Math.max(count - 30, 0), 30));
  await settle();
  expect([read.mock.calls.map(([start]) => start), total.value]).toEqual([starts, count]);
});

it('has no total after a failed page, and goes on from there when the list asks again', async () => {
  const read = serve(70);
  const { page, total } = useOpenBalances(read);
  // The two special answers are used up in order, a full service and then an error 500. Calls
  // after that reach the stub for 70 documents again.
  read.mockImplementationOnce(serve(70)).mockRejectedValueOnce(new ServiceError('/invoices', 500));
  await page(0);
  await settle();
  expect(total.value).toBe('failed');
  expect(await page(30)).toHaveLength(30);
  await settle();
  expect(total.value).toBe(70);
  // The rows on show stay when there are too many calls, and so does what they come to.
  read.mockRejectedValueOnce(new ServiceError('/invoices', 429));
  await expect(page(0)).rejects.toThrow();
  expect([total.value, (await page(60)).length]).toEqual([70, 10]);
});

it('reads on only for the newest question, and for whoever is still there', async () => {
  const read = serve(70);
  const { page, total } = useOpenBalances(read);
  const first = page(0);
  // Changes the answer for later calls only. A call that has already been made keeps its 70
  // documents.
  read.mockImplementation(serve(40));
  await Promise.all([first, page(0)]);
  await settle();
  expect([read.mock.calls.length, total.value]).toEqual([3, 40]);
  const again = page(0);
  // A new object with the same path, which is enough to count as another route.
  router.currentRoute.value = { ...router.currentRoute.value };
  await again;
  await settle();
  expect(read.mock.calls.length).toBe(4);
});
