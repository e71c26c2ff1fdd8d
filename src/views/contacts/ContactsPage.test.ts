/*
 * Tests the contacts page as a modal picker, mounted for real but served by the sandbox instead of
 * the network. Each picker gets a newly created account, whose token and session are stored before
 * mounting. The result is read from the spy on `modalController.dismiss`, which receives what the
 * picker returns.
 */
import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { filters } from '@/core/filters';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { sandbox } from '../../../sandbox/app';
import ContactsPage from './ContactsPage.vue';

/**
 * No modal is really open in these tests, so the call is replaced and only its arguments are
 * recorded.
 */
const dismiss = vi.spyOn(modalController, 'dismiss').mockResolvedValue(true);

async function openPickerInNewCompany(account: object, props: object = {}) {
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
  // A length of 0 is falsy, so this waits until at least one contact is rendered. Later pages may
  // still be loading when the function returns.
  await vi.waitUntil(() => names().length);
  return { picker, names };
}

beforeEach(() => {
  localStorage.clear();
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => sandbox.request(url, init));
  // The spy is shared by the tests, so without this its calls would add up and break the waits on
  // their number.
  dismiss.mockClear();
});

it('the picker shows active contacts from all pages of the list, and returns the chosen one', async () => {
  const { picker, names } = await openPickerInNewCompany({ records: 'mostlyInactive' });
  // The helper returns after the first names appear; waiting for six makes sure that the later
  // pages have arrived, too.
  await vi.waitUntil(() => names().length === 6);
  await picker.findAll('ion-item')[1]!.trigger('click');
  await vi.waitUntil(() => dismiss.mock.calls.length);
  expect(dismiss).toHaveBeenCalledWith(expect.objectContaining({ name: names()[1], status: 'active' }));
});

it('the picker opens with the last search text, unless the user has cleared it', async () => {
  // The search text must be stored before the picker is mounted, as it is expected to shape the
  // first list.
  storage.write('searchContactModalQuery', 'palmas');
  const { picker, names } = await openPickerInNewCompany({ country: 'peru' });
  expect(names()).toEqual(['Hotel Las Palmas']);
  const searchbar = picker.find('ion-searchbar').element;
  searchbar.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '' } }));
  await vi.waitUntil(() => names().length > 1);
  // A cleared search is remembered as the text 'null', which differs from having no stored search
  // at all.
  expect(storage.read('searchContactModalQuery')).toBe('null');
});

it('the picker for a receiver can create a new contact, and can be closed', async () => {
  // Each call opens a separate picker. For a receiver, the first `ion-item` is the entry for a new
  // contact, and the header's button closes the picker.
  const openAndTap = async (button: string): Promise<void> => {
    const { picker } = await openPickerInNewCompany({ country: 'peru' }, { receiver: true });
    expect(picker.find('ion-segment').exists()).toBe(false);
    await picker.find(button).trigger('click');
  };
  await openAndTap('ion-item');
  await openAndTap('ion-header ion-button');
  await vi.waitUntil(() => dismiss.mock.calls.length === 2);
  // The order matters: creating returns `loadCreateModal`, then closing returns nothing.
  expect(dismiss.mock.calls).toEqual([[{ loadCreateModal: true }], [undefined]]);
});
