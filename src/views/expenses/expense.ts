/*
 * Converts between an expense as stored, as edited in the form and as sent. `draftOf` and
 * `newDraft` return only some fields, to be merged into the record of a document that is already
 * loaded, and `draftOf` also needs that document's pricing. On saving, `bodyOf` starts from the
 * body common to all documents and replaces what differs for an expense.
 */
import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
} from '@/documents/document';
import { lineBody } from '@/documents/line';
import type { Pricing } from '@/documents/money';
import { withEnteredAmount } from '@/documents/retentions';
import { findInList } from '@/forms/fields';
import type { BankAccount } from '@/services/bankAccounts';
import type { Retention } from '@/services/retentions';
import type { Expense } from './expensesService';
import { lineTotal } from './totals';

type StoredFields = Pick<Expense, 'paymentMethod' | 'numberTemplate'>;

export interface ExpenseDraft extends DocumentDraft, StoredFields {
  bankAccount?: BankAccount | null;
}

interface ExpenseLists extends DocumentLists {
  /** Including inactive ones. */
  retentions?: Retention[];
  bankAccounts?: BankAccount[];
}

export interface ExpenseContext extends DocumentContext {
  record: ExpenseDraft;
  stored?: Expense;
  lists: ExpenseLists;
}

/** The attachments, newest first. */
export const filesOf = ({ attachments = [] }: Pick<Expense, 'attachments'>) =>
  [...attachments].sort((a, b) => Number(b.id) - Number(a.id));

/** The initial values that differ from those of other documents. */
export const newDraft = (): Partial<ExpenseDraft> => ({ seller: undefined, retentions: [] });

interface DraftInput {
  stored: Expense;
  pricing: Pricing;
  lists: Pick<ExpenseLists, 'bankAccounts'>;
}

/** The stored bank account, unless the company has closed it. */
export const bankAccountOf = ({
  stored,
  lists,
}: Partial<DraftInput> & Pick<DraftInput, 'lists'>): ExpenseDraft['bankAccount'] =>
  findInList(lists.bankAccounts, stored?.bankAccount);

/**
 * Stored retention amounts may be text, so they become numbers before the entered amount is
 * recorded: "5.00" is kept as 5.
 */
export const draftOf = ({ stored, pricing, lists }: DraftInput): Partial<ExpenseDraft> => ({
  bankAccount: bankAccountOf({ stored, lists }),
  retentions: (stored.retentions ?? []).map((retention) =>
    withEnteredAmount({ ...retention, amount: Number(retention.amount) }, pricing),
  ),
});

/**
 * Spread over a line's body, these values replace its own, and `JSON.stringify` then drops them. A
 * line with `typeItem: 'category'` is thus sent without that field.
 */
const omittedLineFields = {
  typeItem: undefined,
  discount: undefined,
  reference: undefined,
  priceLists: undefined,
  haveimportRequest: undefined,
};

/**
 * The spreads come first so that the fields after them win. A `numberTemplate` of null stays null,
 * while an existing one loses just its number.
 */
export function bodyOf(context: ExpenseContext) {
  const { client, currencyTemp, retentions, numberTemplate, lines } = context.record;
  return {
    ...documentBody(context),
    type: 'out',
    clientTemp: client,
    categories: lines.map((line) => ({
      ...lineBody(line, context),
      ...omittedLineFields,
      total: lineTotal(line),
      create: false,
    })),
    retentions: retentions?.map((retention) => ({
      ...retention,
      enteredAmount: undefined,
      currencyPrice: currencyTemp,
    })),
    numberTemplate: numberTemplate && { ...numberTemplate, number: undefined },
  };
}
