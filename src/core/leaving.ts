import { storage } from './storage';

export interface Leaving {
  /** Says whether the user may go. */
  mayLeave?: () => Promise<boolean>;
  /** Whether they would lose something: a tab that closes asks by itself. */
  isChanged?: () => boolean;
}

let page: Leaving = {};
let asked: Promise<boolean> | undefined;

/** Whatever leads away from the page on show asks it first; nothing does once the app starts over. */
export const askBeforeLeaving = (next: Leaving): void => void (page = next);

/** A session's end takes every page along. */
const isSignedIn = (): boolean => storage.has('ledmor_authHeader');

export const wouldLoseChanges = (): boolean => isSignedIn() && Boolean(page.isChanged?.());

/** Whether the page on show lets the user go. Who tries again while the question stands waits for the same answer. */
export function mayLeave(): Promise<boolean> | true {
  if (!page.mayLeave || !isSignedIn()) return true;
  return (asked ??= page
    .mayLeave()
    .then((may) => {
      if (may) page = {};
      return may;
    })
    .finally(() => (asked = undefined)));
}
