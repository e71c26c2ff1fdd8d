import { expect, it, test } from 'vitest';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Invoice } from '../invoicesService';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import republicaDominicana from './republicaDominicana';

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const series = (id: string, code: string): NumberTemplate => ({
  ...{ id, name: code || 'Sin NCF', subDocumentType: { code }, documentType: 'invoice' },
  ...{ status: 'active', autoincrement: true, isDefault: id === '1', nextInvoiceNumber: '50' },
});
const numberings = [series('1', 'E31'), series('2', 'E32'), series('3', '')];
const [fiscal, , internal] = numberings;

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

test('a client brings a series along, and a stored invoice its next number', () => {
  const client = { id: 3, name: 'Ana', defaultInvoiceResolution: 2 };
  const context = open();
  choose(context, 'client', client);
  expect(context.record.numberTemplate?.id).toBe('2');
  choose(context, 'client', { ...client, defaultInvoiceResolution: 99 });
  expect(context.record.numberTemplate?.id).toBe('2');

  const numberTemplate = { id: '1', number: '7' };
  const stored = open({ stored: { ...cash, numberTemplate } });
  choose(stored, 'client', { ...client, defaultInvoiceResolution: '1' });
  expect(stored.record.numberTemplate?.number).toBe(7);
  choose(stored, 'client', client);
  expect(stored.record.numberTemplate).toMatchObject({ id: '2', number: 50 });
});

test('a new invoice that went to the tax authority is in process, a corrected one just saved', () => {
  const saved = { stamp: { legalStatus: 'PENDING' } } as Invoice;
  const said = (given?: Case) => republicaDominicana.confirmation?.(saved, open(given));
  expect(said()).toMatchObject({ alert: expect.stringContaining('en proceso de certificación') as string });
  expect(said({ stored: {} })).toBeUndefined();
});
