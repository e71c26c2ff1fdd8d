import { request } from '@/core/api';
import type { Id } from '@/core/company';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike } from '@/documents/stored';
import type { BankAccount } from '@/services/bankAccounts';
import type { Currency } from '@/services/currencies';
import type { Instalment } from '@/views/invoices/invoicesService';

/** What a payment is to one of its documents, as the service answers. */
export interface PaidDocument {
  id: Id;
  number?: NumberLike | null;
  date?: string;
  amount?: NumberLike | null;
  /** What is still open of the document. */
  balance?: NumberLike;
  total?: NumberLike;
  retentions?: Omit<DocumentRetention, 'enteredAmount'>[];
  /** Peru: the instalment that was paid. */
  quota?: Instalment | null;
}

/** Money that came in or went out, as the service answers. */
export interface Payment {
  id: Id;
  number?: NumberLike | null;
  date: string;
  amount: NumberLike;
  client?: { id: Id; name: string } | null;
  bankAccount?: BankAccount | null;
  paymentMethod?: string | null;
  /** Only where it isn't the company's, with the rate that the payment was made at. */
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
