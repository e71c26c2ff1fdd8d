import { accountFailures, signInRefused } from '@/core/accountFailures';
import { trackAppUserLoggedIn } from '@/core/analytics';
import type { CountryVersion } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import type { ReleaseSettings } from '@/core/release';
import { expireSession, loginWithGoogle, loginWithMagicLinkToken, loginWithPassword } from '@/core/session';
import { storage } from '@/core/storage';
import type { GoogleAccount } from '@/device/googleAccount';
import { label } from '@/i18n';
import { enterSession } from '@/services/company';
import { router } from '@/shell/router';
import { passSecondFactor } from './secondFactor';
import { signedIn, type SignInDone, signUpWithGoogle } from './signUp';

/** What makes one way to sign in differ from the others. */
export interface SignInFlow {
  /** Whose second factor is asked for, if anybody's is known. */
  account: Parameters<typeof passSecondFactor>[1] | null;
  call(): Promise<void>;
  /** Where it leads, once the events are sent. */
  onSignedIn(secondFactor: boolean): ScreenPath;
  /** `lead` names a page to go to in spite of the failure. */
  failures(lead: (next?: ScreenPath) => void): FailureRules;
}

/** The service's words for a wrong password, and for a link that was used or has expired. */
const notAccepted = 'Usuario o clave inválida. ¡Inténtalo de nuevo!';

/** What passwords and Google accounts have in common. */
function byAccount(
  account: NonNullable<SignInFlow['account']>,
  { method, source }: Omit<SignInDone, 'secondFactor'>,
  login: () => Promise<void>,
  ownFailures: (lead: (next?: ScreenPath) => void) => FailureRules['code'],
): SignInFlow {
  const rules = accountFailures(account.email);
  return {
    account,
    call() {
      storage.write('emailEnteredForLogin', account.email);
      return login();
    },
    onSignedIn: (secondFactor) => signedIn(account.email, { method, source, secondFactor }),
    failures: (lead) => ({
      ...rules,
      serverText: true,
      onFailure: signInRefused(method),
      code: {
        ...rules.code,
        401: {
          run: ({ body: { message } }) => (message === notAccepted ? presentAlert(message) : expireSession()),
        },
        ...ownFailures(lead),
      },
    }),
  };
}

export const byPassword = (
  email: string,
  password: string,
  source: SignInDone['source'] = 'login',
): SignInFlow =>
  byAccount(
    { email, password },
    { method: 'email', source },
    () => loginWithPassword(email, password),
    () => ({ 22034: { run: () => router.push('/change-password') } }),
  );

/** An account that the service doesn't know yet is signed up, in the country where the phone is by then. */
export const byGoogle = (
  account: GoogleAccount,
  country: () => CountryVersion | '',
  release: ReleaseSettings | undefined,
): SignInFlow =>
  byAccount(
    { email: account.email },
    { method: 'google', source: 'login' },
    () => loginWithGoogle(account.email, account.idToken),
    (lead) => ({
      404: {
        run: async () =>
          lead(await signUpWithGoogle(account, { country: country(), source: 'login', release })),
      },
    }),
  );

/** Why a link can't be used. */
export const linkFailures: FailureRules = {
  serverText: false,
  isIdempotent: true,
  otherwise: {
    run({ status, body }) {
      if (!status) return presentAlert(label('checkYourInternetConnection'), label('couldNotLog'));
      const isSpent = status === 400 && body.message === notAccepted;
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
    account: email ? { email, always: true } : null,
    call: () => loginWithMagicLinkToken(token),
    onSignedIn() {
      trackAppUserLoggedIn('magicLink', '');
      if (storage.read('typeMagicLink') !== 'signup') return '/dashboard';
      // Only the first entry leads through the wizard.
      storage.write('typeMagicLink', 'login');
      return '/wizard-onboarding';
    },
    failures: (lead) => ({
      ...linkFailures,
      onFailure: (body) => trackAppUserLoggedIn('magicLink', body),
      // A link is good for one answer: its token goes from the address, or it would be tried again.
      intercept({ status }) {
        if (status) lead('/login');
        return false;
      },
    }),
  };
}

/** Gives the page that follows, or nothing when nobody was signed in and the user knows why. */
export async function signIn(
  way: SignInFlow,
  release: ReleaseSettings | undefined,
): Promise<ScreenPath | undefined> {
  const secondFactor = way.account ? await passSecondFactor(release, way.account) : 'none';
  if (secondFactor === 'stopped') return undefined;
  try {
    await enterSession(() => way.call());
  } catch (error) {
    let next: ScreenPath | undefined;
    await handleSaveError(
      error,
      way.failures((page) => (next = page)),
    );
    return next;
  }
  return way.onSignedIn(secondFactor === 'verified');
}
