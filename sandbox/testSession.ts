import { type CountryVersion, fetchCompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { sandbox } from './app';

/** Signs a unit test in to a new demo company of the country. */
export async function signIn(country: CountryVersion): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  const body = JSON.stringify({ country });
  const response = await sandbox.request('/sandbox/accounts', { method: 'POST', headers, body });
  storage.write('ledmor_authHeader', `Bearer ${((await response.json()) as { jwt: string }).jwt}`);
  await fetchCompanyDetails();
}
