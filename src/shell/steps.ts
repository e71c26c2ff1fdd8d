import { loadRouteLocation, type RouteLocationResolved, type Router } from 'vue-router';
import { loadingOverlay } from '@/core/loading';
import { confirmLeave } from '@/core/leaveGuard';
import type { ScreenName } from '@/core/paths';
import { storage } from '@/core/storage';
import { type Entry, here, history, isAt, moveTo, notifyRouters, onStep } from './history';

/** The screens for whoever isn't signed in. */
const signedOutScreens: readonly unknown[] = [
  'slides',
  'login',
  'loginWithMagicLink',
  'signup',
  'remember-password',
  'change-password',
  'magic-link',
] satisfies ScreenName[];

/** Whether a screen wants a session, and there is none. */
export const needsSession = (to: unknown): boolean =>
  !signedOutScreens.includes(to) && !storage.has('ledmor_authHeader');

/** From an open session to a way in: no step back does that. */
export const leavesSession = (to: unknown, from: unknown): boolean =>
  storage.has('ledmor_authHeader') && signedOutScreens.includes(to) && !signedOutScreens.includes(from);

/**
 * A step of the phone's or the browser's back has changed the address before anybody is asked. No guard of the router
 * could decide on it: those run later still, and a second step overtakes them (vuejs/router#2626). Whether it is taken
 * is decided in this order:
 * 1. Nothing gets past a wait, be it for a save or for the next screen.
 * 2. Back after signing out leads nowhere.
 * 3. No step leads out of a session. The wizard hears of it all the same: there it leads to the first question.
 * 4. While pages change, it waits.
 * 5. The page on show may ask the user.
 * The first three hold a step at once. An earlier one that still waits isn't touched by that.
 */
export const isBlocked = (to: unknown, from: unknown): boolean =>
  loadingOverlay.isUp || needsSession(to) || (leavesSession(to, from) && from !== 'wizardOnboarding');

/** Ionic can't turn back half-way: the old page would stay, or both would go. */
async function pageSettled(): Promise<void> {
  const shown = '.ion-page:not(.ion-page-hidden)';
  const changing = `ion-router-outlet > :is(.ion-page-invisible, ${shown} ~ ${shown})`;
  for (let frames = 60; frames && document.querySelector(changing); frames--)
    await new Promise(requestAnimationFrame);
}

async function confirmStep(to: RouteLocationResolved, from: unknown): Promise<boolean> {
  await pageSettled();
  if (!(await confirmLeave()) || leavesSession(to.name, from)) return false;
  // Once the routers have heard of it, nothing can fail any more.
  await loadRouteLocation(to);
  return true;
}

/** The history's entry of the page on show. */
export let shownEntry = here();
/** The one to which a step leads that isn't decided yet. */
let pendingEntry: Entry | undefined;

/** Where the address belongs. */
const expectedEntry = (): Entry => pendingEntry ?? shownEntry;

/** Takes back a step that isn't taken. */
function cancelStep(): Promise<void> {
  pendingEntry = undefined;
  return moveTo(expectedEntry());
}

async function decide(to: RouteLocationResolved, from: unknown): Promise<void> {
  const step = (pendingEntry = here());
  const isTaken = await confirmStep(to, from).catch(() => false);
  // A later step may have been held, and be on its way back. One that wasn't decides in place of this one.
  await moveTo(expectedEntry());
  if (pendingEntry !== step) return;
  if (!isTaken) return cancelStep();
  notifyRouters(shownEntry);
  shownEntry = here();
  pendingEntry = undefined;
}

export function guardSteps(router: Omit<Router, 'push' | 'replace'>): void {
  onStep((path) => {
    const from = router.currentRoute.value.name;
    // Before the first page is there, nobody can be asked: it takes the address back.
    if (isAt(expectedEntry()) || !from) return;
    const to = router.resolve(path);
    // Forward again doesn't answer the question that a step back has raised.
    if (isAt(shownEntry) || isBlocked(to.name, from)) void moveTo(expectedEntry());
    else void decide(to, from);
  });
  // Whatever else leads to a page takes back a step that isn't decided yet.
  router.beforeResolve(async () => {
    await pageSettled();
    await cancelStep();
  });
  router.afterEach((_to, _from, failure) => {
    if (!failure) shownEntry = here();
  });
  router.back = async () => {
    await cancelStep();
    history.go(-1);
  };
}
