import { label } from '@/i18n';
import { trackAppUserLoggedIn } from './analytics';
import type { ServiceErrorData } from './api';
import { presentAlert } from './dialogs';
import type { FailureRules } from './failures';

/** What the service's refusals of an account mean to the person who typed this e-mail address. */
export function accountFailures(email: string): FailureRules {
  // Says the same whether or not the address is known, so that nobody can find out.
  const unknown = () => label('emailEnteredIsNotRegisteredInOurSystem') + email;
  return {
    session: 'stay',
    serverText: false,
    isIdempotent: true,
    code: {
      22001: 'anErrorHasOccurredWithTheInformationSent',
      22002: 'theEmailHasAnInvalidFormat',
      22003: 'theEmailIndicatedIsAlreadyRegistered',
      22008: 'emailEnteredIsAlreadyRegistered',
      22009: 'disabledUserContactYourAccountManager',
      22011: unknown,
      22017: 'invalidUserNameOrPasswordPleaseTryAgain',
    },
    otherwise: {
      run({ body: { code, message } }) {
        if (code) return presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
        if (message === 'user not found') return presentAlert(unknown());
        return presentAlert(label('checkYourInternetConnection'), label('couldNotLog'));
      },
    },
  };
}

/** The event of a refused sign-in. An answer without a code is no refusal. */
export const signInRefused =
  (method: 'email' | 'google') =>
  (body: unknown): void => {
    if ((body as ServiceErrorData | null)?.code) trackAppUserLoggedIn(method, body);
  };
