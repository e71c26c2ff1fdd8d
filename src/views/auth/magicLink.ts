import { accountFailures } from '@/core/accountFailures';
import { presentAlert } from '@/core/dialogs';
import { type FailureRules, isRateLimited } from '@/core/failures';
import { storage } from '@/core/storage';
import { label } from '@/i18n';

export type LinkKind = 'login' | 'signup';

/** What a link is asked for: to sign in when the user comes from there, else for a new account. */
export const linkKindAfter = (previousPath: unknown): LinkKind =>
  /^\/login(-with-magic-link\/|$)/.test(String(previousPath)) ? 'login' : 'signup';

/** Whether an account was made here that no link has opened yet. */
export const isNewcomer = (email: string): boolean =>
  storage.read('typeMagicLink') === 'signup' && storage.read('emailMagicLinkSignupOrLogin') === email;

/** Whoever has signed in otherwise is no newcomer any more, wherever their first link was opened. */
export function endSignup(email: string): void {
  if (isNewcomer(email)) storage.write('typeMagicLink', 'login');
}

/** Why no link was sent. */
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
