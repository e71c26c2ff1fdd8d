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
import {
  type Allocation,
  amountCountedAsUnpaid,
  exactAmount,
  maxAmount,
  type PayableDocument,
} from './allocation';
import type { Direction } from './directions';
import type { PaidDocument, Payment } from './paymentsService';

/** The form's data. */
export interface PaymentDraft {
  id?: Id;
  date: string;
  paymentMethod?: string | null;
  /** May be an account that the company has closed. */
  bankAccount?: BankAccount | null;
  allocations: Allocation[];
  observations?: string | null;
  anotation?: string | null;
  /** The code of the documents' currency. If the user clears it, the form restores it. */
  currencyTemp?: string | null;
  /** The exchange rate, if the user has typed it. */
  rate?: Currency['exchangeRate'];
}

/** A list that couldn't be loaded is `undefined`. */
export interface PaymentLists {
  bankAccounts?: BankAccount[];
  retentions?: Retention[];
  taxes?: Tax[];
  /** Without the company's own currency. */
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

type CompanyContext = Pick<PaymentContext, 'company' | 'companyCurrency'>;

/** The currency of the stored payment or, for a new one, of its document. */
const storedCurrencyOf = ({ record, stored }: PaymentContext) =>
  (stored ?? record.allocations[0]!.document).currency;

/**
 * The documents' currency. Its exchange rate is the first that is found: typed by the user, in the stored payment, in
 * the company's list, in the document.
 */
export function currencyOf(context: PaymentContext): Currency {
  const { record, stored, lists, company } = context;
  const storedCurrency = storedCurrencyOf(context);
  const companyCurrency = companyCurrencyOf(company);
  if (!storedCurrency || storedCurrency.code === companyCurrency.code) return companyCurrency;
  const listed = lists.currencies?.find(
    ({ code, status }) => code === storedCurrency.code && status === 'active',
  );
  const hasRate = Number(listed?.exchangeRate) > 0;
  const currency = listed && hasRate && !stored ? listed : { ...listed, ...storedCurrency };
  return { ...currency, exchangeRate: record.rate ?? currency.exchangeRate };
}

/** The chosen account, unless the company has closed it. */
export const accountOf = ({ record, lists }: PaymentContext): PaymentDraft['bankAccount'] =>
  findInList(lists.bankAccounts, record.bankAccount);

/** In Peru, each instalment of an invoice has its own allocation. */
function newAllocations(document: PayableDocument, { company }: CompanyContext): Allocation[] {
  const quotas = company?.applicationVersion === 'peru' ? (document.quotas ?? []) : [];
  if (!quotas.length) return [{ document, amount: null, retentions: [] }];
  return quotas.map((quota) => ({ document, instalment: quota, amount: null }));
}

export const newDraft = (document: PayableDocument, context: CompanyContext): PaymentDraft => ({
  date: dayjs().format('YYYY-MM-DD'),
  paymentMethod: null,
  bankAccount: null,
  allocations: newAllocations(document, context),
  observations: null,
  anotation: null,
  currencyTemp: document.currency?.code ?? context.companyCurrency,
});

/** If there is only one document, the service may return the amount only for the whole payment. */
export function paidDocumentsOf(
  payment: Payment,
  documentsField: Direction['documentsField'],
): PaidDocument[] {
  const { invoices = [], bills = [], amount } = payment;
  const hasOneDocument = invoices.length + bills.length === 1;
  const documents = payment[documentsField] ?? [];
  return hasOneDocument ? documents.map((paid) => ({ ...paid, amount: paid.amount ?? amount })) : documents;
}

function storedAllocation(stored: PaidDocument, document: PayableDocument): Allocation {
  const { quota, amount, retentions = quota ? undefined : [] } = stored;
  return {
    document,
    stored,
    instalment: quota ?? undefined,
    amount: roundToCompanyDecimals(Number(amount ?? 0)),
    retentions: retentions?.map((retention) => ({
      ...retention,
      amount: Number(retention.amount),
      isStored: true,
    })),
  };
}

/** `documents` are the payment's invoices or bills, in the same order. */
export function draftOf(
  stored: Payment,
  documents: PayableDocument[],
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
    allocations: paidDocumentsOf(stored, direction.documentsField).map((paid, index) =>
      storedAllocation(paid, documents[index]!),
    ),
    currencyTemp: currency?.code ?? companyCurrency,
  };
}

const isSameAllocation = (a: Allocation, b: Allocation): boolean =>
  isSameRecord(a.document, b.document) && String(a.instalment?.number) === String(b.instalment?.number);

/** Replaces the documents and keeps what the user has entered. */
export const withReloadedDocuments = ({ allocations }: PaymentDraft, reloaded: PaymentDraft): Allocation[] =>
  allocations.map((allocation) => {
    const { document, instalment, stored } =
      reloaded.allocations.find((candidate) => isSameAllocation(candidate, allocation)) ?? allocation;
    return { ...allocation, document, instalment, stored };
  });

function allocationBody(allocation: Allocation): object {
  const { document, instalment, retentions } = allocation;
  const instalmentFields = instalment && {
    ...instalment,
    quotaNumber: instalment.number,
    totalQuota: instalment.amount,
  };
  return {
    ...instalmentFields,
    id: document.id,
    amount: exactAmount(allocation),
    retentions: retentions?.map((retention) => ({ ...retention, isStored: undefined })),
  };
}

/** The form changes either invoices or bills, and sends the others back unchanged. */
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
    [direction.documentsField]: paid.map(allocationBody),
    bankAccount: accountOf(context),
    observations,
    anotation,
    currency: currency.code === companyCurrency ? undefined : currency,
  };
}

/** False for instalments, even if there is only one. */
export const paysSingleDocument = ({ allocations }: PaymentDraft): boolean =>
  allocations.length === 1 && !allocations[0]!.instalment;

/**
 * The sum of the exact amounts: three instalments that are shown as 33.33 can pay 100. A single amount stays as the user
 * has typed it, because 1000 can pay a balance of 1000.005, which would be rounded to 1000.01.
 */
export const totalAmountOf = ({ allocations }: Pick<PaymentDraft, 'allocations'>): number =>
  roundToCompanyDecimals(
    allocations.length === 1 ? (allocations[0]!.amount ?? 0) : sum(allocations.map(exactAmount)),
  );

/** Uses the rate of the stored payment or the document, not a typed one. `undefined` if no conversion is needed. */
export function amountInCompanyCurrency(context: PaymentContext): number | undefined {
  const currency = storedCurrencyOf(context);
  if (!currency || currency.code === context.companyCurrency) return undefined;
  return totalAmountOf(context.record) * Number(currency.exchangeRate);
}

/** Each document once, because instalments share one. */
export const documentsOf = ({ allocations }: PaymentDraft): PayableDocument[] =>
  allocations
    .map(({ document }) => document)
    .filter(
      (document, index, all) => all.findIndex((candidate) => isSameRecord(candidate, document)) === index,
    );

const isAboveLimit = (allocation: Allocation): boolean =>
  roundToCompanyDecimals(allocation.amount ?? 0) > maxAmount(allocation);

/**
 * Whether the instalments of a document together pay more than its balance. True only for the instalment that shows the
 * error: the first whose amount is too high or, if there is none, the first with an amount.
 */
function exceedsBalance(allocation: Allocation, { allocations }: PaymentDraft): boolean {
  const { document } = allocation;
  const documentAllocations = allocations.filter((other) => isSameRecord(other.document, document));
  const markedAllocation =
    documentAllocations.find(isAboveLimit) ?? documentAllocations.find(({ amount }) => amount);
  return (
    allocation === markedAllocation &&
    totalAmountOf({ allocations: documentAllocations }) >
      roundToCompanyDecimals(Number(document.balance) + sum(documentAllocations.map(amountCountedAsUnpaid)))
  );
}

/** Cast, because `Path` has no fields of list entries. */
export const amountPath = (index: number) => `allocations.${index}.amount` as 'allocations';

export const checksOf = ({ record }: PaymentContext): Check<PaymentContext>[] => {
  const { allocations } = record;
  const firstUnpaidIndex = allocations.findIndex((allocation) => maxAmount(allocation) !== 0);
  return [
    {
      path: amountPath(firstUnpaidIndex),
      isInvalid: () => !(totalAmountOf(record) > 0),
      message: () =>
        sentence(t('remember'), t('thePayment'), t('payment'), t('mustBeANumericalValueGreaterThanZero')),
    },
    ...allocations.map((allocation, index) => ({
      path: amountPath(index),
      isInvalid: () => exceedsBalance(allocation, record),
      message: 'TheValueEnteredIsGreaterThanTheBalancePayableInvoice' as const,
    })),
    { required: 'date', message: 'RememberADate' },
    {
      path: 'bankAccount',
      isInvalid: (context) => !accountOf(context),
      message: 'itIsNecessaryToSpecifyTheAccountToWhichTheMoneyWillEnter',
    },
    ...allocations.map((allocation, index) => ({
      path: amountPath(index),
      isInvalid: () => Boolean(allocation.instalment) && isAboveLimit(allocation),
      message: () => 'Recuerda que el monto no puede superar el total de la cuota',
    })),
  ];
};
