/*
 * Checks that a form ends up with the same data and the same request whether its lists load at
 * once or only at a second attempt. A replaced `fetch` sends requests to the sandbox; while
 * `allowedRequests` is set, those that it doesn't match fail. Each case loads a form twice, with
 * and without these failures, then loads the missing lists of the second form and compares the
 * two. `runningRequests` shows when a form has finished loading in the background.
 */
import { expect, it, vi } from 'vitest';
import { type CountryVersion, getCompanyCountry, type Id } from '@/core/company';
import { billableBody } from '@/documents/billable';
import type { DocumentContext } from '@/documents/document';
import { lineFields } from '@/documents/form/lineFields';
import { loadDocumentContext } from '@/documents/form/loadDocumentContext';
import type { LineContext } from '@/documents/line';
import type { FormContext } from '@/forms/checks';
import type { Field } from '@/forms/fields';
import { startTranslations } from '@/i18n';
import type { AddressLevels } from '@/parties/useAddressLevels';
import { sandbox } from '../../sandbox/app';
import { signIn } from '../../sandbox/testSession';
import { bodyOf as billBody } from './bills/bill';
import { fieldsOf as billFields } from './bills/billFields';
import { getBills } from './bills/billsService';
import { loadBillContext } from './bills/loadBillContext';
import { bodyOf as companyBody } from './company/company';
import { cardsOf as companyCards } from './company/companyFields';
import { loadCompanyContext } from './company/loadCompanyContext';
import { bodyOf as contactBody } from './contacts/contact';
import { cardsOf as contactCards } from './contacts/contactFields';
import { getContacts } from './contacts/contactsService';
import { loadContactContext } from './contacts/loadContactContext';
import { bodyOf as estimateBody, estimateFields } from './estimates/estimate';
import { getEstimateById, getEstimates } from './estimates/estimatesService';
import { bodyOf as expenseBody } from './expenses/expense';
import { getExpenses } from './expenses/expensesService';
import { loadExpenseContext } from './expenses/loadExpenseContext';
import { generalData } from './expenses/sections';
import { bodyOf as invoiceBody } from './invoices/invoice';
import { fieldsOf as invoiceFields } from './invoices/invoiceFields';
import { getInvoices } from './invoices/invoicesService';
import { loadInvoiceContext } from './invoices/loadInvoiceContext';
import { bodyOf as itemBody } from './items/item';
import { otherFields, stockFields } from './items/itemFields';
import { getItems } from './items/itemsService';
import { loadItemContext } from './items/loadItemContext';
import { remissionFields } from './remissions/remission';
import { getRemissionById, getRemissions } from './remissions/remissionsService';

vi.mock('@/core/analytics/sinks');
vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
  presentAlertOnce: vi.fn(),
  presentInfoToast: vi.fn(),
}));
// A case loads many records twice, which can take longer than the default limit of five seconds.
vi.setConfig({ testTimeout: 30_000 });
// Some requests contain the current time.
vi.useFakeTimers({ toFake: ['Date'] });

/**
 * Requests that never fail in these tests: forms can't open without them, or never send them again. Retentions are
 * loaded again, but by a sheet that these tests don't open.
 */
const defaultEssentialRequests =
  /\/company\?|custom-fields|releases|retentions|\/\d+(\?|$)|query=|name_contains=/;
/** If set, all other requests fail. */
let allowedRequests: RegExp | undefined;
/**
 * Counts failing requests too, because they also pass through the replaced `fetch`.
 */
let runningRequests = 0;

async function respond(url: string, init: RequestInit): Promise<Response> {
  // Answers before the sandbox is asked, so a request that fails here has no effect there.
  if (allowedRequests && !allowedRequests.test(url)) return new Response(null, { status: 500 });
  const response = await sandbox.request(url, init);
  // Simulates number templates without a document type, which invoices of some countries have.
  const lacksDocumentType = /\/invoices\/\d/.test(url) && ['mexico', 'spain'].includes(getCompanyCountry());
  // The pattern includes the comma after the property, so the remaining text is still valid JSON.
  // The old response serves as the options of the new one, which takes over its status and
  // headers.
  return lacksDocumentType
    ? new Response((await response.text()).replace(/"documentType":"\w+",/, ''), response)
    : response;
}

// `finally` lowers the count even if a request is rejected. Otherwise `waitForRequests` would
// never end.
vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
  runningRequests++;
  return respond(url, init).finally(() => runningRequests--);
});

/** The form of an item loads more data after it has opened. */
async function waitForRequests(): Promise<void> {
  // Waits for at least one timer, so that requests started by promise callbacks are counted before
  // the first look. The same holds when one response triggers the next request. Timers work
  // normally here, because only `Date` is faked.
  do await new Promise((resolve) => setTimeout(resolve));
  while (runningRequests);
}

interface Form extends FormContext {
  lists: object;
  pricing?: object;
  levels?: AddressLevels;
}

/**
 * A function and not a promise, because the same form has to be loaded twice under different
 * conditions.
 */
type LoadContext<C> = () => Promise<C>;

interface FormCase<C> {
  /**
   * Asks the sandbox for the records, so it must run after the sign-in.
   */
  getLoaders: () => Promise<LoadContext<C>[]>;
  fields: (context: C) => readonly Field<C & FormContext>[];
  body: (context: C) => object;
  /**
   * Replaces the default pattern instead of extending it, so a case with its own pattern has to
   * include the default one.
   */
  essentialRequests?: RegExp;
  /** One country is enough for the test. */
  isSameEverywhere?: boolean;
}

/**
 * Checks the functions of a case against the form's own context type, then widens the type so that
 * all cases fit into one table.
 */
const formCase = <C extends Form>(options: FormCase<C>) => options as unknown as FormCase<Form>;

const loadersOf = <C>(records: { id: Id }[], loadContext: (id: Id) => Promise<C>): LoadContext<C>[] =>
  records.map(
    ({ id }) =>
      () =>
        loadContext(id),
  );

const isOpen = ({ status }: { status?: string }): boolean => status === 'open';

/** The tested forms, each with the records that it is loaded for. */
const formCases = {
  invoices: formCase({
    // Covers the ways in which an invoice form opens: empty, for a stored invoice, from an
    // estimate and from an open remission.
    getLoaders: async () => [
      () => loadInvoiceContext(),
      ...loadersOf(await getInvoices(), (id) => loadInvoiceContext({ id })),
      ...loadersOf(await getEstimates(), (estimateId) => loadInvoiceContext({ estimateId })),
      ...loadersOf((await getRemissions()).filter(isOpen), (remissionId) =>
        loadInvoiceContext({ remissionId }),
      ),
    ],
    fields: ({ countryRules }) => invoiceFields(countryRules),
    body: invoiceBody,
  }),
  estimates: formCase({
    getLoaders: async () => [
      () => loadDocumentContext('estimate'),
      ...loadersOf(await getEstimates(), (id) =>
        loadDocumentContext('estimate', { stored: getEstimateById(id) }),
      ),
    ],
    fields: () => estimateFields,
    body: estimateBody,
    isSameEverywhere: true,
  }),
  remissions: formCase({
    getLoaders: async () => [
      () => loadDocumentContext('remission'),
      ...loadersOf(await getRemissions(), (id) =>
        loadDocumentContext('remission', { stored: getRemissionById(id) }),
      ),
    ],
    fields: () => remissionFields as Field<DocumentContext>[],
    body: billableBody,
    isSameEverywhere: true,
  }),
  bills: formCase({
    getLoaders: async () => [() => loadBillContext(), ...loadersOf(await getBills(), loadBillContext)],
    fields: ({ countryRules }) => billFields(countryRules),
    body: billBody,
    isSameEverywhere: true,
  }),
  expenses: formCase({
    getLoaders: async () => [
      () => loadExpenseContext(),
      ...loadersOf(
        (await getExpenses()).filter(({ categories }) => categories),
        loadExpenseContext,
      ),
    ],
    fields: () => generalData.fields!,
    body: expenseBody,
    isSameEverywhere: true,
  }),
  contacts: formCase({
    getLoaders: async () => [
      () => loadContactContext(),
      ...loadersOf(await getContacts(), loadContactContext),
    ],
    fields: ({ countryRules }) => contactCards(countryRules).flatMap(({ fields }) => fields),
    body: contactBody,
  }),
  items: formCase({
    getLoaders: async () => [
      () => loadItemContext(undefined),
      ...loadersOf(await getItems(), loadItemContext),
    ],
    fields: ({ countryRules }) => [...otherFields(countryRules), ...stockFields(countryRules)],
    body: itemBody,
  }),
  company: formCase({
    // There is just one company to edit, so a single loader is enough and no ids are needed.
    getLoaders: () => Promise.resolve([loadCompanyContext]),
    fields: ({ countryRules }) => companyCards(countryRules).flatMap(({ fields }) => fields),
    body: companyBody,
    // If the regimes fail to load, the form shows those of the app and doesn't load them again.
    essentialRequests: new RegExp(`${defaultEssentialRequests.source}|regimes`),
  }),
};

/** Loads the missing lists, as a tap on their fields does. */
async function loadMissingLists<C extends FormContext>(
  fields: readonly Field<C>[],
  context: C,
): Promise<void> {
  // One after the other, because fields may share a list: once the first has loaded it, the next
  // finds its options and doesn't request them again.
  for (const field of fields) {
    // A select returns a function in place of its options if their list is missing. Calling that
    // function loads the list.
    const options = field.kind === 'select' && field.options(context);
    if (typeof options === 'function') await options();
  }
}

/** The data of the form and its request, without the keys of lines, which always differ. */
const comparable = (context: Form, body: object): unknown =>
  JSON.parse(
    JSON.stringify({ ...context, levels: context.levels?.rows.value, body }, (name, value: unknown) =>
      name === 'key' && typeof value === 'number' ? undefined : value,
    ),
  );

await startTranslations();

const countriesWithOwnRules: CountryVersion[] = [
  'argentina',
  'chile',
  'colombia',
  'costaRica',
  'mexico',
  'panama',
  'peru',
  'republicaDominicana',
  'spain',
];
/**
 * Four of the eight forms are the same everywhere and run for Colombia alone. The other four run
 * in all nine countries, which makes 9 × 4 + 4 = 40 cases.
 */
const cases = countriesWithOwnRules.flatMap((country) =>
  Object.entries(formCases)
    .filter(([, { isSameEverywhere }]) => !isSameEverywhere || country === 'colombia')
    .map(([name, options]) => [country, name, options] as const),
);

it.each(cases)(
  'in %s, the form for %s has the same data if its lists load only at the second attempt',
  async (country, _, { getLoaders, fields, body, essentialRequests = defaultEssentialRequests }) => {
    // Comes first, because the loaders and the rules of the forms depend on the country.
    await signIn(country);
    for (const loadContext of await getLoaders()) {
      const withLists = await loadContext();
      // Without this wait, background requests of the first form would still be running when the
      // failures start, and its data would be incomplete too.
      await waitForRequests();
      allowedRequests = essentialRequests;
      const withLateLists = await loadContext();
      // Lets the background requests fail before the failures are switched off. One that started
      // later would succeed, and its list wouldn't be missing.
      await waitForRequests();
      // Has to be reset before the missing lists are loaded, or the second attempt would fail as
      // well.
      allowedRequests = undefined;
      await loadMissingLists(fields(withLateLists), withLateLists);
      // Tells documents from other forms. The fields of their lines have lists of their own, which
      // the fields of the form don't cover, so these are loaded through a minimal line.
      const isDocument = 'kind' in withLateLists;
      if (isDocument)
        await loadMissingLists(lineFields, {
          record: { tax: [] },
          document: withLateLists,
        } as unknown as LineContext);
      // Compares the bodies as well as the contexts, so a difference that shows up only in the
      // request also fails the test.
      expect(comparable(withLateLists, body(withLateLists))).toEqual(comparable(withLists, body(withLists)));
    }
  },
);
