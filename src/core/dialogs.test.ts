import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { watch } from 'vue';
import { loadingOverlay, presentAlert, presentAlertOnce, withLoading } from './dialogs';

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

const presented = vi.fn<(message?: string) => void>();
const closing: ((by?: unknown) => void)[] = [];
/** Alerts that nobody closes while a test runs. */
const create = vi.fn(({ message }: { message?: string }) => ({
  querySelector: () => ({}),
  present: () => Promise.resolve(presented(message)),
  onDidDismiss: () => new Promise((close) => closing.push(close)),
}));
vi.mock('./overlays', () => ({ alertController: { create: (options: object) => create(options) } }));
afterEach(() => closing.forEach((close) => close()));

test('a text whose alert could not be made is said by the next failure', async () => {
  create.mockImplementationOnce(() => {
    throw new TypeError('Failed to fetch dynamically imported module');
  });
  await expect(presentAlertOnce('No answer')).rejects.toThrow();
  await presentAlertOnce('No answer');
  await presentAlertOnce('No answer');
  expect(presented.mock.calls).toEqual([['No answer']]);
});

test('a task that tells two things ends, though nobody can close the first under its cover', async () => {
  await withLoading('saving', async () => {
    await presentAlert('One');
    await presentAlert('Another');
  });
  expect(loadingOverlay.isUp).toBe(false);
});
