import { reactive } from 'vue';
import type { Id } from '@/core/company';
import { confirm, presentAlert, presentToast } from '@/core/dialogs';
import type { FailureRules } from '@/core/failures';
import { withLoading } from '@/core/loading';
import type { ScreenPath } from '@/core/paths';
import { storage } from '@/core/storage';
import { type RecordState, useRecord } from '@/core/useRecord';
import { goBack, returnTo, useScreen } from '@/core/useScreen';
import { label, type MessageKey } from '@/i18n';
import { router } from '@/shell/router';
import { type FormContext, isEmpty } from './checks';
import { type FormOptions, useForm } from './useForm';

/** The text of a toast, or of an alert if the user must not miss it. */
export type SuccessMessage = string | { alert: string };

interface RecordFormOptions<C extends FormContext, Body, Saved, Intent> extends FormOptions<
  C,
  Body,
  Saved,
  Intent
> {
  /** Loads everything that the form needs. */
  loadContext: () => Promise<C>;
  /** How to handle an error of `loadContext`. The page also offers to try again. */
  loadFailures?: FailureRules;
  /** Whether the user has the right to this form. If not, nothing is loaded, and the page says so. */
  isAllowed?: () => boolean;
  /**
   * Whether the record can't be edited any more, because another user has just issued or billed it. The form then closes,
   * and the detail page shows the change.
   */
  isNoLongerEditable?: (context: C) => boolean;
  successMessage?: MessageKey | ((savedRecord: Saved) => SuccessMessage);
  /**
   * The page that opens in place of the form after a save. If it is the form itself, the record is loaded again.
   * Default: the previous page.
   */
  pathAfterSave?: (savedRecord: Saved) => ScreenPath;
  /** Where "back" leads if the app was opened here. */
  parentPath: ScreenPath;
  /** "Back" leads to `parentPath` even if the user came from another page. */
  backAlwaysOpensParent?: boolean;
  /** Opens the form over another screen, which gets the saved record. */
  asModal?: boolean;
  /** What else the user can change, such as attached files. */
  stateOutsideRecord?: () => unknown;
  /** For analytics, in addition to the page view. */
  onView?: () => void;
  /** Runs each time the user leaves the page, even if they come back. */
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

/** To detect unsaved changes. All empty values are equal, and the order of ticked checkboxes doesn't matter. */
const snapshotOf = (...parts: unknown[]): string =>
  JSON.stringify(parts, (_, part: unknown) => {
    if (isEmpty(part)) return undefined;
    return Array.isArray(part) && part.every((member) => typeof member === 'string')
      ? [...part].sort()
      : part;
  });

/** The form of a new or stored record, from opening to save. */
export function useRecordForm<C extends FormContext, Body, Saved extends { id?: Id }, Intent = never>(
  options: RecordFormOptions<C, Body, Saved, Intent>,
) {
  const { loadContext, loadFailures, isAllowed, isNoLongerEditable, successMessage, pathAfterSave } = options;
  const { parentPath, backAlwaysOpensParent, asModal, stateOutsideRecord, onView, onLeave } = options;
  /** The form's state when it was opened. `undefined` once it is saved. */
  let unchangedState: string | undefined;
  /** The user can't leave the form while this is true. Afterwards it closes by itself. */
  let isAfterSaveRunning = false;

  const { record, state, load, reload } = useRecord(async () => reactive(await loadContext()) as C, {
    rules: loadFailures,
    showsAccessErrorsInPage: true,
    onLoaded(context) {
      if (!asModal && isNoLongerEditable?.(context)) {
        void finish();
        return false;
      }
      markUnchanged();
      form.problem = undefined;
      return true;
    },
  });

  const currentState = (): string => snapshotOf(record.value?.record, stateOutsideRecord?.());

  const markUnchanged = (): void => void (unchangedState = currentState());

  const isChanged = (): boolean =>
    state.value === 'ready' &&
    unchangedState !== undefined &&
    Boolean(record.value) &&
    unchangedState !== currentState();

  const confirmLeave = async (): Promise<boolean> =>
    !isChanged() ||
    (!isAfterSaveRunning && confirm({ message: label('exitQuestion'), no: label('no'), yes: label('yes') }));

  const { finish } = useScreen({
    asModal,
    onEnter() {
      if (isAllowed?.() ?? true) return load();
      state.value = 'refused';
    },
    onView,
    isChanged,
    markUnchanged,
    confirmLeave,
    onLeave,
    leavePage(result) {
      const savedRecord = result as Saved | undefined;
      const path = savedRecord?.id == null ? undefined : pathAfterSave?.(savedRecord);
      if (path === router.currentRoute.value.path) return withLoading('loading', reload);
      if (path) return returnTo(path);
      return backAlwaysOpensParent && !savedRecord ? returnTo(parentPath) : goBack(parentPath);
    },
  });

  async function send(body: Body): Promise<Saved> {
    const { id } = (record.value?.stored ?? {}) as { id?: Id };
    const savedRecord = await options.send(body);
    // The response may be empty. The id of a stored record is known anyway, that of a new one isn't.
    return id === undefined ? savedRecord : { ...savedRecord, id: savedRecord?.id ?? id };
  }

  async function afterSave(savedRecord: Saved): Promise<void> {
    if (!options.afterSave) return;
    // Files can't be uploaded to a new record without its id. This is handled like a missing response.
    if (savedRecord.id == null) throw new TypeError('The response has no record');
    isAfterSaveRunning = true;
    try {
      await options.afterSave(savedRecord);
    } finally {
      isAfterSaveRunning = false;
    }
  }

  async function onSaved(savedRecord: Saved, hasFailure?: boolean): Promise<void> {
    unchangedState = undefined;
    // If the session has ended during the save, the app already shows the sign-in page.
    if (!storage.has('ledmor_authHeader')) return;
    // The form closes before the message, because an open form could be saved a second time.
    await finish(savedRecord);
    if (hasFailure || !successMessage) return;
    const message =
      typeof successMessage === 'function' ? successMessage(savedRecord) : label(successMessage);
    if (message) await (typeof message === 'string' ? presentToast(message) : presentAlert(message.alert));
  }

  const form = useForm({ ...options, send, afterSave }, { context: () => record.value, onSaved });

  // `form` is reactive, so `form.state` is the value of this ref. TypeScript doesn't know that here.
  const screen = { asModal, load, leave: () => finish(), state } as unknown as RecordForm;
  return Object.assign(form, screen, { reload });
}
