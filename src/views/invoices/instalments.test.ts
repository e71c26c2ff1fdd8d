/*
 * Tests how instalments are planned, split and compared with a total. The expected values are
 * written out, so they also pin down the length of each period.
 */
import { expect, test } from 'vitest';
import { roundWithToFixed } from '@/documents/money';
import { addsUp, planInstalments, splitTotal } from './instalments';

const round = (amount: number) => roundWithToFixed(amount, 2);
/**
 * Amounts can be strings, as a form may hold them. The due date is empty because addsUp doesn't
 * read it.
 */
const instalmentsOf = (...amounts: (number | string)[]) =>
  amounts.map((amount, index) => ({ number: index + 1, dueDate: '', amount }));

// Periods are fixed numbers of days: 30 days after 31 January 2027 is 2 March.
test.each([
  ['BIWEEKLY', '2027-02-15', '2027-03-02'],
  ['MONTHLY', '2027-03-02', '2027-04-01'],
  ['BIMONTHLY', '2027-04-01', '2027-05-31'],
  ['QUARTERLY', '2027-05-01', '2027-07-30'],
  ['SEMIANNUALLY', '2027-07-30', '2028-01-26'],
  ['MANUAL', '2027-01-31', '2027-01-31'],
  [undefined, '2027-01-31', '2027-01-31'],
])('with the periodicity %s, instalments are due on %s and %s', (periodicity, ...days) => {
  expect(planInstalments(2, periodicity, 25, '2027-01-31')).toEqual([
    { number: '1', dueDate: days[0], amount: 12.5 },
    { number: '2', dueDate: days[1], amount: 12.5 },
  ]);
});

// An empty amount counts as 0, and '30' as 30.
test.each([
  [instalmentsOf(50, '30', 20), 100, true],
  [instalmentsOf(50, 30, 19.99), 100, false],
  [instalmentsOf(50, 50, ''), 100, true],
  [[], 100, false],
  [planInstalments(6, 'MONTHLY', 100, '2027-01-31'), 100, true],
  // Their sum is 3.6849999999999996.
  [splitTotal(instalmentsOf(1, 2, 3), 3.685), 3.685, true],
])('%j add up to %d: %s', (instalments, total, isEqual) => {
  expect(addsUp(instalments, total, round)).toBe(isEqual);
});
