import { onIonViewDidEnter, onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue';
import { getCurrentInstance, onUnmounted, ref } from 'vue';
import { applyLocale } from '@/i18n';
import { router } from '@/shell/router';
import { trackPageViewed } from './analytics';
import { overlays } from './dialogs';
import { askBeforeLeaving } from './leaving';
import type { ScreenPath } from './paths';
import { beginVisit, currentVisit, type Visit } from './visit';

export type { Visit } from './visit';

interface ScreenOptions {
  /** Starts everything over; pages stay mounted, so nothing is loaded elsewhere. */
  enter?: (visit: Visit) => unknown;
  /** Runs once the page is on show; false for the screens before sign-in, which report no view. */
  viewed?: (() => unknown) | false;
  /** Says whether the user may go. A modal closes without asking. */
  mayLeave?: () => Promise<boolean>;
  leave?: () => unknown;
  /** Screens that stand outside the menu switch it off; the others leave it as it is or switch it on. */
  menu?: boolean;
  /** Opened over another screen: a modal gets no page events, and its visit has begun. */
  asModal?: boolean;
  /** Where a page goes when it is done. */
  out?: (result?: unknown) => unknown;
}

/** Whether the side menu can be reached. */
export const menuOn = ref(true);

export function useScreen({ enter, viewed, mayLeave, leave, menu, asModal, out }: ScreenOptions) {
  const page = getCurrentInstance()?.proxy;
  let end = (): void => undefined;
  let isClosed = false;

  function start(visit = currentVisit()): void {
    if (menu !== undefined) menuOn.value = menu;
    void applyLocale();
    void enter?.(visit);
  }

  // At a session's end pages go without having been left.
  onUnmounted(() => end());

  if (asModal) {
    start();
  } else {
    onIonViewWillEnter(() => {
      askBeforeLeaving(mayLeave);
      end();
      const begun = beginVisit();
      end = begun.end;
      start(begun.visit);
    });
    onIonViewDidEnter(() => {
      if (viewed === false) return;
      trackPageViewed(router.currentRoute.value.path);
      viewed?.();
    });
    onIonViewWillLeave(() => {
      end();
      const element = page?.$el as HTMLElement | undefined;
      // Ionic would give the focus back to whatever had it, were it a part that can't take it.
      element?.querySelector('[ion-last-focus]')?.removeAttribute('ion-last-focus');
      void element?.querySelector<HTMLIonFabElement>('#floating-menu')?.close();
      leave?.();
    });
  }

  /** Ends the screen: a modal hands the result to its host, a page takes its way out. */
  const finish = async (result?: unknown): Promise<void> => {
    if (!asModal) return void (await out?.(result));
    // What a second tap closed would be the next modal.
    if (isClosed) return;
    isClosed = true;
    await (await overlays()).modalController.dismiss(result);
  };

  return { finish };
}

/** The path that the user came from, if that was within the app. */
const previous = (): unknown => (history.state as { back?: unknown } | null)?.back;

/** One step back; to the given screen when the app was opened here. */
export const goBack = (fallback: ScreenPath): unknown =>
  previous() ? router.back() : router.replace(fallback);

/** Up to a certain screen, wherever the user came from. */
export const goUp = (path: ScreenPath): unknown =>
  previous() === path ? router.back() : router.replace(path);
