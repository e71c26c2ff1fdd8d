import { computed, nextTick, reactive, shallowRef } from 'vue';
import { presentAlert, withLoading } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { once } from '@/core/once';
import { type Check, firstProblem, type FormContext, type Problem } from './checks';
import { followChanges } from './followChanges';

export interface FormOptions<C extends FormContext, Body, Saved> {
  checks: readonly Check<C>[] | ((context: C) => readonly Check<C>[]);
  /** What is sent: a new object, so that a refused save can be tried again as the form stands. */
  body: (context: C) => Body;
  send: (body: Body) => Promise<Saved>;
  /** `send` tries again with another body, such as one that the user has confirmed. */
  failures?: FailureRules | ((body: Body, send: (body: Body) => Promise<void>) => FailureRules);
  /** Runs under the same indicator, such as uploads. It never fails, but may give a text that says what went wrong. */
  afterSave?: (saved: Saved) => Promise<string | undefined>;
  /** The form's own event: with the service's answer to a refused save, with an empty text once it is saved. */
  event?: (error: unknown) => void;
}

interface FormHost<C, Saved> {
  /** Nothing as long as there is nothing to save. */
  context: () => C | undefined;
  /** What follows once it is saved. */
  saved: (saved: Saved) => unknown;
}

/** What the cards of a form share. */
export interface FormState<C extends FormContext> {
  /** There once the form is on show. */
  readonly context: C;
  readonly checks: readonly Check<C>[];
  /** What the last save refused. */
  readonly problem?: Problem;
  readonly changes: ReturnType<typeof followChanges>;
}

interface Form<C extends FormContext> extends FormState<C> {
  problem?: Problem;
  save(): Promise<void>;
}

/** Knows the order of a save: what follows from the last change, the checks, the call, its failure or what comes next. */
export function useForm<C extends FormContext, Body, Saved>(
  options: FormOptions<C, Body, Saved>,
  { context, saved: next }: FormHost<C, Saved>,
): Form<C> {
  const { checks, body: bodyOf, event } = options;
  const problem = shallowRef<Problem>();
  const changes = followChanges();
  const current = computed(() => {
    const shown = context();
    return shown && typeof checks === 'function' ? checks(shown) : (checks as readonly Check<C>[]);
  });

  async function send(body: Body): Promise<void> {
    let saved: Saved;
    let note: string | undefined;
    try {
      [saved, note] = await withLoading('saving', async () => {
        const record = await options.send(body);
        return [record, await options.afterSave?.(record)];
      });
    } catch (error) {
      const { failures } = options;
      const rules = typeof failures === 'function' ? failures(body, send) : failures;
      return handleSaveError(error, { event, ...rules });
    }
    event?.('');
    if (note) await presentAlert(note);
    await next(saved);
  }

  const save = once(async () => {
    // Leaving the field lets it finish first: a check digit, a choice that follows from the text.
    const field = document.activeElement;
    if (field?.matches('input, textarea')) (field as HTMLElement).blur();
    await changes.settled();
    const shown = context();
    if (!shown) return;
    problem.value = firstProblem(shown, current.value);
    if (!problem.value) return send(bodyOf(shown));
    // The refused field takes the focus before the alert does, which gives it back.
    await nextTick();
    await presentAlert(problem.value.text);
  });

  const form = { context: computed(context), checks: current, problem, changes, save };
  return reactive(form) as unknown as Form<C>;
}
