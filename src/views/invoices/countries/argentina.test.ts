/*
 * Exercises the Argentine invoice rules on contexts from `contextOf`, without rendering a form.
 * The table compares the message from `errorOf` with the expected one. The later tests edit the
 * record, mostly through `changeField`, so that the `onChange` handlers run, and then read the
 * record or what `sentFields` reports for sending. Each test builds its own context, while the
 * sample lines and sales at the top are shared.
 */
import { expect, it, test } from 'vitest';
import { line } from '@/documents/testContext';
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import argentina from './argentina';

const newContext = (options?: ContextOptions) => contextOf('argentina', argentina, options);

const product = line({}, { inventory: { unit: 'unit' } });
const service = line({}, { inventory: { unit: 'service' } });
const january = { startDateService: '2027-01-01', endDateService: '2027-01-31' };
const productSale = { saleCondition: 'TRANSFER', saleConcept: 'PRODUCTS', lines: [product] };
/**
 * The later properties replace those spread from `productSale`. The due date equals the last day
 * of service, the earliest that the check accepts, so one day less must fail.
 */
const serviceSale = {
  ...productSale,
  saleConcept: 'SERVICES',
  lines: [service],
  ...january,
  dueDate: '2027-01-31',
};
const notElectronic = { settings: {} };

it.each<[string, ContextOptions, RegExp | undefined]>([
  ['no sale condition', {}, /una condición/],
  ['no sale concept', { typed: { saleCondition: 'CASH' } }, /el concepto/],
  ['no sale condition, if the company has no electronic invoicing', { company: notElectronic }, undefined],
  ['products', { typed: productSale }, undefined],
  ['services', { typed: serviceSale }, undefined],
  [
    'no first day of service',
    { typed: { ...serviceSale, startDateService: '' }, company: notElectronic },
    /fecha de inicio/,
  ],
  ['no last day of service', { typed: { ...serviceSale, endDateService: undefined } }, /fecha de fin/],
  [
    'due before the last day of service',
    { typed: { ...serviceSale, dueDate: '2027-01-30' } },
    /vencimiento debe ser igual/,
  ],
  [
    'products among services',
    { typed: { ...serviceSale, lines: [service, product] } },
    /"Servicios" solo puedes/,
  ],
  [
    'services among products',
    { typed: { ...productSale, lines: [product, service] } },
    /"Productos" no puedes/,
  ],
  [
    'products and services together',
    { typed: { ...serviceSale, saleConcept: 'PRODUCTS_SERVICES', lines: [product, service] } },
    undefined,
  ],
  ['an item that could not be loaded', { typed: { ...serviceSale, lines: [line()] } }, undefined],
  [
    'products in a stored invoice for services',
    { stored: serviceSale, typed: { lines: [product] } },
    /"Servicios"/,
  ],
])('%s: the error is $2', (_, options, error) => {
  // An expected `undefined` becomes `/^$/`, which matches nothing but an empty string, so such a
  // case fails as soon as some message appears.
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

test('a cash sale is due on its date, until the user chooses another due date', () => {
  const context = newContext({ typed: { date: '2027-01-05', dueDate: '2027-02-04', term: 30 } });
  // A condition other than cash leaves the agreed term and due date alone.
  changeField(context, 'saleCondition', 'CREDIT_CARD');
  expect(context.record).toMatchObject({ term: 30, dueDate: '2027-02-04' });
  changeField(context, 'saleCondition', 'CASH');
  expect(context.record).toMatchObject({ term: 0, dueDate: '2027-01-05' });
  // Cash locks the term but not the due date, so a later date from the user has to survive until
  // sending.
  changeField(context, 'dueDate', '2027-01-20');
  expect(sentFields(context, ['dueDate'])).toEqual({ dueDate: '2027-01-20' });
});

test('the service period is only sent for services, but the form keeps it', () => {
  const context = newContext({ typed: serviceSale });
  expect(sentFields(context, january)).toEqual(january);
  changeField(context, 'saleConcept', 'PRODUCTS');
  // `toEqual` treats an undefined property like a missing one, but not an empty string. This
  // proves that empty strings are sent.
  const none = { startDateService: '', endDateService: '' };
  expect(sentFields(context, none)).toEqual(none);
  // `PRODUCTS_SERVICES` includes services as well, so the dates that the record kept are sent
  // again without being typed.
  changeField(context, 'saleConcept', 'PRODUCTS_SERVICES');
  expect(sentFields(context, january)).toEqual(january);
});

test('if the service starts after its end date, the end date is cleared', () => {
  const context = newContext({ typed: serviceSale });
  // The service now starts and ends on 2027-01-31. Equal dates are valid, so the end date stays.
  changeField(context, 'startDateService', january.endDateService);
  expect(errorOf(context)).toBeUndefined();
  // 2027-02-01 is after 2027-01-31, so the handler clears the end date and the check for a
  // required end date reports it.
  changeField(context, 'startDateService', '2027-02-01');
  expect(errorOf(context)).toMatch(/fecha de fin/);
});

test('invoices of type X are never stamped, others only if the checkbox is ticked', () => {
  const context = newContext({ typed: { ...productSale, status: 'draft' } });
  const stampAndStatus = (generateStamp: boolean) => ({
    stamp: { generateStamp },
    status: generateStamp ? 'open' : 'draft',
  });
  for (const [subDocumentType, isStamped] of [
    ['INVOICE_X', false],
    ['INVOICE_B', true],
  ] as const) {
    // The same context goes from type X to type B, so the second round also shows that the tick
    // outlives the time when the checkbox was hidden.
    context.record.numberTemplate = { id: 2, subDocumentType };
    expect(sentFields(context, stampAndStatus(isStamped))).toEqual(stampAndStatus(isStamped));
  }
  // The record still has the `INVOICE_B` template from the last round, so the checkbox alone
  // decides here.
  context.record.stamp!.generateStamp = false;
  expect(sentFields(context, stampAndStatus(false))).toEqual(stampAndStatus(false));
});
