import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { label } from '@/i18n';

/** Returns `undefined` if the call failed. The user has then seen the message. */
export async function callOrShowError<T>(
  call: () => Promise<T>,
  rules?: FailureRules,
): Promise<T | undefined> {
  try {
    return await withLoading('loading', call);
  } catch (error) {
    await handleSaveError(error, { on401: 'keepSession', showServiceMessage: false, ...rules });
    return undefined;
  }
}

const wrongCredentials = 'invalidUserNameOrPasswordPleaseTryAgain';

/** Whether the service accepts the credentials. If not, the user has seen the message. */
export async function verifyCredentials(check: () => Promise<{ auth: boolean }>): Promise<boolean> {
  const response = await callOrShowError(check, {
    isIdempotent: true,
    status: { 0: 'checkYourInternetConnection' },
    otherwise: wrongCredentials,
  });
  if (response && !response.auth) await presentAlert(label(wrongCredentials));
  return response?.auth ?? false;
}
