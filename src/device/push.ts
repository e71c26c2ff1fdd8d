import { PushNotifications } from '@capacitor/push-notifications';
import { isNative } from './platform';

interface PushEvents {
  /** The phone has its token, to which messages can be sent. */
  registered: (token: string) => void;
  /** The user has tapped a message. */
  tapped: (data: Record<string, unknown>) => void;
}

/** Asks the user once; from then on the answer is known. */
export async function requestPushPermission(): Promise<boolean> {
  if (!isNative) return false;
  const { receive } = await PushNotifications.checkPermissions();
  const permission = receive.startsWith('prompt')
    ? await PushNotifications.requestPermissions()
    : { receive };
  return permission.receive === 'granted';
}

export async function onPush({ registered, tapped }: PushEvents): Promise<void> {
  await PushNotifications.addListener('registration', ({ value }) => registered(value));
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    tapped((notification.data ?? {}) as Record<string, unknown>),
  );
}

/** Android forgets its token some time after the call has ended. Until then, a registration gets the old one. */
const tokenExpiryMs = 5000;
let tokenForgotten: Promise<unknown> | undefined;

export async function registerForPush(): Promise<void> {
  await tokenForgotten;
  await PushNotifications.register();
}

const endNow = () =>
  Promise.allSettled([PushNotifications.unregister(), PushNotifications.removeAllDeliveredNotifications()]);

let token: Promise<unknown> | undefined;

/** An iPhone takes no message back before this run of the app has its token, or has been refused one. */
async function endWithToken(): Promise<void> {
  token ??= new Promise((resolve) => {
    void PushNotifications.addListener('registration', resolve);
    void PushNotifications.addListener('registrationError', resolve);
  });
  await PushNotifications.register();
  await token;
  await endNow();
}

/** Ends the messages to this phone, and takes back those that it shows. */
export async function unregisterFromPush(): Promise<void> {
  const ended = endNow().then(([, taken]) => (taken.status === 'rejected' ? endWithToken() : undefined));
  tokenForgotten = Promise.allSettled([ended, new Promise((resolve) => setTimeout(resolve, tokenExpiryMs))]);
  await ended;
}
