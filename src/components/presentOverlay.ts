import { type Component, nextTick, shallowReactive } from 'vue';
import { getFocusedElement, saveFocus } from '@/core/focus';

interface Contents {
  container: HTMLElement;
  component: Component;
  props?: object;
}

/** The contents of the open modals and menus, by their ids. `App.vue` renders them. */
export const overlayContents = shallowReactive(new Map<string, Contents>());

/**
 * Replaces Ionic's delegate, which renders overlays without a `key`. If a modal opens while another one closes, Vue then
 * confuses them: it renders the new one twice and never removes the first copy.
 */
const delegate: HTMLIonModalElement['delegate'] = {
  async attachViewToDom(overlay: HTMLElement, component: Component, props?: object, classes: string[] = []) {
    const container = document.createElement('div');
    container.classList.add(...classes);
    overlay.append(container);
    overlayContents.set(overlay.id, { container, component, props });
    await nextTick();
    return container;
  },
  removeViewFromDom(overlay: HTMLElement) {
    overlayContents.delete(overlay.id);
    return Promise.resolve();
  },
};

const dropFocus = (): void => getFocusedElement()?.blur();

/** Shows a modal or menu. Restores the focus as soon as it begins to close, because the next one may open at once. */
export async function presentOverlay(overlay: HTMLIonModalElement | HTMLIonPopoverElement): Promise<void> {
  overlay.delegate = delegate;
  const restoreFocus = saveFocus();
  void overlay.onWillDismiss().then(() => {
    // Otherwise Ionic's focus trap keeps the focus in the closing overlay, and Chromium keeps a removed element in
    // memory if it had the focus.
    overlay.classList.add('ion-disable-focus-trap');
    if (overlay.contains(document.activeElement)) dropFocus();
    restoreFocus();
    // Again after Vue has updated the page, because the choice may have replaced the button that had the focus.
    setTimeout(restoreFocus);
  });
  // Ionic restores the focus that it finds here so late that the next overlay would lose it. So it must find none.
  dropFocus();
  await overlay.present();
}
