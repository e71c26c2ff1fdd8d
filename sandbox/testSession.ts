import { type CountryVersion, fetchCompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { sandbox } from './app';

/** Begins a unit test's session in a new demo company of the country. */
export async function signIn(country: CountryVersion): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  const body = JSON.stringify({ country });
  const answer = await sandbox.request('/sandbox/accounts', { method: 'POST', headers, body });
  storage.write('ledmor_authHeader', `Bearer ${((await answer.json()) as { jwt: string }).jwt}`);
  await fetchCompanyDetails();
}
