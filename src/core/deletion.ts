import { label, type Message, textOf } from '@/i18n';
import { ServiceError } from './api';
import { confirm, presentToast, withLoading } from './dialogs';
import { type FailureRules, handleSaveError, reportFailure } from './failures';
import { once } from './once';
import type { ScreenPath } from './paths';
import { goBack, goUp } from './useScreen';

interface Deletion {
  header: Message;
  question: Message;
  send: () => Promise<unknown>;
  failures: FailureRules;
  done: Message;
  /** Where to go when the app was opened on the record. */
  parentPath: ScreenPath;
  /** The way leads there wherever the user came from. */
  alwaysToParent?: boolean;
}

/** What a detail's delete button does: asks, deletes, and leaves the record that is no more. */
export const deletion = ({ header, question, send, failures, done, parentPath, alwaysToParent }: Deletion) =>
  once(async () => {
    const isSure = await confirm({
      header: textOf(header),
      message: textOf(question),
      no: label('cancelAction'),
      yes: label('removeAction'),
      removes: true,
    });
    if (!isSure) return;
    try {
      await withLoading('removing', send);
    } catch (error) {
      // Somebody else was faster, or an earlier try has arrived: it is gone, as was asked for.
      const isGone = error instanceof ServiceError && error.status === 404;
      if (!isGone) return handleSaveError(error, failures);
      reportFailure(error);
    }
    await (alwaysToParent ? goUp : goBack)(parentPath);
    await presentToast(textOf(done));
  });
