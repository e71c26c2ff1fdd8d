import { modalController } from '@ionic/vue';
import { reactive } from 'vue';
import type { Check, FormContext } from './checks';
import { useForm } from './useForm';
import type { RecordForm } from './useRecordForm';

/** A few fields over a screen. The modal ends with what they make, or with nothing; nothing is saved. */
export function useSheet<C extends FormContext, Result>(
  opened: C,
  { checks, result }: { checks: readonly Check<C>[]; result: (context: C) => Result },
) {
  const context = reactive(opened) as C;
  const close = async (made?: Result) => void (await modalController.dismiss(made));
  const form = useForm(
    { checks, body: result, send: (made) => Promise.resolve(made) },
    { context: () => context, saved: close },
  );
  const screen: Omit<RecordForm, 'save'> = {
    asModal: true,
    state: 'ready',
    load: () => Promise.resolve(),
    leave: () => close(),
  };
  return Object.assign(form, screen);
}
