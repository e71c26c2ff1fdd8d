/*
 * Holds what differs between the three reasons to ask for a two-step code: the texts, the request
 * that checks the code, the tracking and what follows an accepted code. Activation and
 * verification send the same request, while deactivation sends its own, which also switches the
 * second factor off. `sendCode` reduces each response to a yes or no, and a failed request
 * rejects.
 */
import {
  trackAppTwoStepAuthenticationConfigured,
  trackEcoTwoStepAuthenticationConfigured,
} from '@/core/analytics';
import type { MessageKey } from '@/i18n';
import { deactivateTwoStep, validateTwoStepCode } from '@/services/twoStep';

/** The texts and actions that depend on why the user is asked for a code. */
interface CodeMode {
  title: MessageKey;
  text: MessageKey;
  button: MessageKey;
  color?: 'danger';
  /** Returns whether the service accepts the code. */
  sendCode: (email: string, code: string) => Promise<boolean>;
  /**
   * Takes rejected codes, too. Verification has no tracking.
   */
  track?: (isAccepted: boolean) => void;
  /** Whether the backup codes follow. Otherwise the modal closes. */
  showsBackupCodes: boolean;
}

/**
 * The result in the form that the tracking calls for activation and deactivation take.
 */
const statusOf = (isAccepted: boolean) => (isAccepted ? 'successful' : 'error');

const verifyCode = async (email: string, code: string): Promise<boolean> =>
  (await validateTwoStepCode(email, code)).verified;

export const codeModes: Record<'activation' | 'deactivation' | 'verification', CodeMode> = {
  activation: {
    title: 'confirmActivation',
    text: 'IncludeThe6DigitCodeGeneratedInYourAuthenticationApp',
    button: 'activateAction',
    sendCode: verifyCode,
    // The first event is sent for accepted and rejected codes, the second only when the activation
    // has succeeded.
    track(isAccepted) {
      trackEcoTwoStepAuthenticationConfigured('activate', statusOf(isAccepted));
      if (isAccepted) trackAppTwoStepAuthenticationConfigured();
    },
    showsBackupCodes: true,
  },
  deactivation: {
    title: 'deactivateAuthentication',
    text: 'byDeactivatingThisSecurityMethodForYourAccountWeWillNoLongerAskYouForACodeWhenSigningInToLedmor',
    button: 'deactivate',
    color: 'danger',
    // The answer is in `deactivated` here, not in `verified`.
    sendCode: async (email, code) => (await deactivateTwoStep(email, code)).deactivated,
    track: (isAccepted) => trackEcoTwoStepAuthenticationConfigured('desactivate', statusOf(isAccepted)),
    showsBackupCodes: false,
  },
  verification: {
    title: 'enterAuthenticationCode',
    text: 'toAccessYourBackupCodesYouMustEnterASecurityCodeGeneratedInYourAuthenticationApp',
    button: 'continue',
    sendCode: verifyCode,
    showsBackupCodes: true,
  },
};
