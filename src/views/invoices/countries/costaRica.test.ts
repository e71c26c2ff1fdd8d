import { expect, it, test } from 'vitest';
import type { NumberTemplate } from '@/services/numberTemplates';
import { bodyOf } from '../invoice';
import type { InvoiceNumbering } from '../invoicesService';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import costaRica from './costaRica';

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const series = { status: 'active', autoincrement: true, nextInvoiceNumber: '8' };
const numberings = [
  { ...series, id: 1, documentType: 'invoice', isDefault: true },
  { ...series, id: 2, documentType: 'invoice', subDocumentType: 'EXPORT_INVOICE' },
  { ...series, id: 3, documentType: 'saleTicket' },
  { ...series, id: 4, documentType: 'provisionalDocument' },
] as NumberTemplate[];

const open = (given: Case = {}) =>
  contextOf('costaRica', costaRica, { ...given, lists: { numberings, ...given.lists } });

const paid = { saleCondition: '01', paymentMethod: 'cash', economicActivity: '11401' };
const contingency = { documentInvoice: 'provisionalDocument', ...paid };
const without = { company: { settings: {} } };

it.each<[string, Case, RegExp | undefined]>([
  ['no condition', {}, /condición/],
  ['no method', { typed: { ...paid, paymentMethod: '' } }, /Método de pago/],
  ['no activity', { typed: { ...paid, economicActivity: null } }, /Actividad económica/],
  ['everything', { typed: paid }, undefined],
  [
    'the activity of the company',
    { company: { economicActivity: '552002' }, typed: { saleCondition: '02', paymentMethod: 'card' } },
    undefined,
  ],
  ['no electronic invoicing', without, undefined],
  ['a contingency without a reason', { ...without, typed: contingency }, /campo razón/],
  [
    'a contingency of no type',
    { typed: { ...contingency, 'contingency.note': 'x', invoiceTypeCRI: '' } },
    /tipo de factura/,
  ],
  ['a contingency', { typed: { ...contingency, 'contingency.note': 'x' } }, undefined],
  ['a stored one without a method', { stored: { saleCondition: 'CASH' } }, /Método de pago/],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

it.each([true, undefined])(
  'becomes a contingency and an invoice again (may stamp: %s)',
  (canStampInvoices) => {
    const context = open({ company: { settings: { canStampInvoices } } });
    const stamp = canStampInvoices && { generateStamp: true };
    const invoice = { stamp, contingency: undefined, type: undefined, numberTemplate: { id: 1 } };
    expect(sentLike(context, invoice)).toMatchObject(invoice);
    choose(context, 'documentInvoice', 'provisionalDocument');
    choose(context, 'contingency.note', 'No hay red');
    const sent = {
      stamp: canStampInvoices && { generateStamp: false },
      contingency: { note: 'No hay red', desiredDocumentType: 'NATIONAL' },
      type: 'NATIONAL',
      numberTemplate: { id: 4 },
    };
    expect(sentLike(context, sent)).toMatchObject(sent);
    choose(context, 'invoiceTypeCRI', 'SALE_TICKET');
    expect(bodyOf(context)).toMatchObject({
      contingency: { desiredDocumentType: 'SALE_TICKET' },
      type: undefined,
      numberTemplate: { id: 4 },
    });
    choose(context, 'documentInvoice', 'invoice');
    expect(sentLike(context, invoice)).toMatchObject({ ...invoice, numberTemplate: { id: 3 } });
  },
);

test('what is paid at once is due on its date, what is paid later on another', () => {
  const context = open();
  const { record } = context;
  const client = { id: 3, name: 'Ana', term: { id: 30, name: '30', days: 30 } };
  choose(context, 'saleCondition', '01');
  choose(context, 'client', client);
  choose(context, 'date', '2027-02-03');
  expect(record).toMatchObject({ term: 0, dueDate: '2027-02-03' });
  choose(context, 'saleCondition', '02');
  expect(record).toMatchObject({ term: 'manual', dueDate: '2027-02-03' });
  choose(context, 'client', client);
  expect(record).toMatchObject({ term: 30, dueDate: '2027-03-05' });
  choose(context, 'client', { ...client, term: { id: 0, name: '0', days: 0 } });
  expect(record).toMatchObject({ term: 'manual', dueDate: '2027-02-03' });
});

it.each<[string, string, string, string, object]>([
  ['CREDIT', '02', 'COLLECTION_BY_THIRD', 'collection-by-third', { term: 'manual' }],
  ['CASH', '01', 'CASH', 'cash', { term: 0 }],
  // It can't be chosen any more.
  ['PAYMENT_IN_FAVOR_OF_A_THIRD', 'PAYMENT_IN_FAVOR_OF_A_THIRD', 'TRANSFER', 'transfer', { term: 0 }],
])('a stored %s is sent as %s', (saleCondition, condition, paymentMethod, method, term) => {
  const dates = { date: '2026-12-01', dueDate: '2026-12-01' };
  const context = open({ stored: { ...dates, saleCondition, paymentMethod } });
  expect(context.record).toMatchObject({ ...dates, ...term });
  expect(bodyOf(context)).toMatchObject({ saleCondition: condition, paymentMethod: method });
});

it.each<[InvoiceNumbering['id'], object]>([
  [2, { documentInvoice: 'invoice', invoiceTypeCRI: 'EXPORT' }],
  [3, { documentInvoice: 'invoice', invoiceTypeCRI: 'SALE_TICKET' }],
])('a stored invoice has the type of its series %s, and another type has its own', (id, type) => {
  const numberTemplate = { ...numberings.find((one) => one.id === id), id, number: '7' };
  const context = open({ stored: { numberTemplate } });
  expect(context.record).toMatchObject(type);
  choose(context, 'invoiceTypeCRI', 'NATIONAL');
  expect(context.record.numberTemplate).toMatchObject({ id: 1, number: 8 });
});

test('what is said of a saved invoice', () => {
  const said = (saved: object, stored?: object) =>
    costaRica.confirmation!(saved as never, { stored } as never);
  const issued = { stamp: { legalStatus: 'PENDING' } };
  expect(said(issued)).toMatchObject({
    alert: expect.stringMatching(/^Tu factura de venta se .* D\.G\.T$/) as string,
  });
  expect(said(issued, {})).toMatchObject({
    alert: expect.stringMatching(/^Hemos actualizado .* D\.G\.T$/) as string,
  });
  expect(said({ contingency: {} })).toMatch(/contingencia/);
  expect([said({ contingency: {} }, {}), said({})]).toEqual([undefined, undefined]);
});
