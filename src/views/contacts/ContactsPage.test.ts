import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { filters } from '@/core/filters';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { sandbox } from '../../../sandbox/app';
import ContactsPage from './ContactsPage.vue';

const dismiss = vi.spyOn(modalController, 'dismiss').mockResolvedValue(true);

/** Opens the picker in a new demo company. */
async function open(account: object, props: object = {}) {
  const response = await sandbox.request('/sandbox/accounts', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(account),
  });
  const { jwt } = (await response.json()) as { jwt: string };
  storage.write('ledmor_authHeader', `Bearer ${jwt}`);
  storage.write('userSesionData', {
    id: 1,
    language: 'en',
    permissions: { contacts: { add: 'deny' } },
  });
  await startTranslations();
  const picker = mount(ContactsPage, {
    props: { asModal: true, ...props },
    global: { mocks: { $filters: filters } },
  });
  const names = () => picker.findAll('h2').map((name) => name.text());
  await vi.waitUntil(() => names().length);
  return { picker, names };
}

beforeEach(() => {
  localStorage.clear();
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));
  dismiss.mockClear();
});

it('the picker shows active contacts from all pages of the list, and returns the chosen one', async () => {
  const { picker, names } = await open({ records: 'mostlyInactive' });
  await vi.waitUntil(() => names().length === 6);
  await picker.findAll('ion-item')[1]!.trigger('click');
  await vi.waitUntil(() => dismiss.mock.calls.length);
  expect(dismiss).toHaveBeenCalledWith(expect.objectContaining({ name: names()[1], status: 'active' }));
});

it('the picker begins with the last search, until the user clears it', async () => {
  storage.write('searchContactModalQuery', 'palmas');
  const { picker, names } = await open({ country: 'peru' });
  expect(names()).toEqual(['Hotel Las Palmas']);
  const searchbar = picker.find('ion-searchbar').element;
  searchbar.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '' } }));
  await vi.waitUntil(() => names().length > 1);
  expect(storage.read('searchContactModalQuery')).toBe('null');
});

it('the picker for a receiver can create a new contact, and can be closed', async () => {
  const tap = async (button: string): Promise<void> => {
    const { picker } = await open({ country: 'peru' }, { receiver: true });
    expect(picker.find('ion-segment').exists()).toBe(false);
    await picker.find(button).trigger('click');
  };
  await tap('ion-item');
  await tap('ion-header ion-button');
  await vi.waitUntil(() => dismiss.mock.calls.length === 2);
  expect(dismiss.mock.calls).toEqual([[{ loadCreateModal: true }], [undefined]]);
});
