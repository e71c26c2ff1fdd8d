import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
} from '@/documents/document';
import type { Money } from '@/documents/money';
import { enteredRetention } from '@/documents/retentions';
import type { StoredDocument } from '@/documents/stored';
import { isSameChoice } from '@/forms/fields';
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
  /** Whatever their state. */
  retentions: Retention[];
  /** Nothing where they couldn't be loaded. */
  bankAccounts?: BankAccount[];
}

export interface ExpenseContext extends DocumentContext {
  record: ExpenseDraft;
  stored?: StoredDocument & Expense;
  lists: ExpenseLists;
}

/** The files of a stored one, newest first. */
export const filesOf = ({ attachments = [] }: Pick<Expense, 'attachments'>) =>
  [...attachments].sort((one, other) => Number(other.id) - Number(one.id));

/** What a new expense has otherwise than other documents. */
export const newDraft = (): Partial<ExpenseDraft> => ({ seller: undefined, retentions: [] });

interface Opening {
  stored: Expense;
  money: Money;
  lists: Pick<ExpenseLists, 'bankAccounts'>;
}

/** The same of a loaded one. An account that the company has given up has to be chosen anew. */
export const draftOf = ({ stored, money, lists }: Opening): Partial<ExpenseDraft> => ({
  bankAccount: lists.bankAccounts
    ? lists.bankAccounts.find((account) => isSameChoice(account, stored.bankAccount))
    : stored.bankAccount,
  retentions: (stored.retentions ?? []).map((one) =>
    enteredRetention({ ...one, amount: Number(one.amount) }, money),
  ),
});

interface Sent extends Omit<ExpenseDraft, 'lines' | 'comments' | 'term'> {
  categories: object[];
}

/** What only the lines of other documents have. */
const notOfExpenses = {
  typeItem: undefined,
  discount: undefined,
  reference: undefined,
  priceLists: undefined,
  haveimportRequest: undefined,
};

/** The request's body: always a new object, so that a refused save can be tried again. */
export function bodyOf(context: ExpenseContext) {
  const { client, currencyTemp, retentions, numberTemplate, lines } = context.record;
  const { categories = [], ...body }: Partial<Sent> = documentBody(context);
  return {
    ...body,
    type: 'out',
    clientTemp: client,
    categories: categories.map((line, place) => ({
      ...line,
      ...notOfExpenses,
      total: lineTotal(lines[place]!),
      create: false,
    })),
    retentions: retentions?.map((one) => ({ ...one, entered: undefined, currencyPrice: currencyTemp })),
    numberTemplate: numberTemplate && { ...numberTemplate, number: undefined },
  };
}
