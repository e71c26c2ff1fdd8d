/*
 * Collects what the payment form works on: the stored payment, its documents, the option lists,
 * the company and an editable draft. `loadPaymentContext` starts these requests side by side and
 * builds the draft last, since it needs all the results. `reloadBalances` later repeats only the
 * part for the payment and its documents, and updates the same context object in place.
 */
import { markRaw } from 'vue';
import { getCompanyDetails, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { companyCurrencyOf } from '@/documents/document';
import { loadLists } from '@/forms/optionLists';
import { getBankAccounts } from '@/services/bankAccounts';
import { fetchCompanyDetailsWithSector } from '@/services/company';
import { getCurrencies } from '@/services/currencies';
import { getRetentions } from '@/services/retentions';
import { getTaxes } from '@/services/taxes';
import type { PayableDocument } from './allocation';
import type { Direction } from './directions';
import {
  draftOf,
  newDraft,
  type PaymentContext,
  type PaymentDraft,
  type PaymentLists,
  withReloadedDocuments,
} from './payment';
import { getPaymentById, type Payment } from './paymentsService';

interface PaymentIds {
  /** The document that a new payment is for. */
  id?: Id;
  /** The payment to change. */
  paymentId?: Id;
}

interface PaymentSource {
  stored?: Payment;
  documents: PayableDocument[];
}

/** Instalments share a document, which is loaded only once. */
async function loadPaymentSource(
  { id, paymentId }: PaymentIds,
  { documentsField, fetchDocument }: Direction,
): Promise<PaymentSource> {
  // `paymentId` takes precedence over `id`. `markRaw` keeps Vue from wrapping the loaded data in
  // reactive proxies; the draft is what the user edits.
  const stored = paymentId === undefined ? undefined : markRaw(await getPaymentById(paymentId));
  // Without a `paymentId`, the caller must pass `id`. A stored payment that lacks the field yields
  // no documents.
  const ids = stored ? (stored[documentsField] ?? []).map((entry) => entry.id) : [id!];
  // Keys are strings because an id may be a number or text. The ids 5, '5' and 6 lead to two
  // requests.
  const requests = new Map([...new Set(ids.map(String))].map((key) => [key, fetchDocument(key)]));
  // Maps over the full list again, so the documents keep the order and number of the payment's
  // entries, repeats included.
  const documents = await Promise.all(ids.map((key) => requests.get(String(key))!));
  return { stored, documents: documents.map((document) => markRaw(document)) };
}

async function loadPaymentLists(): Promise<PaymentLists> {
  const rules = { ...reportOnly, visit: currentVisit() };
  const loaders = {
    bankAccounts: getBankAccounts,
    retentions: getRetentions,
    taxes: getTaxes,
    currencies: getCurrencies,
  };
  return markRaw(await loadLists<PaymentLists>(loaders, rules));
}

/**
 * A new payment has exactly one document, the one loaded for `id`.
 */
const createDraft = (
  { stored, documents }: PaymentSource,
  context: Omit<PaymentContext, 'record'>,
): PaymentDraft => (stored ? draftOf(stored, documents, context) : newDraft(documents[0]!, context));

export async function loadPaymentContext(direction: Direction, ids: PaymentIds): Promise<PaymentContext> {
  const loadingSource = loadPaymentSource(ids, direction);
  const [lists, refreshedCompany] = await Promise.all([
    loadPaymentLists(),
    tryLoad(fetchCompanyDetailsWithSector(), reportOnly),
    // Errors of the other requests may end the session, so this error is thrown after them.
    loadingSource.catch(() => undefined),
  ]);
  const source = await loadingSource;
  // If the refresh brings nothing, the company details already at hand are used.
  const company = refreshedCompany ?? getCompanyDetails();
  const base = {
    direction: markRaw(direction),
    lists,
    company,
    companyCurrency: companyCurrencyOf(company).code,
  };
  return { ...base, record: createDraft(source, base), stored: source.stored };
}

export async function reloadBalances(context: PaymentContext, ids: PaymentIds): Promise<void> {
  const source = await loadPaymentSource(ids, context.direction);
  // Only the allocations are replaced, so a date or account entered meanwhile stays. If loading
  // fails, the context is left untouched.
  context.record.allocations = withReloadedDocuments(context.record, createDraft(source, context));
  context.stored = source.stored;
}
