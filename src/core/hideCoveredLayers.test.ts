/*
 * Replays Ionic's dialog events on plain elements and checks which layers stay visible to screen
 * readers. Importing the module registers its listeners on the document. They do their work in a
 * microtask, so the test waits for `nextTick` before it looks.
 */
import { expect, test } from 'vitest';
import { nextTick } from 'vue';
import './hideCoveredLayers';

test('screen readers find only the top layer, even if two dialogs close at the same time', async () => {
  document.body.innerHTML =
    '<div id="ion-view-container-root"></div><ion-modal></ion-modal><ion-alert></ion-alert>';
  const visibleLayers = () =>
    [...document.body.children]
      .filter((layer) => !layer.hasAttribute('aria-hidden'))
      .map((layer) => layer.id || layer.localName);
  // The listeners sit on the document, so the event must bubble. The element is returned so that
  // the caller can change or remove it before the microtask runs.
  const emit = (dialog: string, event: string) => {
    const element = document.querySelector(dialog)!;
    element.dispatchEvent(new Event(event, { bubbles: true }));
    return element;
  };
  emit('ion-alert', 'ionAlertDidPresent');
  await nextTick();
  expect(visibleLayers()).toEqual(['ion-alert']);
  // The modal has taken longer to open, and Ionic makes it visible below the alert.
  emit('ion-modal', 'ionModalDidPresent').removeAttribute('aria-hidden');
  await nextTick();
  expect(visibleLayers()).toEqual(['ion-alert']);
  // The modal gets the focus while the alert is still closing.
  emit('ion-alert', 'ionAlertWillDismiss');
  await nextTick();
  // A closing alert no longer counts as a layer. The modal is now on top and becomes visible,
  // while the alert's own attribute isn't touched.
  expect(visibleLayers()).toEqual(['ion-modal', 'ion-alert']);
  // All four events and both removals happen before the first microtask, so only the page is left
  // when the layers are sorted out.
  emit('ion-modal', 'ionModalWillDismiss');
  emit('ion-alert', 'ionAlertDidDismiss').remove();
  emit('ion-modal', 'ionModalDidDismiss').remove();
  await nextTick();
  expect(visibleLayers()).toEqual(['ion-view-container-root']);
});
