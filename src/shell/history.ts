import { createWebHistory } from '@ionic/vue-router';
import type { HistoryState, RouterHistory } from 'vue-router';
import { delay } from '@/core/delay';

/** The data that Vue Router stores in each entry of the browser's history. `current` and `back` are paths. */
export interface HistoryEntry extends HistoryState {
  position: number;
  current: string;
  back: string | null;
}

export const history = createWebHistory('/');

/** The entry of the current URL. After the user has gone back, the old page may still be visible. */
export const urlEntry = (): HistoryEntry => history.state as HistoryEntry;

export const isUrlAt = (entry: HistoryEntry): boolean => urlEntry().position === entry.position;

let targetEntry: HistoryEntry;
/** Only one move runs at a time. If moves overlap, browsers mix them up or reload the page. */
let runningMove: Promise<void> | undefined;

async function moveToTarget(): Promise<void> {
  // The browser may still be going back or forward.
  await delay(0);
  for (let tries = 10; tries && !isUrlAt(targetEntry); tries--) {
    const moved = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
    history.go(targetEntry.position - urlEntry().position);
    await Promise.race([moved, delay(500)]);
    // The user has gone back or forward meanwhile: try again.
    if (!isUrlAt(targetEntry)) await delay(50);
  }
}

/** Changes the URL, but not the page. If another move is running, that move ends at this entry. */
export async function moveUrlTo(entry: HistoryEntry): Promise<void> {
  targetEntry = entry;
  if (!isUrlAt(targetEntry)) runningMove ??= moveToTarget().finally(() => (runningMove = undefined));
  await runningMove;
}

const listenToHistory = history.listen.bind(history);

/** Calls the listener after the user has gone back or forward, but not after a move of `moveUrlTo`. */
export function onBackOrForward(listener: (path: string) => void): void {
  listenToHistory((path) => {
    if (!runningMove) listener(path);
  });
}

type RouterListener = Parameters<RouterHistory['listen']>[0];

/**
 * The listeners of Ionic's router and of Vue Router, in this order. They aren't notified until the app has allowed the
 * user to go back or forward, because a notification cancels the navigation that is running.
 */
const routerListeners: RouterListener[] = [];
history.listen = (listener) => {
  routerListeners.push(listener);
  return () => undefined;
};

/** The history position of the first page in the stack of Ionic's router. */
let stackStartPosition = urlEntry().position;
/** The history position that Ionic's router considers the current one. */
let lastNotifiedPosition = stackStartPosition;

/** Ionic's router keeps the previous pages in a stack. There it only finds the page before or after the current one. */
function canIonicFindPage(from: HistoryEntry, to: HistoryEntry): boolean {
  // The step skips pages.
  if (Math.abs(to.position - from.position) !== 1) return false;
  // The page was opened before the stack began, for example before a reload.
  if (to.position < stackStartPosition) return false;
  // The user went forward to an entry with the same path, of which Ionic's router wasn't notified.
  if (from.position > lastNotifiedPosition) return false;
  return true;
}

/** Makes Ionic's router remove the pages in its stack and begin a new one. */
const resetStep = { type: 'push', direction: 'root' } as unknown as Parameters<RouterListener>[2];

/** Makes both routers show the page of the URL. The page of `from` is still visible. */
export function notifyRouters(from: HistoryEntry): void {
  const to = urlEntry();
  // Both entries have the same path, so the page is already visible.
  if (to.current === from.current) return;
  const delta = to.position - from.position;
  const canFindPage = canIonicFindPage(from, to);
  if (!canFindPage) stackStartPosition = to.position;
  lastNotifiedPosition = to.position;
  const step = { type: 'pop', direction: delta < 0 ? 'back' : 'forward', delta } as typeof resetStep;
  for (const listener of routerListeners) listener(to.current, '', canFindPage ? step : resetStep);
}

// When the app itself opens a page, Vue Router shows it, and Ionic's router adds it to the stack. The stack is reset if
// Ionic's router doesn't know the current entry, or if the state has `resetsStack`, so that the old page isn't kept.
for (const method of ['push', 'replace'] as const) {
  const changeUrl = history[method].bind(history);
  history[method] = (path, state) => {
    const resetsStack = state?.resetsStack || urlEntry().position > lastNotifiedPosition;
    changeUrl(path, state);
    lastNotifiedPosition = urlEntry().position;
    if (!resetsStack) return;
    stackStartPosition = lastNotifiedPosition;
    const [notifyIonic] = routerListeners;
    notifyIonic!(path, '', resetStep);
  };
}
