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

export const registerForPush = (): Promise<void> => PushNotifications.register();
