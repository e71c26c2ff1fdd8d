import { onIonViewDidEnter, onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue';
import { getCurrentInstance, onUnmounted, ref } from 'vue';
import { applyLocale } from '@/i18n';
import { previousPath, router } from '@/shell/router';
import { trackPageViewed } from './analytics';
import { loadOverlays } from './dialogs';
import { focusAlert, focused } from './focus';
import { askBeforeLeaving, type LeaveGuard } from './leaveGuard';
import type { ScreenPath } from './paths';
import { beginVisit, currentVisit, type ScreenVisit } from './visit';
import { tellHeading } from './windowTitle';

export type { ScreenVisit as Visit } from './visit';

/** A modal closes without asking. */
interface ScreenOptions extends LeaveGuard {
  /** Starts everything over; pages stay mounted, so nothing is loaded elsewhere. */
  onEnter?: (visit: ScreenVisit) => unknown;
  /** Runs once the page is on show; false for the screens before sign-in, which report no view. */
  onView?: (() => unknown) | false;
  onLeave?: () => unknown;
  /** Screens before sign-in are without the side menu. */
  menu?: boolean;
  /** Opened over another screen: a modal gets no page events, and its visit has begun. */
  asModal?: boolean;
  /** Where a page goes when it is done. */
  onFinish?: (result?: unknown) => unknown;
}

/** Whether the side menu can be reached. */
export const menuOn = ref(true);

export function useScreen({
  onEnter,
  onView,
  onLeave,
  menu = true,
  asModal,
  onFinish,
  ...leaving
}: ScreenOptions) {
  const page = getCurrentInstance()?.proxy;
  let end = (): void => undefined;
  let isClosed = false;

  function start(visit = currentVisit()): void {
    if (!asModal) menuOn.value = menu;
    void applyLocale();
    void onEnter?.(visit);
  }

  // At a session's end pages go without having been left.
  onUnmounted(() => end());

  if (asModal) {
    start();
  } else {
    const heading = tellHeading();
    let lastFocus: HTMLElement | null = null;
    const element = () => page?.$el as HTMLElement | undefined;

    onIonViewWillEnter(() => {
      askBeforeLeaving(leaving);
      heading.enter();
      // Ionic would give the focus to the element around a button, and take that out of the tab key's way.
      element()?.querySelector('[ion-last-focus]')?.removeAttribute('ion-last-focus');
      end();
      const begun = beginVisit();
      end = begun.end;
      start(begun.visit);
    });
    onIonViewDidEnter(() => {
      // Ionic has just led to the heading.
      lastFocus?.focus({ preventScroll: true });
      focusAlert();
      if (onView === false) return;
      trackPageViewed(router.currentRoute.value.path);
      onView?.();
    });
    onIonViewWillLeave(() => {
      end();
      heading.leave();
      lastFocus = element()?.contains(document.activeElement) ? focused() : null;
      void element()?.querySelector<HTMLIonFabElement>('#floating-menu')?.close();
      onLeave?.();
    });
  }

  /** Ends the screen: a modal hands the result to its host, a page takes its way out. */
  const finish = async (result?: unknown): Promise<void> => {
    if (!asModal) return void (await onFinish?.(result));
    // What a second tap closed would be the next modal.
    if (isClosed) return;
    isClosed = true;
    await (await loadOverlays()).modalController.dismiss(result);
  };

  return { finish };
}

/** One step back; to the given screen when the app was opened here. */
export const goBack = (fallback: ScreenPath): unknown =>
  previousPath() ? router.back() : router.replace(fallback);

/** Up to a certain screen, wherever the user came from. */
export const returnTo = (path: ScreenPath): unknown =>
  previousPath() === path ? router.back() : router.replace(path);
