import { presentAlert } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { label } from '@/i18n';

/** Sends a request. If it fails, shows a message and returns `undefined`. */
export async function sendOrShowError<T>(
  send: () => Promise<T>,
  rules?: FailureRules,
): Promise<T | undefined> {
  try {
    return await withLoading('loading', send);
  } catch (error) {
    await handleSaveError(error, { on401: 'keepSession', showServiceMessage: false, ...rules });
    return undefined;
  }
}

const wrongCredentials = 'invalidUserNameOrPasswordPleaseTryAgain';

/** Returns whether the service accepts the credentials. If not, shows a message. */
export async function verifyCredentials(check: () => Promise<{ auth: boolean }>): Promise<boolean> {
  const response = await sendOrShowError(check, {
    isIdempotent: true,
    status: { 0: 'checkYourInternetConnection' },
    otherwise: wrongCredentials,
  });
  if (response && !response.auth) await presentAlert(label(wrongCredentials));
  return response?.auth ?? false;
}
