import { accountFailures, trackRejectedSignIn } from '@/core/accountFailures';
import {
  trackAccountCreated,
  trackAcTwoStepAuthenticationUsed,
  trackAppGoogleAccountCreated,
  trackAppUserLoggedIn,
  trackUserLoggedIn,
} from '@/core/analytics';
import { type CountryVersion, getCompanyDetails } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isEmail } from '@/core/email';
import { type FailureRules, handleSaveError, isOutcomeUnknown, reportFailure } from '@/core/failures';
import { withLoading } from '@/core/loading';
import type { ScreenPath } from '@/core/paths';
import type { RemoteConfig } from '@/core/remoteConfig';
import { loadCompanyAndUser, loginWithGoogle, signupWithGoogle, signupWithPassword } from '@/core/session';
import { storage } from '@/core/storage';
import type { GoogleAccount } from '@/device/googleAccount';
import type { Check } from '@/forms/checks';
import { label, t } from '@/i18n';
import { enterSession, updateCompany } from '@/services/company';
import { askCountryUnlessKnown } from './country';
import { endSignup } from './magicLink';
import { type PasswordRule, passwordRules } from './passwordRules';
import { replaceRejectedValues, type Stage } from './rejectedValues';
import { verifySecondFactor } from './secondFactor';

/** `onRejected` handles code 6004: the address is taken, or the password isn't accepted. */
export const signupFailures = (onRejected: NonNullable<FailureRules['code']>[number]): FailureRules => ({
  showServiceMessage: false,
  isIdempotent: true,
  code: { 6004: onRejected, 6066: 'thePromotionalCodeIsNotValid' },
  otherwise: {
    run: ({ status }) =>
      status === 400
        ? presentAlert(label('anErrorHasOccurredWithTheInformationSent'))
        : presentAlert(label('checkYourInternetConnection'), label('weCouldNotGetRegistar')),
  },
});

const wizardPath = '/wizard-onboarding';

/** Whether a sign-up with this address got no response. The account may exist. */
export const hadNoSignupResponse = (email: string): boolean => storage.read('signupWithoutAnswer') === email;

/**
 * Creates the account, then saves its new company with the values that the service accepts.
 * Returns the next page, or `undefined` if the session has ended.
 */
const createAccount = (email: string, create: () => Promise<void>, stage: Stage, onCreated: () => void) =>
  withLoading('loading', async () => {
    try {
      await create();
      storage.remove('signupWithoutAnswer');
    } catch (error) {
      if (isOutcomeUnknown(error)) storage.write('signupWithoutAnswer', email);
      throw error;
    }
    try {
      await loadCompanyAndUser().finally(onCreated);
      const saved = await updateCompany(replaceRejectedValues(getCompanyDetails()!, stage), true);
      return saved && wizardPath;
    } catch (error) {
      // The account exists: the wizard loads what is missing and saves the company again.
      reportFailure(error);
      return wizardPath;
    }
  });

export interface SignupForm {
  email: string;
  password: string;
  country: CountryVersion | '';
}

/** The first rule that the password breaks. The list below the field shows all. */
function passwordProblem({ record: { password } }: { record: SignupForm }): string | undefined {
  const [rule] = Object.entries(passwordRules(password)).find(([, isMet]) => !isMet) ?? [];
  return rule && `${label('yourPasswordRequires')}: ${t(rule as PasswordRule)}`;
}

export const signupChecks: Check<{ record: SignupForm }>[] = [
  { required: 'email', message: 'youMustEnterAValidEmail' },
  { required: 'password', message: 'rememberToFillInAllFields' },
  { required: 'country', message: 'rememberToChooseYourCountry' },
  { path: 'email', isInvalid: ({ record }) => !isEmail(record.email), message: 'youMustEnterAValidEmail' },
  { path: 'password', message: passwordProblem },
];

export const createAccountWithPassword = ({ email, password, country }: SignupForm) =>
  createAccount(
    email,
    () => signupWithPassword(email, password, country),
    'signup',
    () => trackAccountCreated('traditional', 'register'),
  );

export interface SignInDetails {
  method: 'email' | 'google';
  /** The screen where the user began. */
  source: 'login' | 'register';
  usedSecondFactor: boolean;
}

interface GoogleSignup {
  country: CountryVersion | '';
  source: 'login' | 'register';
  remoteConfig: RemoteConfig | undefined;
}

/** Signs up, or signs in if the account exists. Returns the next page, or `undefined` if the user stays and has seen why. */
export async function createAccountWithGoogle(
  account: GoogleAccount,
  signup: GoogleSignup,
): Promise<ScreenPath | undefined> {
  const { email, idToken } = account;
  const country = await askCountryUnlessKnown(signup.country);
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

/** The wizard if the user missed it: the sign-up got no response, and the company's name is still the email address. */
function firstPage(email: string): ScreenPath {
  if (!hadNoSignupResponse(email)) return '/dashboard';
  storage.remove('signupWithoutAnswer');
  const { name = email } = getCompanyDetails() ?? {};
  return name === email ? wizardPath : '/dashboard';
}

/** Tracks a sign-in by password or Google account, and returns the next page. */
export function completeSignIn(
  email: string,
  { method, source, usedSecondFactor }: SignInDetails,
): ScreenPath {
  endSignup(email);
  trackUserLoggedIn(method === 'email' ? 'traditional' : 'googleAuth', source);
  trackAppUserLoggedIn(method, '');
  if (usedSecondFactor) trackAcTwoStepAuthenticationUsed();
  return firstPage(email);
}

async function signInInstead(
  { email, idToken }: GoogleAccount,
  { source, remoteConfig }: GoogleSignup,
): Promise<ScreenPath | undefined> {
  const secondFactor = await verifySecondFactor(remoteConfig, { email });
  if (secondFactor === 'stopped') return undefined;
  try {
    await enterSession(() => loginWithGoogle(email, idToken));
  } catch (error) {
    await handleSaveError(error, { ...accountFailures(email), onFailure: trackRejectedSignIn('google') });
    return undefined;
  }
  return completeSignIn(email, { method: 'google', source, usedSecondFactor: secondFactor === 'verified' });
}
