import { expect, it, test, vi } from 'vitest';
import type { ReloadList } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { InvoiceContext, InvoiceField } from '../invoice';
import { numberingFields } from '../invoiceFields';
import type { Invoice } from '../invoicesService';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import republicaDominicana from './republicaDominicana';

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const series = (id: string, code: string): NumberTemplate => ({
  id,
  name: code || 'Sin NCF',
  subDocumentType: { code },
  documentType: 'invoice',
  status: 'active',
  autoincrement: true,
  isDefault: id === '1',
  nextInvoiceNumber: '50',
});
const numberings = [series('1', 'E31'), series('2', 'E32'), series('3', '')];
const [fiscal, , internal] = numberings;
vi.mock('@/services/numberTemplates', () => ({ getNumberTemplates: () => Promise.resolve(numberings) }));

const open = ({ lists, ...more }: Case = {}) =>
  contextOf('republicaDominicana', republicaDominicana, { lists: { numberings, ...lists }, ...more });

const cash = { paymentType: 'CASH', paymentMethod: 'transfer' };
const none = { paymentType: undefined, paymentMethod: undefined };
const notElectronic = { settings: {} };

it.each<[string, Case, RegExp | undefined]>([
  ['no type', { typed: { anotation: 'x'.repeat(251) } }, /tipo de pago/],
  ['cash without a method', { typed: { paymentType: 'CASH' } }, /método de pago/],
  ['cash', { typed: cash }, undefined],
  ['credit', { typed: { paymentType: 'CREDIT' } }, undefined],
  ['a series without NCF', { typed: { numberTemplate: internal } }, undefined],
  ['no electronic invoicing', { company: notElectronic }, undefined],
  ['long notes', { typed: { anotation: 'x'.repeat(251) }, company: notElectronic }, /250 caracteres/],
  ['a stored one without a type', { stored: {} }, /tipo de pago/],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

test('credit keeps the method, another document drops both without forgetting them', () => {
  const context = open({ typed: cash });
  choose(context, 'paymentType', 'CREDIT');
  const credit = { paymentType: 'CREDIT', paymentMethod: 'transfer' };
  expect(sentLike(context, credit)).toEqual(credit);
  choose(context, 'numberTemplate', internal);
  expect(sentLike(context, none)).toEqual(none);
  choose(context, 'numberTemplate', fiscal);
  expect(sentLike(context, credit)).toEqual(credit);
});

/** Chooses one after the other, and tells the series after each: clients by theirs, or a series itself. */
const seriesAfter = (context: InvoiceContext, ...chosen: (number | string | NumberTemplate)[]) =>
  chosen.map((one) => {
    if (typeof one === 'object') choose(context, 'numberTemplate', one);
    else choose(context, 'client', { id: 3, name: 'Ana', defaultInvoiceResolution: one });
    const { id, number } = context.record.numberTemplate ?? {};
    return [id, number].filter(Boolean).join(' #');
  });

test('a client brings a series along, until one comes without', () => {
  expect(seriesAfter(open(), 2, 3, 99)).toEqual(['2', '3', '1']);
  expect(seriesAfter(open(), internal!, 2, '')).toEqual(['3', '2', '3']);
  // What the user chose stays.
  expect(seriesAfter(open(), 2, internal!, '')).toEqual(['2', '3', '3']);
  expect(seriesAfter(open(), internal!, 3, '')).toEqual(['3', '3', '3']);
});

test('a stored invoice gets the next number of a client’s series, and its own one back', () => {
  const stored = { ...cash, numberTemplate: { id: '1', number: '7' } };
  expect(seriesAfter(open({ stored }), '1', 2, '', 2, '1')).toEqual([
    '1 #7',
    '2 #50',
    '1 #7',
    '2 #50',
    '1 #7',
  ]);
});

test('a client also brings its series when they are read later', async () => {
  const context = open({ lists: { numberings: undefined } });
  expect(seriesAfter(context, 2)).toEqual(['']);
  const [field] = numberingFields as Extract<InvoiceField, { kind: 'select' }>[];
  await (field!.options(context) as ReloadList)();
  expect(context.record.numberTemplate?.id).toBe('2');
  expect(seriesAfter(context, '')).toEqual(['1']);
});

test('a new invoice that went to the tax authority is in process, a corrected one just saved', () => {
  const saved = { stamp: { legalStatus: 'PENDING' } } as Invoice;
  const said = (given?: Case) => republicaDominicana.confirmation?.(saved, open(given));
  expect(said()).toMatchObject({
    alert: expect.stringMatching(/en proceso de certificación.* DGII$/) as string,
  });
  expect(said({ stored: {} })).toBeUndefined();
});
