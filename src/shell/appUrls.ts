import { waitUntilIdle } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { router } from './router';

/** Goes where an address leads with which the system opened the app: in, or through a sign-in link. */
export async function handleAppUrl(url: string): Promise<void> {
  await waitUntilIdle();
  const signedIn = storage.has('ledmor_authHeader');
  if (!url.includes('token')) {
    void router.push(signedIn ? '/dashboard' : '/login');
    return;
  }
  const token = url.split('token=')[1]?.split('&')[0];
  if (!token) return;
  // The token stays as it came, but for signs that would make it more than one segment.
  const segment = token.replace(/[/?#]/g, encodeURIComponent);
  void router.push(signedIn ? '/dashboard' : `/login-with-magic-link/${segment}`);
}
