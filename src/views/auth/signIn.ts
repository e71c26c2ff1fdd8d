import { accountFailures, trackRejectedSignIn } from '@/core/accountFailures';
import { trackAppUserLoggedIn } from '@/core/analytics';
import { ServiceError } from '@/core/api';
import type { CountryVersion } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import type { RemoteConfig } from '@/core/remoteConfig';
import { expireSession, loginWithGoogle, loginWithMagicLinkToken, loginWithPassword } from '@/core/session';
import { storage } from '@/core/storage';
import type { GoogleAccount } from '@/device/googleAccount';
import { label } from '@/i18n';
import { enterSession } from '@/services/company';
import { router } from '@/shell/router';
import { verifySecondFactor } from './secondFactor';
import { completeSignIn, createAccountWithGoogle, type SignInDetails } from './signUp';

/**
 * The steps that differ between sign-ins by password, Google account and emailed link. `signIn` has the common steps.
 *
 * Example: the service doesn't know the Google account ana@shop.example (error code 404). `handleError` creates an account
 * and returns "/wizard-onboarding".
 */
export interface SignInFlow {
  /** The account whose second factor is checked; `null` if it isn't known. */
  account: Parameters<typeof verifySecondFactor>[1] | null;
  login(): Promise<void>;
  /** Sends the analytics events, and returns the next page. */
  onSignedIn(usedSecondFactor: boolean): ScreenPath;
  /** Returns the next page, or `undefined` if the user stays. */
  handleError(error: unknown): Promise<ScreenPath | undefined>;
}

/** The service's message for a wrong password, and for a link that was used or has expired. */
const notAcceptedMessage = 'Usuario o clave inválida. ¡Inténtalo de nuevo!';

/** The steps that sign-ins by password and Google account share. */
const accountSteps = (
  account: NonNullable<SignInFlow['account']>,
  details: Omit<SignInDetails, 'usedSecondFactor'>,
  login: () => Promise<void>,
): Omit<SignInFlow, 'handleError'> => ({
  account,
  login() {
    storage.write('emailEnteredForLogin', account.email);
    return login();
  },
  onSignedIn: (usedSecondFactor) => completeSignIn(account.email, { ...details, usedSecondFactor }),
});

/** `code` adds rules for error codes. */
function loginFailures(
  email: string,
  method: SignInDetails['method'],
  code: FailureRules['code'],
): FailureRules {
  const rules = accountFailures(email);
  return {
    ...rules,
    showServiceMessage: true,
    onFailure: trackRejectedSignIn(method),
    code: {
      ...rules.code,
      401: {
        run: ({ details: { message } }) =>
          message === notAcceptedMessage ? presentAlert(message) : expireSession(),
      },
      ...code,
    },
  };
}

export const byPassword = (
  email: string,
  password: string,
  source: SignInDetails['source'] = 'login',
): SignInFlow => ({
  ...accountSteps({ email, password }, { method: 'email', source }, () => loginWithPassword(email, password)),
  async handleError(error) {
    const openChangePassword = { run: () => router.push('/change-password') };
    await handleSaveError(error, loginFailures(email, 'email', { 22034: openChangePassword }));
    return undefined;
  },
});

/** `getCountry` is a function, because the phone's country may be detected after the user has tapped. */
export const byGoogle = (
  account: GoogleAccount,
  getCountry: () => CountryVersion | '',
  remoteConfig: RemoteConfig | undefined,
): SignInFlow => ({
  ...accountSteps({ email: account.email }, { method: 'google', source: 'login' }, () =>
    loginWithGoogle(account.email, account.idToken),
  ),
  async handleError(error) {
    let nextPage: ScreenPath | undefined;
    const signUp = async () => {
      nextPage = await createAccountWithGoogle(account, {
        country: getCountry(),
        source: 'login',
        remoteConfig,
      });
    };
    await handleSaveError(error, loginFailures(account.email, 'google', { 404: { run: signUp } }));
    return nextPage;
  },
});

export const linkFailures: FailureRules = {
  showServiceMessage: false,
  isIdempotent: true,
  otherwise: {
    run({ status, details }) {
      if (!status) return presentAlert(label('checkYourInternetConnection'), label('couldNotLog'));
      const isSpent = status === 400 && details.message === notAcceptedMessage;
      return presentAlert(
        label(
          isSpent
            ? 'magicalLinkExpiredPleaseRequestANewOneFromTheOptionSignInFromMyEmail'
            : 'anErrorHasOccurredWithTheInformationSent',
        ),
      );
    },
  },
};

export function byMagicLink(token: string): SignInFlow {
  const email = storage.read('emailMagicLinkSignupOrLogin');
  return {
    account: email ? { email, alwaysCheck: true } : null,
    login: () => loginWithMagicLinkToken(token),
    onSignedIn() {
      trackAppUserLoggedIn('magicLink', '');
      if (storage.read('typeMagicLink') !== 'signup') return '/dashboard';
      // Only the first sign-in leads through the wizard.
      storage.write('typeMagicLink', 'login');
      return '/wizard-onboarding';
    },
    async handleError(error) {
      await handleSaveError(error, {
        ...linkFailures,
        onFailure: (body) => trackAppUserLoggedIn('magicLink', body),
      });
      // Any response uses the link up. Its token must leave the URL, or the page would send it again.
      return error instanceof ServiceError && error.status ? '/login' : undefined;
    },
  };
}

/** Returns the next page, or `undefined` if the user stays and has seen why. */
export async function signIn(
  flow: SignInFlow,
  remoteConfig: RemoteConfig | undefined,
): Promise<ScreenPath | undefined> {
  const secondFactor = flow.account ? await verifySecondFactor(remoteConfig, flow.account) : 'none';
  if (secondFactor === 'stopped') return undefined;
  try {
    await enterSession(() => flow.login());
  } catch (error) {
    return flow.handleError(error);
  }
  return flow.onSignedIn(secondFactor === 'verified');
}
