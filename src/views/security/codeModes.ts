import {
  trackAppTwoStepAuthenticationConfigured,
  trackEcoTwoStepAuthenticationConfigured,
} from '@/core/analytics';
import type { MessageKey } from '@/i18n';
import { deactivateTwoStep, validateTwoStepCode } from '@/services/twoStep';

/** One reason to ask for a code. */
interface CodeMode {
  title: MessageKey;
  text: MessageKey;
  button: MessageKey;
  color?: 'danger';
  /** Returns whether the service accepts the code. */
  sendCode: (email: string, code: string) => Promise<boolean>;
  report?: (isAccepted: boolean) => void;
  /** Whether the backup codes follow. Otherwise the modal closes. */
  showsBackupCodes: boolean;
}

const statusOf = (isAccepted: boolean) => (isAccepted ? 'successful' : 'error');

const isVerified = async (email: string, code: string): Promise<boolean> =>
  (await validateTwoStepCode(email, code)).verified;

export const codeModes: Record<'activation' | 'desactivation' | 'verification', CodeMode> = {
  activation: {
    title: 'confirmActivation',
    text: 'IncludeThe6DigitCodeGeneratedInYourAuthenticationApp',
    button: 'activateAction',
    sendCode: isVerified,
    report(isAccepted) {
      trackEcoTwoStepAuthenticationConfigured('activate', statusOf(isAccepted));
      if (isAccepted) trackAppTwoStepAuthenticationConfigured();
    },
    showsBackupCodes: true,
  },
  desactivation: {
    title: 'deactivateAuthentication',
    text: 'byDeactivatingThisSecurityMethodForYourAccountWeWillNoLongerAskYouForACodeWhenSigningInToLedmor',
    button: 'deactivate',
    color: 'danger',
    sendCode: async (email, code) => (await deactivateTwoStep(email, code)).deactivated,
    report: (isAccepted) => trackEcoTwoStepAuthenticationConfigured('desactivate', statusOf(isAccepted)),
    showsBackupCodes: false,
  },
  verification: {
    title: 'enterAuthenticationCode',
    text: 'toAccessYourBackupCodesYouMustEnterASecurityCodeGeneratedInYourAuthenticationApp',
    button: 'continue',
    sendCode: isVerified,
    showsBackupCodes: true,
  },
};
