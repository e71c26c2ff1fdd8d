import { PushNotifications } from '@capacitor/push-notifications';
import { isNative } from './platform';

interface PushEvents {
  /** The phone has received the token to which messages are sent. */
  onRegistered: (token: string) => void;
  /** The user has tapped a message. */
  onTapped: (data: Record<string, unknown>) => void;
}

/** The phone asks the user only once. After that, the answer is stored. */
export async function requestPushPermission(): Promise<boolean> {
  if (!isNative) return false;
  const { receive } = await PushNotifications.checkPermissions();
  const permission = receive.startsWith('prompt')
    ? await PushNotifications.requestPermissions()
    : { receive };
  return permission.receive === 'granted';
}

export async function onPush({ onRegistered, onTapped }: PushEvents): Promise<void> {
  await PushNotifications.addListener('registration', ({ value }) => onRegistered(value));
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    onTapped((notification.data ?? {}) as Record<string, unknown>),
  );
}

/** Android deletes its token some time after `unregister` has resolved. Until then, `register` returns the old one. */
const tokenExpiryMs = 5000;
let tokenDeleted: Promise<unknown> | undefined;

export async function registerForPush(): Promise<void> {
  await tokenDeleted;
  await PushNotifications.register();
}

const removePush = () =>
  Promise.allSettled([PushNotifications.unregister(), PushNotifications.removeAllDeliveredNotifications()]);

let registrationResult: Promise<unknown> | undefined;

/** After each start, an iPhone can't remove messages until the app has received its token, or an error. */
async function removePushWithToken(): Promise<void> {
  registrationResult ??= new Promise((resolve) => {
    void PushNotifications.addListener('registration', resolve);
    void PushNotifications.addListener('registrationError', resolve);
  });
  await PushNotifications.register();
  await registrationResult;
  await removePush();
}

/** Stops push messages to this phone, and removes those that it shows. */
export async function unregisterFromPush(): Promise<void> {
  const removed = removePush().then(([, messages]) =>
    messages.status === 'rejected' ? removePushWithToken() : undefined,
  );
  tokenDeleted = Promise.allSettled([removed, new Promise((resolve) => setTimeout(resolve, tokenExpiryMs))]);
  await removed;
}
