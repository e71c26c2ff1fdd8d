/*
 * Prepares the data for a payment form, either for one document or for a payment that exists
 * already. `openPayment` runs the requests for the payment, the lists and the company at the same
 * time, then derives the draft from their results. `rereadPaid` fetches payment and documents once
 * more and writes them into the context it is given, without touching lists or company.
 */
import { markRaw } from 'vue';
import { getCompanyDetails, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { companyCurrencyOf } from '@/documents/document';
import { loadLists } from '@/forms/optionLists';
import { getBankAccounts } from '@/services/bankAccounts';
import { getCompanyDetailsWithSector } from '@/services/company';
import { getCurrencies } from '@/services/currencies';
import { getRetentions } from '@/services/retentions';
import { getTaxes } from '@/services/taxes';
import type { Payable } from './allocation';
import type { Direction } from './directions';
import {
  draftOf,
  newDraft,
  type PaymentContext,
  type PaymentDraft,
  type PaymentLists,
  withCurrent,
} from './payment';
import { getPaymentById, type Payment } from './paymentsService';

interface Opening {
  /** The document that a new payment is for. */
  id?: Id;
  /** The payment to change. */
  paymentId?: Id;
}

interface Paid {
  stored?: Payment;
  documents: Payable[];
}

/** Instalments have one document in common: each is read once. */
async function readPaid({ id, paymentId }: Opening, { kind, read }: Direction): Promise<Paid> {
  const stored = paymentId === undefined ? undefined : markRaw(await getPaymentById(paymentId));
  // `id` may be missing only if `paymentId` is given.
  const ids = stored ? (stored[kind] ?? []).map((entry) => entry.id) : [id!];
  // The set removes repeated ids after turning them into text. Three instalments of document 7
  // therefore cause one request, and the lookup below hands the same object to all three.
  const reading = new Map([...new Set(ids.map(String))].map((one) => [one, read(one)]));
  const documents = await Promise.all(ids.map((one) => reading.get(String(one))!));
  return { stored, documents: documents.map((document) => markRaw(document)) };
}

async function readLists(): Promise<PaymentLists> {
  // The visit is taken before the first request starts, so it is the one in which loading began.
  const rules = { ...reportOnly, visit: currentVisit() };
  const calls = {
    bankAccounts: getBankAccounts,
    retentions: getRetentions,
    taxes: getTaxes,
    currencies: getCurrencies,
  };
  return markRaw(await loadLists<PaymentLists>(calls, rules));
}

/**
 * `documents[0]` exists for a new payment, because `readPaid` then loads exactly one id.
 */
const draftFrom = ({ stored, documents }: Paid, opening: Omit<PaymentContext, 'record'>): PaymentDraft =>
  stored ? draftOf(stored, documents, opening) : newDraft(documents[0]!, opening);

/** Everything that the form needs for the payment of a document, or for a stored payment. */
export async function openPayment(direction: Direction, ids: Opening): Promise<PaymentContext> {
  // Started before the other requests and awaited after them. The later `await` on the same
  // promise still throws its original error, although the `catch` in between has swallowed a copy.
  const reading = readPaid(ids, direction);
  const [lists, refreshed] = await Promise.all([
    readLists(),
    tryLoad(getCompanyDetailsWithSector(), reportOnly),
    // What fails beside it speaks first: that may end the session.
    reading.catch(() => undefined),
  ]);
  const paid = await reading;
  const company = refreshed ?? getCompanyDetails();
  const opening = {
    direction: markRaw(direction),
    lists,
    company,
    companyCurrency: companyCurrencyOf(company).code,
  };
  return { ...opening, record: draftFrom(paid, opening), stored: paid.stored };
}

/** Reads again what is left to pay. */
export async function rereadPaid(context: PaymentContext, ids: Opening): Promise<void> {
  const paid = await readPaid(ids, context.direction);
  // The fresh draft serves as a source for `withCurrent`. Other fields of the record keep the
  // user's input.
  context.record.allocations = withCurrent(context.record, draftFrom(paid, context));
  context.stored = paid.stored;
}
