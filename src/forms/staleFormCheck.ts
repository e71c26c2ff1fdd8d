import { presentAlert } from '@/core/dialogs';
import { type FailureRules, isOutcomeUnknown, reportOnly, tryLoad } from '@/core/failures';
import { ignoreChangesDuring } from '@/core/leaveGuard';
import { withLoading } from '@/core/loading';
import { label } from '@/i18n';

/**
 * After a failed save, the form may be out of date: another user has changed the data, or the save has succeeded and
 * only its response was lost. So `refresh` loads the data again, and nothing is sent until that has worked.
 */
export function createStaleFormCheck<C>(refresh: (context: C) => Promise<unknown>) {
  /** The last failed save, until the data has been loaded again. */
  let failedSave: { context: C; hadNoResponse: boolean } | undefined;

  async function tryRefresh(context: C, rules: FailureRules): Promise<void> {
    const refreshing = withLoading('saving', () => ignoreChangesDuring(() => refresh(context)));
    await tryLoad(
      refreshing.then(() => (failedSave = undefined)),
      rules,
    );
  }

  return {
    async onFailure(context: C, error: unknown): Promise<void> {
      failedSave = { context, hadNoResponse: isOutcomeUnknown(error) };
      await tryRefresh(context, { ...reportOnly, on401: 'keepSession' });
    },

    /** Whether the form may be sent. After a save without a response, the user first has to see if it succeeded. */
    async isCurrent(context: C): Promise<boolean> {
      const failed = failedSave;
      // A form that was opened after the failed save has current data.
      if (failed?.context !== context) return true;
      await tryRefresh(context, { on401: 'endSession', showServiceMessage: true });
      if (failedSave) return false;
      if (failed.hadNoResponse)
        await presentAlert(label('noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain'));
      return !failed.hadNoResponse;
    },
  };
}
