import { modalController } from '@ionic/vue';
import { useTranslations } from '@/i18n';

export type ModalComponent = Parameters<typeof modalController.create>[0]['component'];

interface Look {
  /** What screen readers call it; a search unless said. */
  name?: string;
  cssClass?: string;
  /** Opens with the keyboard, in its first field. */
  typing?: boolean;
}

const { label } = useTranslations();

/** Shows a component over the screen. Gives what it is dismissed with: nothing when the user leaves. */
export async function openModal<T>(
  component: ModalComponent,
  componentProps?: object,
  { name = label('search'), cssClass, typing }: Look = {},
): Promise<T | undefined> {
  const modal = await modalController.create({
    component,
    componentProps,
    cssClass,
    htmlAttributes: { 'aria-label': name },
  });
  await modal.present();
  // Before it is on show, the modal takes the focus back.
  if (typing) modal.querySelector('input')?.focus();
  return (await modal.onWillDismiss<T>()).data;
}
