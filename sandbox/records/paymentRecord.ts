import type { Id } from '@/core/company';
import type { Account } from '../accounts';
import type { ExpenseLine } from './expenseRecord';
import { bankAccounts } from '../demo/lists';
import { type JsonObject, omitEmpty, textOf } from '../fields';
import { badRequest } from '../httpError';
import { currencyOf, dayOf, findOrKeep, type SalesRecord } from './salesRecord';
import type { Row } from '../store';

interface LinkedRecord {
  id: Id;
  name: string;
  email?: string;
}

export interface RetentionAmount {
  id: Id;
  amount: number;
}

/** The part of a payment for one document, or for one of its instalments. */
export interface Allocation {
  id: string;
  amount: number;
  retentions?: RetentionAmount[];
  /** The instalment's number. */
  quota?: string;
}

/** A payment, as a document lists it. */
export interface PaymentEntry extends Row {
  date: string;
  number: string;
  paymentMethod?: string;
  amount: number;
  retentions?: RetentionAmount[];
  quotas?: { number: string; amount: number }[];
}

/** A payment of invoices or of bills, or an expense. */
export interface StoredPayment extends Row {
  number: string;
  date: string;
  client?: LinkedRecord;
  bankAccount: LinkedRecord;
  paymentMethod?: string;
  currency?: SalesRecord['currency'];
  anotation?: string;
  observations?: string;
  invoices?: Allocation[];
  bills?: Allocation[];
  /** Only for expenses, which pay no documents. */
  categories?: ExpenseLine[];
  retentions?: RetentionAmount[];
  attachments?: { id: string; name: string; url: string }[];
}

export type PaymentFields = Omit<StoredPayment, 'id'>;

/** The fields that payments of documents and expenses share. */
export function paymentRecord(account: Account, sent: JsonObject, before?: StoredPayment): PaymentFields {
  const optional = {
    paymentMethod: textOf(sent.paymentMethod),
    currency: currencyOf(account, sent.currency),
    anotation: textOf(sent.anotation),
    observations: textOf(sent.observations),
  };
  const bankAccount = findOrKeep(bankAccounts(account).rows, sent.bankAccount, before?.bankAccount);
  return {
    ...omitEmpty(optional),
    number: before?.number ?? '',
    date: dayOf(sent.date),
    client: before?.client,
    bankAccount: bankAccount ?? badRequest('La cuenta bancaria es obligatoria'),
  };
}
