import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
} from '@/documents/document';
import { lineBody } from '@/documents/line';
import type { Pricing } from '@/documents/money';
import { rememberEnteredAmount } from '@/documents/retentions';
import { findInList } from '@/forms/fields';
import type { BankAccount } from '@/services/bankAccounts';
import type { Retention } from '@/services/retentions';
import type { Expense } from './expensesService';
import { lineTotal } from './totals';

type Read = Pick<Expense, 'paymentMethod' | 'numberTemplate'>;

export interface ExpenseDraft extends DocumentDraft, Read {
  /** The one that the money leaves. */
  bankAccount?: BankAccount | null;
}

interface ExpenseLists extends DocumentLists {
  /** Inactive ones, too. */
  retentions?: Retention[];
  bankAccounts?: BankAccount[];
}

export interface ExpenseContext extends DocumentContext {
  record: ExpenseDraft;
  stored?: Expense;
  lists: ExpenseLists;
}

/** The files of a stored one, newest first. */
export const filesOf = ({ attachments = [] }: Pick<Expense, 'attachments'>) =>
  [...attachments].sort((one, other) => Number(other.id) - Number(one.id));

/** What a new expense has otherwise than other documents. */
export const newDraft = (): Partial<ExpenseDraft> => ({ seller: undefined, retentions: [] });

interface Opening {
  stored: Expense;
  pricing: Pricing;
  lists: Pick<ExpenseLists, 'bankAccounts'>;
}

/** An account that the company has given up has to be chosen anew. */
export const bankAccountOf = ({
  stored,
  lists,
}: Partial<Opening> & Pick<Opening, 'lists'>): ExpenseDraft['bankAccount'] =>
  findInList(lists.bankAccounts, stored?.bankAccount);

/** What a stored expense has otherwise than other documents. */
export const draftOf = ({ stored, pricing, lists }: Opening): Partial<ExpenseDraft> => ({
  bankAccount: bankAccountOf({ stored, lists }),
  retentions: (stored.retentions ?? []).map((one) =>
    rememberEnteredAmount({ ...one, amount: Number(one.amount) }, pricing),
  ),
});

/** What only the lines of other documents are sent with. */
const notOfExpenses = {
  typeItem: undefined,
  discount: undefined,
  reference: undefined,
  priceLists: undefined,
  haveimportRequest: undefined,
};

export function bodyOf(context: ExpenseContext) {
  const { client, currencyTemp, retentions, numberTemplate, lines } = context.record;
  return {
    ...documentBody(context),
    type: 'out',
    clientTemp: client,
    categories: lines.map((line) => ({
      ...lineBody(line, context),
      ...notOfExpenses,
      total: lineTotal(line),
      create: false,
    })),
    retentions: retentions?.map((one) => ({ ...one, enteredAmount: undefined, currencyPrice: currencyTemp })),
    numberTemplate: numberTemplate && { ...numberTemplate, number: undefined },
  };
}
