import { SocialLogin } from '@capgo/capacitor-social-login';
import { askText, presentAlert } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { label } from '@/i18n';

export interface GoogleAccount {
  email: string;
  idToken: string;
}

/** The sandbox knows no Google accounts: it takes any address as one. */
async function chooseDemoAccount(): Promise<GoogleAccount | undefined> {
  const email = await askText({ header: 'Google', label: label('enterYourEmail'), type: 'email' });
  return email ? { email, idToken: `demo:${email}` } : undefined;
}

/** Whether the user has closed the list of accounts. iPhones have no code for it. */
const hasLeft = ({ code, message }: { code?: string; message: string }): boolean =>
  code === 'USER_CANCELLED' || message.startsWith('The user canceled');

/** Lets the user choose one of their Google accounts; nothing when they leave without one or Google refuses. */
export async function chooseGoogleAccount(): Promise<GoogleAccount | undefined> {
  if (settings.onSandbox) return chooseDemoAccount();
  try {
    const { googleClientId: webClientId, googleIosClientId: iOSClientId } = settings;
    await SocialLogin.initialize({ google: { webClientId, iOSClientId } });
    // Or an iPhone signs the last user in again without asking.
    const options = { forcePrompt: true };
    const { result } = await SocialLogin.login({ provider: 'google', options });
    if (result.responseType !== 'online' || !result.idToken || !result.profile.email)
      throw new Error('Google gave no address or no token');
    return { email: result.profile.email, idToken: result.idToken };
  } catch (error) {
    if (!hasLeft(error as Error))
      await presentAlert(label('anErrorHasOccurredPleaseTryAgain'), label('couldNotLog'));
    return undefined;
  }
}
