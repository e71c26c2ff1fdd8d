/*
 * Puts a form in a modal and hands its result back to the opener. `send` makes no request but
 * resolves with the `result` it gets, and `onSaved` then dismisses the modal with it.
 */
import { modalController } from '@ionic/vue';
import { reactive } from 'vue';
import type { FormContext } from './checks';
import { type FormOptions, useForm } from './useForm';
import type { RecordForm } from './useRecordForm';

interface SheetOptions<C extends FormContext, Result> extends Pick<
  FormOptions<C, Result, Result>,
  'checks' | 'beforeSend'
> {
  result: (context: C) => Result;
}

/** A form in a modal. It saves nothing, but returns the `result`, or `undefined` if the user cancels. */
export function useSheet<C extends FormContext, Result>(
  initialContext: C,
  { result, ...options }: SheetOptions<C, Result>,
) {
  // The proxy writes to the caller's own object, so edits stay in `initialContext` even after a
  // cancel.
  const context = reactive(initialContext) as C;
  const close = async (returned?: Result) => void (await modalController.dismiss(returned));
  const form = useForm(
    { ...options, body: result, send: (returned) => Promise.resolve(returned) },
    { context: () => context, onSaved: close },
  );
  const screen: Omit<RecordForm, 'save'> = {
    asModal: true,
    state: 'ready',
    load: () => Promise.resolve(),
    // Dismisses without a value, which the opener sees as a cancel.
    leave: () => close(),
  };
  return Object.assign(form, screen);
}
