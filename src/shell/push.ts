import { getCompanyDetails, getUser } from '@/core/company';
import { waitUntilIdle } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';
import { openOutsidePage } from '@/device/outsidePages';
import { isIos } from '@/device/platform';
import { onPush, registerForPush, requestPushPermission, unregisterFromPush } from '@/device/push';
import { subscribeDevice } from '@/services/notifications';
import { router } from './router';

/** For whoever is signed in when the token arrives. */
function subscribe(token: string): void {
  const company = getCompanyDetails();
  const user = getUser();
  if (!company || !user) return;
  subscribeDevice(company.id, token, isIos ? 'iOS' : 'Android', user.idGlobal).catch(() => undefined);
}

async function showTapped({ url }: Record<string, unknown>): Promise<void> {
  await waitUntilIdle();
  await router.push('/notifications');
  if (typeof url === 'string') await openOutsidePage(url);
}

let listening = false;

async function listen(): Promise<void> {
  if (listening) return;
  await onPush({ registered: subscribe, tapped: (data) => void showTapped(data) });
  listening = true;
}

async function setUp(): Promise<void> {
  const session = storage.read('ledmor_authHeader');
  const isRegistered = storage.has('loadPermissionsForPushNotification');
  if (!isRegistered && !(await requestPushPermission())) return;
  // An iPhone takes messages back only after registering in this run of the app.
  const isDone = isRegistered && (listening || !isIos);
  // The token may come while the phone still registers.
  await listen();
  if (isDone) return;
  await registerForPush();
  // Whoever has signed in meanwhile needs a registration of their own.
  if (session === storage.read('ledmor_authHeader'))
    storage.write('loadPermissionsForPushNotification', 'true');
  else void unregisterFromPush();
}

let running: Promise<void> | undefined;

/** Registers the phone for push messages, once for each session. Calls that overlap share one run. */
export function setUpPushNotifications(): Promise<void> {
  if (!settings.pushOn) return Promise.resolve();
  return (running ??= setUp()
    // The next refresh tries again.
    .catch(() => undefined)
    .finally(() => (running = undefined)));
}
