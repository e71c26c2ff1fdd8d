/*
 * Checks how alerts queue and when their callers continue, with a fake `alertController` in place
 * of Ionic's. `create` records the options, `presented` the messages that became visible, and
 * `closeAlerts` holds the functions that let each alert's `onDidDismiss` resolve.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { presentAlert, presentAlertOnce } from './dialogs';
import { loadingOverlay, withLoading } from './loading';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const presented = vi.fn<(message?: string) => void>();
const closeAlerts: ((detail?: unknown) => void)[] = [];
/** The alerts stay open until the test has ended. */
const create = vi.fn(({ message }: { message?: string }) => ({
  querySelector: () => ({}),
  present: () => Promise.resolve(presented(message)),
  onDidDismiss: () => new Promise((close) => closeAlerts.push(close)),
}));
vi.mock('./overlays', () => ({ alertController: { create: (options: object) => create(options) } }));
// `dialogs` keeps the promise of the newest alert between tests. Unless it settles, the first
// alert of the next test would wait forever.
afterEach(() => closeAlerts.forEach((close) => close()));

test('a message whose alert could not be created is shown after the next failure', async () => {
  create.mockImplementationOnce(() => {
    throw new TypeError('Failed to fetch dynamically imported module');
  });
  await expect(presentAlertOnce('No answer')).rejects.toThrow();
  await presentAlertOnce('No answer');
  await presentAlertOnce('No answer');
  expect(presented.mock.calls).toEqual([['No answer']]);
});

test('a task that shows two alerts ends, although the loading overlay keeps the user from closing the first', async () => {
  // Wait for each alert, because Vitest doesn't mock a module for a second import at the same time.
  const untilCreated = (message: string) =>
    vi.waitFor(() => expect(create.mock.lastCall?.[0].message).toBe(message));
  await withLoading('saving', async () => {
    // Resolves although nothing closes the alert, because the overlay is blocking. 'Another' is
    // then created, but waits behind 'One' without being presented.
    await presentAlert('One');
    await untilCreated('One');
    await presentAlert('Another');
  });
  expect(loadingOverlay.isBlocking).toBe(false);
  await untilCreated('Another');
});
