import { PushNotifications } from '@capacitor/push-notifications';
import { isNative } from './platform';

interface PushEvents {
  /** The phone has its token, to which messages can be sent. */
  registered: (token: string) => void;
  /** The user has tapped a message. */
  tapped: (data: Record<string, unknown>) => void;
}

/** Asks the user once; from then on the answer is known. */
export async function mayPush(): Promise<boolean> {
  if (!isNative) return false;
  const { receive } = await PushNotifications.checkPermissions();
  const asked = receive.startsWith('prompt') ? await PushNotifications.requestPermissions() : { receive };
  return asked.receive === 'granted';
}

export async function onPush({ registered, tapped }: PushEvents): Promise<void> {
  await PushNotifications.addListener('registration', ({ value }) => registered(value));
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    tapped((notification.data ?? {}) as Record<string, unknown>),
  );
}

/** Android forgets its token some time after the call has ended. Until then, a registration gets the old one. */
const pause = 5000;
let forgotten: Promise<unknown> | undefined;

export async function registerForPush(): Promise<void> {
  await forgotten;
  await PushNotifications.register();
}

/** Ends the messages to this phone, and takes back those that it shows. */
export async function unregisterFromPush(): Promise<void> {
  forgotten = new Promise((resolve) => setTimeout(resolve, pause));
  await Promise.allSettled([
    PushNotifications.unregister(),
    PushNotifications.removeAllDeliveredNotifications(),
  ]);
}
