import { accountFailures, signInRefused } from '@/core/accountFailures';
import {
  trackAccountCreated,
  trackAppAccountCreated,
  trackAppGoogleAccountCreated,
  trackAppUserLoggedIn,
  trackUserLoggedIn,
} from '@/core/analytics';
import { type CountryVersion, getCompanyDetails } from '@/core/company';
import { presentAlert, withLoading } from '@/core/dialogs';
import { type FailureRules, handleSaveError, reportFailure } from '@/core/failures';
import { loginWithGoogle, signupWithGoogle, signupWithPassword } from '@/core/session';
import type { GoogleAccount } from '@/device/googleAccount';
import { useTranslations } from '@/i18n';
import { updateCompany } from '@/services/company';
import { type Stage, tidyCompany } from './tidyCompany';

const { label } = useTranslations();

/** Why no account was made. What the service refuses with code 6004 depends on who asked. */
export const signupFailures = (taken: NonNullable<FailureRules['code']>[number]): FailureRules => ({
  serverText: false,
  code: { 6004: taken, 6066: 'thePromotionalCodeIsNotValid' },
  otherwise: {
    run: ({ status }) =>
      status === 400
        ? presentAlert(label('anErrorHasOccurredWithTheInformationSent'))
        : presentAlert(label('checkYourInternetConnection'), label('weCouldNotGetRegistar')),
  },
});

/** Makes the account, then hands the service its new company back as it wants it. */
const createAccount = (create: () => Promise<void>, stage: Stage, created: () => void): Promise<void> =>
  withLoading('loading', async () => {
    await create();
    created();
    try {
      await updateCompany(tidyCompany(getCompanyDetails()!, stage), true);
    } catch (error) {
      // The account is there, and the wizard saves the company again.
      reportFailure(error);
    }
  });

interface SignupForm {
  email: string;
  password: string;
  country: CountryVersion | '';
}

/** Gives the page that follows, or nothing when no account was made and the user has been told. */
export async function signUpWithPassword(
  { email, password, country }: SignupForm,
  taken: Parameters<typeof signupFailures>[0],
): Promise<string | undefined> {
  try {
    await createAccount(
      () => signupWithPassword(email, password, country),
      'signup',
      () => {
        trackAccountCreated('traditional', 'register');
        trackAppAccountCreated(country, '');
      },
    );
    return '/wizard-onboarding';
  } catch (error) {
    await handleSaveError(error, {
      ...signupFailures(taken),
      event: (body) => trackAppAccountCreated(country, body),
    });
    return undefined;
  }
}

type Source = 'login' | 'register';

/** As with a password. An account that exists already is signed in. */
export async function signUpWithGoogle(
  account: GoogleAccount,
  country: CountryVersion | '',
  source: Source,
): Promise<string | undefined> {
  const { email, idToken } = account;
  let next: string | undefined = '/wizard-onboarding';
  try {
    await createAccount(
      () => signupWithGoogle(email, country, idToken),
      'googleSignup',
      () => {
        trackAccountCreated('googleAuth', source);
        trackAppGoogleAccountCreated(country, '');
      },
    );
  } catch (error) {
    next = undefined;
    await handleSaveError(error, {
      ...signupFailures('emailEnteredIsAlreadyRegistered'),
      status: { 409: { run: async () => (next = await signInInstead(account, source)) } },
      event: (body) => trackAppGoogleAccountCreated(country, body),
    });
  }
  return next;
}

async function signInInstead({ email, idToken }: GoogleAccount, source: Source): Promise<string | undefined> {
  try {
    await withLoading('loading', () => loginWithGoogle(email, idToken));
  } catch (error) {
    await handleSaveError(error, { ...accountFailures(email), event: signInRefused('google') });
    return undefined;
  }
  trackUserLoggedIn('googleAuth', source);
  trackAppUserLoggedIn('google', '');
  return '/dashboard';
}
