import type { FailureRules } from '@/core/failures';
import { sentence, t } from '@/i18n';

/** The message for a document whose month has been closed. */
export const closedPeriodRule = ({ date }: { date: string }): FailureRules['code'] => ({
  101099: () =>
    sentence(
      t('theAccountingPeriod'),
      date.slice(0, 7),
      t('isClosedToMakeChangesSuchAsCreatingEditingDeleting'),
    ),
});
