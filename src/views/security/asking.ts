import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { label } from '@/i18n';

/** Nothing when the call failed and that has been told. */
export async function callOrShowError<T>(
  call: () => Promise<T>,
  rules?: FailureRules,
): Promise<T | undefined> {
  try {
    return await withLoading('loading', call);
  } catch (error) {
    await handleSaveError(error, { session: 'stay', serverText: false, ...rules });
    return undefined;
  }
}

const unknown = 'invalidUserNameOrPasswordPleaseTryAgain';

/** Whether the service knows the user by these credentials; if not, the user has been told why. */
export async function verifyCredentials(check: () => Promise<{ auth: boolean }>): Promise<boolean> {
  const answer = await callOrShowError(check, {
    isIdempotent: true,
    status: { 0: 'checkYourInternetConnection' },
    otherwise: unknown,
  });
  if (answer && !answer.auth) await presentAlert(label(unknown));
  return answer?.auth ?? false;
}
