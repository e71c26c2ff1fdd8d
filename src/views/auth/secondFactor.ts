import { openModal } from '@/components/openModal';
import { presentAlert } from '@/core/dialogs';
import { handleSaveError } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { countryFeatureFlags, type RemoteConfig } from '@/core/remoteConfig';
import { label, type MessageKey } from '@/i18n';
import { getTwoStepStatus, validateTwoStepCredentials } from '@/services/twoStep';
import SecondFactorModal from './SecondFactorModal.vue';

interface Credentials {
  email: string;
  /** Checked first, so that only the account's owner finds out that it needs a code. */
  password?: string;
  /** Asks the service even if `endPointProdForA2F` is off. */
  alwaysCheck?: boolean;
}

/** Asks for the code of the authenticator app if the account needs one. Runs before the sign-in itself. */
export async function verifySecondFactor(
  remoteConfig: RemoteConfig | undefined,
  { email, password, alwaysCheck }: Credentials,
): Promise<'none' | 'verified' | 'stopped'> {
  if (!alwaysCheck && !remoteConfig?.settings?.endPointProdForA2F) return 'none';
  let failureMessage: MessageKey = 'anErrorHasOccurredWithTheInformationSent';
  let isNeeded = false;
  let isPasswordValid = true;
  try {
    await withLoading('loading', async () => {
      const { isA2fActive, version: country } = await getTwoStepStatus(email);
      isNeeded = isA2fActive && countryFeatureFlags(remoteConfig, country).activateA2F === true;
      if (!isNeeded || password === undefined) return;
      failureMessage = 'invalidUserNameOrPasswordPleaseTryAgain';
      isPasswordValid = (await validateTwoStepCredentials(email, password)).auth;
    });
  } catch (error) {
    await handleSaveError(error, {
      on401: 'keepSession',
      showServiceMessage: false,
      isIdempotent: true,
      otherwise: failureMessage,
    });
    return 'stopped';
  }
  if (!isNeeded) return 'none';
  if (!isPasswordValid) {
    await presentAlert(label(failureMessage));
    return 'stopped';
  }
  const modalOptions = { name: label('TwoStepAuthentication'), focusField: true };
  const isVerified = await openModal<boolean>(SecondFactorModal, { email }, modalOptions);
  return isVerified ? 'verified' : 'stopped';
}
