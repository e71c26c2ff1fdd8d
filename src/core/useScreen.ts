import { onIonViewDidEnter, onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue';
import { getCurrentInstance, onUnmounted, ref } from 'vue';
import { applyLocale } from '@/i18n';
import { previousPath, router } from '@/shell/router';
import { trackPageViewed } from './analytics';
import { loadOverlays } from './dialogs';
import { focusAlert, getFocusedElement } from './focus';
import { type LeaveGuard, setLeaveGuard } from './leaveGuard';
import type { ScreenPath } from './paths';
import { beginVisit, currentVisit, type ScreenVisit } from './visit';
import { provideWindowTitle } from './windowTitle';

export type { ScreenVisit } from './visit';

/** `LeaveGuard` only applies to pages: a modal closes without a question. */
interface ScreenOptions extends LeaveGuard {
  /** Runs at each visit, unlike `onMounted`. Load data only here, and ignore responses after the visit. */
  onEnter?: (visit: ScreenVisit) => unknown;
  /** Runs when the page is visible. False for screens whose visits aren't tracked, such as the sign-in page. */
  onView?: (() => unknown) | false;
  onLeave?: () => unknown;
  /** False for screens without the side menu: all those before the dashboard. */
  menu?: boolean;
  /** For screens in a modal: Ionic sends them no page events, and `openModal` has started their visit. */
  asModal?: boolean;
  /** How `finish` leaves a page. */
  leavePage?: (result?: unknown) => unknown;
}

export const isMenuAvailable = ref(true);

export function useScreen({
  onEnter,
  onView,
  onLeave,
  menu = true,
  asModal,
  leavePage,
  ...leaveGuard
}: ScreenOptions) {
  const page = getCurrentInstance()?.proxy;
  let endVisit = (): void => undefined;
  let isClosed = false;

  function enter(visit = currentVisit()): void {
    if (!asModal) isMenuAvailable.value = menu;
    void applyLocale();
    void onEnter?.(visit);
  }

  // At the end of a session, pages are unmounted without a leave event.
  onUnmounted(() => endVisit());

  if (asModal) {
    enter();
  } else {
    const windowTitle = provideWindowTitle();
    let lastFocus: HTMLElement | null = null;
    const element = () => page?.$el as HTMLElement | undefined;

    onIonViewWillEnter(() => {
      setLeaveGuard(leaveGuard);
      windowTitle.show();
      // Otherwise Ionic would focus this element and set its `tabIndex` to -1: the Tab key couldn't reach it.
      element()?.querySelector('[ion-last-focus]')?.removeAttribute('ion-last-focus');
      endVisit();
      const { visit, end } = beginVisit();
      endVisit = end;
      enter(visit);
    });
    onIonViewDidEnter(() => {
      // Ionic has just focused the heading: go back to the last focused element.
      lastFocus?.focus({ preventScroll: true });
      focusAlert();
      if (onView === false) return;
      trackPageViewed(router.currentRoute.value.path);
      onView?.();
    });
    onIonViewWillLeave(() => {
      endVisit();
      windowTitle.hide();
      lastFocus = element()?.contains(document.activeElement) ? getFocusedElement() : null;
      void element()?.querySelector<HTMLIonFabElement>('#floating-menu')?.close();
      onLeave?.();
    });
  }

  /** Closes the screen. A modal passes the result to the page that opened it. */
  const finish = async (result?: unknown): Promise<void> => {
    if (!asModal) return void (await leavePage?.(result));
    // A second `dismiss` would close another modal, because it always closes the topmost one.
    if (isClosed) return;
    isClosed = true;
    await (await loadOverlays()).modalController.dismiss(result);
  };

  return { finish };
}

/** Goes one page back, or to the given screen if the app was opened on this one. */
export const goBack = (fallback: ScreenPath): unknown =>
  previousPath() ? router.back() : router.replace(fallback);

/** Goes to this screen, wherever the user came from. */
export const returnTo = (path: ScreenPath): unknown =>
  previousPath() === path ? router.back() : router.replace(path);
