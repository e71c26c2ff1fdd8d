import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike } from '@/documents/stored';
import type { BankAccount } from '@/services/bankAccounts';
import type { Currency } from '@/services/currencies';
import type { Instalment } from '@/views/invoices/invoicesService';

/** A document of a payment, with the amount paid for it. */
export interface PaidDocument {
  id: Id;
  number?: NumberLike | null;
  date?: string;
  amount?: NumberLike | null;
  /** The amount that is still to be paid. */
  balance?: NumberLike;
  total?: NumberLike;
  retentions?: Omit<DocumentRetention, 'enteredAmount'>[];
  /** Peru: the instalment that was paid. */
  quota?: Instalment | null;
}

/** A payment received or made, as the service returns it. */
export interface Payment {
  id: Id;
  number?: NumberLike | null;
  date: string;
  amount: NumberLike;
  client?: { id: Id; name: string } | null;
  bankAccount?: BankAccount | null;
  paymentMethod?: string | null;
  /** With the exchange rate of this payment. Missing for the company's own currency. */
  currency?: Currency | null;
  anotation?: string | null;
  observations?: string | null;
  retentionsTotal?: NumberLike;
  numberTemplate?: { number?: NumberLike | null; documentType?: string } | null;
  invoices?: PaidDocument[];
  bills?: PaidDocument[];
}

const resource = 'payments';

export const createPayment = (payment: object): Promise<Payment> =>
  request('POST', resource, { body: payment });

export const getPaymentById = (id: Id): Promise<Payment> => request('GET', [resource, id]);

export const updatePayment = (id: Id, payment: object): Promise<Payment> =>
  request('PUT', [resource, id], { body: payment });

export const deletePayment = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);
