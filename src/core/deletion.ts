import { label, type Message, textOf } from '@/i18n';
import { ServiceError } from './api';
import { confirm, presentToast } from './dialogs';
import { withLoading } from './loading';
import { type FailureRules, handleSaveError, reportFailure } from './failures';
import { ignoreWhileBusy } from './tapGuards';
import type { ScreenPath } from './paths';
import { goBack, returnTo } from './useScreen';

interface DeleteOptions {
  header: Message;
  question: Message;
  send: () => Promise<unknown>;
  failures: FailureRules;
  successMessage: Message;
  /** Where to go when the app was opened on the record. */
  parentPath: ScreenPath;
  /** The way leads there wherever the user came from. */
  alwaysToParent?: boolean;
}

/** What a detail's delete button does: asks, deletes, and leaves the record that is no more. */
export const createDeleteHandler = ({
  header,
  question,
  send,
  failures,
  successMessage,
  parentPath,
  alwaysToParent,
}: DeleteOptions) =>
  ignoreWhileBusy(async () => {
    const isSure = await confirm({
      header: textOf(header),
      message: textOf(question),
      no: label('cancelAction'),
      yes: label('removeAction'),
      isDestructive: true,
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
    await (alwaysToParent ? returnTo : goBack)(parentPath);
    await presentToast(textOf(successMessage));
  });
