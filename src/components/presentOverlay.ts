import { type Component, nextTick, shallowReactive } from 'vue';
import { focused, saveFocus } from '@/core/focus';

interface Contents {
  place: HTMLElement;
  component: Component;
  props?: object;
}

/** What is in the open modals and menus, by their ids. `App.vue` draws it. */
export const overlayContents = shallowReactive(new Map<string, Contents>());

/**
 * Ionic's own delegate gives Vue no keys. When a modal opens while another one closes, Vue would take
 * one for the other, draw the new one twice and never let go of the first drawing.
 */
const delegate: HTMLIonModalElement['delegate'] = {
  async attachViewToDom(overlay: HTMLElement, component: Component, props?: object, classes: string[] = []) {
    const place = document.createElement('div');
    place.classList.add(...classes);
    overlay.append(place);
    overlayContents.set(overlay.id, { place, component, props });
    await nextTick();
    return place;
  },
  removeViewFromDom(overlay: HTMLElement) {
    overlayContents.delete(overlay.id);
    return Promise.resolve();
  },
};

const dropFocus = (): void => focused()?.blur();

/** Shows a modal or a menu, and gives the focus back as soon as that closes: the next may open at once. */
export async function presentOverlay(overlay: HTMLIonModalElement | HTMLIonPopoverElement): Promise<void> {
  overlay.delegate = delegate;
  const restoreFocus = saveFocus();
  void overlay.onWillDismiss().then(() => {
    // Ionic would hold the focus in it until it is gone, and Chromium keeps what goes with the focus.
    overlay.classList.add('ion-disable-focus-trap');
    if (overlay.contains(document.activeElement)) dropFocus();
    restoreFocus();
    // What was chosen may put another button in the place of that one.
    setTimeout(restoreFocus);
  });
  // Ionic would give it back, too, but late: into the next one.
  dropFocus();
  await overlay.present();
}
