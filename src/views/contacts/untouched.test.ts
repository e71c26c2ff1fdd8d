/*
 * Checks, country by country, that opening a contact and saving it without a change leaves it
 * equal to what it was. `fetch` is replaced by the sandbox, so the real services and form code run
 * against it. Each case signs in first, because the contacts are read with that account.
 */
import { expect, it, vi } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { fetchCompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { firstProblem } from '@/forms/checks';
import { sandbox } from '../../../sandbox/app';
import { bodyOf } from './contact';
import { checksOf } from './contactFields';
import { getContactById, getContacts, updateContact } from './contactsService';
import { openContact } from './openContact';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/contacts-edit' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));
// Hands the requests straight to the sandbox's handler instead of the network.
vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));

async function signIn(country: CountryVersion): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  const body = JSON.stringify({ country });
  const answer = await sandbox.request('/sandbox/accounts', { method: 'POST', headers, body });
  storage.write('ledmor_authHeader', `Bearer ${((await answer.json()) as { jwt: string }).jwt}`);
  // Has to follow the stored token, as the details are those of the account just created.
  await fetchCompanyDetails();
}

it.each<CountryVersion>([
  'colombia',
  'mexico',
  'peru',
  'costaRica',
  'republicaDominicana',
  'argentina',
  'chile',
  'panama',
  'spain',
  'usa',
  'kenya',
  'nigeria',
  'southAfrica',
  'other',
])('in %s a contact that is opened and saved untouched stays as it was', async (country) => {
  await signIn(country);
  const before = await getContacts();
  // Without this, an empty list would skip the loop and the test would pass without having checked
  // a contact.
  expect(before.length).toBeGreaterThan(2);
  for (const { id } of before) {
    const context = await openContact(id);
    expect(firstProblem(context, checksOf(context.country))).toBeUndefined();
    await updateContact(bodyOf(context) as Parameters<typeof updateContact>[0]);
    // `before` was read ahead of the first update, so a change made by any save in the loop shows
    // up here.
    expect(await getContactById(id)).toEqual(before.find((contact) => contact.id === id));
  }
});
