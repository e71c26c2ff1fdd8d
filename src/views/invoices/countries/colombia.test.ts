import dayjs from 'dayjs';
import { beforeEach, expect, it, test, vi } from 'vitest';
import { presentInfoToast } from '@/core/dialogs';
import { dollar, line } from '@/documents/testContext';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import colombia from './colombia';

vi.mock('@/core/dialogs', () => ({ presentInfoToast: vi.fn() }));
beforeEach(() => void vi.mocked(presentInfoToast).mockClear());

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const settings = { electronicInvoicing: true, canStampInvoices: true, electronicInvoicingVersion: 2.1 };
const open = ({ company, ...more }: Case = {}) =>
  contextOf('colombia', colombia, { company: { settings, ...company }, ...more });

const today = dayjs().format('YYYY-MM-DD');
const inAMonth = dayjs().add(30, 'day').format('YYYY-MM-DD');
const credit = { paymentForm: 'CREDIT' };
const person = { id: 3, name: 'Ana', identificationObject: { type: 'CC', number: '1032456781' } };
const company = { isActiveNoIvaDay: true, showNoIvaDaysOnItems: true };

/** Lines of marked goods, by category: how many of each. */
const marked = (quantity: number, noIvaDaysCategory = 'TOYS_AND_GAMES') => ({
  ...line({ quantity }),
  hasNoIvaDays: true,
  noIvaDaysCategory,
});

it.each<[string, Case, RegExp | undefined]>([
  ['long terms', { typed: { termsConditions: 'x'.repeat(501) } }, /500 caracteres/],
  ['no type', { typed: { type: '' } }, /tipo de factura/],
  ['no payment form', {}, /forma de pago/],
  ['cash without a method', { typed: { paymentForm: 'CASH' } }, /Método de pago/],
  ['credit', { typed: credit }, undefined],
  ['another version', { company: { settings: { ...settings, electronicInvoicingVersion: 2 } } }, undefined],
  ['no electronic invoicing', { company: { settings: {} } }, undefined],
  ['a stored one without a payment form', { stored: { type: 'NATIONAL' } }, /forma de pago/],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

test('only pesos can be issued', () => {
  const context = open({ typed: credit });
  context.pricing = { ...context.pricing, documentCurrency: dollar.code };
  expect(refusalOf(context)).toMatch(/COP/);
  context.record.stamp!.generateStamp = false;
  expect(refusalOf(context)).toBeUndefined();
});

it.each<[string, object, object[], RegExp | undefined]>([
  ['three of a kind', person, [marked(0.5), marked(2), marked(3, 'SCHOOL_SUPPLIES')], undefined],
  ['a fourth', person, [marked(0.5), marked(0.5), marked(2)], /Categrory4/],
  [
    'a company',
    { ...person, identificationObject: { type: 'NIT', number: '9' } },
    [marked(1)],
    /documento NIT/,
  ],
  ['a company that buys nothing marked', { id: 3, name: 'Ana' }, [line({ quantity: 9 })], undefined],
  [
    'anybody',
    { ...person, identificationObject: { type: 'CC', number: '222222222222' } },
    [marked(4)],
    /no es valido/,
  ],
])('on a day without VAT, %s', (_, client, lines, refusal) => {
  const context = open({ company, typed: { ...credit, client, lines } });
  expect(refusalOf(context) ?? '').toMatch(refusal ?? /^$/);
});

test('what is paid in cash is due on its date, until what was agreed with the client counts again', () => {
  const context = open({ lists: { terms: [{ id: 1, name: '30', days: '30' }] } });
  const client = { ...person, term: { id: 1, name: '30', days: '30' } };
  choose(context, 'client', client);
  expect(context.record.dueDate).toBe(inAMonth);
  choose(context, 'paymentForm', 'CASH');
  choose(context, 'paymentMethod', 'BANK_DEPOSIT');
  choose(context, 'client', client);
  choose(context, 'date', '2027-02-03');
  const sent = { date: '2027-02-03', dueDate: '2027-02-03', paymentMethod: 'BANK_DEPOSIT' };
  expect(sentLike(context, sent)).toEqual(sent);
  choose(context, 'paymentForm', 'CREDIT');
  const agreed = { date: '2027-02-03', dueDate: '2027-03-05', paymentMethod: undefined };
  expect(sentLike(context, agreed)).toEqual(agreed);
  choose(context, 'dueDate', '2027-02-20');
  choose(context, 'paymentForm', 'CASH');
  choose(context, 'paymentForm', 'CREDIT');
  expect(sentLike(context, { dueDate: 0 })).toEqual({ dueDate: '2027-02-20' });
});

test.each([
  ['CREDIT', 'paymentForm', 'CASH', '2026-12-01'],
  ['CASH', 'date', '2026-12-05', '2026-12-05'],
  ['CASH', 'client', { ...person, term: { id: 15, name: '15', days: 15 } }, '2026-12-01'],
])('what is stored with %s and due later is due on its date after another %s', (form, path, one, dueDate) => {
  const context = open({ stored: { date: '2026-12-01', dueDate: '2026-12-31', paymentForm: form } });
  choose(context, path, one);
  expect(sentLike(context, { dueDate })).toEqual({ dueDate });
});

test('only exports have a delivery term', () => {
  const context = open();
  choose(context, 'type', 'EXPORT');
  choose(context, 'deliveryTerm', 'FOB');
  expect(sentLike(context, { deliveryTerm: 0 })).toEqual({ deliveryTerm: 'FOB' });
  choose(context, 'type', 'NATIONAL');
  expect(sentLike(context, { deliveryTerm: 0 })).toEqual({ deliveryTerm: undefined });
});

test('a draft gets the date of today, other invoices keep theirs', () => {
  const dates = { date: '2026-12-01', dueDate: '2026-12-31' };
  const stored = { ...dates, paymentForm: 'CASH' };
  const draft = open({ stored: { ...stored, status: 'draft' } });
  expect(draft.record).toMatchObject({ date: today, dueDate: today, term: 0 });
  expect(presentInfoToast).toHaveBeenCalledOnce();
  const kept = { ...dates, status: 'open', stamp: { generateStamp: true }, total: 10_000 } as const;
  expect(sentLike(open({ stored: { ...stored, ...kept } }), kept)).toEqual(kept);
});
