import { accountFailures } from '@/core/accountFailures';
import { presentAlert } from '@/core/dialogs';
import { type FailureRules, isRateLimited } from '@/core/failures';
import { storage } from '@/core/storage';
import { label } from '@/i18n';

export type LinkKind = 'login' | 'signup';

/** A link requested on the login page signs in. One requested elsewhere creates an account. */
export const linkKindAfter = (previousPath: unknown): LinkKind =>
  /^\/login(-with-magic-link\/|$)/.test(String(previousPath)) ? 'login' : 'signup';

/** Whether the account was created by link on this phone, and the user hasn't signed in since. */
export const isAwaitingFirstSignIn = (email: string): boolean =>
  storage.read('typeMagicLink') === 'signup' && storage.read('emailMagicLinkSignupOrLogin') === email;

/** Runs after a sign-in by password or Google account, so that later links don't open the onboarding wizard. */
export function endSignup(email: string): void {
  if (isAwaitingFirstSignIn(email)) storage.write('typeMagicLink', 'login');
}

export const linkRequestFailures = (email: string): FailureRules => ({
  ...accountFailures(email),
  intercept(error) {
    const { code, message } = error.details;
    // These errors have messages of their own.
    if (error.responseBody === undefined || code || message === 'user not found' || isRateLimited(error))
      return false;
    void presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
    return true;
  },
});
