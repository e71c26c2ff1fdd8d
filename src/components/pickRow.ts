import { modalController } from '@ionic/vue';
import { useTranslations } from '@/i18n';
import SearchPicker from './SearchPicker.vue';

export type ModalComponent = Parameters<typeof modalController.create>[0]['component'];

const { label } = useTranslations();

/** Shows a picker over the screen. Gives the chosen row, or nothing when the user leaves without one. */
export async function openPicker<T>(
  component: ModalComponent,
  componentProps?: object,
  name = label('search'),
): Promise<T | undefined> {
  const modal = await modalController.create({
    component,
    componentProps,
    htmlAttributes: { 'aria-label': name },
  });
  await modal.present();
  return (await modal.onWillDismiss<T>()).data;
}

/** Lets the user choose from a long table, by the text of its rows. */
export const pickRow = <T>(rows: readonly T[], text: (row: T) => string): Promise<T | undefined> =>
  openPicker(SearchPicker, { rows, text });
