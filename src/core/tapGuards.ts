import { nextTick } from 'vue';
import { delay } from './delay';
import { saveFocus } from './focus';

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

/** How long a closing page can still be tapped. */
const pageTransitionMs = 350;

/** Wraps a handler that removes a row or page. A second tap would remove the next one, which moves under the finger. */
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
