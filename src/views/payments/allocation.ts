import { getDecimalPrecision, type Id } from '@/core/company';
import { roundToCompanyDecimals, roundWithToFixed, stripFloatError } from '@/documents/money';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike, StoredDocument } from '@/documents/stored';
import { sum } from '@/documents/totals';
import type { Instalment } from '@/views/invoices/invoicesService';
import type { PaidDocument } from './paymentsService';

/** The fields of an invoice or bill that payments need. */
export interface PayableDocument extends Pick<StoredDocument, 'items' | 'currency' | 'date' | 'total'> {
  id: Id;
  numberTemplate?: { number?: NumberLike | null; documentType?: string } | null;
  balance?: NumberLike;
  totalPaid?: NumberLike;
  retentionsTotal?: NumberLike;
  quotas?: Instalment[];
}

export interface AppliedRetention extends DocumentRetention {
  /** The service has already subtracted this retention from the balance. */
  isStored?: boolean;
}

/** The part of a payment for one document, or for one of its instalments. */
export interface Allocation {
  document: PayableDocument;
  amount: number | null;
  /** `undefined` for an instalment, which is sent without this field. */
  retentions?: AppliedRetention[];
  instalment?: Instalment;
  /** This allocation as it is stored, without the user's changes. */
  stored?: PaidDocument;
  /** The amount was empty when a retention was added. Since then it is calculated from the balance. */
  isCalculated?: boolean;
}

const sumOfAmounts = (rows: readonly { amount?: NumberLike | null }[] = []): number =>
  sum(rows.map(({ amount }) => Number(amount ?? 0)));

/*
 * The balance of a document is what remains after all stored payments. While the user edits one of them, its part
 * counts as unpaid. Example: an invoice of 140, of which a stored payment has paid 30 and withheld 10. The balance is
 * 100, and the payment can be changed to at most
 *
 *     130 = 100 + 30         with the retention
 *     140 = 100 + 30 + 10    without the retention
 */

/** The part of a stored payment that counts as unpaid: 30 or 40 in the example. */
export function amountCountedAsUnpaid({ stored, retentions = [] }: Allocation): number {
  if (!stored) return 0;
  const keptRetentions = retentions.filter(({ isStored }) => isStored);
  return Number(stored.amount ?? 0) + sumOfAmounts(stored.retentions) - sumOfAmounts(keptRetentions);
}

/**
 * 130 or 140 in the example. An instalment's balance is at most the document's. Not rounded to the 8 decimals of
 * `stripFloatError`, because 66.66666667 would be more than two thirds of 100.
 */
function balanceWithoutPayment(allocation: Allocation): number {
  const { document, instalment } = allocation;
  const documentBalance = Number(document.balance);
  const balance = Math.min(documentBalance, Number(instalment?.missingAmount ?? documentBalance));
  const addedAmount = amountCountedAsUnpaid(allocation);
  return addedAmount ? Number((balance + addedAmount).toPrecision(15)) : balance;
}

export const maxAmount = (allocation: Allocation): number =>
  roundToCompanyDecimals(balanceWithoutPayment(allocation));

/** Subtracts only new retentions, because the service has already subtracted the stored ones. */
function balanceAfterRetentions(allocation: Allocation): number {
  const balance = balanceWithoutPayment(allocation);
  const withheld = sumOfAmounts(allocation.retentions?.filter(({ isStored }) => !isStored));
  return Math.max(0, withheld ? stripFloatError(balance - withheld) : balance);
}

/**
 * The amount that the form fills in. A stored amount only grows, by what is no longer withheld: without the retention,
 * the 30 of the example become 40.
 */
function calculatedAmount(allocation: Allocation): number | null {
  const { isCalculated, stored, retentions } = allocation;
  if (isCalculated) return roundToCompanyDecimals(balanceAfterRetentions(allocation));
  if (!stored) return null;
  const noLongerWithheld = sumOfAmounts(stored.retentions) - sumOfAmounts(retentions);
  return roundToCompanyDecimals(Number(stored.amount ?? 0) + Math.max(0, noLongerWithheld));
}

/**
 * Replaces the retentions and recalculates the amount, unless the user has typed it. An empty amount stays empty until
 * a retention is added, because users clear amount and retentions to remove a document from a payment.
 */
export function withRetentions(allocation: Allocation, retentions: AppliedRetention[]): Allocation {
  const { amount, retentions: previous = [] } = allocation;
  const isEmpty = amount === null;
  const recalculates = isEmpty
    ? retentions.length > previous.length
    : amount === calculatedAmount(allocation);
  if (!recalculates) return { ...allocation, retentions };
  const changed = { ...allocation, retentions, isCalculated: isEmpty || allocation.isCalculated };
  return { ...changed, amount: calculatedAmount(changed) };
}

/**
 * The amount to send. A company without decimals sees a balance of 37.84 as 38. If the user pays 38, 37.84 is sent, so
 * that the document is settled. In the same way, an unchanged stored amount keeps its decimals.
 *
 * With two decimals, a balance of 1000.005 is shown as 1,000.00, but the form suggests 1,000.01: both settle it.
 */
export function exactAmount(allocation: Allocation): number {
  const { amount, stored } = allocation;
  if (!amount) return 0;
  const exactAmounts = [
    stored?.amount,
    balanceAfterRetentions(allocation),
    balanceWithoutPayment(allocation),
  ].map(Number);
  const roundedAmount = roundToCompanyDecimals(amount);
  const isPaid = (exact: number): boolean =>
    [roundToCompanyDecimals(exact), roundWithToFixed(exact, getDecimalPrecision())].includes(roundedAmount);
  return exactAmounts.find(isPaid) ?? amount;
}
