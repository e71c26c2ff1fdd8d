import type { Id } from '@/core/company';
import { type FailureRules, silently } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { updatePayment } from '@/views/payments/paymentsService';
import { bodyOf } from './expense';
import { createExpense } from './expensesService';
import { expenseChecks } from './sections';

export const detailOf = ({ id }: { id: Id }): ScreenPath => `/expenses-detail/${id}`;

const failures: FailureRules = {
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

/** What saving a new expense and a stored one have in common. */
const common = {
  unread: { ...silently, session: 'end' },
  ...{ checks: expenseChecks, body: bodyOf, failures, detail: detailOf, homeward: true },
} as const;

export const creating = {
  ...common,
  title: 'creationOf',
  send: createExpense,
  saved: 'weveRegisteredYourSpending',
  home: '/expenses',
} as const;

export const changing = (id: Id) =>
  ({
    ...common,
    title: 'editionOf',
    send: updatePayment,
    saved: 'weHaveUpdatedTheirSpending',
    home: detailOf({ id }),
  }) as const;
