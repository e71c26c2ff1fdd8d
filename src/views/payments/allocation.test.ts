import { expect, it } from 'vitest';
import type { Quota } from '@/views/invoices/invoicesService';
import { type Allocation, type AppliedRetention, limitOf, withRetentions } from './allocation';

const document = { id: 5, date: '2027-01-02', total: 1200, balance: '1000.00' };
const quota: Quota = { number: 1, dueDate: '2027-02-01', amount: 400, missingAmount: 100.1 };

const retention = (amount: number, own?: Partial<AppliedRetention>): AppliedRetention => ({
  ...{ id: 2, name: 'Fuente', percentage: '2.50', amount },
  ...own,
});
const kept = retention(19, { taken: 19, isStored: true });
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

/** Adds retentions one after another, then takes off those at the given places. */
function change(start: Partial<Allocation>, added: number[], removed: number[] = []): (number | null)[] {
  let allocation: Allocation = { document, amount: null, retentions: [], ...start };
  const amounts = added.map((amount) => {
    allocation = withRetentions(allocation, [...(allocation.retentions ?? []), retention(amount)]);
    return allocation.amount;
  });
  const left = allocation.retentions?.filter((_, place) => !removed.includes(place)) ?? [];
  return [...amounts, ...(removed.length ? [withRetentions(allocation, left).amount] : [])];
}

it.each<[string, Parameters<typeof change>, (number | null)[]]>([
  ['fills an empty amount, and gives back what it took', [{}, [19], [0]], [981, 1000]],
  ['leaves a typed amount alone', [{ amount: 500 }, [19], [0]], [500, 500]],
  ['takes 0 for a typed amount', [{ amount: 0 }, [19]], [0]],
  ['gives back only the one that took something', [{}, [19, 50], [0, 1]], [981, 981, 1000]],
  ['takes no more than there is', [{}, [1500], [0]], [0, 1000]],
  ['gives back a stored one', [{ amount: 181, stored, retentions: [kept] }, [], [0]], [200]],
  ['leaves an emptied amount empty', [{ stored, retentions: [kept] }, [], [0]], [null]],
  [
    'gives back all that an emptied amount went without',
    [{ retentions: [retention(50)] }, [19], [0, 1]],
    [931, 1000],
  ],
  [
    'gives nothing to an amount that was typed over',
    [{ amount: 100, stored, retentions: [kept] }, [], [0]],
    [100],
  ],
  ['begins a list where there was none', [{ retentions: undefined }, [19]], [981]],
])('a retention %s', (_, steps, amounts) => {
  expect(change(...steps)).toEqual(amounts);
});
