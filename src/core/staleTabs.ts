import { withLoading } from './loading';
import { askBeforeLeaving } from './leaveGuard';
import { storage } from './storage';

/**
 * All pages of a browser share one session. Once somebody signs in or out on one of them, the others are old: what is
 * typed there would be saved in the next company. So they start over. Open pages are told of it. Browsers also keep
 * pages that were left, and a step back brings them as they were: only Chromium tells those, so they look for
 * themselves.
 */

const session = () => storage.read('ledmor_authHeader');
const never = () => new Promise<never>(() => undefined);

let isOld = false;

/** Until the new start takes the page's place, nobody can do anything on it, and what still runs there sends nothing. */
function startOver(): void {
  isOld = true;
  askBeforeLeaving({});
  window.fetch = never;
  void withLoading('loading', never);
  location.replace('/');
}

window.addEventListener('storage', ({ key }) => {
  // Signing in tells twice, and a start over another one can crash Chromium's page.
  if (!isOld && (key === 'ledmor_authHeader' || key === null)) startOver();
});

/** The session with which the page was left. */
let left: string | null;

function comeBack(): void {
  if (isOld || session() !== left) startOver();
}

window.addEventListener('pagehide', () => {
  left = session();
  // Not sooner: a new page has this event, too, and on a slow line only after the sign-in.
  window.addEventListener('pageshow', comeBack);
});

// A step back also ends a new start that is on its way.
window.addEventListener('popstate', () => {
  if (isOld) startOver();
});
