import dayjs from 'dayjs';
import { beforeEach, expect, it, test, vi } from 'vitest';
import type { ReleaseSettings } from '@/core/release';
import { line } from '@/documents/testContext';
import { firstProblem, setAt } from '@/forms/checks';
import { checksOf, fieldsOf } from '../invoiceFields';
import { setByHand } from '../instalments';
import { tellIssueDate } from '../issueDate';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import peru from './peru';

vi.mock('../issueDate', async (original) => ({ ...(await original<object>()), tellIssueDate: vi.fn() }));
beforeEach(() => void vi.mocked(tellIssueDate).mockClear());

type Case = NonNullable<Parameters<typeof contextOf>[2]>;
const open = (given?: Case) => contextOf('peru', peru, given);

const ago = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD');
const quota = (number: number, amount: number) => ({ number, dueDate: '2027-02-28', amount });
const credit = { paymentMethod: 'CREDIT', numberQuotas: 2, periodicity: 'MANUAL' };
const cash = { paymentMethod: 'CASH' };

// One line costs 10,000.
it.each<[string, Case, RegExp | undefined]>([
  ['no operation type', { typed: { operationType: '' } }, /tipo de operación/],
  ['no way to pay', {}, /forma de pago es obligatoria/],
  ['cash', { typed: cash }, undefined],
  ['credit without instalments', { typed: { paymentMethod: 'CREDIT' } }, /número de cuotas/],
  ['credit without a rhythm', { typed: { ...credit, periodicity: '' } }, /Periodicidad/],
  ['a wrong sum', { typed: { ...credit, quotas: [quota(1, 5000), quota(2, 4999.99)] } }, /suma total/],
  ['a right sum', { typed: { ...credit, quotas: [quota(1, 9000), quota(2, 1000)] } }, undefined],
  ['a ticket', { typed: { documentInvoice: 'saleTicket', paymentMethod: 'CREDIT' } }, undefined],
  ['a stored one', { stored: { operationType: 'INTERNAL_SALE' } }, /forma de pago es obligatoria/],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

it.each<[string, Case, boolean]>([
  ['a new invoice', {}, true],
  ['a stored one', { stored: { operationType: 'INTERNAL_SALE' } }, true],
  ['a stored one, unless it has none', { stored: {} }, false],
])('an older version locks the operation type of %s', (_, given, isLocked) => {
  const context = open({ company: { settings: { ublVersion: '2.0' } }, ...given });
  const type = fieldsOf(peru).find((field) => 'path' in field && field.path === 'operationType');
  expect(type && 'path' in type && type.locked?.(context)).toBe(isLocked);
});

const release = (activateConditionNotificationFE: boolean): ReleaseSettings => ({
  settings: { country: { peru: { activateConditionNotificationFE } } },
});
const electronic = () => ({ numberTemplate: { id: 1, isElectronic: true }, ...cash });

it.each<[string, number, Case, { warns: boolean; refuses: boolean }]>([
  ['two days ago', 2, {}, { warns: true, refuses: true }],
  ['yesterday', 1, {}, { warns: false, refuses: false }],
  ['tomorrow', -1, {}, { warns: true, refuses: true }],
  ['not issued', 2, { typed: { 'stamp.generateStamp': false } }, { warns: true, refuses: false }],
  ['a ticket', 2, { typed: { documentInvoice: 'saleTicket' } }, { warns: true, refuses: false }],
  ['on paper', 2, { typed: { 'numberTemplate.isElectronic': false } }, { warns: false, refuses: false }],
  ['switched off', 2, { lists: { release: release(false) } }, { warns: false, refuses: false }],
  ['no settings', 2, { lists: { release: undefined } }, { warns: false, refuses: false }],
  ['stored', 2, { stored: { operationType: 'INTERNAL_SALE' } }, { warns: true, refuses: false }],
])('the date of an invoice, %s', (_, days, { typed, lists, stored }, { warns, refuses }) => {
  const context = open({ stored, lists: { release: release(true), ...lists }, typed: electronic() });
  for (const [path, value] of Object.entries(typed ?? {})) setAt(context.record, path, value);
  choose(context, 'date', ago(days));
  expect(context.record.date).toBe(ago(days));
  expect(tellIssueDate).toHaveBeenCalledTimes(warns ? 1 : 0);
  expect(firstProblem(context, checksOf(context))?.showDialog).toBe(refuses ? tellIssueDate : undefined);
});

test('instalments follow the total, until somebody sets them by hand and after the next line', () => {
  const context = open({ typed: { ...credit, periodicity: 'MONTHLY' } });
  const { record } = context;
  peru.onTotalChange!(context);
  expect(record.quotas).toBeUndefined();
  record.quotas = [quota(1, 5000), quota(2, 5000)];
  setByHand(context, record.quotas[0]!, { amount: 6000 });
  expect(record).toMatchObject({ periodicity: 'MANUAL', quotas: [{ amount: 6000 }, { amount: 5000 }] });
  record.lines = [line({ quantity: 3 })];
  peru.onTotalChange!(context);
  const sent = { quotas: [15_000, 15_000].map((amount) => expect.objectContaining({ amount }) as object) };
  expect(sentLike(context, sent)).toEqual(sent);
});

test('only what is sold on credit has instalments, but a stored invoice keeps what was agreed', () => {
  const agreed = { numberQuotas: 2, periodicity: 'MANUAL', quotas: [quota(1, 9000), quota(2, 1000)] };
  const rows = [{ ...quota(1, 9000), id: 1, dateToshow: '2027-02-28' }, expect.anything()];
  const none = { numberQuotas: undefined, periodicity: undefined, quotas: undefined };
  const fresh = open({ typed: { ...credit, ...agreed } });
  const stored = open({ stored: { ...credit, ...agreed } });
  for (const context of [fresh, stored]) {
    expect(sentLike(context, { quotas: 0 })).toEqual({ quotas: rows });
    context.record.numberQuotas = 3;
    context.record.paymentMethod = 'CASH';
  }
  expect(sentLike(fresh, none)).toEqual(none);
  expect(sentLike(stored, agreed)).toEqual(agreed);
  for (const context of [fresh, stored]) {
    context.record.documentInvoice = 'saleTicket';
    const ticket = { paymentMethod: undefined, ...none };
    expect(sentLike(context, ticket)).toEqual(ticket);
    expect(context.record).toMatchObject({ paymentMethod: 'CASH', quotas: agreed.quotas });
  }
});

it.each([
  ['active', true, true],
  ['inactive', true, false],
  ['inactive', false, true],
] as const)(
  'the number in an %s series that counts by itself (%s) can be corrected: %s',
  (status, autoincrement, typed) => {
    const series = { id: 1, name: 'Talonario', documentType: 'invoice', status, autoincrement } as const;
    const context = open({
      stored: { numberTemplate: { id: 1, number: '7' } },
      lists: { numberings: [series] },
    });
    const number = fieldsOf(peru).find((field) => 'path' in field && field.path === 'numberTemplate.number');
    expect(number?.when?.(context)).toBe(typed);
  },
);
