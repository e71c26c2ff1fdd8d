import { storage } from './storage';

export interface LeaveGuard {
  /** Says whether the user may go. */
  confirmLeave?: () => Promise<boolean>;
  /** Whether they would lose something: a tab that closes asks by itself. */
  isChanged?: () => boolean;
  /** Takes what stands there now for unchanged. */
  markUnchanged?: () => void;
}

let guard: LeaveGuard = {};
let pendingAnswer: Promise<boolean> | undefined;

/** Whatever leads away from the page on show asks it first; nothing does once the app starts over. */
export const askBeforeLeaving = (next: LeaveGuard): void => void (guard = next);

/** A session's end takes every page along. */
const isSignedIn = (): boolean => storage.has('ledmor_authHeader');

export const wouldLoseChanges = (): boolean => isSignedIn() && Boolean(guard.isChanged?.());

/** Runs what changes a form without its user, such as a list that comes late: an unchanged one stays so. */
export async function keepUnchanged(task: () => Promise<unknown>): Promise<void> {
  const { isChanged, markUnchanged } = guard;
  const wasChanged = isChanged?.();
  await task();
  if (!wasChanged) markUnchanged?.();
}

/** Whether the page on show lets the user go. Who tries again while the question stands waits for the same answer. */
export function confirmLeave(): Promise<boolean> | true {
  if (!guard.confirmLeave || !isSignedIn()) return true;
  return (pendingAnswer ??= guard
    .confirmLeave()
    .then((may) => {
      if (may) guard = {};
      return may;
    })
    .finally(() => (pendingAnswer = undefined)));
}
