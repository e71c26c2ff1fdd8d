import { expect, test } from 'vitest';
import { nextTick } from 'vue';
import './hideCoveredLayers';

test('screen readers find only what lies on top, also when two dialogs close together', async () => {
  document.body.innerHTML =
    '<div id="ion-view-container-root"></div><ion-modal></ion-modal><ion-alert></ion-alert>';
  const heard = () =>
    [...document.body.children]
      .filter((layer) => !layer.hasAttribute('aria-hidden'))
      .map((layer) => layer.id || layer.localName);
  const tell = (dialog: string, event: string) => {
    const element = document.querySelector(dialog)!;
    element.dispatchEvent(new Event(event, { bubbles: true }));
    return element;
  };
  tell('ion-alert', 'ionAlertDidPresent');
  await nextTick();
  expect(heard()).toEqual(['ion-alert']);
  // The modal has opened more slowly, and Ionic shows it.
  tell('ion-modal', 'ionModalDidPresent').removeAttribute('aria-hidden');
  await nextTick();
  expect(heard()).toEqual(['ion-alert']);
  // What is below gets the focus while the alert still closes.
  tell('ion-alert', 'ionAlertWillDismiss');
  await nextTick();
  expect(heard()).toEqual(['ion-modal', 'ion-alert']);
  tell('ion-modal', 'ionModalWillDismiss');
  tell('ion-alert', 'ionAlertDidDismiss').remove();
  tell('ion-modal', 'ionModalDidDismiss').remove();
  await nextTick();
  expect(heard()).toEqual(['ion-view-container-root']);
});
