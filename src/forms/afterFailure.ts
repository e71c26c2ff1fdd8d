import { presentAlert, withLoading } from '@/core/dialogs';
import { type FailureRules, isUnanswered, loadReference, silently } from '@/core/failures';
import { byItself } from '@/core/leaving';
import { label } from '@/i18n';

/**
 * A form is out of date once a save has failed: somebody else has changed what it depends on, or that save itself has,
 * if only its answer was lost. What it depends on is read again, and nothing more is sent before that.
 */
export function afterFailure<C>(reread: (context: C) => Promise<unknown>) {
  /** Whether the save that failed was lost; nothing once the form is up to date. */
  let lost: boolean | undefined;

  async function read(context: C, rules: FailureRules): Promise<void> {
    const reading = withLoading('saving', () => byItself(() => reread(context)));
    await loadReference(
      reading.then(() => (lost = undefined)),
      rules,
    );
  }

  return {
    async failed(context: C, error: unknown): Promise<void> {
      lost = isUnanswered(error);
      await read(context, { ...silently, session: 'stay' });
    },

    /** Whether the form may be sent. Users first have to see what has become of a save that was lost. */
    async isCurrent(context: C): Promise<boolean> {
      const wasLost = lost;
      if (wasLost === undefined) return true;
      await read(context, { session: 'end', serverText: true });
      if (lost !== undefined) return false;
      if (wasLost) await presentAlert(label('noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain'));
      return !wasLost;
    },
  };
}
