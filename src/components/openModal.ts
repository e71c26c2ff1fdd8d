import { modalController } from '@ionic/vue';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { nextPaint } from '@/core/nextPaint';
import { beginVisit } from '@/core/visit';
import { label } from '@/i18n';
import { router } from '@/shell/router';
import { presentOverlay } from './presentOverlay';

type ModalComponent = Extract<Parameters<typeof modalController.create>[0]['component'], object>;

/** Loads the component's code when the modal opens. */
export type LazyModal = () => Promise<{ default: ModalComponent }>;

interface ModalOptions {
  /** The name for screen readers. Default: "Search". */
  name?: string;
  cssClass?: string;
  /** Focuses the first field, or the one with this path, and selects its text. */
  focusField?: boolean | string;
}

async function loadComponent(load: LazyModal): Promise<ModalComponent | undefined> {
  try {
    return (await withLoading('loading', load)).default;
  } catch {
    await presentAlert(label('UnableToConnectWithLedmor'));
    return undefined;
  }
}

/** Taps beside a form are often mistakes, so they don't close it. Escape and the phone's back button do. */
function keepFormOpen(event: Event): void {
  if ((event.currentTarget as Element).querySelector('form')) event.stopImmediatePropagation();
}

/**
 * Shows a component over the screen. Resolves with what it is dismissed with: `undefined` if the user closes the modal or
 * leaves the page below it.
 */
export async function openModal<T>(
  modal: ModalComponent | LazyModal,
  componentProps?: object,
  { name = label('search'), cssClass, focusField }: ModalOptions = {},
): Promise<T | undefined> {
  const routeBelow = router.currentRoute.value;
  const component = typeof modal === 'function' ? await loadComponent(modal as LazyModal) : modal;
  if (!component) return undefined;
  // Responses for the modal are ignored after it has closed.
  const { end: endVisit } = beginVisit();
  const [overlay] = await Promise.all([
    modalController.create({
      component,
      componentProps,
      cssClass,
      // Otherwise Ionic focuses the modal first, and it is painted twice.
      keyboardClose: !focusField,
      htmlAttributes: { 'aria-label': name },
    }),
    nextPaint(),
  ]);
  // Otherwise Ionic waits two frames for the contents, which Vue renders at once.
  overlay.keepContentsMounted = true;
  overlay.addEventListener('ionBackdropTap', keepFormOpen, true);
  await presentOverlay(overlay);
  const closed = overlay.onWillDismiss<T>();
  // The user may have left the page while the modal opened.
  if (router.currentRoute.value !== routeBelow) void overlay.dismiss();
  else if (focusField) {
    const row = typeof focusField === 'string' && overlay.querySelector(`[data-path="${focusField}"]`);
    const input = (row || overlay).querySelector('input');
    (input ?? overlay).focus();
    input?.select();
  }
  const { data } = await closed;
  endVisit();
  return data;
}
