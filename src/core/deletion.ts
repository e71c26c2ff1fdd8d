import { label, type Message, textOf } from '@/i18n';
import { ServiceError } from './api';
import { confirm, presentToast } from './dialogs';
import { type FailureRules, handleSaveError, reportFailure } from './failures';
import { withLoading } from './loading';
import type { ScreenPath } from './paths';
import { ignoreWhileBusy } from './tapGuards';
import { goBack, returnTo } from './useScreen';

interface DeleteOptions {
  header: Message;
  question: Message;
  send: () => Promise<unknown>;
  failures: FailureRules;
  successMessage: Message;
  /** Opens if `returnsToParent` is set or there is no page to go back to. */
  parentPath: ScreenPath;
  returnsToParent?: boolean;
}

/** Returns the handler of a detail page's delete button: asks the user, deletes the record and leaves the page. */
export const createDeleteHandler = ({
  header,
  question,
  send,
  failures,
  successMessage,
  parentPath,
  returnsToParent,
}: DeleteOptions) =>
  ignoreWhileBusy(async () => {
    const isConfirmed = await confirm({
      header: textOf(header),
      message: textOf(question),
      no: label('cancelAction'),
      yes: label('removeAction'),
      isDestructive: true,
    });
    if (!isConfirmed) return;
    try {
      await withLoading('removing', send);
    } catch (error) {
      // Another user has deleted the record, or an earlier try has succeeded after all.
      const isGone = error instanceof ServiceError && error.status === 404;
      if (!isGone) return handleSaveError(error, failures);
      reportFailure(error);
    }
    await (returnsToParent ? returnTo : goBack)(parentPath);
    await presentToast(textOf(successMessage));
  });
