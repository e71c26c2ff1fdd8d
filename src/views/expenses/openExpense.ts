/*
 * Prepares the context of the expense form. The document and the two lists of options are
 * requested at the same time, and the lists are then added to the document's context before its
 * general data is checked.
 */
import { markRaw } from 'vue';
import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { silently } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { openDocument } from '@/documents/form/openDocument';
import { firstProblem } from '@/forms/checks';
import { loadLists } from '@/forms/countries';
import { type BankAccount, getBankAccounts } from '@/services/bankAccounts';
import { getRetentions, type Retention } from '@/services/retentions';
import { draftOf, type ExpenseContext, newDraft } from './expense';
import { getExpenseById } from './expensesService';
import { generalData } from './sections';

/** Everything that the form needs for a new expense, or for the one with this id. */
export async function openExpense(id?: Id): Promise<ExpenseContext> {
  // Read before the first `await`, so it is the visit during which the call was made, not a later
  // one.
  const rules = { ...silently, visit: currentVisit() };
  const calls = { retentions: getRetentions, bankAccounts: getBankAccounts };
  // Only the retentions fall back to an empty list. The bank accounts may stay undefined.
  const [document, { retentions = [], bankAccounts }] = await Promise.all([
    openDocument('expense', {
      stored:
        id === undefined ? undefined : (getExpenseById(id) as Promise<ExpenseContext['stored'] & object>),
    }),
    loadLists<{ retentions: Retention[]; bankAccounts: BankAccount[] }>(calls, rules),
  ]);
  // The same object under another type, so the assignments below change the loaded document
  // itself.
  const context = document as ExpenseContext;
  // `markRaw` keeps Vue from making the lists reactive.
  const lists = markRaw({ ...document.lists, retentions, bankAccounts });
  const { stored, money } = context;
  context.lists = lists;
  Object.assign(context.record, stored ? draftOf({ stored, money, lists }) : newDraft());
  // The company may have given up the account that was paid from.
  const problem = stored && firstProblem(context, generalData.checks);
  if (problem && rules.visit.current) await presentAlert(problem.text);
  return context;
}
