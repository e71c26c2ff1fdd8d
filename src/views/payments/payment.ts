import dayjs from 'dayjs';
import type { CompanyDetails, Id } from '@/core/company';
import { companyCurrencyOf } from '@/documents/document';
import { roundToCompanyDecimals } from '@/documents/money';
import { sum } from '@/documents/totals';
import type { Check } from '@/forms/checks';
import { findInList, isSameRecord } from '@/forms/fields';
import { sentence, t } from '@/i18n';
import type { BankAccount } from '@/services/bankAccounts';
import type { Currency } from '@/services/currencies';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import { type Allocation, limitOf, paidAmount, type Payable, reopened } from './allocation';
import type { Direction } from './directions';
import type { PaidDocument, Payment } from './paymentsService';

/** A payment as the form holds it. */
export interface PaymentDraft {
  id?: Id;
  date: string;
  paymentMethod?: string | null;
  /** As it was read or chosen; the company may have closed it since. */
  bankAccount?: BankAccount | null;
  allocations: Allocation[];
  observations?: string | null;
  anotation?: string | null;
  /** The code of the documents' currency, or nothing for a moment. */
  currencyTemp?: string | null;
  /** Only one that was typed. */
  rate?: Currency['exchangeRate'];
}

/** What the fields offer; a list that couldn't be read is missing. */
export interface PaymentLists {
  bankAccounts?: BankAccount[];
  retentions?: Retention[];
  taxes?: Tax[];
  /** Those beside the company's. */
  currencies?: Currency[];
}

export interface PaymentContext {
  record: PaymentDraft;
  stored?: Payment;
  direction: Direction;
  lists: PaymentLists;
  company: CompanyDetails | null;
  /** The code of the company's currency. */
  companyCurrency: string;
}

type Opening = Pick<PaymentContext, 'company' | 'companyCurrency'>;

/** As the payment has it, or the document that a new one is for. */
const paidCurrency = ({ record, stored }: PaymentContext) =>
  (stored ?? record.allocations[0]!.document).currency;

/**
 * That of the documents, at the list's rate if it has one. A stored payment keeps its own, and one that was typed
 * counts first.
 */
export function currencyOf(context: PaymentContext): Currency {
  const { record, stored, lists, company } = context;
  const paid = paidCurrency(context);
  const companyCurrency = companyCurrencyOf(company);
  if (!paid || paid.code === companyCurrency.code) return companyCurrency;
  const listed = lists.currencies?.find(({ code, status }) => code === paid.code && status === 'active');
  const hasRate = Number(listed?.exchangeRate) > 0;
  const currency = listed && hasRate && !stored ? listed : { ...listed, ...paid };
  return { ...currency, exchangeRate: record.rate ?? currency.exchangeRate };
}

/** The account as the company's list has it: one that it lacks has to be chosen anew. */
export const accountOf = ({ record, lists }: PaymentContext): PaymentDraft['bankAccount'] =>
  findInList(lists.bankAccounts, record.bankAccount);

/** Peru: each instalment of the invoice by itself, or the whole document. */
function openAllocations(document: Payable, { company }: Opening): Allocation[] {
  const quotas = company?.applicationVersion === 'peru' ? (document.quotas ?? []) : [];
  if (!quotas.length) return [{ document, amount: null, retentions: [] }];
  return quotas.map((quota) => ({ document, quota, amount: null }));
}

export const newDraft = (document: Payable, opening: Opening): PaymentDraft => ({
  date: dayjs().format('YYYY-MM-DD'),
  paymentMethod: null,
  bankAccount: null,
  allocations: openAllocations(document, opening),
  observations: null,
  anotation: null,
  currencyTemp: document.currency?.code ?? opening.companyCurrency,
});

/** What was paid of each document. Where there is only one, it may be told by the payment alone. */
export function entriesOf(payment: Payment, kind: Direction['kind']): PaidDocument[] {
  const { invoices = [], bills = [], amount } = payment;
  const isOnly = invoices.length + bills.length === 1;
  const entries = payment[kind] ?? [];
  return isOnly ? entries.map((entry) => ({ ...entry, amount: entry.amount ?? amount })) : entries;
}

function storedAllocation(stored: PaidDocument, document: Payable): Allocation {
  const { quota, amount, retentions = quota ? undefined : [] } = stored;
  return {
    document,
    stored,
    quota: quota ?? undefined,
    amount: roundToCompanyDecimals(Number(amount ?? 0)),
    retentions: retentions?.map((one) => ({ ...one, amount: Number(one.amount), isStored: true })),
  };
}

/** A stored payment with the documents of its entries, in their order. */
export function draftOf(
  stored: Payment,
  documents: Payable[],
  { direction, companyCurrency }: Pick<PaymentContext, 'direction' | 'companyCurrency'>,
): PaymentDraft {
  const { id, date, paymentMethod, bankAccount, observations, anotation, currency } = stored;
  return {
    id,
    date,
    paymentMethod,
    bankAccount,
    observations,
    anotation,
    allocations: entriesOf(stored, direction.kind).map((entry, place) =>
      storedAllocation(entry, documents[place]!),
    ),
    currencyTemp: currency?.code ?? companyCurrency,
  };
}

const isSamePart = (one: Allocation, other: Allocation): boolean =>
  isSameRecord(one.document, other.document) && String(one.quota?.number) === String(other.quota?.number);

/** What the form holds, with its documents as they are by now. */
export const withCurrent = ({ allocations }: PaymentDraft, current: PaymentDraft): Allocation[] =>
  allocations.map((allocation) => {
    const { document, quota, stored } =
      current.allocations.find((one) => isSamePart(one, allocation)) ?? allocation;
    return { ...allocation, document, quota, stored };
  });

function entryOf(allocation: Allocation): object {
  const { document, quota, retentions } = allocation;
  const instalment = quota && { ...quota, quotaNumber: quota.number, totalQuota: quota.amount };
  const withheld = retentions?.map((one) => ({ ...one, isStored: undefined }));
  return { ...instalment, id: document.id, amount: paidAmount(allocation), retentions: withheld };
}

/** The request's body. What the form doesn't show goes back as it was read. */
export function bodyOf(context: PaymentContext) {
  const { record, stored, direction, companyCurrency } = context;
  const { id, date, paymentMethod, observations, anotation } = record;
  const { invoices, bills } = stored ?? {};
  const currency = currencyOf(context);
  const paid = record.allocations.filter(({ amount, retentions }) => amount || retentions?.length);
  return {
    id,
    date,
    paymentMethod,
    invoices,
    bills,
    [direction.kind]: paid.map(entryOf),
    bankAccount: accountOf(context),
    observations,
    anotation,
    currency: currency.code === companyCurrency ? undefined : currency,
  };
}

/** One document as a whole: its amount is a field among the others. */
export const isSingle = ({ allocations }: PaymentDraft): boolean =>
  allocations.length === 1 && !allocations[0]!.quota;

/** What is paid in all, which is what will be sent: three thirds of 100 are 100. */
export const receivedOf = ({ allocations }: Pick<PaymentDraft, 'allocations'>): number =>
  roundToCompanyDecimals(sum(allocations.map(paidAmount)));

/** The same in the company's currency, at the rate that was stored; nothing where it is in that anyway. */
export function companyWorth(context: PaymentContext): number | undefined {
  const currency = paidCurrency(context);
  if (!currency || currency.code === context.companyCurrency) return undefined;
  return receivedOf(context.record) * Number(currency.exchangeRate);
}

/** The documents of a payment, each once: instalments share theirs. */
export const documentsOf = ({ allocations }: PaymentDraft): Payable[] =>
  allocations
    .map(({ document }) => document)
    .filter((document, place, all) => all.findIndex((one) => isSameRecord(one, document)) === place);

const isAboveLimit = (allocation: Allocation): boolean =>
  roundToCompanyDecimals(allocation.amount ?? 0) > limitOf(allocation);

/** More than is open of a document, on all of its instalments together. Only the one that is too high is told. */
function isTooMuch(allocation: Allocation, { allocations }: PaymentDraft): boolean {
  const { document } = allocation;
  const ofDocument = allocations.filter((one) => isSameRecord(one.document, document));
  const told = ofDocument.find(isAboveLimit) ?? ofDocument.find(({ amount }) => amount);
  return (
    allocation === told &&
    receivedOf({ allocations: ofDocument }) >
      roundToCompanyDecimals(Number(document.balance) + sum(ofDocument.map(reopened)))
  );
}

/** The way to an allocation's amount, for fields and checks. */
export const amountPath = (place: number) => `allocations.${place}.amount` as 'allocations';

/** In the order in which they speak. */
export const checksOf = ({ record }: PaymentContext): Check<PaymentContext>[] => {
  const { allocations } = record;
  return [
    {
      path: amountPath(allocations.findIndex((allocation) => limitOf(allocation) !== 0)),
      isInvalid: () => !(receivedOf(record) > 0),
      message: () =>
        sentence(t('remember'), t('thePayment'), t('payment'), t('mustBeANumericalValueGreaterThanZero')),
    },
    ...allocations.map((allocation, place) => ({
      path: amountPath(place),
      isInvalid: () => isTooMuch(allocation, record),
      message: 'TheValueEnteredIsGreaterThanTheBalancePayableInvoice' as const,
    })),
    { required: 'date', message: 'RememberADate' },
    {
      path: 'bankAccount',
      isInvalid: (context) => !accountOf(context),
      message: 'itIsNecessaryToSpecifyTheAccountToWhichTheMoneyWillEnter',
    },
    ...allocations.map((allocation, place) => ({
      path: amountPath(place),
      isInvalid: () => Boolean(allocation.quota) && isAboveLimit(allocation),
      message: () => 'Recuerda que el monto no puede superar el total de la cuota',
    })),
  ];
};
