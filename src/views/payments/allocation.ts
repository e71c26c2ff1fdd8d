import type { Id } from '@/core/company';
import { roundToCompanyDecimals, stripFloatError } from '@/documents/money';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike, StoredDocument } from '@/documents/stored';
import { sum } from '@/documents/totals';
import type { Instalment } from '@/views/invoices/invoicesService';
import type { PaidDocument } from './paymentsService';

/** An invoice or a bill, as far as its payments look at it. */
export interface Payable extends Pick<StoredDocument, 'items' | 'currency' | 'date' | 'total'> {
  id: Id;
  numberTemplate?: { number?: NumberLike | null; documentType?: string } | null;
  balance?: NumberLike;
  totalPaid?: NumberLike;
  retentionsTotal?: NumberLike;
  quotas?: Instalment[];
}

export interface AppliedRetention extends DocumentRetention {
  /** The service has counted it already. */
  isStored?: boolean;
}

/** What a payment is to one document, or to one instalment of it. */
export interface Allocation {
  document: Payable;
  amount: number | null;
  /** An instalment has no such list, not even an empty one. */
  retentions?: AppliedRetention[];
  quota?: Instalment;
  /** As it was read. */
  stored?: PaidDocument;
  /** The amount was empty when something was withheld, and follows the retentions since. */
  isFilled?: boolean;
}

export const amountsOf = (rows: readonly { amount?: NumberLike | null }[] = []): number =>
  sum(rows.map(({ amount }) => Number(amount ?? 0)));

/** What is open again because the form takes the place of what was stored. */
export function reopened({ stored, retentions = [] }: Allocation): number {
  if (!stored) return 0;
  const kept = retentions.filter(({ isStored }) => isStored);
  return Number(stored.amount ?? 0) + amountsOf(stored.retentions) - amountsOf(kept);
}

/**
 * What is open for this payment, be it a part of the smallest coin. No instalment takes more than its document.
 * A third of a sum stays one: cut after a few decimals and rounded up, it would be more than is owed.
 */
function openFor(allocation: Allocation): number {
  const { document, quota } = allocation;
  const left = Number(document.balance);
  const open = Math.min(left, Number(quota?.missingAmount ?? left));
  const ownPart = reopened(allocation);
  return ownPart ? Number((open + ownPart).toPrecision(15)) : open;
}

/** The most that can be paid. */
export const limitOf = (allocation: Allocation): number => roundToCompanyDecimals(openFor(allocation));

/** What is open less all that is withheld of it. */
function restOf(allocation: Allocation): number {
  const added = amountsOf(allocation.retentions?.filter(({ isStored }) => !isStored));
  const open = openFor(allocation);
  return Math.max(0, added ? stripFloatError(open - added) : open);
}

/** The amount that follows from the retentions. A stored one only gets back what isn't withheld any more. */
function untypedAmount(allocation: Allocation): number | null {
  const { isFilled, stored, retentions } = allocation;
  if (isFilled) return roundToCompanyDecimals(restOf(allocation));
  if (!stored) return null;
  const released = amountsOf(stored.retentions) - amountsOf(retentions);
  return roundToCompanyDecimals(Number(stored.amount ?? 0) + Math.max(0, released));
}

/**
 * With this list in place of its own. An amount that was typed stays. An empty one is worked out with the next
 * retention that is added, and only then: who takes a document out of a payment empties both.
 */
export function withRetentions(allocation: Allocation, retentions: AppliedRetention[]): Allocation {
  const { amount, retentions: before = [] } = allocation;
  const isEmpty = amount === null;
  const follows = isEmpty ? retentions.length > before.length : amount === untypedAmount(allocation);
  if (!follows) return { ...allocation, retentions };
  const next = { ...allocation, retentions, isFilled: isEmpty || allocation.isFilled };
  return { ...next, amount: untypedAmount(next) };
}

/** What is sent: whoever pays all that the company's decimals can say settles the document. What was stored stays. */
export function paidAmount(allocation: Allocation): number {
  const { amount, stored } = allocation;
  if (!amount) return 0;
  const exact = [stored?.amount, restOf(allocation), openFor(allocation)].map(Number);
  return exact.find((one) => roundToCompanyDecimals(one) === roundToCompanyDecimals(amount)) ?? amount;
}
