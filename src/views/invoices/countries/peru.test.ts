/*
 * Tests the Peruvian invoice rules: required values, the locked operation type, the stamp
 * deadline, instalments and the correction of stored numbers. `newContext` builds the form's
 * state, and changes go through `changeField` where the reaction to a change matters, or straight
 * into the record where it doesn't. `explainStampDeadline` is mocked, so the tests can count its
 * calls and recognise it as the dialog of a check. Dates for the deadline are relative to today.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it, test, vi } from 'vitest';
import type { RemoteConfig } from '@/core/remoteConfig';
import { line } from '@/documents/testContext';
import { firstProblem, setAt } from '@/forms/checks';
import { editInstalment } from '../instalments';
import { checksOf, fieldsOf } from '../invoiceFields';
import { explainStampDeadline } from '../stampDeadline';
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import peru from './peru';

// The rest of the module stays real, so the deadline itself is still calculated; only the
// explanation shown to the user is replaced.
vi.mock('../stampDeadline', async (original) => ({
  ...(await original<object>()),
  explainStampDeadline: vi.fn(),
}));
beforeEach(() => void vi.mocked(explainStampDeadline).mockClear());

const newContext = (options?: ContextOptions) => contextOf('peru', peru, options);

/**
 * A negative number gives a date in the future: -1 is tomorrow.
 */
const daysAgo = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD');
const instalment = (number: number, amount: number) => ({ number, dueDate: '2027-02-28', amount });
/**
 * Two instalments that the user manages by hand, without the amounts. Cases add `quotas` where the
 * sum matters.
 */
const credit = { paymentMethod: 'CREDIT', numberQuotas: 2, periodicity: 'MANUAL' };
const cash = { paymentMethod: 'CASH' };

// The invoice's total is 10,000.
it.each<[string, ContextOptions, RegExp | undefined]>([
  ['no operation type', { typed: { operationType: '' } }, /tipo de operación/],
  ['no payment method', {}, /forma de pago es obligatoria/],
  ['cash', { typed: cash }, undefined],
  ['credit without instalments', { typed: { paymentMethod: 'CREDIT' } }, /número de cuotas/],
  ['credit without a periodicity', { typed: { ...credit, periodicity: '' } }, /Periodicidad/],
  [
    'instalments with a wrong sum',
    { typed: { ...credit, quotas: [instalment(1, 5000), instalment(2, 4999.99)] } },
    /suma total/,
  ],
  [
    'instalments with the right sum',
    { typed: { ...credit, quotas: [instalment(1, 9000), instalment(2, 1000)] } },
    undefined,
  ],
  ['a ticket', { typed: { documentInvoice: 'saleTicket', paymentMethod: 'CREDIT' } }, undefined],
  ['a stored invoice', { stored: { operationType: 'INTERNAL_SALE' } }, /forma de pago es obligatoria/],
])('%s: the error is $2', (_, options, error) => {
  // With the total of 10,000, 5,000 and 4,999.99 are a cent short and give the message about the
  // sum, while 9,000 and 1,000 pass. An empty string stands for no error.
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

// A stored invoice without an operation type must stay editable, or the missing value could never
// be filled in.
it.each<[string, ContextOptions, boolean]>([
  ['a new invoice', {}, true],
  ['a stored invoice', { stored: { operationType: 'INTERNAL_SALE' } }, true],
  ['a stored invoice that has none', { stored: {} }, false],
])('with UBL version 2.0, the operation type of %s is locked: $2', (_, options, isLocked) => {
  const context = newContext({ company: { settings: { ublVersion: '2.0' } }, ...options });
  const type = fieldsOf(peru).find((field) => 'path' in field && field.path === 'operationType');
  expect(type && 'path' in type && type.locked?.(context)).toBe(isLocked);
});

const withStampDeadline = (activateConditionNotificationFE: boolean): RemoteConfig => ({
  settings: { country: { peru: { activateConditionNotificationFE } } },
});
/**
 * A function, so that each case gets its own `numberTemplate`: the paper case writes
 * `isElectronic` into it, which must not reach the next case.
 */
const electronicSale = () => ({ numberTemplate: { id: 1, isElectronic: true }, ...cash });

// Warning and blocking are separate. A sale without a stamp, a ticket and a stored sale still warn
// when the date changes, but can be saved. A future date is treated like one that is too old.
it.each<[string, number, ContextOptions, { warns: boolean; blocksSave: boolean }]>([
  ['a sale two days ago', 2, {}, { warns: true, blocksSave: true }],
  ['a sale yesterday', 1, {}, { warns: false, blocksSave: false }],
  ['a sale tomorrow', -1, {}, { warns: true, blocksSave: true }],
  [
    'a sale without a stamp',
    2,
    { typed: { 'stamp.generateStamp': false } },
    { warns: true, blocksSave: false },
  ],
  ['a sale ticket', 2, { typed: { documentInvoice: 'saleTicket' } }, { warns: true, blocksSave: false }],
  [
    'a sale on paper',
    2,
    { typed: { 'numberTemplate.isElectronic': false } },
    { warns: false, blocksSave: false },
  ],
  [
    'a sale while the rule is switched off',
    2,
    { lists: { remoteConfig: withStampDeadline(false) } },
    { warns: false, blocksSave: false },
  ],
  [
    'a sale if the feature flags could not be loaded',
    2,
    { lists: { remoteConfig: undefined } },
    { warns: false, blocksSave: false },
  ],
  ['a stored sale', 2, { stored: { operationType: 'INTERNAL_SALE' } }, { warns: true, blocksSave: false }],
])('the stamp deadline has this effect on %s: $3', (_, days, options, { warns, blocksSave }) => {
  const { typed, lists, stored } = options;
  const context = newContext({
    stored,
    lists: { remoteConfig: withStampDeadline(true), ...lists },
    typed: electronicSale(),
  });
  // Writes the case's values directly by their dotted paths, on top of the electronic sale and
  // before the date changes, because the reaction to the new date depends on them.
  for (const [path, value] of Object.entries(typed ?? {})) setAt(context.record, path, value);
  changeField(context, 'date', daysAgo(days));
  // The warning doesn't undo the user's choice: the date stays as entered.
  expect(context.record.date).toBe(daysAgo(days));
  expect(explainStampDeadline).toHaveBeenCalledTimes(warns ? 1 : 0);
  // The check that blocks saving is recognised by its dialog, which must be the same function as
  // the one called for the warning.
  expect(firstProblem(context, checksOf(context))?.showDialog).toBe(
    blocksSave ? explainStampDeadline : undefined,
  );
});

test('a new total is split into equal instalments again, even if the user has changed an amount', () => {
  const context = newContext({ typed: { ...credit, periodicity: 'MONTHLY' } });
  const { record } = context;
  // There are no instalments yet, and a new total must not create them.
  peru.onTotalChange!(context);
  expect(record.quotas).toBeUndefined();
  record.quotas = [instalment(1, 5000), instalment(2, 5000)];
  // Changing one amount leaves the other at 5,000 and sets the periodicity to MANUAL, so the sum
  // is 11,000 for the moment.
  editInstalment(context, record.quotas[0]!, { amount: 6000 });
  expect(record).toMatchObject({ periodicity: 'MANUAL', quotas: [{ amount: 6000 }, { amount: 5000 }] });
  // A quantity of 3 raises the total from 10,000 to 30,000, so the two instalments become 15,000
  // each and the 6,000 is lost.
  record.lines = [line({ quantity: 3 })];
  peru.onTotalChange!(context);
  const sent = { quotas: [15_000, 15_000].map((amount) => expect.objectContaining({ amount }) as object) };
  expect(sentFields(context, sent)).toEqual(sent);
});

test('a new cash sale is sent without instalments, a stored one with its stored instalments', () => {
  const instalments = {
    numberQuotas: 2,
    periodicity: 'MANUAL',
    quotas: [instalment(1, 9000), instalment(2, 1000)],
  };
  // The sent instalments carry an `id` and `dateToshow` in addition to the entered values.
  const sentQuotas = [{ ...instalment(1, 9000), id: 1, dateToshow: '2027-02-28' }, expect.anything()];
  const none = { numberQuotas: undefined, periodicity: undefined, quotas: undefined };
  const created = newContext({ typed: { ...credit, ...instalments } });
  const stored = newContext({ stored: { ...credit, ...instalments } });
  for (const context of [created, stored]) {
    expect(sentFields(context, ['quotas'])).toEqual({ quotas: sentQuotas });
    // Makes the record differ from what was stored. The stored sale must still send 2 instalments,
    // which shows that they come from the stored invoice and not from the record.
    context.record.numberQuotas = 3;
    context.record.paymentMethod = 'CASH';
  }
  expect(sentFields(created, none)).toEqual(none);
  expect(sentFields(stored, instalments)).toEqual(instalments);
  for (const context of [created, stored]) {
    context.record.documentInvoice = 'saleTicket';
    // A ticket has neither a payment method nor instalments, even if it was stored with them.
    const ticket = { paymentMethod: undefined, ...none };
    expect(sentFields(context, ticket)).toEqual(ticket);
    // Only the sent data lacks them; the record keeps them in case the user returns to an invoice.
    expect(context.record).toMatchObject({ paymentMethod: 'CASH', quotas: instalments.quotas });
  }
});

// The number is hidden only for a template that is both inactive and automatic. Being active or
// numbered by hand is enough to show it.
it.each([
  ['active', true, true],
  ['inactive', true, false],
  ['inactive', false, true],
] as const)(
  'a stored number of an %s number template (automatic: %s) can be corrected: %s',
  (status, autoincrement, isVisible) => {
    const template = { id: 1, name: 'Talonario', documentType: 'invoice', status, autoincrement } as const;
    // The stored invoice knows only the id and number of its template, so the status and
    // `autoincrement` must be found through the id in the loaded list.
    const context = newContext({
      stored: { numberTemplate: { id: 1, number: '7' } },
      lists: { numberTemplates: [template] },
    });
    const number = fieldsOf(peru).find((field) => 'path' in field && field.path === 'numberTemplate.number');
    expect(number?.when?.(context)).toBe(isVisible);
  },
);
