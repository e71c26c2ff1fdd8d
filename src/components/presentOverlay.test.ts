import { expect, it, vi } from 'vitest';
import { presentOverlay } from './presentOverlay';

it('restores the focus after a choice, even if a button inside the row had it', async () => {
  document.body.innerHTML = '<button></button><ion-modal><ion-item></ion-item></ion-modal>';
  const field = document.querySelector('button')!;
  const row = document.querySelector('ion-item')!.attachShadow({ mode: 'open' });
  const inside = row.appendChild(document.createElement('button'));
  const modal = Object.assign(document.querySelector('ion-modal')!, {
    present: () => Promise.resolve(inside.focus()),
    onWillDismiss: () => new Promise<never>((resolve) => setTimeout(resolve)),
  });
  field.focus();
  await presentOverlay(modal);
  await vi.waitFor(() => expect(document.activeElement).toBe(field));
});
