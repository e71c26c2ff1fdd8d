import { createWebHistory } from '@ionic/vue-router';
import type { HistoryState, RouterHistory } from 'vue-router';
import { delay } from '@/core/delay';

/** What the browser stores for each opened page: its position in the history, its path and the previous page's path. */
export interface HistoryEntry extends HistoryState {
  position: number;
  current: string;
  back: string | null;
}

export const history = createWebHistory('/');

/** The entry of the current URL. After a step back, the old page may still be visible. */
export const urlEntry = (): HistoryEntry => history.state as HistoryEntry;

export const isUrlAt = (entry: HistoryEntry): boolean => urlEntry().position === entry.position;

let targetEntry: HistoryEntry;
let runningMove: Promise<void> | undefined;

/** Starts after moves that are under way. If moves overlap, browsers mix them up or reload the page. */
async function moveToTarget(): Promise<void> {
  await delay(0);
  for (let tries = 10; tries && !isUrlAt(targetEntry); tries--) {
    const moved = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
    history.go(targetEntry.position - urlEntry().position);
    await Promise.race([moved, delay(500)]);
    // The user has made another step meanwhile.
    if (!isUrlAt(targetEntry)) await delay(50);
  }
}

/** Moves the URL, but doesn't change the page. If a move is running, it ends at the new target. */
export async function moveUrlTo(entry: HistoryEntry): Promise<void> {
  targetEntry = entry;
  if (!isUrlAt(targetEntry)) runningMove ??= moveToTarget().finally(() => (runningMove = undefined));
  await runningMove;
}

const listen = history.listen.bind(history);

/** Calls the listener after each step back or forward, when the URL has changed. Moves of `moveUrlTo` don't count. */
export function onStep(listener: (path: string) => void): void {
  listen((path) => {
    if (!runningMove) listener(path);
  });
}

type RouterListener = Parameters<RouterHistory['listen']>[0];

/**
 * Ionic's router, then Vue Router. They are only notified of steps that are allowed, because each notification cancels
 * the page that they are opening.
 */
const routerListeners: RouterListener[] = [];
history.listen = (listener) => {
  routerListeners.push(listener);
  return () => undefined;
};

/** The positions of the first entry in the stack of Ionic's router, and of the last one that it was notified of. */
let stackStart = urlEntry().position;
let lastNotified = stackStart;

/** Ionic's router keeps the previous pages in a stack, and finds them by counting single steps. */
function canIonicFindPage(from: HistoryEntry, to: HistoryEntry): boolean {
  // The step skips pages.
  if (Math.abs(to.position - from.position) !== 1) return false;
  // The page was opened before the stack began, for example before a reload.
  if (to.position < stackStart) return false;
  // The last step led forward to another entry of the same page: the router wasn't notified, and can't count from there.
  if (from.position > lastNotified) return false;
  return true;
}

/** Makes Ionic's router remove the pages that it has kept, and begin a new stack. */
const resetStep = { type: 'push', direction: 'root' } as unknown as Parameters<RouterListener>[2];

/** Makes the routers show the page of the URL, after a step from the given entry. */
export function notifyRouters(from: HistoryEntry): void {
  const to = urlEntry();
  // Both entries have the same page, which is visible already.
  if (to.current === from.current) return;
  const delta = to.position - from.position;
  const isFound = canIonicFindPage(from, to);
  if (!isFound) stackStart = to.position;
  lastNotified = to.position;
  const step = { type: 'pop', direction: delta < 0 ? 'back' : 'forward', delta } as typeof resetStep;
  for (const listener of routerListeners) listener(to.current, '', isFound ? step : resetStep);
}

// When the app itself opens a page, Vue Router shows it, and Ionic's router adds it to the stack. The stack is reset if
// Ionic's router doesn't know the current entry, or if the state has `resetsStack`, so that the old page isn't kept.
for (const method of ['push', 'replace'] as const) {
  const change = history[method].bind(history);
  history[method] = (path, state) => {
    const resetsStack = state?.resetsStack || urlEntry().position > lastNotified;
    change(path, state);
    lastNotified = urlEntry().position;
    if (!resetsStack) return;
    stackStart = lastNotified;
    const [notifyIonic] = routerListeners;
    notifyIonic!('', '', resetStep);
  };
}
