import { storage } from './storage';

export interface Leaving {
  /** Says whether the user may go. */
  mayLeave?: () => Promise<boolean>;
  /** Whether they would lose something: a tab that closes asks by itself. */
  isChanged?: () => boolean;
  /** Takes what stands there now for unchanged. */
  settle?: () => void;
}

let page: Leaving = {};
let asked: Promise<boolean> | undefined;

/** Whatever leads away from the page on show asks it first; nothing does once the app starts over. */
export const askBeforeLeaving = (next: Leaving): void => void (page = next);

/** A session's end takes every page along. */
const isSignedIn = (): boolean => storage.has('ledmor_authHeader');

export const wouldLoseChanges = (): boolean => isSignedIn() && Boolean(page.isChanged?.());

/** Runs what changes a form without its user, such as a list that comes late: an unchanged one stays so. */
export async function byItself(task: () => Promise<unknown>): Promise<void> {
  const { isChanged, settle } = page;
  const wasChanged = isChanged?.();
  await task();
  if (!wasChanged) settle?.();
}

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
