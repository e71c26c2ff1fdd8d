import type { FailureRules } from '@/core/failures';
import { sentence, useTranslations } from '@/i18n';

const { t } = useTranslations();

/** What is said of a document whose month has been closed. */
export const closedPeriod = ({ date }: { date: string }): FailureRules['code'] => ({
  101099: () =>
    sentence(
      t('theAccountingPeriod'),
      date.slice(0, 7),
      t('isClosedToMakeChangesSuchAsCreatingEditingDeleting'),
    ),
});
