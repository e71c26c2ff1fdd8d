import { accountFailures, signInRefused } from '@/core/accountFailures';
import {
  trackAccountCreated,
  trackAcTwoStepAuthenticationUsed,
  trackAppGoogleAccountCreated,
  trackAppUserLoggedIn,
  trackUserLoggedIn,
} from '@/core/analytics';
import { type CountryVersion, getCompanyDetails } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { isEmail } from '@/core/email';
import { type FailureRules, handleSaveError, isUnanswered, reportFailure } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import type { ReleaseSettings } from '@/core/release';
import { loginWithGoogle, readSession, signupWithGoogle, signupWithPassword } from '@/core/session';
import { storage } from '@/core/storage';
import type { GoogleAccount } from '@/device/googleAccount';
import type { Check } from '@/forms/checks';
import { label, t } from '@/i18n';
import { enterSession, updateCompany } from '@/services/company';
import { countryOrAsk } from './country';
import { endSignup } from './magicLink';
import { type PasswordRule, passwordRules } from './passwordRules';
import { passSecondFactor } from './secondFactor';
import { type Stage, tidyCompany } from './tidyCompany';

/** Why no account was made. What the service refuses with code 6004 depends on who asked. */
export const signupFailures = (taken: NonNullable<FailureRules['code']>[number]): FailureRules => ({
  serverText: false,
  isIdempotent: true,
  code: { 6004: taken, 6066: 'thePromotionalCodeIsNotValid' },
  otherwise: {
    run: ({ status }) =>
      status === 400
        ? presentAlert(label('anErrorHasOccurredWithTheInformationSent'))
        : presentAlert(label('checkYourInternetConnection'), label('weCouldNotGetRegistar')),
  },
});

const wizard = '/wizard-onboarding';

/** Whether the account may be there, although its sign-up got no answer. */
export const mayExist = (email: string): boolean => storage.read('signupWithoutAnswer') === email;

/**
 * Makes the account, then hands the service its new company back as it wants it.
 * Gives the page that follows, unless the session has ended again.
 */
const createAccount = (email: string, create: () => Promise<void>, stage: Stage, created: () => void) =>
  withLoading('loading', async () => {
    try {
      await create();
      storage.remove('signupWithoutAnswer');
    } catch (error) {
      if (isUnanswered(error)) storage.write('signupWithoutAnswer', email);
      throw error;
    }
    try {
      await readSession().finally(created);
      const saved = await updateCompany(tidyCompany(getCompanyDetails()!, stage), true);
      return saved && wizard;
    } catch (error) {
      // The account is there: the wizard reads what is missing and saves the company again.
      reportFailure(error);
      return wizard;
    }
  });

export interface SignupForm {
  email: string;
  password: string;
  country: CountryVersion | '';
}

/** The first thing that the password lacks; the list below its field shows all of them. */
function passwordProblem({ record: { password } }: { record: SignupForm }): string | undefined {
  const [rule] = Object.entries(passwordRules(password)).find(([, kept]) => !kept) ?? [];
  return rule && `${label('yourPasswordRequires')}: ${t(rule as PasswordRule)}`;
}

export const signupChecks: Check<{ record: SignupForm }>[] = [
  { required: 'email', message: 'youMustEnterAValidEmail' },
  { required: 'password', message: 'rememberToFillInAllFields' },
  { required: 'country', message: 'rememberToChooseYourCountry' },
  { path: 'email', isInvalid: ({ record }) => !isEmail(record.email), message: 'youMustEnterAValidEmail' },
  { path: 'password', message: passwordProblem },
];

export const signUpWithPassword = ({ email, password, country }: SignupForm) =>
  createAccount(
    email,
    () => signupWithPassword(email, password, country),
    'signup',
    () => trackAccountCreated('traditional', 'register'),
  );

export interface SignInDone {
  method: 'email' | 'google';
  /** The screen that it began on. */
  source: 'login' | 'register';
  /** Whether a code was asked for. */
  secondFactor: boolean;
}

interface GoogleSignup {
  /** Where it is known. */
  country: CountryVersion | '';
  source: 'login' | 'register';
  release: ReleaseSettings | undefined;
}

/** Gives the page that follows, or nothing when the user stays and knows why. An existing account is signed in. */
export async function signUpWithGoogle(
  account: GoogleAccount,
  signup: GoogleSignup,
): Promise<ScreenPath | undefined> {
  const { email, idToken } = account;
  const country = await countryOrAsk(signup.country);
  if (!country) return undefined;
  try {
    return await createAccount(
      email,
      () => signupWithGoogle(email, country, idToken),
      'googleSignup',
      () => {
        trackAccountCreated('googleAuth', signup.source);
        trackAppGoogleAccountCreated(country, '');
      },
    );
  } catch (error) {
    let next: ScreenPath | undefined;
    await handleSaveError(error, {
      ...signupFailures('emailEnteredIsAlreadyRegistered'),
      status: { 409: { run: async () => (next = await signInInstead(account, signup)) } },
      onFailure: (body) => trackAppGoogleAccountCreated(country, body),
    });
    return next;
  }
}

/** Whoever got no answer to their sign-up hasn't seen the wizard, and their company still goes by their address. */
function firstPage(email: string): ScreenPath {
  if (!mayExist(email)) return '/dashboard';
  storage.remove('signupWithoutAnswer');
  const { name = email } = getCompanyDetails() ?? {};
  return name === email ? wizard : '/dashboard';
}

/** What follows from a sign-in by password or Google account. */
export function signedIn(email: string, { method, source, secondFactor }: SignInDone): ScreenPath {
  endSignup(email);
  trackUserLoggedIn(method === 'email' ? 'traditional' : 'googleAuth', source);
  trackAppUserLoggedIn(method, '');
  if (secondFactor) trackAcTwoStepAuthenticationUsed();
  return firstPage(email);
}

async function signInInstead(
  { email, idToken }: GoogleAccount,
  { source, release }: GoogleSignup,
): Promise<ScreenPath | undefined> {
  const secondFactor = await passSecondFactor(release, { email });
  if (secondFactor === 'stopped') return undefined;
  try {
    await enterSession(() => loginWithGoogle(email, idToken));
  } catch (error) {
    await handleSaveError(error, { ...accountFailures(email), onFailure: signInRefused('google') });
    return undefined;
  }
  return signedIn(email, { method: 'google', source, secondFactor: secondFactor === 'verified' });
}
