/*
 * Closes a modal and then an alert in a hand-built document, and expects the page to stay hidden
 * from screen readers until the second one is gone.
 */
import { expect, test } from 'vitest';
import './overlays';

test('screen readers find the page again when its last two dialogs close together', () => {
  document.body.innerHTML =
    '<ion-router-outlet aria-hidden="true"></ion-router-outlet><ion-modal></ion-modal><ion-alert></ion-alert>';
  const isHidden = () => document.querySelector('ion-router-outlet')?.hasAttribute('aria-hidden');
  // The event goes out while the dialog is still in the document, and bubbles so that listeners
  // further up receive it.
  const close = (dialog: string, event: string) => {
    const element = document.querySelector(dialog);
    element?.dispatchEvent(new Event(event, { bubbles: true }));
    element?.remove();
  };
  close('ion-modal', 'ionModalDidDismiss');
  expect(isHidden()).toBe(true);
  close('ion-alert', 'ionAlertDidDismiss');
  expect(isHidden()).toBe(false);
});
