import { computed, nextTick, reactive, shallowRef } from 'vue';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { createStaleFormCheck } from './afterFailure';
import { type Check, firstProblem, type FormContext, type Problem } from './checks';
import { createChangeQueue } from './followChanges';

/** A save says what it is for where a form has several: as a draft, for good. */
type Save<Intent> = [Intent] extends [never] ? () => Promise<void> : (intent?: Intent) => Promise<void>;

export interface FormOptions<C extends FormContext, Body, Saved, Intent = never> {
  checks: readonly Check<C>[] | ((context: C) => readonly Check<C>[]);
  /**
   * Asks about what isn't refused, but may be a mistake, or reads what has to be up to date. False leads back to the
   * form.
   */
  beforeSend?: (context: C) => Promise<boolean>;
  /** What is sent: a new object, so that a refused save can be tried again as the form stands. */
  body: (context: C, intent?: Intent) => Body;
  send: (body: Body) => Promise<Saved>;
  /** What is said while that takes its time. */
  loadingText?: 'saving' | 'sending';
  /** `send` tries again with another body, such as one that the user has confirmed. */
  failures?: FailureRules | ((body: Body, send: (body: Body) => Promise<void>) => FailureRules);
  /** Reads again what a save depends on, once one has failed. */
  refreshAfterFailure?: (context: C) => Promise<unknown>;
  /** Where a failure's body has the record if that was saved all the same. An alert says what failed, or a toast. */
  savedDespiteError?: string | { key: string; asToast: boolean };
  /** Runs before the form is left, such as uploads. It says by itself what went wrong, and fails only without a record. */
  afterSave?: (saved: Saved) => Promise<unknown>;
  /** The form's own event: with the service's answer to a refused save, or with an empty text and what was saved. */
  onResult?: (error: unknown, saved?: Saved) => void;
}

interface FormHost<C, Saved> {
  /** Nothing as long as there is nothing to save. */
  context: () => C | undefined;
  /** What follows once it is saved, be it with a failure that has its own text. */
  onSaved: (onSaved: Saved, hasFailure?: boolean) => unknown;
}

/** What the cards of a form share. */
export interface FormState<C extends FormContext> {
  /** There once the form is on show. */
  readonly context: C;
  readonly checks: readonly Check<C>[];
  /** What the last save refused. */
  readonly problem?: Problem;
  readonly changes: ReturnType<typeof createChangeQueue>;
}

interface Form<C extends FormContext, Intent> extends FormState<C> {
  problem?: Problem;
  save: Save<Intent>;
}

/** Knows the order of a save: what follows from the last change, the checks, the call, its failure or what comes next. */
export function useForm<C extends FormContext, Body, Saved, Intent = never>(
  options: FormOptions<C, Body, Saved, Intent>,
  { context, onSaved: next }: FormHost<C, Saved>,
): Form<C, Intent> {
  const {
    checks,
    beforeSend,
    body: bodyOf,
    loadingText = 'saving',
    onResult,
    savedDespiteError,
    afterSave,
    refreshAfterFailure,
  } = options;
  const rereading = refreshAfterFailure && createStaleFormCheck(refreshAfterFailure);
  const problem = shallowRef<Problem>();
  const changes = createChangeQueue();
  const current = computed(() => {
    const shown = context();
    return shown && typeof checks === 'function' ? checks(shown) : (checks as readonly Check<C>[]);
  });

  async function send(body: Body): Promise<void> {
    let saved: Saved;
    try {
      saved = await withLoading(loadingText, () => options.send(body));
      onResult?.('', saved);
      // An answer with nothing in it names no record: whoever needs one fails here, and the save counts as lost.
      await afterSave?.(saved);
    } catch (error) {
      await rereading?.failed(context()!, error);
      const { failures } = options;
      const kept = typeof savedDespiteError === 'string' ? { key: savedDespiteError } : savedDespiteError;
      const rules = typeof failures === 'function' ? failures(body, send) : failures;
      return handleSaveError(error, {
        onFailure: onResult,
        savedDespiteError: kept && { ...kept, open: openSaved },
        ...rules,
      });
    }
    await next(saved);
  }

  async function openSaved(saved: Saved): Promise<void> {
    await afterSave?.(saved);
    await next(saved, true);
  }

  const save = ignoreWhileBusy(async (intent?: Intent) => {
    // Leaving the field lets it finish first: a check digit, a choice that follows from the text.
    const field = document.activeElement;
    if (field?.matches('input, textarea')) (field as HTMLElement).blur();
    await changes.whenIdle();
    const shown = context();
    if (!shown) return;
    if (rereading && !(await rereading.isCurrent(shown))) return;
    problem.value = firstProblem(shown, current.value);
    if (problem.value) {
      // The refused field takes the focus before the alert does, which gives it back.
      await nextTick();
      const { message, showDialog } = problem.value;
      await (showDialog ? showDialog() : presentAlert(message));
      return;
    }
    if (!beforeSend || (await beforeSend(shown))) await send(bodyOf(shown, intent));
  });

  const form = { context: computed(context), checks: current, problem, changes, save };
  return reactive(form) as unknown as Form<C, Intent>;
}
