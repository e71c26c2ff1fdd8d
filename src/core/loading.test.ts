/*
 * Measures on a fake clock when the loading text comes and goes, and checks that taps get through
 * once a task ends. The overlay is shared between tests, so a row of the table lets its timers run
 * out, the one that hides the text included, before the next row begins.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { watch } from 'vue';
import { loadingOverlay, withLoading } from './loading';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const taskOf = (milliseconds: number) => () => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Runs tasks one after another. Returns the times at which the loading text appeared and disappeared. */
async function textChangesOf(...durations: number[]): Promise<number[]> {
  const start = Date.now();
  const changes: number[] = [];
  // Batched, the watcher would miss a text that is set and cleared in the same tick.
  const stop = watch(
    () => Boolean(loadingOverlay.text),
    () => changes.push(Date.now() - start),
    { flush: 'sync' },
  );
  const run = async () => {
    for (const duration of durations) await withLoading('loading', taskOf(duration));
  };
  // Not awaited, because the tasks can only end once the next line moves the clock.
  void run();
  await vi.runAllTimersAsync();
  stop();
  return changes;
}

// The text comes at 400 + 50 = 450 ms and stays until 950 at least. So a task of 460 ms hides it
// at 950, and one of 3000 ms at 3000 + 60 = 3060.
test.each([
  ['a short task', [380], []],
  // As on a busy main thread, the task ends just after the first timer.
  ['a task that ends just before the text appears', [401], []],
  ['several short tasks', [300, 300, 300], []],
  ['a task that ends just after the text has appeared', [460], [450, 950]],
  ['a long task', [3000], [450, 3060]],
  ['two long tasks', [1000, 1000], [450, 2060]],
  ['a short task after a long one', [700, 100], [450, 950]],
])('%s: no text in the first 400 ms, and no text that flashes', async (_, durations, changes) => {
  expect(await textChangesOf(...durations)).toEqual(changes);
});

test('taps work as soon as the task has ended, even if the text is still visible', async () => {
  const task = withLoading('saving', taskOf(460));
  // At 459 ms the text is 9 ms old. The task ends at 460, but the text stays until 950.
  await vi.advanceTimersByTimeAsync(459);
  expect(loadingOverlay).toMatchObject({ isBlocking: true, text: 'Saving' });
  await vi.advanceTimersByTimeAsync(1);
  await task;
  expect(loadingOverlay).toMatchObject({ isBlocking: false, text: 'Saving' });
});
