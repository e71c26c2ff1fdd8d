import { ref } from 'vue';
import { loadRouteLocation } from 'vue-router';
import { detectDeviceLanguage, label } from '@/i18n';
import { router } from '@/shell/router';
import { apiConfig, request, requestHeaders, ServiceError } from './api';
import {
  type CountryVersion,
  fetchCompanyDetails,
  fetchCurrentUser,
  getCompanyDetails,
  getUser,
} from './company';
import { loadOverlays, presentAlert } from './dialogs';
import { confirmLeave } from './leaveGuard';
import { settings } from './settings';
import { storage } from './storage';

interface SignInResponse {
  jwt?: string;
  token?: string;
}

const base64 = (text: string): string => btoa(String.fromCharCode(...new TextEncoder().encode(text)));

/** Requests the field `jwt`. Only its name is logged. */
const preSessionOptions = { headers: requestHeaders.preSession, loggableQuery: { fields: 'jwt' } };

/**
 * Signs in or up, and replaces the current session. If the response has no `jwt`, its `token` is used with the `email`.
 * The caller then calls `loadCompanyAndUser`, and goes on even if that fails, because the session is open.
 */
async function openSession(
  path: 'login' | 'company',
  body: object,
  { email, googleIdToken }: { email?: string; googleIdToken?: string },
): Promise<void> {
  const { jwt, token } = await request<SignInResponse>('POST', path, { ...preSessionOptions, body });
  if (!jwt && !(email && token))
    throw new ServiceError(`${apiConfig.url}/${path}?fields=jwt`, 200, 'No session');
  storage.endSession();
  storage.write('ledmor_authHeader', jwt ? `Bearer ${jwt}` : `Basic ${base64(`${email}:${token}`)}`);
  if (googleIdToken) storage.write('authGIT', googleIdToken);
}

/** Loads the company and the user after a sign-in, unless they are stored. Waits for both before it rejects. */
export async function loadCompanyAndUser(): Promise<void> {
  const company = getCompanyDetails() ?? fetchCompanyDetails();
  const user = getUser() ?? fetchCurrentUser();
  await Promise.allSettled([company, user]);
  await Promise.all([company, user]);
}

export const loginWithPassword = (email: string, password: string) =>
  openSession('login', { email, password }, { email });

export const loginWithMagicLinkToken = (token: string) => openSession('login', { ledmorToken: token }, {});

export const loginWithGoogle = (email: string, googleIdToken: string) =>
  openSession('login', { googleIdToken }, { email, googleIdToken });

const companyBody = (email: string, applicationVersion: CountryVersion | '' | null) => ({
  name: email,
  applicationVersion,
  originKeyword: 'mobile',
  language: storage.read('userLanguage'),
});

const accountBody = (
  email: string,
  password: string,
  country: CountryVersion | '' | null,
  coupon?: string,
) => ({
  email,
  password,
  ...companyBody(email, country),
  coupon: coupon || undefined,
});

export const signupWithPassword = (...account: Parameters<typeof accountBody>) =>
  openSession('company', accountBody(...account), { email: account[0] });

export const signupWithGoogle = (email: string, country: CountryVersion | '', googleIdToken: string) =>
  openSession('company', { googleIdToken, ...companyBody(email, country) }, { email });

/** Opens no session: the user signs in with a link that they get by e-mail. */
export const signupWithoutSession = (...account: Parameters<typeof accountBody>): Promise<unknown> =>
  request('POST', 'company', { ...preSessionOptions, body: accountBody(...account) });

export const requestPasswordReset = (email: string) =>
  request('PUT', ['user', 'reset-password'], { headers: requestHeaders.preSession, body: { email } });

export const sendMagicLink = (email: string, type: 'login' | 'signup') =>
  request('POST', ['auth', 'send-magic-link'], {
    base: apiConfig.accountUrl,
    headers: requestHeaders.none,
    body: { email, type, productKey: 'ledmor-mobile' },
  });

export const getChatVisitorToken = (
  email: string,
): Promise<{ token: string; tokenExpiration: string | number }> =>
  request('POST', ['v1', 'visitor-token'], {
    base: settings.crmBridgeUrl,
    headers: requestHeaders.none,
    body: { email },
  });

export function decodeJwtPayload(token: string): Record<string, unknown> | null {
  try {
    const payload = atob(token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/'));
    const bytes = Uint8Array.from(payload, (character) => character.charCodeAt(0));
    return JSON.parse(new TextDecoder().decode(bytes)) as Record<string, unknown>;
  } catch {
    return null;
  }
}

/** Checks the expiry date of a JWT. Without a date it counts as expired. Other tokens are only checked by the service. */
export function isSessionValid(): boolean {
  const header = storage.read('ledmor_authHeader');
  if (!header) return false;
  if (!header.includes('Bearer')) return true;
  const expiry = Number(decodeJwtPayload(header.slice(header.indexOf(' ')).trim())?.exp) * 1000;
  return Date.now() < expiry;
}

/** False for a moment when a session ends. This unmounts all pages, so that the next user sees none of them. */
export const shouldRenderPages = ref(true);

async function showSignIn(): Promise<void> {
  // Without a user, the phone's language applies again.
  await detectDeviceLanguage();
  // Closes the modals from the top down, until one can't be dismissed because it was created but never shown.
  const { modalController } = await loadOverlays();
  while (await (await modalController.getTop())?.dismiss());
  await loadRouteLocation(router.resolve('/login'));
  shouldRenderPages.value = false;
  await router.replace('/login');
  shouldRenderPages.value = true;
}

export const endSession = (): void => storage.endSession();

/** Signs out, unless the user stays because of unsaved changes. */
export async function signOut(): Promise<void> {
  if (!(await confirmLeave())) return;
  endSession();
  await showSignIn();
}

let pendingExpiry: Promise<unknown> | undefined;

/** Ends a session that the service no longer accepts. If several requests fail together, there is only one alert. */
export async function expireSession(): Promise<void> {
  endSession();
  await (pendingExpiry ??= Promise.all([
    presentAlert(label('forSecurityReasonsYourSessionWillExpire')),
    showSignIn(),
  ]).finally(() => (pendingExpiry = undefined)));
}
