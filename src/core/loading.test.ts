import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { watch } from 'vue';
import { loadingOverlay, withLoading } from './loading';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const after = (pause: number) => () => new Promise((resolve) => setTimeout(resolve, pause));

/** When the sign came and went while these tasks ran one after another. */
async function signOf(...tasks: number[]): Promise<number[]> {
  const start = Date.now();
  const changes: number[] = [];
  const stop = watch(
    () => Boolean(loadingOverlay.text),
    () => changes.push(Date.now() - start),
    { flush: 'sync' },
  );
  const run = async () => {
    for (const task of tasks) await withLoading('loading', after(task));
  };
  void run();
  await vi.runAllTimersAsync();
  stop();
  return changes;
}

test.each([
  ['a short task', [380], []],
  // Its end is in line behind the timer of a thread that was busy.
  ['one that ends as the sign is about to come', [401], []],
  ['several short ones', [300, 300, 300], []],
  ['one that ends as the sign has come', [460], [450, 950]],
  ['a long one', [3000], [450, 3060]],
  ['two long ones', [1000, 1000], [450, 2060]],
  ['a short one after a long one', [700, 100], [450, 950]],
])('%s: nothing to see before 400 ms, and never a flash', async (_, tasks, sign) => {
  expect(await signOf(...tasks)).toEqual(sign);
});

test('taps are free as soon as the task has ended, whatever there is to see', async () => {
  const task = withLoading('saving', after(460));
  await vi.advanceTimersByTimeAsync(459);
  expect(loadingOverlay).toMatchObject({ isUp: true, text: 'Saving' });
  await vi.advanceTimersByTimeAsync(1);
  await task;
  expect(loadingOverlay).toMatchObject({ isUp: false, text: 'Saving' });
});
