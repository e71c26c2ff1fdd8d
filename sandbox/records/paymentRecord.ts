import type { Id } from '@/core/company';
import type { Account } from '../accounts';
import type { SpentLine } from './expenseRecord';
import { bankAccounts } from '../demo/lists';
import { type JsonObject, omitEmpty, textOf } from '../fields';
import { badRequest } from '../httpError';
import { chosen, currencyOf, dayOf, type SalesRecord } from './salesRecord';
import type { Row } from '../store';

interface Party {
  id: Id;
  name: string;
  email?: string;
}

export interface Withheld {
  id: Id;
  amount: number;
}

/** What a payment is to one document, or to one instalment of it. */
export interface Allocation {
  id: string;
  amount: number;
  retentions?: Withheld[];
  /** The instalment's number. */
  quota?: string;
}

/** What a document tells of a payment. */
export interface PaymentEntry extends Row {
  date: string;
  number: string;
  paymentMethod?: string;
  amount: number;
  /** What was withheld of it. */
  retentions?: Withheld[];
  quotas?: { number: string; amount: number }[];
}

/** Money that came in or went out, for documents of a kind. */
export interface StoredPayment extends Row {
  number: string;
  date: string;
  client?: Party;
  bankAccount: Party;
  paymentMethod?: string;
  currency?: SalesRecord['currency'];
  anotation?: string;
  observations?: string;
  invoices?: Allocation[];
  bills?: Allocation[];
  /** An expense pays no documents: what it was for, what was withheld of it, and its files. */
  categories?: SpentLine[];
  retentions?: Withheld[];
  attachments?: { id: string; name: string; url: string }[];
}

export type PaymentFields = Omit<StoredPayment, 'id'>;

/** What all payments have in common, whatever they are for. */
export function paymentRecord(account: Account, sent: JsonObject, before?: StoredPayment): PaymentFields {
  const optional = {
    paymentMethod: textOf(sent.paymentMethod),
    currency: currencyOf(account, sent.currency),
    anotation: textOf(sent.anotation),
    observations: textOf(sent.observations),
  };
  const from = chosen(bankAccounts(account).rows, sent.bankAccount, before?.bankAccount);
  return {
    ...omitEmpty(optional),
    number: before?.number ?? '',
    date: dayOf(sent.date),
    client: before?.client,
    bankAccount: from ?? badRequest('La cuenta bancaria es obligatoria'),
  };
}
