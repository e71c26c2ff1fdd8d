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

/** Money that left the company, as the service answers: an expense, or what was paid on bills. */
export interface Expense extends Omit<StoredDocument, 'total' | 'items' | 'purchases'> {
  type?: 'out';
  number?: NumberLike | null;
  /** What was paid in all, in its own currency. */
  amount: NumberLike;
  bankAccount?: BankAccount | null;
  paymentMethod?: string | null;
  categories?: StoredLine[];
  retentions?: Omit<DocumentRetention, 'enteredAmount'>[];
  attachments?: { id: Id; name: string; url: string }[];
  numberTemplate?: { number?: NumberLike } | null;
  /** Only of what was paid on them. */
  bills?: PaidBill[];
  /** Only of money that came in for them, which is no expense. */
  invoices?: PaidDocument[];
}

/** One text on a receipt, and what kind of text it is taken for. */
export interface OcrDetection {
  typeText: string;
  valueDetectionText: string;
}

const resource = 'payments';
const outgoing = { type: 'out' };

export const getExpenses = (start = 0, limit?: number): Promise<Expense[]> =>
  request('GET', resource, { reportedQuery: outgoing, query: { order_direction: 'DESC', limit, start } });

export const getExpenseById = (id: Id): Promise<Expense> =>
  request('GET', [resource, id], { reportedQuery: { fields: 'url' } });

export const createExpense = (expense: object): Promise<Expense> =>
  request('POST', resource, { reportedQuery: outgoing, body: expense });

export const uploadExpenseAttachment = (file: File, id: Id): Promise<string | undefined> =>
  attachFile(file, resource, id);

/** What stands on a photographed receipt. The reader is a service of its own, which knows no session. */
export const scanExpenseDocument = (photo: File): Promise<OcrDetection[]> =>
  uploadFile(`${settings.receiptReaderHost}/test/upload-image`, photo, { field: 'file', auth: false });
