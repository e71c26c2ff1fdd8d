import { nextTick } from 'vue';
import { saveFocus } from './focus';
import { delay } from './delay';

/** A handler that ignores further taps until the first has been dealt with, so nothing is saved twice. */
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

/** As long as a page may take to move out, with the button that was tapped. */
const movingOut = 350;

/** For taking away a row or a page: the next one slides under the finger, and a second tap isn't meant for it. */
export const ignoreDoubleTap = <A extends unknown[]>(
  remove: (...args: A) => void,
): ((...args: A) => Promise<void>) =>
  ignoreWhileBusy(async (...args: A) => {
    const restoreFocus = saveFocus();
    remove(...args);
    await nextTick();
    restoreFocus();
    await delay(movingOut);
  });
