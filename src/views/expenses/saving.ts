/*
 * Supplies the settings for saving a new or an existing expense, chosen by whether there is an id.
 * Both variants share the checks, the body, the failure texts and the function for the path after
 * saving.
 */
import type { Id } from '@/core/company';
import { type FailureRules, reportOnly } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { updatePayment } from '@/views/payments/paymentsService';
import { bodyOf } from './expense';
import { createExpense, type Expense } from './expensesService';
import { expenseChecks } from './sections';

/** Payments received for invoices have their own detail page. */
export const detailPathOf = ({ id, invoices }: Pick<Expense, 'id' | 'invoices'>): ScreenPath =>
  invoices?.length ? `/invoices/${id}/detailPayment` : `/expenses-detail/${id}`;

const failures: FailureRules = {
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

const common = {
  loadFailures: { ...reportOnly, on401: 'endSession' },
  checks: expenseChecks,
  body: bodyOf,
  failures,
  pathAfterSave: detailPathOf,
  backAlwaysOpensParent: true,
} as const;

/**
 * When editing, the parent path is made from the id alone, without invoices, so it is the
 * expense's own detail page.
 */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        ...common,
        title: 'creationOf',
        send: createExpense,
        successMessage: 'weveRegisteredYourSpending',
        parentPath: '/expenses',
      } as const)
    : ({
        ...common,
        title: 'editionOf',
        // Expenses are stored as payments, so an existing one is changed through the payments
        // service. The id is bound here, which leaves just the body to pass.
        send: (body: object) => updatePayment(id, body),
        successMessage: 'weHaveUpdatedTheirSpending',
        parentPath: detailPathOf({ id }),
      } as const);
