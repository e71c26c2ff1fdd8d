import { getCompanyDetails, getUser } from '@/core/company';
import { waitUntilIdle } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';
import { openOutsidePage } from '@/device/outsidePages';
import { isIos } from '@/device/platform';
import { onPush, registerForPush, requestPushPermission, unregisterFromPush } from '@/device/push';
import { subscribeDevice } from '@/services/notifications';
import { router } from './router';

/** Subscribes the user who is signed in when the token arrives. */
function subscribe(token: string): void {
  const company = getCompanyDetails();
  const user = getUser();
  if (!company || !user) return;
  subscribeDevice(company.id, token, isIos ? 'iOS' : 'Android', user.idGlobal).catch(() => undefined);
}

async function openTappedMessage({ url }: Record<string, unknown>): Promise<void> {
  await waitUntilIdle();
  await router.push('/notifications');
  if (typeof url === 'string') await openOutsidePage(url);
}

let isListening = false;

async function listen(): Promise<void> {
  if (isListening) return;
  await onPush({ onRegistered: subscribe, onTapped: (data) => void openTappedMessage(data) });
  isListening = true;
}

async function setUp(): Promise<void> {
  const session = storage.read('ledmor_authHeader');
  const isRegistered = storage.has('loadPermissionsForPushNotification');
  if (!isRegistered && !(await requestPushPermission())) return;
  // An iPhone has to register in each run of the app, otherwise it can't remove its messages at sign-out.
  const mustRegister = !isRegistered || (isIos && !isListening);
  // Before `registerForPush`, because the token may arrive while that is running.
  await listen();
  if (!mustRegister) return;
  await registerForPush();
  // If the session has changed meanwhile, the next user needs a registration of their own.
  if (session === storage.read('ledmor_authHeader'))
    storage.write('loadPermissionsForPushNotification', 'true');
  else void unregisterFromPush();
}

let runningSetUp: Promise<void> | undefined;

/** Registers the phone for push messages, once for each session. Calls that overlap share one run. */
export function setUpPushNotifications(): Promise<void> {
  if (!settings.isPushEnabled) return Promise.resolve();
  return (runningSetUp ??= setUp()
    // The next call tries again.
    .catch(() => undefined)
    .finally(() => (runningSetUp = undefined)));
}
