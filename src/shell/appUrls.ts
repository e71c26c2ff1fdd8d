import { waitUntilIdle } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { router } from './router';

/** Handles a URL with which the phone has opened the app, such as a sign-in link. */
export async function handleAppUrl(url: string): Promise<void> {
  await waitUntilIdle();
  const signedIn = storage.has('ledmor_authHeader');
  if (!url.includes('token')) {
    void router.push(signedIn ? '/dashboard' : '/login');
    return;
  }
  const token = url.split('token=')[1]?.split('&')[0];
  if (!token) return;
  // The token stays as it is, except for characters that would end the path segment.
  const segment = token.replace(/[/?#]/g, encodeURIComponent);
  void router.push(signedIn ? '/dashboard' : `/login-with-magic-link/${segment}`);
}
