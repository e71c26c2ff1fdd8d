import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import type { Quota } from '@/views/invoices/invoicesService';
import { type Allocation, type AppliedRetention, limitOf, paidAmount, withRetentions } from './allocation';

const document = { id: 5, date: '2027-01-02', total: 1200, balance: '1000.00' };
const quota: Quota = { number: 1, dueDate: '2027-02-01', amount: 400, missingAmount: 100.1 };

const retention = (amount: number, own?: Partial<AppliedRetention>): AppliedRetention => ({
  ...{ id: 2, name: 'Fuente', percentage: '2.50', amount },
  ...own,
});
const kept = retention(19, { isStored: true });
const stored = { id: 5, amount: '181', retentions: [retention(19)] };

it.each<[string, Partial<Allocation>, number]>([
  ['new', { amount: 300 }, 1000],
  ['stored, as it was', { stored, retentions: [kept] }, 1181],
  ['stored, without its retention', { stored, retentions: [] }, 1200],
  ['stored, with another retention', { stored, retentions: [kept, retention(50)] }, 1181],
  ['an instalment', { quota }, 100.1],
  [
    'a stored instalment: 100.1 + 200.2 is a little more in binary',
    { quota, stored: { id: 5, amount: 200.2 } },
    300.3,
  ],
])('the most that can be paid: %s', (_, own, limit) => {
  expect(limitOf({ document, amount: null, ...own })).toBe(limit);
});

type Step = number | 'remove';

/** Adds retentions of these amounts, or takes off the first one, and gives the amount after each step. */
function change(start: Partial<Allocation>, steps: Step[]): (number | null)[] {
  let allocation: Allocation = { document, amount: null, retentions: [], ...start };
  return steps.map((step) => {
    const { retentions = [] } = allocation;
    const next = step === 'remove' ? retentions.slice(1) : [...retentions, retention(step)];
    allocation = withRetentions(allocation, next);
    return allocation.amount;
  });
}

const paid = { amount: 181, stored, retentions: [kept] };

it.each<[string, Partial<Allocation>, Step[], (number | null)[]]>([
  ['a new one is what all retentions leave', {}, [19, 50, 'remove', 'remove'], [981, 931, 950, 1000]],
  ['a new one is what the right retention leaves', {}, [19, 'remove', 15], [981, 1000, 985]],
  ['a new one is never less than 0', {}, [1500, 'remove'], [0, 1000]],
  ['a typed one stays', { amount: 500 }, [19, 'remove'], [500, 500]],
  ['0 is a typed one', { amount: 0 }, [19], [0]],
  ['a stored one stays with another retention', paid, [50, 'remove', 'remove'], [181, 181, 200]],
  ['a stored one gets back its retention until the next', paid, ['remove', 15, 50], [200, 185, 181]],
  ['one that was typed over stays', { ...paid, amount: 100 }, ['remove', 15], [100, 100]],
  ['an emptied one stays empty without a retention', { ...paid, amount: null }, ['remove'], [null]],
  ['where there was no list', { retentions: undefined }, [19], [981]],
])('the amount: %s', (_, start, steps, amounts) => {
  expect(change(start, steps)).toEqual(amounts);
});

/** In a company that writes no decimals. */
it.each<[string, Partial<Allocation>, number]>([
  ['all that is open', { amount: 38 }, 37.84],
  ['all that a retention leaves', { amount: 33, retentions: [retention(5)] }, 32.84],
  [
    'the little that a retention leaves, as people write it',
    { amount: 1, retentions: [retention(37.3)] },
    0.54,
  ],
  ['a part', { amount: 37 }, 37],
  ['a stored amount as it was', { amount: 10, stored: { id: 5, amount: '10' } }, 10],
  [
    'all that is open beside the stored amount',
    { amount: 48, stored: { id: 5, amount: '10', retentions: null } },
    47.84,
  ],
])('sends %s', (_, own, sent) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', decimalPrecision: 0 });
  expect(paidAmount({ document: { ...document, balance: '37.84' }, amount: null, ...own })).toBe(sent);
});
