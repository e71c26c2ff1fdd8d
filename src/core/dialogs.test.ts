import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { presentAlert, presentAlertOnce } from './dialogs';
import { loadingOverlay, withLoading } from './loading';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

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
