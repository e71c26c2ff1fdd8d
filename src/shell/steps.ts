import { createWebHistory } from '@ionic/vue-router';
import { loadRouteLocation, type RouteLocationResolved, type Router, type RouterHistory } from 'vue-router';
import { cover } from '@/core/dialogs';
import { mayLeave } from '@/core/leaving';
import type { ScreenName } from '@/core/paths';
import { pause } from '@/core/pause';
import { storage } from '@/core/storage';

/** The screens for whoever isn't signed in. */
const waysIn: readonly unknown[] = [
  'slides',
  'login',
  'loginWithMagicLink',
  'signup',
  'remember-password',
  'change-password',
  'magic-link',
] satisfies ScreenName[];

/** Whether a screen wants a session, and there is none. */
export const isClosed = (to: unknown): boolean => !waysIn.includes(to) && !storage.has('ledmor_authHeader');

/** From an open session to a way in: no step back does that. */
export const leadsOut = (to: unknown, from: unknown): boolean =>
  storage.has('ledmor_authHeader') && waysIn.includes(to) && !waysIn.includes(from);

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
export const isHeld = (to: unknown, from: unknown): boolean =>
  cover.isUp || isClosed(to) || (leadsOut(to, from) && from !== 'wizardOnboarding');

/** Ionic can't turn back half-way: the old page would stay, or both would go. */
async function pageSettled(): Promise<void> {
  const shown = '.ion-page:not(.ion-page-hidden)';
  const changing = `ion-router-outlet > :is(.ion-page-invisible, ${shown} ~ ${shown})`;
  for (let frames = 60; frames && document.querySelector(changing); frames--)
    await new Promise(requestAnimationFrame);
}

type Listener = Parameters<RouterHistory['listen']>[0];

/** Ionic's router and Vue's. A step ends whatever they are about to show, so they hear only of one that is taken. */
const routers: Listener[] = [];

/** Where Ionic's router begins anew: it lets go of the page before, in place of keeping it below the next one. */
const beginning = { type: 'push', direction: 'root' } as unknown as Parameters<Listener>[2];

export const history = createWebHistory('/');
const listen = history.listen.bind(history);
history.listen = (router) => {
  routers.push(router);
  return () => undefined;
};

const position = (): number => Number(history.state.position);

/** The history's entry of the page on show. */
export let entry = history.state;
/** Where a step would lead that isn't decided yet. */
let asked: number | undefined;
/** The first entry that Ionic's router knows, and the one that it has heard of last. */
let first = position();
let last = first;

/** Whether it has missed a step forward. From there on it would count wrongly, so it begins anew. */
const isLost = (): boolean => Number(entry.position) > last;

/** Where the address belongs. */
const goal = (): number => asked ?? Number(entry.position);

/** Browsers mix up moves that overlap, or load the page anew: one at a time, after those that are on their way. */
async function moveToGoal(): Promise<void> {
  await pause(0);
  for (let tries = 10; tries && position() !== goal(); tries--) {
    const landed = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
    history.go(goal() - position());
    await Promise.race([landed, pause(500)]);
    // Another step has come between.
    if (position() !== goal()) await pause(50);
  }
}

let returning: Promise<void> | undefined;

async function returnToGoal(): Promise<void> {
  if (position() !== goal()) returning ??= moveToGoal().finally(() => (returning = undefined));
  await returning;
}

/** Takes back a step that wasn't taken. */
function stay(): Promise<void> {
  asked = undefined;
  return returnToGoal();
}

function take(path: string): void {
  const to = position();
  const delta = to - Number(entry.position);
  // Ionic's router counts single steps, and none behind the page that was loaded. To it any other is a new beginning.
  const isCounted = to >= first && Math.abs(delta) === 1 && !isLost();
  const isOnShow = path === entry.current;
  entry = history.state;
  asked = undefined;
  if (isOnShow) return;
  if (!isCounted) first = to;
  last = to;
  const step = { type: 'pop', direction: delta < 0 ? 'back' : 'forward', delta } as typeof beginning;
  for (const hear of routers) hear(path, '', isCounted ? step : beginning);
}

/** Leads to a page that doesn't keep the one before. A step back opens that anew. */
export async function beginAnew(push: () => Promise<unknown>): Promise<void> {
  const before = last;
  last = -1;
  // It was on show already, or a form wasn't left.
  if (await push()) last = before;
}

async function mayBeTaken(to: RouteLocationResolved, from: unknown): Promise<boolean> {
  await pageSettled();
  if (!(await mayLeave()) || leadsOut(to.name, from)) return false;
  // Once the routers have heard of it, nothing can fail any more.
  await loadRouteLocation(to);
  return true;
}

async function decide(to: RouteLocationResolved, from: unknown): Promise<void> {
  const own = (asked = position());
  const isTaken = await mayBeTaken(to, from).catch(() => false);
  // A later step may have been held, and be on its way back. One that wasn't decides in place of this one.
  await returnToGoal();
  if (asked !== own) return;
  if (isTaken) take(to.fullPath);
  else await stay();
}

export function followSteps(router: Omit<Router, 'push' | 'replace'>): void {
  listen((path) => {
    const from = router.currentRoute.value.name;
    // Before the first page is there, nobody can be asked: it takes the address back.
    if (returning || position() === goal() || !from) return;
    const to = router.resolve(path);
    // Forward again doesn't answer the question that a step back has raised.
    if (position() === entry.position || isHeld(to.name, from)) void returnToGoal();
    else void decide(to, from);
  });
  router.beforeResolve(async () => {
    await pageSettled();
    await stay();
    // Vue's is leading there already.
    if (isLost()) routers[0]!('', '', beginning);
  });
  router.afterEach((_to, _from, failure) => {
    if (failure) return;
    if (isLost()) first = position();
    last = position();
    entry = history.state;
    asked = undefined;
  });
  router.back = async () => {
    await stay();
    history.go(-1);
  };
}
