import { label, type Message, type MessageKey, textOf } from '@/i18n';
import { router } from '@/shell/router';
import { trackAppErrorTriggered } from './analytics';
import { ServiceError } from './api';
import { presentAlert, presentAlertOnce, presentToast } from './dialogs';
import { expireSession } from './session';
import { storage } from './storage';
import { currentVisit, type ScreenVisit } from './visit';

type Outcome = Message | { say: Message; sub: MessageKey } | { run(error: ServiceError): unknown };

/** What a screen says and does after a failed call; worked off from top to bottom. */
export interface FailureRules {
  /** Who asked. Once that visit is over, a failure is only reported; it may still end the session. */
  visit?: ScreenVisit;
  /** The screen's own event, for answers with a body. The general report follows it. */
  onFailure?(body: unknown): void;
  /** Deals with special answers; true ends the handling. */
  intercept?(error: ServiceError): boolean;
  /** After a 401: end the session, end it and still show the text, or leave it alone. */
  session?: 'end' | 'endAndTell' | 'stay';
  status?: Record<number, Outcome>;
  /** For answers that say "saved, but": where the body has the record, and what goes on with it. */
  savedDespiteError?: { key: string; open: (saved: never) => unknown; asToast?: boolean };
  /** By the body's code. 429 has its text everywhere, unless a row here replaces it. */
  code?: Record<number, Outcome>;
  /** Show the service's own message when it sent one. */
  serverText?: boolean;
  otherwise?: Outcome | 'silent';
  /** Has a text of its own for a call without an answer, too: trying again does nothing twice. */
  isIdempotent?: boolean;
}

/** For what a screen can do without: only reported. */
export const reportOnly: FailureRules = { otherwise: 'silent', code: { 429: { run: () => undefined } } };

/** The service limits the calls of a minute. */
export const isRateLimited = ({ status, body }: ServiceError): boolean =>
  status === 429 || Number(body.code) === 429;

const savedRecord = ({ data }: ServiceError, savedDespiteError: FailureRules['savedDespiteError']): unknown =>
  savedDespiteError && (data as Record<string, unknown> | undefined)?.[savedDespiteError.key];

/**
 * Whether the service said nothing, or a gateway in its place: nobody knows if what was sent has been done.
 * A gateway that waited in vain may say so in words; only the service has codes and records.
 */
export function isUnanswered(error: unknown, savedDespiteError?: FailureRules['savedDespiteError']): boolean {
  if (!(error instanceof ServiceError) || error.status === undefined) return true;
  if (error.status === 504) return !error.body.code && !savedRecord(error, savedDespiteError);
  return error.status === 502 && error.data === undefined;
}

/** Tells the makers of the app. A call without any answer says nothing about the service. */
export function reportFailure(error: unknown): void {
  if (!(error instanceof ServiceError)) return console.error(error);
  if (error.status === undefined) return;
  trackAppErrorTriggered(
    error.endpoint,
    error.data ?? { error: 'No error data' },
    router.currentRoute.value.path,
  );
}

/** The record is there in spite of the failure, so nobody is asked to try again. */
function savedOutcome(error: ServiceError, { savedDespiteError }: FailureRules): Outcome | undefined {
  const saved = savedRecord(error, savedDespiteError);
  if (!savedDespiteError || !saved) return undefined;
  const { body } = error;
  return {
    async run() {
      await savedDespiteError.open(saved as never);
      if (body.error?.message)
        await (savedDespiteError.asToast ? presentToast : presentAlert)(body.error.message);
    },
  };
}

function outcomeOf(error: ServiceError, rules: FailureRules): Outcome | 'silent' | undefined {
  const { code, message } = error.body;
  const isLimited = isRateLimited(error);
  return (
    rules.status?.[error.status ?? 0] ??
    savedOutcome(error, rules) ??
    rules.code?.[isLimited ? 429 : Number(code)] ??
    (isLimited ? 'tooManyRequest' : undefined) ??
    (rules.serverText && message && !isUnanswered(error) ? () => message : rules.otherwise)
  );
}

async function handleFailure(cause: unknown, rules: FailureRules): Promise<void> {
  // A fault of the app's own is treated like a lost call, so that nobody is left without a word.
  const error = cause instanceof ServiceError ? cause : new ServiceError('');
  if (error !== cause) console.error(cause);
  if (error.data !== undefined) rules.onFailure?.(error.data);
  reportFailure(error);
  if (rules.intercept?.(error)) return;
  // The session has ended over another call, which said so.
  const isOver = error.hadSession && !storage.has('ledmor_authHeader');
  if (error.status === 401 && rules.session !== 'stay') {
    // Of calls that fail together, only the first finds a session to end. A page that was left may go on calling
    // without one.
    const isEnded = error.hadSession ? isOver : rules.visit?.isActive === false;
    if (!isEnded) void expireSession();
    if (rules.session !== 'endAndTell') return;
  } else if (isOver) return;
  const outcome = outcomeOf(error, rules);
  if (!outcome || outcome === 'silent' || rules.visit?.isActive === false) return;
  if (typeof outcome === 'object' && 'run' in outcome) await outcome.run(error);
  else if (typeof outcome === 'object') await presentAlertOnce(textOf(outcome.say), label(outcome.sub));
  else await presentAlertOnce(textOf(outcome));
}

export const handleLoadError = (error: unknown, rules?: FailureRules): Promise<void> =>
  handleFailure(error, {
    session: 'endAndTell',
    otherwise: 'ItWasAnErrorToTheLoadDataPleaseTryAgain',
    ...rules,
  });

/** Without an answer a form's own texts don't hold: they say that it failed, or to do it again. */
export const handleSaveError = (error: unknown, rules: FailureRules = {}): Promise<void> =>
  handleFailure(
    error,
    isUnanswered(error, rules.savedDespiteError) && !rules.isIdempotent
      ? { otherwise: 'noAnswerCameButItMayHaveArrivedLookBeforeYouDoItAgain' }
      : {
          session: 'end',
          serverText: true,
          otherwise: 'anErrorHasOccurredWithTheInformationSent',
          ...rules,
        },
  );

/** Reads one of the lists that a form offers; nothing when that failed and has been dealt with. */
export async function tryLoad<T>(call: Promise<T>, rules?: FailureRules): Promise<T | undefined> {
  const visit = currentVisit();
  try {
    return await call;
  } catch (error) {
    await handleLoadError(error, { visit, ...rules });
    return undefined;
  }
}
