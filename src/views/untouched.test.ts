import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import type { CountryVersion, Id } from '@/core/company';
import { fetchCompanyDetails } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { storage } from '@/core/storage';
import { firstProblem } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { updateCompany } from '@/services/company';
import { getNumberTemplateById, getNumberTemplates } from '@/services/numberTemplates';
import { sandbox } from '../../sandbox/app';
import { bodyOf } from './company/company';
import { checksOf } from './company/companyFields';
import { openCompany } from './company/openCompany';
import ContactFormPage from './contacts/ContactFormPage.vue';
import { getContactById, getContacts } from './contacts/contactsService';
import ItemFormPage from './items/ItemFormPage.vue';
import { getItemById, getItems } from './items/itemsService';
import { isCaea } from './numberings/caea';
import CaeaFormPage from './numberings/CaeaFormPage.vue';
import NumberingFormPage from './numberings/NumberingFormPage.vue';
import SellerFormPage from './sellers/SellerFormPage.vue';
import { getSellerById, getSellers } from './sellers/sellersService';

vi.mock('@/core/dialogs', async (original) => ({
  ...(await original<object>()),
  presentAlert: vi.fn(),
  presentToast: vi.fn(),
}));
vi.mock('@/core/analytics/sinks');
vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));

interface Family {
  form: object;
  list: () => Promise<{ id: Id }[]>;
  read: (id: Id) => Promise<object>;
  /** The only country that has such records. */
  country?: CountryVersion;
  /** Why a record can't be saved as it stands, by its id. */
  refusals?: Record<Id, string>;
}

/** Every form that changes a stored record. */
const families: Record<string, Family> = {
  contacts: { form: ContactFormPage, list: getContacts, read: getContactById },
  items: { form: ItemFormPage, list: () => getItems(), read: getItemById },
  numberings: { form: NumberingFormPage, list: getNumberTemplates, read: getNumberTemplateById },
  'points of sale': {
    form: CaeaFormPage,
    list: async () => (await getNumberTemplates()).filter(isCaea),
    read: getNumberTemplateById,
    country: 'argentina',
    // Its series isn't in use any more.
    refusals: { 8: 'Recuerda que el punto de venta CAE es obligatorio' },
  },
  sellers: { form: SellerFormPage, list: getSellers, read: getSellerById },
};

const countries: CountryVersion[] = [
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
];

async function signIn(country: CountryVersion): Promise<void> {
  const headers = { 'Content-Type': 'application/json' };
  const body = JSON.stringify({ country });
  const answer = await sandbox.request('/sandbox/accounts', { method: 'POST', headers, body });
  storage.write('ledmor_authHeader', `Bearer ${((await answer.json()) as { jwt: string }).jwt}`);
  await fetchCompanyDetails();
}

/** Opens the record in its form and saves it as it stands. */
async function saveUntouched(form: object, id: Id): Promise<void> {
  vi.mocked(presentAlert).mockClear();
  const dismiss = vi.spyOn(modalController, 'dismiss').mockReset().mockResolvedValue(true);
  const page = mount(form, {
    props: { id: String(id), asModal: true },
    global: { mocks: { $filters: filters } },
  });
  await vi.waitUntil(() => page.find('form').exists(), { interval: 5 });
  await page.find('ion-header ion-buttons[slot=end] ion-button').trigger('click');
  const isDone = () => dismiss.mock.calls.length || vi.mocked(presentAlert).mock.calls.length;
  await vi.waitUntil(isDone, { interval: 5 });
  page.unmount();
}

await startTranslations();

const cases = countries.flatMap((country) =>
  Object.keys(families)
    .filter((name) => (families[name]!.country ?? country) === country)
    .map((name) => [country, name] as const),
);

it.each(cases)('in %s, %s that are opened and saved untouched stay as they were', async (country, name) => {
  await signIn(country);
  const { form, list, read, refusals = {} } = families[name]!;
  const before = await list();
  expect(before.length).toBeGreaterThan(1);
  for (const record of before) {
    const stored = await read(record.id);
    await saveUntouched(form, record.id);
    const refusal = refusals[record.id];
    expect(vi.mocked(presentAlert).mock.calls).toEqual(refusal ? [[refusal]] : []);
    expect(await read(record.id)).toEqual(stored);
  }
});

it.each(countries)(
  'in %s, the company that is opened and saved untouched stays as it was',
  async (country) => {
    await signIn(country);
    const stored = await fetchCompanyDetails();
    const context = await openCompany();
    expect(firstProblem(context, checksOf(context.country))).toBeUndefined();
    await updateCompany(bodyOf(context));
    expect(await fetchCompanyDetails()).toEqual(stored);
  },
);
