import { setLeaveGuard } from './leaveGuard';
import { withLoading } from './loading';
import { storage } from './storage';

/**
 * All tabs of a browser share one session. After a sign-in or sign-out in one tab, the others restart. Otherwise, a form
 * that is open there could be saved for another company. Open tabs get a `storage` event. Pages in the back/forward cache
 * get this event only in Chromium, so they compare the session when they are shown again.
 */

const session = () => storage.read('ledmor_authHeader');
const neverSettle = () => new Promise<never>(() => undefined);

let isStale = false;

/** Until the app has restarted, the user can't do anything on the old page, and its running tasks send nothing. */
function restart(): void {
  isStale = true;
  setLeaveGuard({});
  window.fetch = neverSettle;
  void withLoading('loading', neverSettle);
  location.replace('/');
}

window.addEventListener('storage', ({ key }) => {
  // A sign-in causes two events, and a second restart during the first can crash the tab in Chromium.
  if (!isStale && (key === 'ledmor_authHeader' || key === null)) restart();
});

/** The session when the user left the page. */
let lastSession: string | null;

function onPageShow(): void {
  if (isStale || session() !== lastSession) restart();
}

window.addEventListener('pagehide', () => {
  lastSession = session();
  // Not earlier: `pageshow` also fires when the app loads, without a `lastSession` to compare.
  window.addEventListener('pageshow', onPageShow);
});

// While the app restarts, the browser's back button would return to the old page. So restart again.
window.addEventListener('popstate', () => {
  if (isStale) restart();
});
