import { request } from '@/core/api';
import type { Id } from '@/core/company';
import { settings } from '@/core/settings';
import { attachFile, uploadFile } from '@/core/upload';
import type { DocumentRetention } from '@/documents/retentions';
import type { NumberLike, StoredDocument, StoredLine } from '@/documents/stored';
import type { BankAccount } from '@/services/bankAccounts';
import type { Bill } from '@/views/bills/billsService';
import type { PaidDocument } from '@/views/payments/paymentsService';

type PaidBill = Pick<PaidDocument, 'id' | 'number' | 'date' | 'balance' | 'total'> & Pick<Bill, 'totalPaid'>;

/** A payment made by the company, as the service returns it: an expense, or a payment of bills. */
export interface Expense extends Omit<StoredDocument, 'total' | 'items' | 'purchases'> {
  type?: 'out';
  number?: NumberLike | null;
  /** The total, in the expense's currency. */
  amount: NumberLike;
  bankAccount?: BankAccount | null;
  paymentMethod?: string | null;
  categories?: StoredLine[];
  retentions?: Omit<DocumentRetention, 'enteredAmount'>[];
  attachments?: { id: Id; name: string; url: string }[];
  numberTemplate?: { number?: NumberLike } | null;
  /** Only if bills were paid with it. */
  bills?: PaidBill[];
  /** Only if it is a payment received for invoices, which isn't an expense. */
  invoices?: PaidDocument[];
}

/** One text on a receipt, with its recognised type, such as "TOTAL". */
export interface OcrDetection {
  typeText: string;
  valueDetectionText: string;
}

const resource = 'payments';
const outgoing = { type: 'out' };

export const getExpenses = (start = 0, limit?: number): Promise<Expense[]> =>
  request('GET', resource, {
    loggableQuery: outgoing,
    query: { order_direction: 'DESC', limit, start },
  });

export const getExpenseById = (id: Id): Promise<Expense> =>
  request('GET', [resource, id], { loggableQuery: { fields: 'url' } });

export const createExpense = (expense: object): Promise<Expense> =>
  request('POST', resource, { loggableQuery: outgoing, body: expense });

export const uploadExpenseAttachment = (file: File, id: Id): Promise<string | undefined> =>
  attachFile(file, resource, id);

/** Reads a photographed receipt. The reader is another service, which needs no session. */
export const scanExpenseDocument = (photo: File): Promise<OcrDetection[]> =>
  uploadFile(`${settings.receiptReaderHost}/test/upload-image`, photo, { field: 'file', auth: false });
