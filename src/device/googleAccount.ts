import { SocialLogin } from '@capgo/capacitor-social-login';
import { askText, presentAlert } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { label } from '@/i18n';
import { isNative } from './platform';

export interface GoogleAccount {
  email: string;
  idToken: string;
}

/** The sandbox has no Google accounts: it accepts any e-mail address. */
async function chooseDemoAccount(): Promise<GoogleAccount | undefined> {
  const email = await askText({ header: 'Google', label: label('enterYourEmail'), type: 'email' });
  return email ? { email, idToken: `demo:${email}` } : undefined;
}

function initializeLogin(): Promise<void> {
  const { googleClientId: webClientId, googleIosClientId: iOSClientId } = settings;
  // The default is the current URL, which may have a sign-in link's token. Google only accepts registered URLs.
  const redirectUrl = isNative ? undefined : `${location.origin}/login`;
  return SocialLogin.initialize({ google: { webClientId, iOSClientId, redirectUrl } });
}

// Done before the tap, because Safari only opens Google's popup directly after a tap.
if (!isNative && !settings.isSandbox) initializeLogin().catch(() => undefined);

/**
 * Removes what the plugin stores. The first key would make the next page in this tab act as Google's popup and close. The
 * second has Google's tokens, which would outlast the session.
 */
function clearPendingLogin(): void {
  for (const key of ['social_login_oauth_pending', 'capgo_social_login_google_state'])
    localStorage.removeItem(key);
}
addEventListener('pagehide', clearPendingLogin);

/** Whether the user has closed the list of accounts. On an iPhone, the error has no code. */
const isCancelled = ({ code, message }: { code?: string; message: string }): boolean =>
  code === 'USER_CANCELLED' || message.startsWith('The user canceled');

/** Lets the user choose one of their Google accounts. Returns `undefined` if they cancel or it fails. */
export async function chooseGoogleAccount(): Promise<GoogleAccount | undefined> {
  if (settings.isSandbox) return chooseDemoAccount();
  try {
    await initializeLogin();
    // Otherwise an iPhone would sign the last user in again without asking.
    const options = { forcePrompt: true };
    const { result } = await SocialLogin.login({ provider: 'google', options }).finally(clearPendingLogin);
    if (result.responseType !== 'online' || !result.idToken || !result.profile.email)
      throw new Error('Google gave no address or no token');
    return { email: result.profile.email, idToken: result.idToken };
  } catch (error) {
    if (!isCancelled(error as Error))
      await presentAlert(label('anErrorHasOccurredPleaseTryAgain'), label('couldNotLog'));
    return undefined;
  }
}
