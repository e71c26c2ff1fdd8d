import { nextTick } from 'vue';
import { holdFocus } from './focus';
import { pause } from './pause';

/** A handler that ignores further taps until the first has been dealt with, so nothing is saved twice. */
export function once<A extends unknown[]>(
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
export const removal = <A extends unknown[]>(remove: (...args: A) => void): ((...args: A) => Promise<void>) =>
  once(async (...args: A) => {
    const giveFocusBack = holdFocus();
    remove(...args);
    await nextTick();
    giveFocusBack();
    await pause(movingOut);
  });
