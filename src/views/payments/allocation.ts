import { getDecimalPrecision, type Id } from '@/core/company';
import { roundWritten } from '@/documents/money';
import type { DocumentRetention } from '@/documents/retentions';
import type { Figure, StoredDocument } from '@/documents/stored';
import { sum } from '@/documents/totals';
import type { Quota } from '@/views/invoices/invoicesService';
import type { PaidDocument } from './paymentsService';

/** An invoice or a bill, as far as its payments look at it. */
export interface Payable extends Pick<StoredDocument, 'items' | 'currency' | 'date' | 'total'> {
  id: Id;
  numberTemplate?: { number?: Figure | null; documentType?: string } | null;
  balance?: Figure;
  totalPaid?: Figure;
  retentionsTotal?: Figure;
  quotas?: Quota[];
}

export interface AppliedRetention extends DocumentRetention {
  /** What the amount gets back without it. */
  taken?: number;
  /** The service knows it already. */
  isStored?: boolean;
}

/** What a payment is to one document, or to one instalment of it. */
export interface Allocation {
  document: Payable;
  amount: number | null;
  /** None at all is not the same as an empty list: it goes back as it was read. */
  retentions?: AppliedRetention[];
  quota?: Quota;
  /** As it was read. */
  stored?: PaidDocument;
  /** The amount as its retentions left it. Any other was typed. */
  filled?: number;
}

/** To the company's decimals. Binary sums bring noise that would turn a half down. */
export const rounded = (amount: number): number =>
  roundWritten(Number(amount.toPrecision(15)), getDecimalPrecision());

export const amountsOf = (rows: readonly { amount?: Figure | null }[]): number =>
  sum(rows.map(({ amount }) => Number(amount ?? 0)));

/** What is open again because the form takes the place of what was stored. */
export function reopened({ stored, retentions = [] }: Allocation): number {
  if (!stored) return 0;
  const kept = retentions.filter(({ isStored }) => isStored);
  return Number(stored.amount ?? 0) + amountsOf(stored.retentions ?? []) - amountsOf(kept);
}

/** The most that can be paid. */
export const limitOf = (allocation: Allocation): number => {
  const { document, quota } = allocation;
  return rounded(Number(quota ? quota.missingAmount : document.balance) + reopened(allocation));
};

/** With this list in place of its own. An amount that was typed stays. */
export function withRetentions(allocation: Allocation, retentions: AppliedRetention[]): Allocation {
  const { amount, retentions: before = [], stored, filled = Number(stored?.amount) } = allocation;
  const next = { ...allocation, retentions };
  if (amount !== null) {
    if (amount !== filled) return next;
    const removed = before.filter((one) => !retentions.includes(one));
    const whole = rounded(amount + sum(removed.map(({ taken = 0 }) => taken)));
    // One that was more than there was to pay took only that.
    const returned = removed.length ? Math.min(whole, limitOf(next)) : amount;
    return { ...next, amount: returned, filled: returned };
  }
  if (retentions.every((one) => before.includes(one))) return next;
  const withheld = amountsOf(retentions.filter(({ isStored }) => !isStored));
  const rest = Math.max(0, rounded(limitOf(next) - withheld));
  return {
    ...next,
    amount: rest,
    filled: rest,
    retentions: retentions.map((one) => ({ ...one, taken: one.amount })),
  };
}
