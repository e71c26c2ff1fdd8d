import { reactive } from 'vue';
import type { Id } from '@/core/company';
import { confirm, presentAlert, presentToast } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import type { FailureRules } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { storage } from '@/core/storage';
import { type RecordState, useRecord } from '@/core/useRecord';
import { goBack, returnTo, useScreen } from '@/core/useScreen';
import { label, type MessageKey } from '@/i18n';
import { router } from '@/shell/router';
import { type FormContext, isEmpty } from './checks';
import { type FormOptions, useForm } from './useForm';

/** A text for a toast, or for an alert where it matters more. */
export type SuccessMessage = string | { alert: string };

interface RecordFormOptions<C extends FormContext, Body, Saved, Intent> extends FormOptions<
  C,
  Body,
  Saved,
  Intent
> {
  /** Reads everything that the form needs. */
  open: () => Promise<C>;
  /** What follows when that fails, beside the page that offers another try. */
  loadFailures?: FailureRules;
  /** Whether the user has the right to this form. Without it nothing is read, and the page says so. */
  allowed?: () => boolean;
  /**
   * Whether the record has become one that this form isn't for: somebody else has issued or billed it since its detail
   * was read. The page leads back there, where that can be seen.
   */
  outdated?: (context: C) => boolean;
  /** Said once it is saved, if anything. */
  successMessage?: MessageKey | ((successMessage: Saved) => SuccessMessage);
  /**
   * The saved record's detail, which takes the form's place, or is read again where it is the form itself.
   * Without it a save leads one step back.
   */
  detail?: (successMessage: Saved) => ScreenPath;
  /** Where the way back leads when the app was opened here. */
  parentPath: ScreenPath;
  /** The way back leads there wherever the user came from. */
  alwaysToParent?: boolean;
  /** Opened over another screen, which gets what was saved. */
  asModal?: boolean;
  /** What else the user can change, beside the record: the names of attached files. */
  extraState?: () => unknown;
  /** Reports the visit, beside the page view. */
  onView?: () => void;
  /** Runs when the page is left, for good or not. */
  onLeave?: () => void;
}

/** What the screen around the form's cards shows and does. */
export interface RecordForm {
  readonly asModal?: boolean;
  readonly state: RecordState;
  load(): Promise<void>;
  save(): Promise<void>;
  leave(): Promise<void>;
}

/** A field that was emptied again counts as untouched, and so do boxes that are ticked again. */
const snapshotOf = (...parts: unknown[]): string =>
  JSON.stringify(parts, (_, part: unknown) => {
    if (isEmpty(part)) return undefined;
    return Array.isArray(part) && part.every((one) => typeof one === 'string') ? [...part].sort() : part;
  });

/** The form of a new record or of a stored one, from opening to save. */
export function useRecordForm<C extends FormContext, Body, Saved extends { id?: Id }, Intent = never>(
  options: RecordFormOptions<C, Body, Saved, Intent>,
) {
  const { open, loadFailures, allowed, outdated, successMessage: done, detail } = options;
  const { parentPath, alwaysToParent, asModal, extraState, onView, onLeave } = options;
  /** The record as it was opened. Without one there is nothing to lose. */
  let before: string | undefined;
  /** While a saved record's files are still sent or asked about: after that, the form leads on by itself. */
  let isSaved = false;

  const { record, state, load, reload } = useRecord(async () => reactive(await open()) as C, {
    rules: loadFailures,
    handlesAccessErrors: true,
    open(context) {
      if (!asModal && outdated?.(context)) {
        void finish();
        return false;
      }
      markUnchanged();
      form.problem = undefined;
      return true;
    },
  });

  const markUnchanged = (): void => void (before = snapshotOf(record.value?.record, extraState?.()));

  const isChanged = (): boolean =>
    state.value === 'ready' &&
    before !== undefined &&
    Boolean(record.value) &&
    before !== snapshotOf(record.value?.record, extraState?.());

  const confirmLeave = async (): Promise<boolean> =>
    !isChanged() ||
    (!isSaved && confirm({ message: label('exitQuestion'), no: label('no'), yes: label('yes') }));

  const { finish } = useScreen({
    asModal,
    onEnter() {
      if (allowed?.() ?? true) return load();
      state.value = 'refused';
    },
    onView,
    isChanged,
    markUnchanged,
    confirmLeave,
    onLeave,
    onFinish(saved) {
      const path = (saved as Saved | undefined)?.id == null ? undefined : detail?.(saved as Saved);
      if (path === router.currentRoute.value.path) return withLoading('loading', reload);
      if (path) return returnTo(path);
      return alwaysToParent && !saved ? returnTo(parentPath) : goBack(parentPath);
    },
  });

  const saving = {
    ...options,
    /** An answer may say nothing of the record. Which one was changed is known all the same; a new one has to be named. */
    async send(body: Body): Promise<Saved> {
      const { id } = (record.value?.stored ?? {}) as { id?: Id };
      const saved = await options.send(body);
      return id === undefined ? saved : { ...saved, id: saved?.id ?? id };
    },
    async afterSave(saved: Saved): Promise<void> {
      if (!options.afterSave) return;
      // Files can't follow a new record that nobody has named: it counts as lost.
      if (saved.id == null) throw new TypeError('The answer names no record');
      isSaved = true;
      try {
        await options.afterSave(saved);
      } finally {
        isSaved = false;
      }
    },
  };

  const form = useForm(saving, {
    context: () => record.value,
    async onSaved(saved, hasFailure) {
      before = undefined;
      // The session has ended over the save, which led to the sign-in page.
      if (!storage.has('ledmor_authHeader')) return;
      // Whatever there is to say, what is saved must not be saved again.
      await finish(saved);
      if (hasFailure) return;
      const said = typeof done === 'function' ? done(saved) : done && label(done);
      if (!said) return;
      await (typeof said === 'string' ? presentToast(said) : presentAlert(said.alert));
    },
  });

  // The form is reactive: it shows what the state is, not where it is kept.
  const screen = { asModal, load, leave: () => finish(), state } as unknown as RecordForm;
  return Object.assign(form, screen, { reload });
}
