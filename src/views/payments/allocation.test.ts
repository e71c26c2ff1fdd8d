import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import type { Instalment } from '@/views/invoices/invoicesService';
import { type Allocation, type AppliedRetention, exactAmount, maxAmount, withRetentions } from './allocation';

const document = { id: 5, date: '2027-01-02', total: 1200, balance: '1000.00' };
const instalment: Instalment = { number: 1, dueDate: '2027-02-01', amount: 400, missingAmount: 100.1 };

const retention = (amount: number, overrides?: Partial<AppliedRetention>): AppliedRetention => ({
  id: 2,
  name: 'Fuente',
  percentage: '2.50',
  amount,
  ...overrides,
});
const storedRetention = retention(19, { isStored: true });
const stored = { id: 5, amount: '181', retentions: [retention(19)] };

it.each<[string, Partial<Allocation>, number]>([
  ['a new payment', { amount: 300 }, 1000],
  ['an unchanged stored payment', { stored, retentions: [storedRetention] }, 1181],
  ['a stored payment without its retention', { stored, retentions: [] }, 1200],
  ['a stored payment with another retention', { stored, retentions: [storedRetention, retention(50)] }, 1181],
  ['an instalment', { instalment }, 100.1],
  [
    'an instalment of an invoice with a lower balance',
    { instalment, document: { ...document, balance: 100.09 } },
    100.09,
  ],
  [
    'a stored instalment, although 100.1 + 200.2 is 300.29999999999995',
    { instalment, stored: { id: 5, amount: 200.2 } },
    300.3,
  ],
])('limits the amount of %s', (_, allocation, max) => {
  expect(maxAmount({ document, amount: null, ...allocation })).toBe(max);
});

/** The user adds a retention of this amount, removes the first one, or changes the amount that is paid. */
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

const clear = { typed: null };
const storedPart = { amount: 181, stored, retentions: [storedRetention] };
const fullPayment = {
  document: { ...document, balance: 0 },
  amount: 1000,
  stored: { id: 5, amount: '1000' },
};

it.each<[string, Partial<Allocation>, Step[], (number | null)[]]>([
  [
    'a new amount to the balance without all retentions',
    {},
    [19, 50, 'remove', 'remove'],
    [981, 931, 950, 1000],
  ],
  ['a new amount again after a retention was corrected', {}, [19, 'remove', 15], [981, 1000, 985]],
  ['a new amount to at least 0', {}, [1500, 'remove'], [0, 1000]],
  ['no typed amount', { amount: 500 }, [19, 'remove'], [500, 500]],
  ['no typed amount, even if it is the whole balance', { amount: 1000 }, [19, 'remove'], [1000, 1000]],
  ['no typed 0', { amount: 0 }, [19], [0]],
  ['no amount that replaced a calculated one', {}, [19, { typed: 500 }, 50, 'remove'], [981, 500, 500, 500]],
  ['a cleared amount with the next retention', {}, [19, clear, 50, 'remove'], [981, null, 931, 950]],
  [
    'a stored amount only when a stored retention is removed',
    storedPart,
    [50, 'remove', 'remove'],
    [181, 181, 200],
  ],
  ['a stored amount to no less than it was', storedPart, ['remove', 15, 50], [200, 185, 181]],
  ['no stored amount that was changed', { ...storedPart, amount: 100 }, ['remove', 15], [100, 100]],
  [
    'a cleared stored amount like a new one',
    storedPart,
    [clear, 50, 100, 'remove'],
    [null, 1131, 1031, 1050],
  ],
  [
    'a cleared stored amount like a new one if it had paid the whole document',
    fullPayment,
    [clear, 100, 50, 'remove', 'remove'],
    [null, 900, 850, 950, 1000],
  ],
  ['a cleared stored amount to at least 0', fullPayment, [clear, 1500, 'remove'], [null, 0, 1000]],
  [
    'no amount that was typed after clearing',
    storedPart,
    [clear, 50, { typed: 181 }, 9],
    [null, 1131, 181, 181],
  ],
  ['a cleared amount only when a retention is added', storedPart, [clear, 'remove', 15], [null, null, 1185]],
  ['an amount without a list of retentions', { retentions: undefined }, [19], [981]],
])('adding or removing a retention changes %s', (_, start, steps, amounts) => {
  expect(change(start, steps)).toEqual(amounts);
});

it.each<[string, Partial<Allocation>, number]>([
  ['the balance', { amount: 38 }, 37.84],
  ['the balance after a retention', { amount: 33, retentions: [retention(5)] }, 32.84],
  ['a balance of less than 1 after a retention', { amount: 1, retentions: [retention(37.3)] }, 0.54],
  ['a part of the balance', { amount: 37 }, 37],
  ['an unchanged stored amount', { amount: 10, stored: { id: 5, amount: '10.4' } }, 10.4],
  ['the balance and the stored amount', { amount: 48, stored: { id: 5, amount: '10' } }, 47.84],
])('sends the exact amount if the company uses no decimals: %s', (_, allocation, sent) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'chile', decimalPrecision: 0 });
  const withCents = { ...document, balance: '37.84' };
  expect(exactAmount({ document: withCents, amount: null, ...allocation })).toBe(sent);
});
