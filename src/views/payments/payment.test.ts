/*
 * Checks what a payment draft sends and which error the form shows first. `contextOf` turns a
 * short `Case` into a full context: it builds the documents and the stored payment, creates the
 * draft, then applies the user's input on top. The body cases are used twice, once with the lists
 * at hand and once with lists that the fields load later, and both ways must give the same result.
 */
import { expect, it, vi } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { firstProblem } from '@/forms/checks';
import { getBankAccounts } from '@/services/bankAccounts';
import { getCurrencies } from '@/services/currencies';
import type { PayableDocument } from './allocation';
import { directions } from './directions';
import { bodyOf, checksOf, draftOf, newDraft, type PaymentContext, type PaymentDraft } from './payment';
import { fieldsOf } from './paymentFields';
import type { Payment } from './paymentsService';

// Vitest moves these calls above the imports, so the payment code receives the mocks too. Their
// results are set in the test that loads lists again.
vi.mock('@/services/bankAccounts');
vi.mock('@/services/currencies');

const bank = { id: 1, name: 'Banco 1' };
const dollar = { id: 4, code: 'USD', symbol: 'US$', exchangeRate: '4000', status: 'active' };
const euro = { ...dollar, id: 5, code: 'EUR', exchangeRate: '4500' };
const retention = { id: 2, name: 'Fuente', percentage: '2.50', amount: 19 };

interface Case {
  country?: CompanyDetails['applicationVersion'];
  /** The documents, each with 1,000 to pay. */
  documents?: Partial<PayableDocument>[];
  stored?: Partial<Payment>;
  currencies?: (typeof dollar)[];
  /**
   * Input that is written over the finished draft, as if the user had entered it.
   */
  typed?: Partial<PaymentDraft>;
  /**
   * Amounts by position of the allocation. Null clears one, and positions left out keep the
   * draft's amount.
   */
  amounts?: (number | null)[];
}

function contextOf(
  { country = 'colombia', documents = [{}], stored, currencies = [], typed, amounts }: Case,
  lists: PaymentContext['lists'] = { bankAccounts: [bank], currencies },
): PaymentContext {
  const company = { id: 1, applicationVersion: country, currency: { code: 'COP', symbol: '$' } };
  // Ids count up from 5, so the stored invoices 5 and 6 belong to the first two documents.
  const payables = documents.map((overrides, index) => ({
    id: index + 5,
    date: '2027-01-02',
    total: 1200,
    balance: 1000,
    ...overrides,
  }));
  // The account's id is the text '1', while the list has the number 1. The expected body contains
  // the account from the list, so the two must be matched regardless of type.
  const payment = stored && {
    id: 9,
    date: '2027-01-02',
    amount: 0,
    bankAccount: { id: '1', name: '' },
    ...stored,
  };
  const base = { lists, company, companyCurrency: 'COP', direction: directions.received };
  const record = payment ? draftOf(payment, payables, base) : newDraft(payables[0]!, base);
  // Has to follow the creation of the draft, which would otherwise replace the typed values.
  Object.assign(record, typed);
  amounts?.forEach((amount, index) => (record.allocations[index]!.amount = amount));
  return { ...base, record, stored: payment };
}

/**
 * The missing 400 and 600 add up to the balance of 1000, so paying both in full is allowed unless
 * a case lowers the balance.
 */
const quotas = [
  { number: 1, dueDate: '2027-02-01', amount: 600, totalPayed: 200, missingAmount: 400 },
  { number: 2, dueDate: '2027-03-01', amount: 600, totalPayed: 0, missingAmount: 600 },
];
/**
 * The second invoice has an amount of 0 but a retention of 19. It is still sent, in contrast to
 * one whose amount is null.
 */
const twoInvoices = [
  { id: 5, amount: '300' },
  { id: 6, amount: '0', retentions: [retention] },
];
const bills = [{ id: 8, amount: 50, number: 'A-1' }];

/**
 * Expected bodies list only the fields that matter to the case. Arrays are compared by length as
 * well, so `[{ id: 6 }]` also proves that invoice 5 is left out.
 */
const bodyCases: [string, Case, object][] = [
  [
    'a new payment',
    { amounts: [700], typed: { bankAccount: bank } },
    { paymentMethod: null, invoices: [{ id: 5, amount: 700, retentions: [] }], bankAccount: bank },
  ],
  [
    'a new payment in dollars with the exchange rate of the list',
    { documents: [{ currency: { ...dollar, exchangeRate: 3900 } }], currencies: [euro, dollar] },
    { currency: dollar },
  ],
  [
    'a new payment in dollars with the document’s rate if the list has none',
    { documents: [{ currency: dollar }], currencies: [{ ...dollar, exchangeRate: '' }] },
    { currency: dollar },
  ],
  [
    'a new payment in a currency that the list lacks',
    { documents: [{ currency: dollar }] },
    { currency: dollar },
  ],
  [
    'a new payment in dollars with the typed rate',
    { documents: [{ currency: dollar }], currencies: [dollar], typed: { rate: '4100' } },
    { currency: { ...dollar, exchangeRate: '4100' } },
  ],
  [
    'a stored payment with its own rate',
    { stored: { currency: { code: 'USD', exchangeRate: 3900 } }, currencies: [dollar] },
    { currency: { ...dollar, exchangeRate: 3900 } },
  ],
  [
    'all documents and other fields of a stored payment',
    { documents: [{}, {}], stored: { invoices: twoInvoices, bills, paymentMethod: 'other' } },
    {
      id: 9,
      date: '2027-01-02',
      paymentMethod: 'other',
      invoices: [
        { id: 5, amount: 300, retentions: [] },
        { id: 6, amount: 0, retentions: [retention] },
      ],
      bills,
      bankAccount: bank,
    },
  ],
  [
    'the payment’s amount for its only document if that has none',
    { stored: { amount: '300', invoices: [{ id: 5 }] } },
    { invoices: [{ id: 5, amount: 300 }] },
  ],
  [
    'no document whose amount was cleared',
    { documents: [{}, {}], stored: { invoices: twoInvoices }, amounts: [null] },
    { invoices: [{ id: 6 }] },
  ],
  [
    'only instalments with an amount',
    { country: 'peru', documents: [{ quotas }], amounts: [null, 150] },
    {
      invoices: [
        { id: 5, quotaNumber: 2, totalQuota: 600, amount: 150, dueDate: '2027-03-01', missingAmount: 600 },
      ],
    },
  ],
];

it.each(bodyCases)('sends %s', (_, given, body) => {
  // The round trip through JSON drops undefined fields, which leaves what a request would really
  // contain.
  const sent = JSON.parse(JSON.stringify(bodyOf(contextOf(given)))) as { invoices?: object[] };
  expect(sent).toMatchObject(body);
  // Cases that expect no currency are in the company's own, and then the field must be absent.
  if (!('currency' in body)) expect(sent).not.toHaveProperty('currency');
});

const stored = { invoices: [{ id: 5, amount: 300 }] };
const fromClosedAccount = { ...stored, bankAccount: { id: 9, name: 'Banco 9' } };

// Reuses the body cases without their expected bodies, since the two contexts are compared with
// each other.
it.each<[string, Case, object?]>([
  ...bodyCases,
  ['a payment from a closed account', { stored: fromClosedAccount }],
])('sends the same body if lists had to be loaded again: %s', async (_, given) => {
  vi.mocked(getBankAccounts).mockResolvedValue([bank]);
  vi.mocked(getCurrencies).mockResolvedValue(given.currencies ?? []);
  // The second context starts with empty lists, so its draft can't look up accounts or exchange
  // rates yet.
  const [withLists, withReloadedLists] = [contextOf(given), contextOf(given, {})];
  for (const field of fieldsOf(withReloadedLists)) {
    const options = field.kind === 'select' && field.options(withReloadedLists);
    // `options` is a function if the list still has to be loaded. Calling it must also complete
    // the record, for example with the account from the list.
    if (typeof options === 'function') await options();
  }
  expect(withReloadedLists.record).toEqual(withLists.record);
  expect(bodyOf(withReloadedLists)).toEqual(bodyOf(withLists));
});

// Some rows break several rules at once and so fix the order of the checks. The row without a date
// has no account either, and neither have the rows with a wrong amount, yet the missing account is
// reported last. With a stored payment of 300, the limit is 1000 + 300 = 1300.
it.each<[string, RegExp | undefined, Case]>([
  ['no amount', /GreaterThanZero/, {}],
  ['an amount of 0', /GreaterThanZero/, { amounts: [0] }],
  ['0.01 more than the balance', /GreaterThanTheBalance/, { amounts: [1000.01] }],
  ['the balance, but no account', /TheAccount/, { amounts: [1000] }],
  ['the balance', undefined, { amounts: [1000], typed: { bankAccount: bank } }],
  [
    '0.01 more than the balance and the stored amount',
    /GreaterThanTheBalance/,
    { stored, amounts: [1300.01] },
  ],
  ['the balance and the stored amount', undefined, { stored, amounts: [1300] }],
  ['a closed account', /TheAccount/, { stored: fromClosedAccount }],
  ['no date', /RememberADate/, { amounts: [1], typed: { date: '' } }],
  [
    'more than the balance of an instalment',
    /total de la cuota/,
    { country: 'peru', documents: [{ quotas }], amounts: [401], typed: { bankAccount: bank } },
  ],
  [
    'instalments that are more than the balance of the invoice together',
    /GreaterThanTheBalance/,
    { country: 'peru', documents: [{ quotas, balance: 900 }], amounts: [400, 600] },
  ],
])('the error for a payment with %s is %s', (_, message, given) => {
  const context = contextOf(given);
  const text = firstProblem(context, checksOf(context))?.message;
  if (message) expect(text).toMatch(message);
  else expect(text).toBeUndefined();
});

/**
 * The second instalment after it has been paid in full, with nothing missing.
 */
const paidInstalment = { ...quotas[1]!, totalPayed: 600, missingAmount: 0 };

// The 601 exceeds its own limit of 600, and together with 400 also the balance of 1000. The
// instalment's error wins, so the index is 1. In the last row 400 and 600 are each allowed but
// exceed 900 together, and the error skips the empty first instalment.
it.each<[string, Case, number]>([
  [
    'that this payment had paid',
    { stored: { invoices: [{ id: 5, amount: 600, quota: paidInstalment }] }, amounts: [null] },
    0,
  ],
  ['that is too high', { documents: [{ quotas }], amounts: [400, 601] }, 1],
  [
    'with an amount if only the sum is too high',
    { documents: [{ quotas: [paidInstalment, ...quotas], balance: 900 }], amounts: [null, 400, 600] },
    1,
  ],
])('shows the error at the first instalment %s', (_, given, index) => {
  const context = contextOf({ country: 'peru', ...given });
  expect(firstProblem(context, checksOf(context))?.path).toBe(`allocations.${index}.amount`);
});
