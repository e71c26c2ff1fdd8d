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
export const isNewAccount = (email: string): boolean =>
  storage.read('typeMagicLink') === 'signup' && storage.read('emailMagicLinkSignupOrLogin') === email;

/** After a sign-in without a link, the account isn't new any more: its first link may have been opened elsewhere. */
export function endSignup(email: string): void {
  if (isNewAccount(email)) storage.write('typeMagicLink', 'login');
}

/** The failure rules for requesting a link. */
export const linkRequestFailures = (email: string): FailureRules => ({
  ...accountFailures(email),
  intercept(error) {
    const { code, message } = error.body;
    if (error.data === undefined || code || message === 'user not found' || isRateLimited(error))
      return false;
    void presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
    return true;
  },
});
