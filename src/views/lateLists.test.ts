import { expect, it, vi } from 'vitest';
import { type CountryVersion, getCompanyCountry, type Id } from '@/core/company';
import type { DocumentContext } from '@/documents/document';
import { lineFields } from '@/documents/form/lineFields';
import { openDocument } from '@/documents/form/openDocument';
import type { LineContext } from '@/documents/line';
import { billableBody } from '@/documents/billable';
import type { FormContext } from '@/forms/checks';
import type { Field } from '@/forms/fields';
import { startTranslations } from '@/i18n';
import type { AddressLevels } from '@/parties/useAddressLevels';
import { sandbox } from '../../sandbox/app';
import { signIn } from '../../sandbox/testSession';
import { bodyOf as billBody } from './bills/bill';
import { fieldsOf as billFields } from './bills/billFields';
import { getBills } from './bills/billsService';
import { openBill } from './bills/openBill';
import { bodyOf as companyBody } from './company/company';
import { cardsOf as companyCards } from './company/companyFields';
import { openCompany } from './company/openCompany';
import { bodyOf as contactBody } from './contacts/contact';
import { cardsOf as contactCards } from './contacts/contactFields';
import { getContacts } from './contacts/contactsService';
import { openContact } from './contacts/openContact';
import { bodyOf as estimateBody, estimateFields } from './estimates/estimate';
import { getEstimateById, getEstimates } from './estimates/estimatesService';
import { bodyOf as expenseBody } from './expenses/expense';
import { getExpenses } from './expenses/expensesService';
import { openExpense } from './expenses/openExpense';
import { generalData } from './expenses/sections';
import { bodyOf as invoiceBody } from './invoices/invoice';
import { fieldsOf as invoiceFields } from './invoices/invoiceFields';
import { getInvoices } from './invoices/invoicesService';
import { openInvoice } from './invoices/openInvoice';
import { bodyOf as itemBody } from './items/item';
import { otherFields, stockFields } from './items/itemFields';
import { getItems } from './items/itemsService';
import { openItem } from './items/openItem';
import { remissionFields } from './remissions/remission';
import { getRemissionById, getRemissions } from './remissions/remissionsService';

vi.mock('@/core/analytics/sinks');
vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
  presentAlertOnce: vi.fn(),
  presentInfoToast: vi.fn(),
}));
vi.setConfig({ testTimeout: 30_000 });
// Some requests contain the current time.
vi.useFakeTimers({ toFake: ['Date'] });

/** Requests that never fail here: forms can't open without them, or don't repeat them. Retentions load in a sheet. */
const needed = /\/company\?|custom-fields|releases|retentions|\/\d+(\?|$)|query=|name_contains=/;
/** The only requests that succeed, if set. All others fail then. */
let allowedRequests: RegExp | undefined;
let runningRequests = 0;

async function respond(address: string, init: RequestInit): Promise<Response> {
  if (allowedRequests && !allowedRequests.test(address)) return new Response(null, { status: 500 });
  const response = await sandbox.request(address, init);
  // In some countries, the number template of an invoice has no document type.
  const hasNoType = /\/invoices\/\d/.test(address) && ['mexico', 'spain'].includes(getCompanyCountry());
  return hasNoType
    ? new Response((await response.text()).replace(/"documentType":"\w+",/, ''), response)
    : response;
}

vi.stubGlobal('fetch', (address: string, init: RequestInit) => {
  runningRequests++;
  return respond(address, init).finally(() => runningRequests--);
});

/** Items load more data after they are open. */
async function waitForRequests(): Promise<void> {
  do await new Promise((resolve) => setTimeout(resolve));
  while (runningRequests);
}

interface Form extends FormContext {
  lists: object;
  pricing?: object;
  levels?: AddressLevels;
}

type Opening<C> = () => Promise<C>;

interface Family<C> {
  openings: () => Promise<Opening<C>[]>;
  fields: (context: C) => readonly Field<C & FormContext>[];
  body: (context: C) => object;
  /** Default: `needed`. */
  neverFails?: RegExp;
  /** The same in every country, so that one country is enough. */
  isCommon?: boolean;
}

const family = <C extends Form>(options: Family<C>) => options as unknown as Family<Form>;

const each = <C>(rows: { id: Id }[], open: (id: Id) => Promise<C>): Opening<C>[] =>
  rows.map((row) => () => open(row.id));

const isOpen = ({ status }: { status?: string }): boolean => status === 'open';

/** Every form with lists, and all records that it can be opened for. */
const families = {
  invoices: family({
    openings: async () => [
      () => openInvoice(),
      ...each(await getInvoices(), (id) => openInvoice({ id })),
      ...each(await getEstimates(), (estimateId) => openInvoice({ estimateId })),
      ...each((await getRemissions()).filter(isOpen), (remissionId) => openInvoice({ remissionId })),
    ],
    fields: ({ countryRules }) => invoiceFields(countryRules),
    body: invoiceBody,
  }),
  estimates: family({
    openings: async () => [
      () => openDocument('estimate'),
      ...each(await getEstimates(), (id) => openDocument('estimate', { stored: getEstimateById(id) })),
    ],
    fields: () => estimateFields,
    body: estimateBody,
    isCommon: true,
  }),
  remissions: family({
    openings: async () => [
      () => openDocument('remission'),
      ...each(await getRemissions(), (id) => openDocument('remission', { stored: getRemissionById(id) })),
    ],
    fields: () => remissionFields as Field<DocumentContext>[],
    body: billableBody,
    isCommon: true,
  }),
  bills: family({
    openings: async () => [() => openBill(), ...each(await getBills(), openBill)],
    fields: ({ countryRules }) => billFields(countryRules),
    body: billBody,
    isCommon: true,
  }),
  expenses: family({
    openings: async () => [
      () => openExpense(),
      ...each(
        (await getExpenses()).filter(({ categories }) => categories),
        openExpense,
      ),
    ],
    fields: () => generalData.fields!,
    body: expenseBody,
    isCommon: true,
  }),
  contacts: family({
    openings: async () => [() => openContact(), ...each(await getContacts(), openContact)],
    fields: ({ countryRules }) => contactCards(countryRules).flatMap(({ fields }) => fields),
    body: contactBody,
  }),
  items: family({
    openings: async () => [() => openItem(undefined), ...each(await getItems(), openItem)],
    fields: ({ countryRules }) => [...otherFields(countryRules), ...stockFields(countryRules)],
    body: itemBody,
  }),
  company: family({
    openings: () => Promise.resolve([openCompany]),
    fields: ({ countryRules }) => companyCards(countryRules).flatMap(({ fields }) => fields),
    body: companyBody,
    // If the regimes fail to load, the form shows those of the app and doesn't load them again.
    neverFails: new RegExp(`${needed.source}|regimes`),
  }),
};

/** Loads the missing lists, as a tap on their fields does. */
async function loadMissingLists<C extends FormContext>(
  fields: readonly Field<C>[],
  context: C,
): Promise<void> {
  for (const field of fields) {
    const options = field.kind === 'select' && field.options(context);
    if (typeof options === 'function') await options();
  }
}

/** The data of the form and its request, without the lines' keys, which always differ. */
const comparable = (context: Form, body: object): unknown =>
  JSON.parse(
    JSON.stringify({ ...context, levels: context.levels?.rows.value, body }, (name, value: unknown) =>
      name === 'key' && typeof value === 'number' ? undefined : value,
    ),
  );

await startTranslations();

/** The countries with rules of their own. */
const countries: CountryVersion[] = [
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
const cases = countries.flatMap((country) =>
  Object.entries(families)
    .filter(([, { isCommon }]) => !isCommon || country === 'colombia')
    .map(([name, options]) => [country, name, options] as const),
);

it.each(cases)(
  'in %s, %s are the same if their lists failed first and were loaded later',
  async (country, _, { openings, fields, body, neverFails = needed }) => {
    await signIn(country);
    for (const open of await openings()) {
      const complete = await open();
      await waitForRequests();
      allowedRequests = neverFails;
      const late = await open();
      await waitForRequests();
      allowedRequests = undefined;
      await loadMissingLists(fields(late), late);
      if ('kind' in late)
        await loadMissingLists(lineFields, { record: { tax: [] }, document: late } as unknown as LineContext);
      expect(comparable(late, body(late))).toEqual(comparable(complete, body(complete)));
    }
  },
);
