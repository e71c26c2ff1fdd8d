import { createWebHistory } from '@ionic/vue-router';
import type { HistoryState, RouterHistory } from 'vue-router';
import { delay } from '@/core/delay';

/** What the browser keeps of each page that was opened: its place among the others, its path, and the one before. */
export interface Entry extends HistoryState {
  position: number;
  current: string;
  back: string | null;
}

export const history = createWebHistory('/');

/** The entry at which the address is. */
export const here = (): Entry => history.state as Entry;

export const isAt = (entry: Entry): boolean => here().position === entry.position;

let targetEntry: Entry;
let moving: Promise<void> | undefined;

/** Browsers mix up moves that overlap, or load the page anew: one at a time, after those that are on their way. */
async function moveToTarget(): Promise<void> {
  await delay(0);
  for (let tries = 10; tries && !isAt(targetEntry); tries--) {
    const landed = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
    history.go(targetEntry.position - here().position);
    await Promise.race([landed, delay(500)]);
    // Another step has come between.
    if (!isAt(targetEntry)) await delay(50);
  }
}

/** Moves the address, and no page. Called again meanwhile, it leads to the later goal. */
export async function moveTo(entry: Entry): Promise<void> {
  targetEntry = entry;
  if (!isAt(targetEntry)) moving ??= moveToTarget().finally(() => (moving = undefined));
  await moving;
}

const listen = history.listen.bind(history);

/** Tells of each step of the phone's or the browser's back and forward, once the address has changed. */
export function onStep(listener: (path: string) => void): void {
  listen((path) => {
    if (!moving) listener(path);
  });
}

type Listener = Parameters<RouterHistory['listen']>[0];

/** Ionic's router, then Vue's. A step ends whatever they are about to show, so they hear only of one that is taken. */
const routers: Listener[] = [];
history.listen = (router) => {
  routers.push(router);
  return () => undefined;
};

/**
 * Ionic's router keeps the pages before the one on show, and finds them by counting single steps. It can't count to an
 * entry before the first that it knows, nor from one after the last that it has heard of.
 */
let stackStart = here().position;
let lastNotified = stackStart;

/** Where it can't, it begins anew, and lets go of the pages that it has kept. */
const resetStep = { type: 'push', direction: 'root' } as unknown as Parameters<Listener>[2];

/** Lets the routers follow a step that has led from this entry to where the address is. */
export function notifyRouters(from: Entry): void {
  const { current, position } = here();
  // That page is on show already: there is nothing to follow.
  if (current === from.current) return;
  const delta = position - from.position;
  const isCounted = Math.abs(delta) === 1 && position >= stackStart && from.position <= lastNotified;
  if (!isCounted) stackStart = position;
  lastNotified = position;
  const step = { type: 'pop', direction: delta < 0 ? 'back' : 'forward', delta } as typeof resetStep;
  for (const listener of routers) listener(current, '', isCounted ? step : resetStep);
}

// Where the app itself opens a page, Vue's router leads there, and Ionic's counts on. It begins anew if it can't, or if
// the page is opened with `resetsStack` in its state, so as not to keep the one before.
for (const way of ['push', 'replace'] as const) {
  const change = history[way].bind(history);
  history[way] = (path, state) => {
    const resetsStack = state?.resetsStack || here().position > lastNotified;
    change(path, state);
    lastNotified = here().position;
    if (!resetsStack) return;
    stackStart = lastNotified;
    routers[0]!('', '', resetStep);
  };
}
