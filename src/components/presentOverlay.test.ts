/*
 * Checks that closing an overlay returns the focus to the element that had it before.
 */
import { expect, it, vi } from 'vitest';
import { presentOverlay } from './presentOverlay';

it('when a modal closes, the button that opened it gets the focus back, even from a shadow root', async () => {
  document.body.innerHTML = '<button></button><ion-modal><ion-item></ion-item></ion-modal>';
  const opener = document.querySelector('button')!;
  // While an element in a shadow root has the focus, `document.activeElement` is only its host,
  // here the `ion-item`.
  const row = document.querySelector('ion-item')!.attachShadow({ mode: 'open' });
  const buttonInRow = row.appendChild(document.createElement('button'));
  const modal = Object.assign(document.querySelector('ion-modal')!, {
    present: () => Promise.resolve(buttonInRow.focus()),
    // Resolves in a later task, after `present` has moved the focus into the modal.
    onWillDismiss: () => new Promise<never>((resolve) => setTimeout(resolve)),
  });
  opener.focus();
  await presentOverlay(modal);
  await vi.waitFor(() => expect(document.activeElement).toBe(opener));
});
