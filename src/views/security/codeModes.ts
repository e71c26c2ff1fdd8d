import {
  trackAppTwoStepAuthenticationConfigured,
  trackEcoTwoStepAuthenticationConfigured,
} from '@/core/analytics';
import type { MessageKey } from '@/i18n';
import { deactivateTwoStep, validateTwoStepCode } from '@/services/twoStep';

/** What a code is asked for. */
interface CodeMode {
  title: MessageKey;
  text: MessageKey;
  button: MessageKey;
  color?: 'danger';
  /** Whether the service takes the code. */
  accepts: (email: string, code: string) => Promise<boolean>;
  report?: (isAccepted: boolean) => void;
  /** Then the backup codes are shown; otherwise it ends here. */
  showsCodes: boolean;
}

const statusOf = (isAccepted: boolean) => (isAccepted ? 'successful' : 'error');

const isVerified = async (email: string, code: string): Promise<boolean> =>
  (await validateTwoStepCode(email, code)).verified;

export const codeModes: Record<'activation' | 'desactivation' | 'verification', CodeMode> = {
  activation: {
    title: 'confirmActivation',
    text: 'IncludeThe6DigitCodeGeneratedInYourAuthenticationApp',
    button: 'activateAction',
    accepts: isVerified,
    report(isAccepted) {
      trackEcoTwoStepAuthenticationConfigured('activate', statusOf(isAccepted));
      if (isAccepted) trackAppTwoStepAuthenticationConfigured();
    },
    showsCodes: true,
  },
  desactivation: {
    title: 'deactivateAuthentication',
    text: 'byDeactivatingThisSecurityMethodForYourAccountWeWillNoLongerAskYouForACodeWhenSigningInToLedmor',
    button: 'deactivate',
    color: 'danger',
    accepts: async (email, code) => (await deactivateTwoStep(email, code)).deactivated,
    report: (isAccepted) => trackEcoTwoStepAuthenticationConfigured('desactivate', statusOf(isAccepted)),
    showsCodes: false,
  },
  verification: {
    title: 'enterAuthenticationCode',
    text: 'toAccessYourBackupCodesYouMustEnterASecurityCodeGeneratedInYourAuthenticationApp',
    button: 'continue',
    accepts: isVerified,
    showsCodes: true,
  },
};
