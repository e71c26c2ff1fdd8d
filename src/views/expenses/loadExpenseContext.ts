import { markRaw } from 'vue';
import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { reportOnly } from '@/core/failures';
import { returnTo } from '@/core/useScreen';
import { currentVisit } from '@/core/visit';
import { loadDocumentContext } from '@/documents/form/loadDocumentContext';
import { firstProblem } from '@/forms/checks';
import { loadLists } from '@/forms/optionLists';
import { type BankAccount, getBankAccounts } from '@/services/bankAccounts';
import { getRetentions, type Retention } from '@/services/retentions';
import { draftOf, type ExpenseContext, newDraft } from './expense';
import { getExpenseById } from './expensesService';
import { detailPathOf } from './saving';
import { generalData } from './sections';

/** Everything that the form needs for a new expense, or for the one with this id. */
export async function loadExpenseContext(id?: Id): Promise<ExpenseContext> {
  const rules = { ...reportOnly, visit: currentVisit() };
  const loaders = { retentions: getRetentions, bankAccounts: getBankAccounts };
  const [document, expenseLists] = await Promise.all([
    loadDocumentContext('expense', { stored: id === undefined ? undefined : getExpenseById(id) }),
    loadLists<{ retentions: Retention[]; bankAccounts: BankAccount[] }>(loaders, rules),
  ]);
  const { record, stored, pricing } = document;
  // A payment of bills or invoices has no lines to edit, so its detail page opens instead. The promise
  // never resolves, so that the form doesn't appear.
  if ((stored?.bills?.length || stored?.invoices?.length) && rules.visit.isActive) {
    void returnTo(detailPathOf(stored));
    return new Promise(() => undefined);
  }
  const lists = markRaw({ ...document.lists, ...expenseLists });
  const context: ExpenseContext = {
    ...document,
    record: Object.assign(record, stored ? draftOf({ stored, pricing, lists }) : newDraft()),
    lists,
  };
  // If the company has closed the stored bank account, the user has to choose another.
  const problem = stored && firstProblem(context, generalData.checks);
  if (problem && rules.visit.isActive) await presentAlert(problem.message);
  return context;
}
