import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, isUnanswered, reportOnly, tryLoad } from '@/core/failures';
import { keepUnchanged } from '@/core/leaveGuard';
import { label } from '@/i18n';

/**
 * A form is out of date once a save has failed: somebody else has changed what it depends on, or that save itself has,
 * if only its answer was lost. What it depends on is read again, and nothing more is sent before that.
 */
export function createStaleFormCheck<C>(reread: (context: C) => Promise<unknown>) {
  /** The form whose save failed, and whether that was lost; nothing once it is up to date. */
  let last: { context: C; wasLost: boolean } | undefined;

  async function read(context: C, rules: FailureRules): Promise<void> {
    const reading = withLoading('saving', () => keepUnchanged(() => reread(context)));
    await tryLoad(
      reading.then(() => (last = undefined)),
      rules,
    );
  }

  return {
    async failed(context: C, error: unknown): Promise<void> {
      last = { context, wasLost: isUnanswered(error) };
      await read(context, { ...reportOnly, session: 'stay' });
    },

    /** Whether the form may be sent. Users first have to see what has become of a save that was lost. */
    async isCurrent(context: C): Promise<boolean> {
      const failed = last;
      // One that was opened anew has read everything.
      if (failed?.context !== context) return true;
      await read(context, { session: 'end', serverText: true });
      if (last) return false;
      if (failed.wasLost) await presentAlert(label('noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain'));
      return !failed.wasLost;
    },
  };
}
