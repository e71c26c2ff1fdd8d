import { label } from '@/i18n';
import { trackAppUserLoggedIn } from './analytics';
import type { ServiceErrorData } from './api';
import { presentAlert } from './dialogs';
import type { FailureRules } from './failures';

/** The rules for failed sign-ins, sign-ups and password resets with this e-mail address. */
export function accountFailures(email: string): FailureRules {
  // Despite its key, the text says that an e-mail was sent, so that nobody can find out which addresses are registered.
  const resetMessage = () => label('emailEnteredIsNotRegisteredInOurSystem') + email;
  return {
    on401: 'keepSession',
    showServiceMessage: false,
    isIdempotent: true,
    code: {
      22001: 'anErrorHasOccurredWithTheInformationSent',
      22002: 'theEmailHasAnInvalidFormat',
      22003: 'theEmailIndicatedIsAlreadyRegistered',
      22008: 'emailEnteredIsAlreadyRegistered',
      22009: 'disabledUserContactYourAccountManager',
      22011: resetMessage,
      22017: 'invalidUserNameOrPasswordPleaseTryAgain',
    },
    otherwise: {
      run({ details: { code, message } }) {
        if (code) return presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
        if (message === 'user not found') return presentAlert(resetMessage());
        return presentAlert(label('checkYourInternetConnection'), label('couldNotLog'));
      },
    },
  };
}

/** Tracks a rejected sign-in. A response without a code isn't a rejection. */
export const trackRejectedSignIn =
  (method: 'email' | 'google') =>
  (body: unknown): void => {
    if ((body as ServiceErrorData | null)?.code) trackAppUserLoggedIn(method, body);
  };
