import { expect, it, test } from 'vitest';
import { line } from '@/documents/testContext';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import argentina from './argentina';

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const open = (given?: Case) => contextOf('argentina', argentina, given);

const product = line({}, { inventory: { unit: 'unit' } });
const service = line({}, { inventory: { unit: 'service' } });
const january = { startDateService: '2027-01-01', endDateService: '2027-01-31' };
const sold = { saleCondition: 'TRANSFER', saleConcept: 'PRODUCTS', lines: [product] };
const served = { ...sold, saleConcept: 'SERVICES', lines: [service], ...january, dueDate: '2027-01-31' };
const notElectronic = { settings: {} };

it.each<[string, Case, RegExp | undefined]>([
  ['no condition', {}, /una condición/],
  ['no concept', { typed: { saleCondition: 'CASH' } }, /el concepto/],
  ['neither, without electronic invoicing', { company: notElectronic }, undefined],
  ['goods', { typed: sold }, undefined],
  ['services', { typed: served }, undefined],
  ['no first day', { typed: { ...served, startDateService: '' }, company: notElectronic }, /fecha inicio/],
  ['no last day', { typed: { ...served, endDateService: undefined } }, /fecha fin/],
  ['due before the last day', { typed: { ...served, dueDate: '2027-01-30' } }, /vencimiento debe ser igual/],
  ['goods among services', { typed: { ...served, lines: [service, product] } }, /"Servicios" solo puedes/],
  ['services among goods', { typed: { ...sold, lines: [product, service] } }, /"Productos" no puedes/],
  [
    'both together',
    { typed: { ...served, saleConcept: 'PRODUCTS_SERVICES', lines: [product, service] } },
    undefined,
  ],
  ['an item that could not be read', { typed: { ...served, lines: [line()] } }, undefined],
  [
    'goods in a stored invoice about services',
    { stored: served, typed: { lines: [product] } },
    /"Servicios"/,
  ],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

test('what is paid at once is due on its date, until another day is chosen', () => {
  const context = open({ typed: { date: '2027-01-05', dueDate: '2027-02-04', term: 30 } });
  choose(context, 'saleCondition', 'CREDIT_CARD');
  expect(context.record).toMatchObject({ term: 30, dueDate: '2027-02-04' });
  choose(context, 'saleCondition', 'CASH');
  expect(context.record).toMatchObject({ term: 0, dueDate: '2027-01-05' });
  choose(context, 'dueDate', '2027-01-20');
  expect(sentLike(context, { dueDate: 0 })).toEqual({ dueDate: '2027-01-20' });
});

test('only services have a period, which another concept does not erase', () => {
  const context = open({ typed: served });
  expect(sentLike(context, january)).toEqual(january);
  choose(context, 'saleConcept', 'PRODUCTS');
  const none = { startDateService: '', endDateService: '' };
  expect(sentLike(context, none)).toEqual(none);
  choose(context, 'saleConcept', 'PRODUCTS_SERVICES');
  expect(sentLike(context, january)).toEqual(january);
});

test('a service cannot end before it begins', () => {
  const context = open({ typed: served });
  choose(context, 'startDateService', january.endDateService);
  expect(refusalOf(context)).toBeUndefined();
  choose(context, 'startDateService', '2027-02-01');
  expect(refusalOf(context)).toMatch(/fecha fin/);
});

test('an invoice of letter X is not issued; with another letter the box is ticked as it was', () => {
  const context = open({ typed: { ...sold, status: 'draft' } });
  const issued = (generateStamp: boolean) => ({
    stamp: { generateStamp },
    status: generateStamp ? 'open' : 'draft',
  });
  for (const [subDocumentType, isIssued] of [
    ['INVOICE_X', false],
    ['INVOICE_B', true],
  ] as const) {
    context.record.numberTemplate = { id: 2, subDocumentType };
    expect(sentLike(context, issued(isIssued))).toEqual(issued(isIssued));
  }
  context.record.stamp!.generateStamp = false;
  expect(sentLike(context, issued(false))).toEqual(issued(false));
});
