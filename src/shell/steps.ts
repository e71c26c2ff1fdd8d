import { loadRouteLocation, type RouteLocationResolved, type Router } from 'vue-router';
import { confirmLeave } from '@/core/leaveGuard';
import { loadingOverlay } from '@/core/loading';
import type { ScreenName } from '@/core/paths';
import { storage } from '@/core/storage';
import {
  history,
  type HistoryEntry,
  isUrlAt,
  moveUrlTo,
  notifyRouters,
  onBackOrForward,
  urlEntry,
} from './history';

/**
 * Decides whether the user may take a step: go back or forward with the buttons of the phone or browser.
 *
 * Browsers change the URL before the app can refuse a step. Vue Router's guards run too late to decide, because a second
 * step overtakes them (vuejs/router#2626). So Vue Router and Ionic's router aren't notified until the step is allowed.
 * For example, the user goes back from a form at position 5 of the history to a list at position 4:
 * 1. The URL changes to the list. The form is still visible: `urlEntry()` is at 4, and `shownEntry` at 5.
 * 2. If the step is blocked, the URL returns to 5 at once.
 * 3. Otherwise the list is the `pendingEntry`, while the form may ask the user about unsaved changes.
 * 4. If the user leaves the form, the routers show the list. If not, the URL returns to 5.
 */

type RouteName = RouteLocationResolved['name'];

const signedOutScreens: readonly RouteName[] = [
  'slides',
  'login',
  'loginWithMagicLink',
  'signup',
  'remember-password',
  'change-password',
  'magic-link',
] satisfies ScreenName[];

export const isSessionMissing = (to: RouteName): boolean =>
  !signedOutScreens.includes(to) && !storage.has('ledmor_authHeader');

/** Whether a step leads from an open session to a signed-out screen. Such steps are never allowed. */
export const leavesSession = (to: RouteName, from: RouteName): boolean =>
  storage.has('ledmor_authHeader') && signedOutScreens.includes(to) && !signedOutScreens.includes(from);

/** Whether a step is undone at once, without asking the user. */
export function isBlocked(to: RouteName, from: RouteName): boolean {
  // Something is being saved, or the next screen is loading.
  if (loadingOverlay.isBlocking) return true;
  // The user has signed out.
  if (isSessionMissing(to)) return true;
  // The wizard handles such steps itself.
  return leavesSession(to, from) && from !== 'wizardOnboarding';
}

/** Ionic can't reverse a running page transition: the old page would stay, or both pages would disappear. */
async function waitForTransition(): Promise<void> {
  const visiblePage = '.ion-page:not(.ion-page-hidden)';
  const changingPage = `ion-router-outlet > :is(.ion-page-invisible, ${visiblePage} ~ ${visiblePage})`;
  for (let frames = 60; frames && document.querySelector(changingPage); frames--)
    await new Promise(requestAnimationFrame);
}

async function confirmStep(to: RouteLocationResolved, from: RouteName): Promise<boolean> {
  await waitForTransition();
  if (!(await confirmLeave()) || leavesSession(to.name, from)) return false;
  // The code is loaded before the routers are notified, because after that the step can't be undone.
  await loadRouteLocation(to);
  return true;
}

/** The history entry of the visible page. */
export let shownEntry = urlEntry();
/** The entry that a step leads to, until the step is allowed or undone. */
let pendingEntry: HistoryEntry | undefined;

const expectedEntry = (): HistoryEntry => pendingEntry ?? shownEntry;

function cancelStep(): Promise<void> {
  pendingEntry = undefined;
  return moveUrlTo(shownEntry);
}

async function decideStep(to: RouteLocationResolved, from: RouteName): Promise<void> {
  const entry = (pendingEntry = urlEntry());
  const isAllowed = await confirmStep(to, from).catch(() => false);
  // Another step may have been blocked meanwhile. Then the URL is still returning to this entry.
  await moveUrlTo(expectedEntry());
  // Another step or a new page has replaced this step.
  if (pendingEntry !== entry) return;
  if (!isAllowed) return cancelStep();
  notifyRouters(shownEntry);
  shownEntry = urlEntry();
  pendingEntry = undefined;
}

export function guardBackAndForward(router: Omit<Router, 'push' | 'replace'>): void {
  onBackOrForward((path) => {
    if (isUrlAt(expectedEntry())) return;
    const from = router.currentRoute.value.name;
    // The first page is still loading. `beforeResolve` below restores its URL.
    if (!from) return;
    const to = router.resolve(path);
    // If the user goes back and then forward, the URL goes back again, because the first step isn't decided yet.
    if (isUrlAt(shownEntry) || isBlocked(to.name, from)) void moveUrlTo(expectedEntry());
    else void decideStep(to, from);
  });
  // If a page is opened in another way, for example by a link, a step that isn't decided yet is cancelled.
  router.beforeResolve(async () => {
    await waitForTransition();
    await cancelStep();
  });
  router.afterEach((_to, _from, failure) => {
    if (!failure) shownEntry = urlEntry();
  });
  router.back = async () => {
    await cancelStep();
    history.go(-1);
  };
}
