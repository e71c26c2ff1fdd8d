import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import type { Instalment } from '@/views/invoices/invoicesService';
import { type Allocation, type AppliedRetention, limitOf, paidAmount, withRetentions } from './allocation';

const document = { id: 5, date: '2027-01-02', total: 1200, balance: '1000.00' };
const quota: Instalment = { number: 1, dueDate: '2027-02-01', amount: 400, missingAmount: 100.1 };

const retention = (amount: number, own?: Partial<AppliedRetention>): AppliedRetention => ({
  id: 2,
  name: 'Fuente',
  percentage: '2.50',
  amount,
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
    'an instalment of an invoice with less to pay',
    { quota, document: { ...document, balance: 100.09 } },
    100.09,
  ],
  [
    'a stored instalment: 100.1 + 200.2 is a little more in binary',
    { quota, stored: { id: 5, amount: 200.2 } },
    300.3,
  ],
])('the most that can be paid: %s', (_, own, limit) => {
  expect(limitOf({ document, amount: null, ...own })).toBe(limit);
});

/** A retention of this amount is added, the first one is taken off, or the amount's field is changed. */
type Step = number | 'remove' | { typed: number | null };

function after(allocation: Allocation, step: Step): Allocation {
  const { retentions = [] } = allocation;
  if (typeof step === 'object') return { ...allocation, amount: step.typed };
  const next = step === 'remove' ? retentions.slice(1) : [...retentions, retention(step)];
  return withRetentions(allocation, next);
}

/** The amount after each step. */
function change(start: Partial<Allocation>, steps: Step[]): (number | null)[] {
  let allocation: Allocation = { document, amount: null, retentions: [], ...start };
  return steps.map((step) => (allocation = after(allocation, step)).amount);
}

const emptied = { typed: null };
const paid = { amount: 181, stored, retentions: [kept] };
const settling = { document: { ...document, balance: 0 }, amount: 1000, stored: { id: 5, amount: '1000' } };

it.each<[string, Partial<Allocation>, Step[], (number | null)[]]>([
  ['a new one is what all retentions leave', {}, [19, 50, 'remove', 'remove'], [981, 931, 950, 1000]],
  ['a new one is what the right retention leaves', {}, [19, 'remove', 15], [981, 1000, 985]],
  ['a new one is never less than 0', {}, [1500, 'remove'], [0, 1000]],
  ['a typed one stays', { amount: 500 }, [19, 'remove'], [500, 500]],
  ['a typed one stays, be it all that is open', { amount: 1000 }, [19, 'remove'], [1000, 1000]],
  ['0 is a typed one', { amount: 0 }, [19], [0]],
  ['one that was typed over stays', {}, [19, { typed: 500 }, 50, 'remove'], [981, 500, 500, 500]],
  ['an emptied one is filled anew', {}, [19, emptied, 50, 'remove'], [981, null, 931, 950]],
  ['a stored one stays with another retention', paid, [50, 'remove', 'remove'], [181, 181, 200]],
  ['a stored one gets back its retention until the next', paid, ['remove', 15, 50], [200, 185, 181]],
  ['a stored one that was typed over stays', { ...paid, amount: 100 }, ['remove', 15], [100, 100]],
  [
    'a stored one that was emptied is as a new one',
    paid,
    [emptied, 50, 100, 'remove'],
    [null, 1131, 1031, 1050],
  ],
  [
    'so is one that had settled all',
    settling,
    [emptied, 100, 50, 'remove', 'remove'],
    [null, 900, 850, 950, 1000],
  ],
  ['it is never less than 0, either', settling, [emptied, 1500, 'remove'], [null, 0, 1000]],
  ['what is typed into an emptied one stays', paid, [emptied, 50, { typed: 181 }, 9], [null, 1131, 181, 181]],
  ['an emptied one stays empty without a retention', paid, [emptied, 'remove', 15], [null, null, 1185]],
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
  ['a stored amount as it was', { amount: 10, stored: { id: 5, amount: '10.4' } }, 10.4],
  ['all that is open beside the stored amount', { amount: 48, stored: { id: 5, amount: '10' } }, 47.84],
])('sends %s', (_, own, sent) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', decimalPrecision: 0 });
  expect(paidAmount({ document: { ...document, balance: '37.84' }, amount: null, ...own })).toBe(sent);
});
