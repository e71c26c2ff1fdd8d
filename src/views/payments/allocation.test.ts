/*
 * Checks how the amount of an allocation is limited, recalculated and prepared for sending. The
 * tables state only what differs from one shared document with 1000 left to pay. Limits and sent
 * amounts come from a single call per row, whereas the retention table feeds each result into the
 * next step. The last two tables write company details to storage first, because the rounding
 * depends on them. Rows share the objects below, so code under test must return changed copies.
 */
import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import type { Instalment } from '@/views/invoices/invoicesService';
import { type Allocation, type AppliedRetention, exactAmount, maxAmount, withRetentions } from './allocation';
import { totalAmountOf } from './payment';

/**
 * The balance is text here, so it has to become a number before a stored amount is added. Joined
 * as text, '1000.00' and 181 would give 1000.00181.
 */
const document = { id: 5, date: '2027-01-02', total: 1200, balance: '1000.00' };
const instalment: Instalment = { number: 1, dueDate: '2027-02-01', amount: 400, missingAmount: 100.1 };

/**
 * Without overrides `isStored` is missing, so the retention counts as new and is subtracted from
 * the balance.
 */
const retention = (amount: number, overrides?: Partial<AppliedRetention>): AppliedRetention => ({
  id: 2,
  name: 'Fuente',
  percentage: '2.50',
  amount,
  ...overrides,
});
const storedRetention = retention(19, { isStored: true });
/**
 * The 181 paid and the 19 withheld make 200, which counts as unpaid once the retention is removed.
 */
const stored = { id: 5, amount: '181', retentions: [retention(19)] };

// While the stored retention is kept, 181 + 19 - 19 is added to the 1000, which gives 1181.
// Without it the limit is 1200. The new retention of 50 changes nothing, because the limit takes
// off stored ones only.
it.each<[string, number, Partial<Allocation>]>([
  ['a new payment', 1000, { amount: 300 }],
  ['an unchanged stored payment', 1181, { stored, retentions: [storedRetention] }],
  ['a stored payment without its retention', 1200, { stored, retentions: [] }],
  ['a stored payment with a new retention', 1181, { stored, retentions: [storedRetention, retention(50)] }],
  ['an instalment', 100.1, { instalment }],
  [
    'an instalment of an invoice with a lower balance',
    100.09,
    { instalment, document: { ...document, balance: 100.09 } },
  ],
  // 100.1 + 200.2 is 300.29999999999995.
  ['a stored instalment', 300.3, { instalment, stored: { id: 5, amount: 200.2 } }],
])('the amount of %s is limited to %d', (_, max, allocation) => {
  expect(maxAmount({ document, amount: null, ...allocation })).toBe(max);
});

/** The user adds a retention of this amount, removes the first retention, or types the amount to pay. */
type Step = number | 'remove' | { typed: number | null };

/**
 * Typing leaves `retentions` and `isCalculated` as they are. `withRetentions` therefore recognises
 * a typed amount only by comparing it with the calculated one.
 */
function applyStep(allocation: Allocation, step: Step): Allocation {
  const { retentions = [] } = allocation;
  if (typeof step === 'object') return { ...allocation, amount: step.typed };
  // Removal takes the oldest entry. In a stored payment that is the stored 19, even if 50 has been
  // added since.
  const newRetentions = step === 'remove' ? retentions.slice(1) : [...retentions, retention(step)];
  return withRetentions(allocation, newRetentions);
}

function amountsAfterSteps(start: Partial<Allocation>, steps: Step[]): (number | null)[] {
  // `start` comes last, so an explicit `retentions: undefined` replaces the empty list, which the
  // last row needs.
  let allocation: Allocation = { document, amount: null, retentions: [], ...start };
  return steps.map((step) => (allocation = applyStep(allocation, step)).amount);
}

const clear = { typed: null };
const storedAllocation = { amount: 181, stored, retentions: [storedRetention] };
/**
 * Nothing is left on this document, so the 1000 that can be paid again comes from the stored
 * amount alone.
 */
const fullPayment = {
  document: { ...document, balance: 0 },
  amount: 1000,
  stored: { id: 5, amount: '1000' },
};

// For the cleared stored payment, the new 50 gives 1181 - 50 = 1131 and the next 100 gives 1031.
// Removing the stored 19 then raises the base to 1200, and 1200 - 150 is 1050.
it.each<[string, Partial<Allocation>, Step[], (number | null)[]]>([
  [
    'a new amount is the balance minus all retentions',
    {},
    [19, 50, 'remove', 'remove'],
    [981, 931, 950, 1000],
  ],
  ['a new amount follows a corrected retention', {}, [19, 'remove', 15], [981, 1000, 985]],
  ['a new amount is never below 0', {}, [1500, 'remove'], [0, 1000]],
  ['a typed amount stays', { amount: 500 }, [19, 'remove'], [500, 500]],
  ['a typed amount stays, even if it is the whole balance', { amount: 1000 }, [19, 'remove'], [1000, 1000]],
  ['a typed 0 stays', { amount: 0 }, [19], [0]],
  [
    'an amount typed over a calculated one stays',
    {},
    [19, { typed: 500 }, 50, 'remove'],
    [981, 500, 500, 500],
  ],
  [
    'a cleared amount is calculated again with the next retention',
    {},
    [19, clear, 50, 'remove'],
    [981, null, 931, 950],
  ],
  [
    'a stored amount grows only if less is withheld than before',
    storedAllocation,
    [50, 'remove', 'remove'],
    [181, 181, 200],
  ],
  [
    'a stored amount never falls below its stored value',
    storedAllocation,
    ['remove', 15, 50],
    [200, 185, 181],
  ],
  [
    'a stored amount that the user has changed stays',
    { ...storedAllocation, amount: 100 },
    ['remove', 15],
    [100, 100],
  ],
  [
    'a cleared stored amount is calculated like a new one',
    storedAllocation,
    [clear, 50, 100, 'remove'],
    [null, 1131, 1031, 1050],
  ],
  [
    'a cleared stored amount is calculated like a new one, even if it had paid the whole document',
    fullPayment,
    [clear, 100, 50, 'remove', 'remove'],
    [null, 900, 850, 950, 1000],
  ],
  ['a cleared stored amount is never below 0', fullPayment, [clear, 1500, 'remove'], [null, 0, 1000]],
  [
    'an amount typed after clearing stays',
    storedAllocation,
    [clear, 50, { typed: 181 }, 9],
    [null, 1131, 181, 181],
  ],
  [
    'a cleared amount stays empty until a retention is added',
    storedAllocation,
    [clear, 'remove', 15],
    [null, null, 1185],
  ],
  ['a missing list of retentions is like an empty one', { retentions: undefined }, [19], [981]],
])('when retentions are added or removed, %s', (_, start, steps, amounts) => {
  expect(amountsAfterSteps(start, steps)).toEqual(amounts);
});

// 38 matches the rounded 37.84, so the exact balance is sent. 37 matches no rounded candidate and
// is sent as typed.
it.each<[string, number, Partial<Allocation>]>([
  ['the balance', 37.84, { amount: 38 }],
  ['the balance after a retention', 32.84, { amount: 33, retentions: [retention(5)] }],
  ['a balance of less than 1 after a retention', 0.54, { amount: 1, retentions: [retention(37.3)] }],
  ['a part of the balance', 37, { amount: 37 }],
  ['an unchanged stored amount', 10.4, { amount: 10, stored: { id: 5, amount: '10.4' } }],
  ['the sum of balance and stored amount', 47.84, { amount: 48, stored: { id: 5, amount: '10' } }],
])('if the company uses no decimals, %s is sent as %d', (_, sent, allocation) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', decimalPrecision: 0 });
  const withCents = { ...document, balance: '37.84' };
  expect(exactAmount({ document: withCents, amount: null, ...allocation })).toBe(sent);
});

// The two ways of rounding turn 1000.005 into 1000.01 and 1000. `exactAmount` accepts both as full
// payment, while the total still shows what the user entered.
it.each([
  ['as it is shown', 1000],
  ['as the form suggests it', 1000.01],
])('a balance of 1000.005 is settled if the user pays it %s', (_, amount) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'peru', decimalPrecision: 2 });
  const allocation = { document: { ...document, balance: 1000.005 }, amount };
  expect(exactAmount(allocation)).toBe(1000.005);
  expect(totalAmountOf({ allocations: [allocation] })).toBe(amount);
});
