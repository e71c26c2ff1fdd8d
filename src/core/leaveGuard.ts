import { storage } from './storage';

export interface LeaveGuard {
  /** Asks the user about unsaved changes. False keeps them on the page. */
  confirmLeave?: () => Promise<boolean>;
  /** Whether there are unsaved changes. If the tab is closed, the browser asks the user itself. */
  isChanged?: () => boolean;
  /** Makes the current values count as unchanged. */
  markUnchanged?: () => void;
}

let guard: LeaveGuard = {};
let pendingAnswer: Promise<boolean> | undefined;

/** Sets what happens before the user leaves the page on screen. With `{}`, the app asks no question. */
export const setLeaveGuard = (pageGuard: LeaveGuard): void => void (guard = pageGuard);

/** Without a session, nothing can be saved any more, so the user isn't asked about unsaved changes. */
const isSignedIn = (): boolean => storage.has('ledmor_authHeader');

export const wouldLoseChanges = (): boolean => isSignedIn() && Boolean(guard.isChanged?.());

/** For tasks such as loading options, because only changes by the user count as unsaved. */
export async function ignoreChangesDuring(task: () => Promise<unknown>): Promise<void> {
  const { isChanged, markUnchanged } = guard;
  const wasChanged = isChanged?.();
  await task();
  if (!wasChanged) markUnchanged?.();
}

/** Whether the user may leave the page on screen. A second try while the question is open gets the same answer. */
export function confirmLeave(): Promise<boolean> | true {
  if (!guard.confirmLeave || !isSignedIn()) return true;
  return (pendingAnswer ??= guard
    .confirmLeave()
    .then((isConfirmed) => {
      if (isConfirmed) guard = {};
      return isConfirmed;
    })
    .finally(() => (pendingAnswer = undefined)));
}
