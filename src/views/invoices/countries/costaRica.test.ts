/*
 * Exercises the Costa Rican invoice rules with four number templates, which the tests identify by
 * id. The table covers the required fields of invoices and contingencies. The other tests follow a
 * document as it changes between the two, the term as cash and credit alternate, and stored
 * records whose names must become codes. `bodyOf` and `sentFields` show what would be sent, while
 * `record` shows the state of the form.
 */
import { expect, it, test } from 'vitest';
import type { NumberTemplate } from '@/services/numberTemplates';
import { bodyOf } from '../invoice';
import type { InvoiceNumberTemplate } from '../invoicesService';
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import costaRica from './costaRica';

const template = { status: 'active', autoincrement: true, nextInvoiceNumber: '8' };
/**
 * One template per kind: 1 for national invoices, 2 for exports, 3 for sale tickets and 4 for
 * contingencies. Number 1 is the sole default, so the others are found as the first match.
 */
const numberTemplates = [
  { ...template, id: 1, documentType: 'invoice', isDefault: true },
  { ...template, id: 2, documentType: 'invoice', subDocumentType: 'EXPORT_INVOICE' },
  { ...template, id: 3, documentType: 'saleTicket' },
  { ...template, id: 4, documentType: 'provisionalDocument' },
] as NumberTemplate[];

/**
 * The lists of a case are spread last, so it can replace these templates.
 */
const newContext = (options: ContextOptions = {}) =>
  contextOf('costaRica', costaRica, { ...options, lists: { numberTemplates, ...options.lists } });

/**
 * Fills the three fields that electronic invoicing requires. The sale condition is a code, as in
 * the form.
 */
const filled = { saleCondition: '01', paymentMethod: 'cash', economicActivity: '11401' };
/** Replaces an invoice while the tax authority can't be reached. */
const contingency = { documentInvoice: 'provisionalDocument', ...filled };
const notElectronic = { company: { settings: {} } };

// The reason is required of a contingency even without electronic invoicing. The empty
// `invoiceTypeCRI` is needed because new records start as `NATIONAL`. In the last case, the stored
// name `CASH` counts as a filled condition, so the missing method is what gets reported.
it.each<[string, ContextOptions, RegExp | undefined]>([
  ['no sale condition', {}, /condición/],
  ['no payment method', { typed: { ...filled, paymentMethod: '' } }, /Método de pago/],
  ['no economic activity', { typed: { ...filled, economicActivity: null } }, /Actividad económica/],
  ['all fields', { typed: filled }, undefined],
  [
    'the economic activity from the company',
    { company: { economicActivity: '552002' }, typed: { saleCondition: '02', paymentMethod: 'card' } },
    undefined,
  ],
  ['no electronic invoicing', notElectronic, undefined],
  ['a contingency without a reason', { ...notElectronic, typed: contingency }, /campo razón/],
  [
    'a contingency without a type',
    { typed: { ...contingency, 'contingency.note': 'x', invoiceTypeCRI: '' } },
    /tipo de factura/,
  ],
  ['a contingency', { typed: { ...contingency, 'contingency.note': 'x' } }, undefined],
  ['a stored invoice without a payment method', { stored: { saleCondition: 'CASH' } }, /Método de pago/],
])('%s: the error is $2', (_, options, error) => {
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

it.each([true, undefined])(
  'an invoice can become a contingency and an invoice again (company can stamp: %s)',
  (canStampInvoices) => {
    const context = newContext({ company: { settings: { canStampInvoices } } });
    // If the company can't stamp, this is undefined, and so is the expected stamp.
    const stamp = canStampInvoices && { generateStamp: true };
    const invoiceFields = { stamp, contingency: undefined, type: undefined, numberTemplate: { id: 1 } };
    expect(sentFields(context, invoiceFields)).toMatchObject(invoiceFields);
    // The checkbox for the stamp is hidden for contingencies, so the stamp must be sent as `false`
    // although the user didn't untick it.
    changeField(context, 'documentInvoice', 'provisionalDocument');
    changeField(context, 'contingency.note', 'No hay red');
    const contingencyFields = {
      stamp: canStampInvoices && { generateStamp: false },
      contingency: { note: 'No hay red', desiredDocumentType: 'NATIONAL' },
      type: 'NATIONAL',
      numberTemplate: { id: 4 },
    };
    expect(sentFields(context, contingencyFields)).toMatchObject(contingencyFields);
    // Template 4 serves contingencies of all types, so it stays selected. The type moves to
    // `desiredDocumentType`, and `type` is dropped because it is sent for national contingencies
    // alone.
    changeField(context, 'invoiceTypeCRI', 'SALE_TICKET');
    expect(bodyOf(context)).toMatchObject({
      contingency: { desiredDocumentType: 'SALE_TICKET' },
      type: undefined,
      numberTemplate: { id: 4 },
    });
    changeField(context, 'documentInvoice', 'invoice');
    // The type is still `SALE_TICKET`, so returning to an invoice selects template 3 and not the
    // initial template 1. The note typed for the contingency isn't sent.
    expect(sentFields(context, invoiceFields)).toMatchObject({ ...invoiceFields, numberTemplate: { id: 3 } });
  },
);

test('a cash sale is due on its date, and a sale on credit never has a term of 0 days', () => {
  const context = newContext();
  const { record } = context;
  const client = { id: 3, name: 'Ana', term: { id: 30, name: '30', days: 30 } };
  changeField(context, 'saleCondition', '01');
  // The client's 30 days must not apply while the sale is in cash.
  changeField(context, 'client', client);
  changeField(context, 'date', '2027-02-03');
  expect(record).toMatchObject({ term: 0, dueDate: '2027-02-03' });
  // The term is still 0 from the cash sale, so it becomes `manual` and the due date stays as it
  // was.
  changeField(context, 'saleCondition', '02');
  expect(record).toMatchObject({ term: 'manual', dueDate: '2027-02-03' });
  // Choosing the client again applies the 30 days: 2027-02-03 becomes 2027-03-05.
  changeField(context, 'client', client);
  expect(record).toMatchObject({ term: 30, dueDate: '2027-03-05' });
  // A client can bring a term of 0 days too. It is replaced in the same way, with the due date on
  // the date of the sale.
  changeField(context, 'client', { ...client, term: { id: 0, name: '0', days: 0 } });
  expect(record).toMatchObject({ term: 'manual', dueDate: '2027-02-03' });
});

it.each<[string, string, string, string, object]>([
  ['CREDIT', '02', 'COLLECTION_BY_THIRD', 'collection-by-third', { term: 'manual' }],
  ['CASH', '01', 'CASH', 'cash', { term: 0 }],
  // This condition can't be chosen any more.
  ['PAYMENT_IN_FAVOR_OF_A_THIRD', 'PAYMENT_IN_FAVOR_OF_A_THIRD', 'TRANSFER', 'transfer', { term: 0 }],
])(
  'the stored sale condition %s is sent as %s',
  (saleCondition, sentCondition, paymentMethod, sentMethod, term) => {
    // Both dates are equal, which amounts to a term of 0 days. Cash shows it as 0, but credit must
    // show `manual`.
    const dates = { date: '2026-12-01', dueDate: '2026-12-01' };
    const context = newContext({ stored: { ...dates, saleCondition, paymentMethod } });
    expect(context.record).toMatchObject({ ...dates, ...term });
    // A condition with a known name is sent as its code, and an unknown one is sent unchanged.
    // Methods become lower case with hyphens.
    expect(bodyOf(context)).toMatchObject({ saleCondition: sentCondition, paymentMethod: sentMethod });
  },
);

it.each<[InvoiceNumberTemplate['id'], object]>([
  [2, { documentInvoice: 'invoice', invoiceTypeCRI: 'EXPORT' }],
  [3, { documentInvoice: 'invoice', invoiceTypeCRI: 'SALE_TICKET' }],
])(
  'a stored invoice has the type of its number template %s, and a change of the type selects another template',
  (id, type) => {
    // The stored invoice has its own number, 7, which differs from the next number of the
    // templates, 8.
    const numberTemplate = { ...numberTemplates.find((candidate) => candidate.id === id), id, number: '7' };
    const context = newContext({ stored: { numberTemplate } });
    expect(context.record).toMatchObject(type);
    changeField(context, 'invoiceTypeCRI', 'NATIONAL');
    // The new template brings its next number, so the 7 isn't carried over.
    expect(context.record.numberTemplate).toMatchObject({ id: 1, number: 8 });
  },
);

test('only stamped invoices and new contingencies have a success message of their own', () => {
  // The casts allow partial objects, limited to what `successMessage` reads. An empty `stored`
  // object is still truthy, so it stands for an edited invoice.
  const messageFor = (saved: object, stored?: object) =>
    costaRica.successMessage!(saved as never, { stored } as never);
  const stamped = { stamp: { legalStatus: 'PENDING' } };
  expect(messageFor(stamped)).toMatchObject({
    alert: expect.stringMatching(/^Tu factura de venta se .* D\.G\.T$/) as string,
  });
  expect(messageFor(stamped, {})).toMatchObject({
    alert: expect.stringMatching(/^Hemos actualizado .* D\.G\.T$/) as string,
  });
  expect(messageFor({ contingency: {} })).toMatch(/contingencia/);
  // An edited contingency and an invoice without a legal status have no message of their own.
  expect([messageFor({ contingency: {} }, {}), messageFor({})]).toEqual([undefined, undefined]);
});
