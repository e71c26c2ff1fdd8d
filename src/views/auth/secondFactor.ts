import { openModal } from '@/components/openModal';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { handleSaveError } from '@/core/failures';
import { countrySwitches, type ReleaseSettings } from '@/core/release';
import { label, type MessageKey } from '@/i18n';
import { getTwoStepStatus, validateTwoStepCredentials } from '@/services/twoStep';
import SecondFactorModal from './SecondFactorModal.vue';

interface SignInAttempt {
  email: string;
  /** Checked before a code is asked, so that the code tells nothing about accounts of others. */
  password?: string;
  /** Ask the service even where the general switch is off. */
  always?: boolean;
}

/** Asks for the code of the authenticator app where the account needs one, before the sign-in itself. */
export async function passSecondFactor(
  release: ReleaseSettings | undefined,
  { email, password, always }: SignInAttempt,
): Promise<'none' | 'verified' | 'stopped'> {
  if (!always && !release?.settings?.endPointProdForA2F) return 'none';
  let otherwise: MessageKey = 'anErrorHasOccurredWithTheInformationSent';
  let needed = false;
  let known = true;
  try {
    await withLoading('loading', async () => {
      const { isA2fActive, version: country } = await getTwoStepStatus(email);
      needed = isA2fActive && countrySwitches(release, country).activateA2F === true;
      if (!needed || password === undefined) return;
      otherwise = 'invalidUserNameOrPasswordPleaseTryAgain';
      known = (await validateTwoStepCredentials(email, password)).auth;
    });
  } catch (error) {
    await handleSaveError(error, { session: 'stay', serverText: false, isIdempotent: true, otherwise });
    return 'stopped';
  }
  if (!needed) return 'none';
  if (!known) {
    await presentAlert(label(otherwise));
    return 'stopped';
  }
  const look = { name: label('TwoStepAuthentication'), focusField: true };
  const isVerified = await openModal<boolean>(SecondFactorModal, { email }, look);
  return isVerified ? 'verified' : 'stopped';
}
