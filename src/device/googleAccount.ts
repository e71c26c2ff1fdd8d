import { SocialLogin } from '@capgo/capacitor-social-login';
import { askText, presentAlert } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { label } from '@/i18n';
import { isNative } from './platform';

export interface GoogleAccount {
  email: string;
  idToken: string;
}

/** The sandbox knows no Google accounts: it takes any address as one. */
async function chooseDemoAccount(): Promise<GoogleAccount | undefined> {
  const email = await askText({ header: 'Google', label: label('enterYourEmail'), type: 'email' });
  return email ? { email, idToken: `demo:${email}` } : undefined;
}

function start(): Promise<void> {
  const { googleClientId: webClientId, googleIosClientId: iOSClientId } = settings;
  // Else it would be the address on show, with a sign-in link's token: Google knows none of those.
  const redirectUrl = isNative ? undefined : `${location.origin}/login`;
  return SocialLogin.initialize({ google: { webClientId, iOSClientId, redirectUrl } });
}

// Safari opens Google's window only straight from the tap: what opens it has to be there by then.
if (!isNative && !settings.onSandbox) start().catch(() => undefined);

/**
 * Or the next page in this tab takes itself for Google's window, and closes. Google's own tokens aren't needed any more,
 * and wouldn't go with the session.
 */
function clearPendingLogin(): void {
  for (const key of ['social_login_oauth_pending', 'capgo_social_login_google_state'])
    localStorage.removeItem(key);
}
addEventListener('pagehide', clearPendingLogin);

/** Whether the user has closed the list of accounts. iPhones have no code for it. */
const hasLeft = ({ code, message }: { code?: string; message: string }): boolean =>
  code === 'USER_CANCELLED' || message.startsWith('The user canceled');

/** Lets the user choose one of their Google accounts; nothing when they leave without one or Google refuses. */
export async function chooseGoogleAccount(): Promise<GoogleAccount | undefined> {
  if (settings.onSandbox) return chooseDemoAccount();
  try {
    await start();
    // Or an iPhone signs the last user in again without asking.
    const options = { forcePrompt: true };
    const { result } = await SocialLogin.login({ provider: 'google', options }).finally(clearPendingLogin);
    if (result.responseType !== 'online' || !result.idToken || !result.profile.email)
      throw new Error('Google gave no address or no token');
    return { email: result.profile.email, idToken: result.idToken };
  } catch (error) {
    if (!hasLeft(error as Error))
      await presentAlert(label('anErrorHasOccurredPleaseTryAgain'), label('couldNotLog'));
    return undefined;
  }
}
