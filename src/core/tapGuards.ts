import { nextTick } from 'vue';
import { saveFocus } from './focus';
import { delay } from './delay';

/** Wraps a handler so that it ignores taps while it runs. Otherwise a double tap would save twice. */
export function ignoreWhileBusy<A extends unknown[]>(
  handler: (...args: A) => Promise<unknown>,
): (...args: A) => Promise<void> {
  let busy = false;
  return async (...args) => {
    if (busy) return;
    busy = true;
    try {
      await handler(...args);
    } finally {
      busy = false;
    }
  };
}

/** The longest time in which a closing page can still be tapped. */
const pageTransitionMs = 350;

/** Wraps a handler that removes a row or a page. The next one moves under the finger, and a second tap would remove it. */
export const ignoreDoubleTap = <A extends unknown[]>(
  remove: (...args: A) => void,
): ((...args: A) => Promise<void>) =>
  ignoreWhileBusy(async (...args: A) => {
    const restoreFocus = saveFocus();
    remove(...args);
    await nextTick();
    restoreFocus();
    await delay(pageTransitionMs);
  });
