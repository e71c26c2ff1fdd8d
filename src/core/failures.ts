import { label, type Message, type MessageKey, textOf } from '@/i18n';
import { router } from '@/shell/router';
import { trackAppErrorTriggered } from './analytics';
import { ServiceError } from './api';
import { presentAlert, presentAlertOnce, presentToast } from './dialogs';
import { expireSession } from './session';
import { storage } from './storage';
import { currentVisit, type ScreenVisit } from './visit';

type Reaction = Message | { message: Message; subHeader: MessageKey } | { run(error: ServiceError): unknown };

/**
 * What happens after a failed request, in this order:
 *
 * 1. The failure is reported.
 * 2. If `intercept` returns true, it has handled the failure, and nothing else happens.
 * 3. A 401 ends the session, depending on `on401`.
 * 4. The first rule that applies is used: `status`, `savedDespiteError`, `code`, `showServiceMessage`, `otherwise`.
 */
export interface FailureRules {
  /** The visit to the screen that sent the request. Once it has ended, only a 401 that ends the session shows a message. */
  visit?: ScreenVisit;
  /** For the screen's own analytics event. Runs before the report, and only if the response has a body. */
  onFailure?(body: unknown): void;
  intercept?(error: ServiceError): boolean;
  /** `endSessionAndShowMessage` also shows the message of these rules. */
  on401?: 'endSession' | 'endSessionAndShowMessage' | 'keepSession';
  /** By HTTP status. 0 stands for a missing response. */
  status?: Record<number, Reaction>;
  /** For errors after the record was saved. The response has the record under `responseField`, and `open` shows it. */
  savedDespiteError?: { responseField: string; open: (saved: never) => unknown; asToast?: boolean };
  /** By the error code in the body. 429 has a default message. */
  code?: Record<number, Reaction>;
  showServiceMessage?: boolean;
  otherwise?: Reaction | 'silent';
  /** For requests that can be repeated without harm: these rules also apply if no response came. */
  isIdempotent?: boolean;
}

/** Reports a failure, but shows nothing. Only a 401 still ends the session, with an alert. */
export const reportOnly: FailureRules = { otherwise: 'silent', code: { 429: { run: () => undefined } } };

export const isRateLimited = ({ status, details }: ServiceError): boolean =>
  status === 429 || Number(details.code) === 429;

const savedRecord = (
  { responseBody }: ServiceError,
  savedDespiteError: FailureRules['savedDespiteError'],
): unknown =>
  savedDespiteError &&
  (responseBody as Record<string, unknown> | undefined)?.[savedDespiteError.responseField];

/**
 * Whether nobody knows if the request was processed: there was no response, or only a gateway's 502 or 504. A gateway
 * may send a message with its 504, but an error code or a saved record can only come from the service.
 */
export function isOutcomeUnknown(
  error: unknown,
  savedDespiteError?: FailureRules['savedDespiteError'],
): boolean {
  if (!(error instanceof ServiceError) || error.status === undefined) return true;
  if (error.status === 504) return !error.details.code && !savedRecord(error, savedDespiteError);
  return error.status === 502 && error.responseBody === undefined;
}

/** Reports a failure to the developers, except for a missing response: usually only the user's network has failed. */
export function reportFailure(error: unknown): void {
  if (!(error instanceof ServiceError)) return console.error(error);
  if (error.status === undefined) return;
  trackAppErrorTriggered(
    error.endpoint,
    error.responseBody ?? { error: 'No error data' },
    router.currentRoute.value.path,
  );
}

/** Opens a record that was saved in spite of the error, so that the user doesn't save it again. */
function savedRecordReaction(error: ServiceError, { savedDespiteError }: FailureRules): Reaction | undefined {
  const saved = savedRecord(error, savedDespiteError);
  if (!savedDespiteError || !saved) return undefined;
  const { details } = error;
  return {
    async run() {
      await savedDespiteError.open(saved as never);
      if (details.error?.message)
        await (savedDespiteError.asToast ? presentToast : presentAlert)(details.error.message);
    },
  };
}

function reactionTo(error: ServiceError, rules: FailureRules): Reaction | 'silent' | undefined {
  const { code, message } = error.details;
  const isLimited = isRateLimited(error);
  return (
    rules.status?.[error.status ?? 0] ??
    savedRecordReaction(error, rules) ??
    rules.code?.[isLimited ? 429 : Number(code)] ??
    (isLimited ? 'tooManyRequest' : undefined) ??
    (rules.showServiceMessage && message && !isOutcomeUnknown(error) ? () => message : rules.otherwise)
  );
}

/** Returns whether the message for this failure must still be shown. */
function endSessionAfter401(error: ServiceError, { on401, visit }: FailureRules): boolean {
  // If the session has ended since the request, the user knows that already.
  const hasSessionEnded = error.hadSession && !storage.has('ledmor_authHeader');
  if (error.status !== 401 || on401 === 'keepSession') return !hasSessionEnded;
  // Only the first of several failed requests ends the session. A request without a session is ignored once the user
  // has left its screen.
  const isOutdated = error.hadSession ? hasSessionEnded : visit?.isActive === false;
  if (!isOutdated) void expireSession();
  return on401 === 'endSessionAndShowMessage';
}

async function handleFailure(cause: unknown, rules: FailureRules): Promise<void> {
  // An error in the app's own code is handled like a missing response, so that the user sees a message.
  const error = cause instanceof ServiceError ? cause : new ServiceError('');
  if (error !== cause) console.error(cause);
  if (error.responseBody !== undefined) rules.onFailure?.(error.responseBody);
  reportFailure(error);
  if (rules.intercept?.(error)) return;
  const needsMessage = endSessionAfter401(error, rules);
  if (!needsMessage) return;
  const reaction = reactionTo(error, rules);
  if (!reaction || reaction === 'silent' || rules.visit?.isActive === false) return;
  if (typeof reaction === 'object' && 'run' in reaction) await reaction.run(error);
  else if (typeof reaction === 'object')
    await presentAlertOnce(textOf(reaction.message), label(reaction.subHeader));
  else await presentAlertOnce(textOf(reaction));
}

export const handleLoadError = (error: unknown, rules?: FailureRules): Promise<void> =>
  handleFailure(error, {
    on401: 'endSessionAndShowMessage',
    otherwise: 'ItWasAnErrorToTheLoadDataPleaseTryAgain',
    ...rules,
  });

/** If the outcome is unknown, asks the user to check it. A form's own messages would say "failed" or "try again". */
export const handleSaveError = (error: unknown, rules: FailureRules = {}): Promise<void> =>
  handleFailure(
    error,
    isOutcomeUnknown(error, rules.savedDespiteError) && !rules.isIdempotent
      ? { otherwise: 'noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain' }
      : {
          on401: 'endSession',
          showServiceMessage: true,
          otherwise: 'anErrorHasOccurredWithTheInformationSent',
          ...rules,
        },
  );

/** Waits for a request. If it fails, handles the error and returns `undefined`. */
export async function tryLoad<T>(request: Promise<T>, rules?: FailureRules): Promise<T | undefined> {
  const visit = currentVisit();
  try {
    return await request;
  } catch (error) {
    await handleLoadError(error, { visit, ...rules });
    return undefined;
  }
}
