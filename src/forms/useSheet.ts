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

/** A few fields over a screen. The modal ends with what they make, or with nothing; nothing is saved. */
export function useSheet<C extends FormContext, Result>(
  opened: C,
  { result, ...options }: SheetOptions<C, Result>,
) {
  const context = reactive(opened) as C;
  const close = async (made?: Result) => void (await modalController.dismiss(made));
  const form = useForm(
    { ...options, body: result, send: (made) => Promise.resolve(made) },
    { context: () => context, onSaved: close },
  );
  const screen: Omit<RecordForm, 'save'> = {
    asModal: true,
    state: 'ready',
    load: () => Promise.resolve(),
    leave: () => close(),
  };
  return Object.assign(form, screen);
}
