import { computed, nextTick, reactive, shallowRef } from 'vue';
import { presentAlert } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { createChangeQueue } from './changeQueue';
import { type Check, firstProblem, type FormContext, type Problem } from './checks';
import { createStaleFormCheck } from './staleFormCheck';

/** A form with several save buttons passes what the save is for, such as "draft". */
type Save<Intent> = [Intent] extends [never] ? () => Promise<void> : (intent?: Intent) => Promise<void>;

export interface FormOptions<C extends FormContext, Body, Saved, Intent = never> {
  checks: readonly Check<C>[] | ((context: C) => readonly Check<C>[]);
  /** Asks the user about possible mistakes, or loads data that must be up to date. `false` cancels the save. */
  beforeSend?: (context: C) => Promise<boolean>;
  /** Returns a new object and leaves the form as it is, so that a rejected save can be repeated. */
  body: (context: C, intent?: Intent) => Body;
  send: (body: Body) => Promise<Saved>;
  loadingText?: 'saving' | 'sending';
  /** How to handle errors. A function can call `send` to save again after the user has confirmed it. */
  failures?: FailureRules | ((body: Body, send: (body: Body) => Promise<void>) => FailureRules);
  /** Loads the data again that other users may have changed. */
  refreshAfterFailure?: (context: C) => Promise<unknown>;
  /** Where an error response contains the record, if it was saved anyway. */
  savedDespiteError?: { responseField: string; asToast?: boolean };
  /** Uploads files, for example. It shows its own errors, and only throws if the response has no record. */
  afterSave?: (savedRecord: Saved) => Promise<unknown>;
  /** For analytics: gets the body of an error response, or an empty text and the saved record. */
  onResult?: (error: unknown, savedRecord?: Saved) => void;
}

interface FormHost<C, Saved> {
  /** `undefined` until the record is loaded. */
  context: () => C | undefined;
  /** Closes the form. With `hasFailure`, an error message follows, so there is no success message. */
  onSaved: (savedRecord: Saved, hasFailure?: boolean) => unknown;
}

/** What the cards of a form share. */
export interface FormState<C extends FormContext> {
  /** Defined once the record is loaded. The cards aren't shown before. */
  readonly context: C;
  readonly checks: readonly Check<C>[];
  /** The problem that stopped the last save. */
  readonly problem?: Problem;
  readonly changeQueue: ReturnType<typeof createChangeQueue>;
}

interface Form<C extends FormContext, Intent> extends FormState<C> {
  problem?: Problem;
  save: Save<Intent>;
}

/**
 * The state of a form, and its `save`, which takes these steps:
 *
 * 1. Wait for what follows from the last change, such as a new due date.
 * 2. If `refreshAfterFailure` has failed after the last save, run it again.
 * 3. Run the `checks`. If one fails, show its message and stop.
 * 4. Stop if `beforeSend` returns `false`.
 * 5. `send` the `body`.
 * 6. Run `afterSave`, then `onSaved`.
 *
 * If step 5 fails, the form stays open and shows the error. If the record was saved anyway, step 6 comes first.
 */
export function useForm<C extends FormContext, Body, Saved, Intent = never>(
  options: FormOptions<C, Body, Saved, Intent>,
  { context, onSaved }: FormHost<C, Saved>,
): Form<C, Intent> {
  const { checks, beforeSend, loadingText = 'saving', failures, afterSave, onResult } = options;
  const { savedDespiteError, refreshAfterFailure } = options;
  const staleFormCheck = refreshAfterFailure && createStaleFormCheck(refreshAfterFailure);
  const problem = shallowRef<Problem>();
  const changeQueue = createChangeQueue();
  const currentChecks = computed(() => {
    const current = context();
    return current && typeof checks === 'function' ? checks(current) : (checks as readonly Check<C>[]);
  });

  async function send(body: Body): Promise<void> {
    let savedRecord: Saved;
    try {
      savedRecord = await withLoading(loadingText, () => options.send(body));
      onResult?.('', savedRecord);
      // Throws if it needs the record and the response is empty. This is handled like a missing response.
      await afterSave?.(savedRecord);
    } catch (error) {
      await staleFormCheck?.onFailure(context()!, error);
      return handleSaveError(error, {
        onFailure: onResult,
        savedDespiteError: savedDespiteError && { ...savedDespiteError, open: finishDespiteError },
        ...(typeof failures === 'function' ? failures(body, send) : failures),
      });
    }
    await onSaved(savedRecord);
  }

  async function finishDespiteError(savedRecord: Saved): Promise<void> {
    await afterSave?.(savedRecord);
    await onSaved(savedRecord, true);
  }

  async function showProblem({ message, showDialog }: Problem): Promise<void> {
    // The invalid field gets the focus first. When the alert closes, the focus returns there.
    await nextTick();
    await (showDialog ? showDialog() : presentAlert(message));
  }

  const save = ignoreWhileBusy(async (intent?: Intent) => {
    // Leaving a field runs its `onChange` at once, not after a pause in typing.
    const focused = document.activeElement;
    if (focused?.matches('input, textarea')) (focused as HTMLElement).blur();
    await changeQueue.whenIdle();

    const current = context();
    if (!current) return;
    if (staleFormCheck && !(await staleFormCheck.isCurrent(current))) return;
    problem.value = firstProblem(current, currentChecks.value);
    if (problem.value) return showProblem(problem.value);
    if (beforeSend && !(await beforeSend(current))) return;
    await send(options.body(current, intent));
  });

  const form = { context: computed(context), checks: currentChecks, problem, changeQueue, save };
  return reactive(form) as unknown as Form<C, Intent>;
}
