import { modalController } from '@ionic/vue';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { nextPaint } from '@/core/nextPaint';
import { beginVisit } from '@/core/visit';
import { label } from '@/i18n';
import { router } from '@/shell/router';
import { presentOverlay } from './presentOverlay';

type ModalComponent = Extract<Parameters<typeof modalController.create>[0]['component'], object>;

/** Code that is fetched when it is needed. */
export type LazyModal = () => Promise<{ default: ModalComponent }>;

interface ModalOptions {
  /** What screen readers call it; a search unless said. */
  name?: string;
  cssClass?: string;
  /** Opens with the keyboard, in its first field or in the one at this path. What stands there is replaced. */
  focusField?: boolean | string;
}

async function fetched(load: LazyModal): Promise<ModalComponent | undefined> {
  try {
    return (await withLoading('loading', load)).default;
  } catch {
    await presentAlert(label('UnableToConnectWithLedmor'));
    return undefined;
  }
}

function keepFormOpen(event: Event): void {
  if ((event.currentTarget as Element).querySelector('form')) event.stopImmediatePropagation();
}

/**
 * Shows a component over the screen. Gives what it is dismissed with: nothing when the user leaves, be it the modal
 * or the page below it.
 */
export async function openModal<T>(
  modal: ModalComponent | LazyModal,
  componentProps?: object,
  { name = label('search'), cssClass, focusField }: ModalOptions = {},
): Promise<T | undefined> {
  const host = router.currentRoute.value;
  const component = typeof modal === 'function' ? await fetched(modal as LazyModal) : modal;
  if (!component) return undefined;
  const { end } = beginVisit();
  const [shown] = await Promise.all([
    modalController.create({
      component,
      componentProps,
      cssClass,
      // Ionic would give the focus to the modal first, which is then drawn twice.
      keyboardClose: !focusField,
      htmlAttributes: { 'aria-label': name },
    }),
    nextPaint(),
  ]);
  // Vue draws the contents at once. Ionic would let two frames pass for them.
  shown.keepContentsMounted = true;
  // Escape and the phone's back are meant; a click beside a form would take along what was typed in it.
  shown.addEventListener('ionBackdropTap', keepFormOpen, true);
  await presentOverlay(shown);
  const closed = shown.onWillDismiss<T>();
  // The page may have gone while this opened.
  if (router.currentRoute.value !== host) void shown.dismiss();
  else if (focusField) {
    const row = typeof focusField === 'string' && shown.querySelector(`[data-path="${focusField}"]`);
    const input = (row || shown).querySelector('input');
    (input ?? shown).focus();
    input?.select();
  }
  const { data } = await closed;
  end();
  return data;
}
