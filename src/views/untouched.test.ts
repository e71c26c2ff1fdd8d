/*
 * Checks against the sandbox that opening a stored record and saving it without edits leaves the
 * stored data as it was, apart from expected changes. Most kinds go through `saveUntouched`, which
 * mounts the real form and clicks its button. Expenses, payments, receipts, the user and the
 * company skip the page and chain the functions that load a draft and build the request body.
 * Either way, the record is read again from the service afterwards and compared as a whole. The
 * last tests open pages by their route, to see where records that can't be edited lead and whether
 * null in place of arrays is tolerated.
 */
import { modalController } from '@ionic/vue';
import { mount } from '@vue/test-utils';
import dayjs from 'dayjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { type Component, onMounted } from 'vue';
import type { CountryVersion, Id } from '@/core/company';
import { fetchCompanyDetails, fetchCurrentUser, getCompanyCountry, updateCurrentUser } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { firstProblem } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { updateCompany } from '@/services/company';
import { getNumberTemplateById, getNumberTemplates } from '@/services/numberTemplates';
import { router } from '@/shell/router';
import { sandbox } from '../../sandbox/app';
import { countries as demoCountries } from '../../sandbox/demo/countries';
import { signIn } from '../../sandbox/testSession';
import BillFormPage from './bills/BillFormPage.vue';
import { getBillById, getBills } from './bills/billsService';
import { bodyOf as companyBody } from './company/company';
import { checksOf as companyChecks } from './company/companyFields';
import { loadCompanyContext } from './company/loadCompanyContext';
import ContactFormPage from './contacts/ContactFormPage.vue';
import { bodyOf as contactBody } from './contacts/contact';
import { getContactById, getContacts, updateContact } from './contacts/contactsService';
import { loadContactContext } from './contacts/loadContactContext';
import EstimateFormPage from './estimates/EstimateFormPage.vue';
import { getEstimateById, getEstimates } from './estimates/estimatesService';
import { bodyOf as expenseBody } from './expenses/expense';
import { getExpenseById, getExpenses } from './expenses/expensesService';
import { loadExpenseContext } from './expenses/loadExpenseContext';
import { expenseChecks } from './expenses/sections';
import InvoiceFormPage from './invoices/InvoiceFormPage.vue';
import { getInvoiceById, getInvoices, type Invoice } from './invoices/invoicesService';
import ItemFormPage from './items/ItemFormPage.vue';
import { getItemById, getItems } from './items/itemsService';
import { isCaea } from './numberings/caea';
import CaeaFormPage from './numberings/CaeaFormPage.vue';
import NumberingFormPage from './numberings/NumberingFormPage.vue';
import { getPaymentById, updatePayment } from './payments/paymentsService';
import { directions } from './payments/directions';
import { loadPaymentContext } from './payments/loadPaymentContext';
import { bodyOf as paymentBody, checksOf as paymentChecks } from './payments/payment';
import RemissionFormPage from './remissions/RemissionFormPage.vue';
import { getRemissionById, getRemissions } from './remissions/remissionsService';
import SellerFormPage from './sellers/SellerFormPage.vue';
import { getSellerById, getSellers } from './sellers/sellersService';
import { bodyOf as profileBody, draftOf as profileOf } from './settings/profile';
import { loadReceiptContext } from './transportation-receipts/loadReceiptContext';
import { actionsOf, bodyOf as receiptBody } from './transportation-receipts/receipt';
import {
  getTransportationReceiptById,
  getTransportationReceipts,
} from './transportation-receipts/receiptsService';
import { send as sendReceipt } from './transportation-receipts/saving';
import { receiptChecks } from './transportation-receipts/sections';

// Pages are entered as soon as they are mounted.
vi.mock('@ionic/vue', async (original) => ({
  ...(await original<object>()),
  onIonViewWillEnter: (enter: () => void) => onMounted(enter),
}));
// The other exports of the module stay real. The mocked functions return at once, so no test waits
// for someone to close an alert, and the calls of `presentAlert` serve as the record of errors
// shown.
vi.mock('@/core/dialogs', async (original) => ({
  ...(await original<object>()),
  presentAlert: vi.fn(),
  presentInfoToast: vi.fn(),
  presentToast: vi.fn(),
}));
vi.mock('@/core/analytics/sinks');
/**
 * Conditions are polled every 5 ms for at most 30 seconds. The timeout of a test is 4 × 30 000 =
 * 120 000 ms, which leaves room for several waits.
 */
const waitOptions = { interval: 5, timeout: 30_000 };
// Each test opens all records of a country.
vi.setConfig({ testTimeout: 4 * waitOptions.timeout });
// Fields can't be focused in a test.
vi.mock('@/forms/focusRow');
// Some tests replace `fetch` again to alter the responses. Stubbing it before each test gives the
// next one the plain sandbox back.
beforeEach(() => {
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => sandbox.request(url, init));
});

/**
 * What the shared test needs to know about one kind of record. The lists are only used for their
 * ids, and the comparison relies on `getById`, so that one has to return the complete record.
 */
interface FormCase {
  form: object;
  getAll: () => Promise<{ id: Id }[]>;
  getById: (id: Id) => Promise<object>;
  /** The only country that has such records. */
  country?: CountryVersion;
  /** The errors of records that can't be saved, by country and id. */
  errors?: Record<string, string>;
  /** The fields that the form changes by itself. */
  changes?: (stored: Partial<Invoice>) => object;
}

/** A document without a price list gets the first one. */
const addPriceList: FormCase['changes'] = ({ priceList }) =>
  priceList ? {} : { priceList: expect.objectContaining({ id: '1' }) as object };

/** Forms that edit stored records. Others have their own tests below. */
const formCases: Record<string, FormCase> = {
  bills: { form: BillFormPage, getAll: getBills, getById: getBillById },
  contacts: {
    form: ContactFormPage,
    getAll: getContacts,
    getById: getContactById,
    errors: { 'mexico 5': 'Recuerda que el código postal es obligatorio' },
  },
  estimates: {
    form: EstimateFormPage,
    getAll: getEstimates,
    getById: getEstimateById,
    changes: addPriceList,
  },
  invoices: {
    form: InvoiceFormPage,
    getAll: () => getInvoices(),
    getById: getInvoiceById,
    // The result is laid over the stored invoice, and all other fields must still match exactly.
    // An open Mexican invoice with an electronic number template and no stamp is expected to gain
    // a stamp and an XML text; if it already has a stamp, the result is empty and nothing may
    // change.
    changes({ status, stamp, numberTemplate }) {
      const country = getCompanyCountry();
      const today = dayjs().format('YYYY-MM-DD');
      if (country === 'colombia' && status === 'draft') return { date: today, dueDate: today };
      // Saving an open invoice again sends it to the tax authority.
      const willBeStamped =
        country === 'mexico' && status === 'open' && !stamp && numberTemplate?.isElectronic;
      const stamped = { generateStamp: true, legalStatus: 'STAMPED_AND_WAITING_RESPONSE' };
      return willBeStamped ? { stamp: stamped, xml: expect.any(String) as string } : {};
    },
  },
  items: { form: ItemFormPage, getAll: () => getItems(), getById: getItemById },
  'number templates': { form: NumberingFormPage, getAll: getNumberTemplates, getById: getNumberTemplateById },
  'points of sale': {
    form: CaeaFormPage,
    // Points of sale are stored among the number templates, so they are picked out of the same
    // list.
    getAll: async () => (await getNumberTemplates()).filter(isCaea),
    getById: getNumberTemplateById,
    country: 'argentina',
    // The number template of this point of sale isn't in use any more.
    errors: { 'argentina 8': 'Recuerda que el punto de venta CAE es obligatorio' },
  },
  remissions: {
    form: RemissionFormPage,
    // A billed remission leads to its detail page, as a test below shows, so waiting for its form
    // could only time out.
    getAll: async () => (await getRemissions()).filter(({ status }) => status === 'open'),
    getById: getRemissionById,
    changes: addPriceList,
  },
  sellers: { form: SellerFormPage, getAll: getSellers, getById: getSellerById },
};

/**
 * Taken from the demo data, so a country added there is tested without a change here.
 */
const countries = Object.keys(demoCountries) as CountryVersion[];

/**
 * Opens the form of one record as a modal, triggers the save, and returns once the form has either
 * closed or shown an alert. It doesn't judge the outcome: the caller checks the alerts and the
 * stored record.
 */
async function saveUntouched(form: object, id: Id): Promise<void> {
  vi.mocked(presentAlert).mockClear();
  // This runs once for each record, so calls left over from the previous one would end the wait
  // below at once. The mocked result also keeps Ionic from looking for a modal that was never
  // presented.
  const dismiss = vi.spyOn(modalController, 'dismiss').mockReset().mockResolvedValue(true);
  const page = mount(form, {
    props: { id: String(id), asModal: true },
    global: { mocks: { $filters: filters } },
  });
  await vi.waitUntil(() => page.find('form').exists(), waitOptions);
  await page.find('ion-header ion-buttons[slot=end] ion-button').trigger('click');
  // A save that succeeds closes the modal, and one that is refused shows an alert. Waiting for
  // either lets a refused save fail in the caller's comparison instead of in a timeout.
  const isDone = () => dismiss.mock.calls.length || vi.mocked(presentAlert).mock.calls.length;
  await vi.waitUntil(isDone, waitOptions);
  page.unmount();
}

/** Lists return fewer fields than single records. */
async function getAllRecords<T extends { id: Id }>(
  getAll: () => Promise<T[]>,
  getById: (id: Id) => Promise<T>,
): Promise<T[]> {
  // The records are requested in parallel, but `Promise.all` keeps the order of the list, so two
  // results can be compared directly.
  return Promise.all((await getAll()).map(({ id }) => getById(id)));
}

// Awaited before the tests are defined, because the forms and their messages need the translated
// texts.
await startTranslations();

/**
 * Pairs each country with the kinds of records it has. A kind without a `country` falls back to
 * the current one and so passes the filter everywhere, while the points of sale remain only for
 * Argentina.
 */
const cases = countries.flatMap((country) =>
  Object.keys(formCases)
    .filter((name) => (formCases[name]!.country ?? country) === country)
    .map((name) => [country, name] as const),
);

it.each(cases)('in %s, %s stay the same if they are opened and saved', async (country, name) => {
  await signIn(country);
  const { form, getAll, getById, errors = {}, changes } = formCases[name]!;
  const records = await getAll();
  // Without this, an empty list would let the test pass without opening anything.
  expect(records.length).toBeGreaterThan(1);
  for (const record of records) {
    const stored = await getById(record.id);
    await saveUntouched(form, record.id);
    const error = errors[`${country} ${record.id}`];
    // Some alerts only say that the tax authority has the invoice.
    const shownErrors = vi
      .mocked(presentAlert)
      .mock.calls.filter(([text]) => !text.includes('certificación'));
    // For contact 5 in Mexico the key is "mexico 5", and exactly one alert with that text is
    // expected. Any record without an entry must cause no alert at all.
    expect(shownErrors).toEqual(error ? [[error]] : []);
    // This also holds for records with an expected error: a refused save must leave them
    // untouched.
    expect(await getById(record.id)).toEqual({ ...stored, ...changes?.(stored) });
  }
});

it('a saved invoice keeps its remission, even if no line refers to it', async () => {
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const response = await sandbox.request(url, init);
    // A reviver that returns undefined removes the property, at any depth. Only the exact name
    // `remission` is affected, so the invoice keeps its `remissions` list while its lines lose
    // their references.
    const body: unknown = JSON.parse(await response.text(), (name, value: unknown) =>
      name === 'remission' ? undefined : value,
    );
    return Response.json(body, { status: response.status });
  });
  await signIn('colombia');
  const stored = await getInvoiceById(7);
  // Makes sure that there is a remission to lose before the save is tried.
  expect(stored).toMatchObject({ items: { length: 3 }, remissions: [{ id: '2' }] });
  await saveUntouched(InvoiceFormPage, 7);
  expect(await getInvoiceById(7)).toEqual(stored);
});

it.each(countries)(
  'in %s, the user and the company stay the same if they are opened and saved',
  async (country) => {
    await signIn(country);
    const user = await fetchCurrentUser();
    // Goes from the stored user to the draft and back to a request body, as an unedited profile
    // would, so both conversions are tested together.
    await updateCurrentUser(profileBody(profileOf(user)));
    expect(await fetchCurrentUser()).toEqual(user);
    const stored = await fetchCompanyDetails();
    const context = await loadCompanyContext();
    // The stored company has to pass its own checks, or the user couldn't save it without first
    // changing something.
    expect(firstProblem(context, companyChecks(context.countryRules))).toBeUndefined();
    await updateCompany(companyBody(context));
    expect(await fetchCompanyDetails()).toEqual(stored);
  },
);

it.each(countries)(
  'in %s, a changed tax number of the company or a contact is still there when the form is opened again',
  async (country) => {
    await signIn(country);
    const companyContext = await loadCompanyContext();
    companyContext.record.identificationObjectTemp.number = '7000';
    await updateCompany(companyBody(companyContext));
    // The context is loaded afresh, so the number has to survive both the request body and the
    // conversion back into the draft.
    expect((await loadCompanyContext()).record.identificationObjectTemp.number).toBe('7000');
    for (const { id } of await getContacts()) {
      const context = await loadContactContext(id);
      // Each contact gets a number of its own, such as "7005" for contact 5, so a number saved to
      // the wrong contact would be noticed.
      context.record.identificationObjectTemp.number = `700${id}`;
      await updateContact(id, contactBody(context));
      expect((await loadContactContext(id)).record.identificationObjectTemp.number).toBe(`700${id}`);
    }
  },
);

it.each(countries)('in %s, expenses stay the same if they are opened and saved', async (country) => {
  await signIn(country);
  const outgoingPayments = await getAllRecords(getExpenses, getExpenseById);
  // The service lists payments of bills here too. Those are covered by the payments test below.
  const expenses = outgoingPayments.filter(({ bills }) => !bills);
  let invalidCount = 0;
  for (const stored of expenses) {
    const { id } = stored;
    const context = await loadExpenseContext(id);
    // An expense with a problem is counted instead of sent, so 9 − 3 = 6 are really saved in each
    // country. The comparison afterwards applies to both groups.
    if (firstProblem(context, expenseChecks)) invalidCount++;
    else await updatePayment(id, expenseBody(context));
    expect(await getExpenseById(id)).toEqual(stored);
  }
  // Two expenses lack a contact, and one has a closed bank account.
  expect([expenses.length, invalidCount]).toEqual([9, 3]);
});

it.each(countries)(
  'in %s, payments and their documents stay the same if the payments are opened and saved',
  async (country) => {
    await signIn(country);
    const documents = async () => ({
      invoices: await getAllRecords(getInvoices, getInvoiceById),
      bills: await getAllRecords(getBills, getBillById),
    });
    // Invoices and bills contain their payments, so saving a payment could alter them as well.
    // They are read in full before the first save and compared after the last one.
    const before = await documents();
    for (const direction of Object.values(directions)) {
      const paid = before[direction.documentsField];
      // One payment can belong to several documents, and the set makes sure that it is opened only
      // once. Documents without payments add nothing.
      const ids = new Set(paid.flatMap(({ payments = [] }) => payments.map(({ id }) => id)));
      expect(ids.size).toBeGreaterThan(2);
      for (const paymentId of ids) {
        const stored = await getPaymentById(paymentId);
        const context = await loadPaymentContext(direction, { paymentId });
        const problem = firstProblem(context, paymentChecks(context));
        // This bank account can't be chosen any more.
        if (stored.bankAccount?.id === '9') expect(problem?.path).toBe('bankAccount');
        else expect(problem).toBeUndefined();
        // A payment with a problem isn't sent, so for it the next comparison only shows that
        // loading has no side effect.
        if (!problem) await updatePayment(paymentId, paymentBody(context));
        expect(await getPaymentById(paymentId)).toEqual(stored);
      }
    }
    expect(await documents()).toEqual(before);
  },
);

it('transportation receipts stay the same if they are opened and saved, except that drafts become open', async () => {
  await signIn('peru');
  // The same rule that offers the edit action chooses the receipts, so the test follows along if
  // that rule changes.
  const editable = (await getTransportationReceipts()).filter((receipt) =>
    actionsOf(receipt).includes('edit'),
  );
  expect(editable.length).toBeGreaterThan(3);
  for (const { id } of editable) {
    // The URL of the document is set aside, because a draft has none before the save and gets one
    // through it. All other fields are compared exactly.
    const { pdf, ...stored } = await getTransportationReceiptById(id);
    expect(Boolean(pdf)).toBe(stored.status !== 'draft');
    const context = await loadReceiptContext({ mode: 'edit', id });
    expect(context.record.originTemp?.name).toBeTruthy();
    expect(firstProblem(context, receiptChecks)).toBeUndefined();
    // `sendReceipt` updates only if the body carries the id. Without it, a second receipt would be
    // created, and the one read below would still have its old status if it was a draft.
    await sendReceipt(receiptBody(context, 'save'));
    expect(await getTransportationReceiptById(id)).toEqual({
      ...stored,
      status: 'open',
      pdf: expect.any(String) as string,
    });
  }
});

/**
 * Forms needn't be savable without these, so the test below only saves while the other arrays are
 * null. The anchors demand the whole name: `items` matches, but `lineItems` wouldn't.
 */
const fieldsRequiredToSave = /^(bills|categories|identificationObject|invoices|items|price|warehouses)$/;

/** The sandbox's responses with null in place of the arrays in `fieldsRequiredToSave`, or of all other arrays. */
const respondWithNull = (inRequiredFields: boolean) => async (url: string, init: RequestInit) => {
  // The request reaches the sandbox in any case. Only the answers to GET requests are altered, so
  // a save is stored and confirmed as usual.
  const response = await sandbox.request(url, init);
  // The options of selects stay.
  if (init.method !== 'GET' || url.includes('/accounting/settings')) return response;
  // The outermost value has an empty name in a reviver and is therefore kept, so a response that
  // is itself a list stays a list. `identificationObject` is named separately because it needn't
  // be an array. With `inRequiredFields` false, `payments` becomes null and `items` stays; with
  // true, it is the other way round.
  const isReplaced = (name: string, value: unknown) =>
    name &&
    (Array.isArray(value) || name === 'identificationObject') &&
    fieldsRequiredToSave.test(name) === inRequiredFields;
  const body: unknown = JSON.parse(await response.text(), (name, value: unknown) =>
    isReplaced(name, value) ? null : value,
  );
  return Response.json(body, { status: response.status });
};

/**
 * Mounts the page of a path without navigating to it, so the router's guards don't run. This needs
 * a route whose component is loaded lazily and whose props are given as a function, since both are
 * called here.
 */
async function openPage(path: string) {
  const route = router.resolve(path);
  const { components, props } = route.matched[0]!;
  const { default: screen } = await (components!.default as () => Promise<{ default: Component }>)();
  return mount(screen, {
    props: (props.default as (to: typeof route) => object)(route),
    global: { mocks: { $filters: filters } },
  });
}

/** A paid bill, a billed remission, and a receipt that the tax authority has. */
it.each(['bills-edit/1', 'remissions-edit/2', 'transportation-receipts-edit/10'])(
  '%s opens the detail page, because the record can’t be edited any more',
  async (path) => {
    const replace = vi.spyOn(router, 'replace').mockReset().mockResolvedValue(undefined);
    await signIn('peru');
    const page = await openPage(`/${path}`);
    // Also ends if the form appears, so that a record wrongly opened for editing fails in the
    // comparison below and not by timeout.
    await vi.waitUntil(() => replace.mock.calls.length || page.find('form').exists(), waitOptions);
    // Exactly one redirect is expected, for example from `/bills-edit/1` to `/bills-detail/1`.
    expect(replace.mock.calls).toEqual([[`/${path.replace('edit', 'detail')}`]]);
    page.unmount();
  },
);

/** The list page, detail page and form of a record with all arrays that its kind can have. */
it.each([
  ['/bills', '/bills-detail/3', '/bills-edit/3'],
  ['/contacts', '/contacts-detail/18', '/contacts-edit/18'],
  ['/estimates', '/estimates-detail/6', '/estimates-edit/6'],
  ['/expenses', '/expenses-detail/11', '/expenses-edit/11'],
  ['/invoices', '/invoices-detail/7', '/invoices-edit/7'],
  ['/items', '/items-detail/10', '/items-edit/10'],
  ['/remissions', '/remissions-detail/5', '/remissions-edit/5'],
  ['/transportation-receipts', '/transportation-receipts-detail/11', '/transportation-receipts-edit/11'],
  ['/invoices/1/detailPayment', '/invoices/1/paymentEdit'],
  ['/settings-company'],
])('%s works if the service returns null in place of arrays', async (...paths) => {
  const replace = vi.spyOn(router, 'replace').mockReset().mockResolvedValue(undefined);
  const alert = vi.mocked(presentAlert).mockClear();
  // In the first round the arrays needed for saving are null, and the pages only have to open. In
  // the second round all other arrays are null, and the form has to save as well.
  for (const inRequiredFields of [true, false]) {
    vi.stubGlobal('fetch', respondWithNull(inRequiredFields));
    // Signing in comes after the stub, so the responses it requests are altered too.
    await signIn(paths[0] === '/transportation-receipts' ? 'peru' : 'colombia');
    for (const path of paths) {
      const page = await openPage(path);
      // Cards of the class `bones` don't count, so a page that never gets beyond them fails here.
      await vi.waitUntil(() => page.find('ion-card:not(.bones)').exists(), waitOptions);
      const isForm = path === paths.at(-1);
      if (isForm && !inRequiredFields) {
        // Elements are found in document order, so this takes the last button of the footer if one
        // follows the header, and otherwise the last one of the header.
        await page.findAll('ion-header ion-button, ion-footer ion-button').at(-1)!.trigger('click');
        await vi.waitUntil(() => replace.mock.calls.length || alert.mock.calls.length, waitOptions);
      }
      page.unmount();
    }
  }
  // An alert also ends the wait for the save, so only this line tells a refused save from a
  // successful one. It covers both rounds, because the mock is cleared just once, before them.
  expect(alert).not.toHaveBeenCalled();
});
