/*
 * Exercises the Colombian invoice rules on contexts whose company has version 2.1 of electronic
 * invoicing, unless a case replaces the settings. The tables check which message comes first for a
 * given record, including the limits on days without VAT. The other tests replay a user's changes
 * and compare what would be sent, above all the due date as cash and credit alternate. The dialogs
 * module is mocked, because loading a stored draft shows a toast.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it, test, vi } from 'vitest';
import { presentInfoToast } from '@/core/dialogs';
import { dollar, line } from '@/documents/testContext';
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import colombia from './colombia';

// Vitest hoists this call above the imports, so the rules under test get the mocked function too.
vi.mock('@/core/dialogs', () => ({ presentInfoToast: vi.fn() }));
// Clearing the calls lets a test count its own toasts. `void` matters because `mockClear` returns
// the mock, and Vitest would run a function returned from `beforeEach` as a cleanup.
beforeEach(() => void vi.mocked(presentInfoToast).mockClear());

const settings = { electronicInvoicing: true, canStampInvoices: true, electronicInvoicingVersion: 2.1 };
/**
 * `company` is spread after the default settings. A case with its own `settings` replaces them
 * entirely, while one with other company fields keeps them.
 */
const newContext = ({ company, ...more }: ContextOptions = {}) =>
  contextOf('colombia', colombia, { company: { settings, ...company }, ...more });

const today = dayjs().format('YYYY-MM-DD');
const inAMonth = dayjs().add(30, 'day').format('YYYY-MM-DD');
/**
 * The smallest addition that makes a new invoice valid, since credit needs no payment method.
 */
const credit = { paymentForm: 'CREDIT' };
const person = { id: 3, name: 'Ana', identificationObject: { type: 'CC', number: '1032456781' } };
/**
 * Both flags are needed before the VAT-free limits apply.
 */
const companyOnNoVatDay = { isActiveNoIvaDay: true, showNoIvaDaysOnItems: true };

/** A line with a product that is free of VAT on days without VAT. */
const vatFreeLine = (quantity: number, noIvaDaysCategory = 'TOYS_AND_GAMES') => ({
  ...line({ quantity }),
  hasNoIvaDays: true,
  noIvaDaysCategory,
});

// New invoices start with the type `NATIONAL`, so the case without a payment form gets past the
// check of the type. The terms have 501 characters, one more than allowed.
it.each<[string, ContextOptions, RegExp | undefined]>([
  ['long terms and conditions', { typed: { termsConditions: 'x'.repeat(501) } }, /500 caracteres/],
  ['no invoice type', { typed: { type: '' } }, /tipo de factura/],
  ['no payment form', {}, /forma de pago/],
  ['cash without a payment method', { typed: { paymentForm: 'CASH' } }, /Método de pago/],
  ['credit', { typed: credit }, undefined],
  [
    'another version of electronic invoicing',
    { company: { settings: { ...settings, electronicInvoicingVersion: 2 } } },
    undefined,
  ],
  ['no electronic invoicing', { company: { settings: {} } }, undefined],
  ['a stored invoice without a payment form', { stored: { type: 'NATIONAL' } }, /forma de pago/],
])('%s: the error is $2', (_, options, error) => {
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

test('an invoice in a foreign currency can only be saved without a stamp', () => {
  const context = newContext({ typed: credit });
  // The currency is set in the pricing, which is where the check reads it. With credit chosen, no
  // other check has a reason to fail.
  context.pricing = { ...context.pricing, documentCurrency: dollar.code };
  expect(errorOf(context)).toMatch(/COP/);
  context.record.stamp!.generateStamp = false;
  expect(errorOf(context)).toBeUndefined();
});

// Quantities are rounded up per line and added per category: 0.5 and 2 count as 1 + 2 = 3, which
// is allowed, but 0.5, 0.5 and 2 count as 4, although they add up to 3. The anonymous client also
// has 4 products, yet the message is about the client, so the client is checked first.
it.each<[string, object, object[], RegExp | undefined]>([
  [
    'three products of a category (0.5 counts as 1)',
    person,
    [vatFreeLine(0.5), vatFreeLine(2), vatFreeLine(3, 'SCHOOL_SUPPLIES')],
    undefined,
  ],
  ['four products of a category', person, [vatFreeLine(0.5), vatFreeLine(0.5), vatFreeLine(2)], /Categrory4/],
  [
    'a company as the client',
    { ...person, identificationObject: { type: 'NIT', number: '9' } },
    [vatFreeLine(1)],
    /documento NIT/,
  ],
  ['no VAT-free products', { id: 3, name: 'Ana' }, [line({ quantity: 9 })], undefined],
  [
    'an anonymous client',
    { ...person, identificationObject: { type: 'CC', number: '222222222222' } },
    [vatFreeLine(4)],
    /no es válido/,
  ],
])('on a day without VAT, %s: the error is $3', (_, client, lines, error) => {
  const context = newContext({ company: companyOnNoVatDay, typed: { ...credit, client, lines } });
  expect(errorOf(context) ?? '').toMatch(error ?? /^$/);
});

test('a cash sale is due on its date; if the user chooses credit again, the agreed due date applies again', () => {
  const context = newContext({ lists: { terms: [{ id: 1, name: '30', days: '30' }] } });
  const client = { ...person, term: { id: 1, name: '30', days: '30' } };
  // The client brings a term of 30 days, so the due date moves to 30 days from today.
  changeField(context, 'client', client);
  expect(context.record.dueDate).toBe(inAMonth);
  changeField(context, 'paymentForm', 'CASH');
  changeField(context, 'paymentMethod', 'BANK_DEPOSIT');
  // Choosing the client again offers the 30 days again, but under cash the due date must still
  // follow the date.
  changeField(context, 'client', client);
  changeField(context, 'date', '2027-02-03');
  const sent = { date: '2027-02-03', dueDate: '2027-02-03', paymentMethod: 'BANK_DEPOSIT' };
  expect(sentFields(context, sent)).toEqual(sent);
  changeField(context, 'paymentForm', 'CREDIT');
  // 30 days after 2027-02-03 is 2027-03-05, because that February has 28 days. The payment method
  // is cleared, as it belongs to cash.
  const agreed = { date: '2027-02-03', dueDate: '2027-03-05', paymentMethod: undefined };
  expect(sentFields(context, agreed)).toEqual(agreed);
  // A due date typed by hand replaces the term, so going to cash and back must restore 2027-02-20
  // and not 2027-03-05.
  changeField(context, 'dueDate', '2027-02-20');
  changeField(context, 'paymentForm', 'CASH');
  changeField(context, 'paymentForm', 'CREDIT');
  expect(sentFields(context, ['dueDate'])).toEqual({ dueDate: '2027-02-20' });
});

test.each([
  ['CREDIT', 'paymentForm', 'CASH', '2026-12-01'],
  ['CASH', 'date', '2026-12-05', '2026-12-05'],
  ['CASH', 'client', { ...person, term: { id: 15, name: '15', days: 15 } }, '2026-12-01'],
])(
  'a stored invoice with the payment form %s is due on its date after a change of the field %s',
  (paymentForm, path, value, dueDate) => {
    // The stored due date is 30 days after the date, so an unchanged value would show up. In the
    // last case, the client's 15 days would give 2026-12-16 if cash didn't prevail.
    const context = newContext({ stored: { date: '2026-12-01', dueDate: '2026-12-31', paymentForm } });
    changeField(context, path, value);
    expect(sentFields(context, { dueDate })).toEqual({ dueDate });
  },
);

test('only exports have a delivery term', () => {
  const context = newContext();
  changeField(context, 'type', 'EXPORT');
  changeField(context, 'deliveryTerm', 'FOB');
  expect(sentFields(context, ['deliveryTerm'])).toEqual({ deliveryTerm: 'FOB' });
  // The delivery term is cleared with the change of type, not merely hidden.
  changeField(context, 'type', 'NATIONAL');
  expect(sentFields(context, ['deliveryTerm'])).toEqual({ deliveryTerm: undefined });
});

test('a stored draft gets today’s date, other invoices keep theirs', () => {
  const dates = { date: '2026-12-01', dueDate: '2026-12-31' };
  const stored = { ...dates, paymentForm: 'CASH' };
  // Being a draft of a company that can stamp is what triggers the new date. The due date moves
  // along with it, which leaves a term of 0 days.
  const draft = newContext({ stored: { ...stored, status: 'draft' } });
  expect(draft.record).toMatchObject({ date: today, dueDate: today, term: 0 });
  expect(presentInfoToast).toHaveBeenCalledOnce();
  // Although this is a cash sale, its later due date is kept: opening and saving a stored invoice
  // must not alter it, unlike the changes tested above.
  const unchanged = { ...dates, status: 'open', stamp: { generateStamp: true }, total: 10_000 } as const;
  expect(sentFields(newContext({ stored: { ...stored, ...unchanged } }), unchanged)).toEqual(unchanged);
});
