import { isIos } from '@/device/platform';

/** What has the focus, be it inside one of Ionic's elements: Firefox takes it from nothing else. */
export function focused(): HTMLElement | null {
  const { activeElement } = document;
  return (activeElement?.shadowRoot?.activeElement ?? activeElement) as HTMLElement | null;
}

const buttonsIn = (card: Element | null): Element[] => [
  ...(card?.querySelectorAll('button, ion-button') ?? []),
];

/** Ionic's buttons have the one that takes the focus inside. */
export function focusButton(button?: Element | null): void {
  ((button?.shadowRoot?.querySelector('button') ?? button) as HTMLElement | null | undefined)?.focus();
}

/** On an iPhone a tapped button leaves the focus in the last field. Given back, it would only bring up the keyboard. */
const isLeftBehind = (held: Element): boolean => isIos && held.matches('input, textarea');

/**
 * Remembers what has the focus, and gives a function that puts it back there once nothing has it. If a button
 * has gone meanwhile, the one in its place in the card gets it, or the card's last. Where there is none, it is the
 * page's heading, as on a new page.
 */
export function saveFocus(): () => void {
  const held = document.activeElement!;
  const card = held.closest('ion-card');
  const upToHeld = buttonsIn(card).indexOf(held) + 1;
  // What lies over the pages belongs to none of them, but Ionic calls the app around them one, too.
  const page = held.closest('.ion-page:not(ion-app)');
  const heading = page?.querySelector<HTMLElement>('h1, [aria-level="1"]');
  return () => {
    if (document.activeElement !== document.body || isLeftBehind(held)) return;
    const next = held.isConnected ? held : buttonsIn(card).slice(0, upToHeld).pop();
    if (next) return focusButton(next);
    heading?.setAttribute('tabindex', '-1');
    heading?.focus();
  };
}

/** A page that moves in takes the focus, also from an alert above it. That gets it until it is closed. */
export function focusAlert(): void {
  const alert = document.querySelector<HTMLIonAlertElement>('ion-alert:not(.overlay-hidden)');
  if (!alert) return;
  const restoreFocus = saveFocus();
  // A question is read before it is answered.
  const only = alert.querySelector<HTMLElement>('.alert-button:only-child');
  (only ?? alert.querySelector<HTMLElement>('.alert-wrapper'))?.focus();
  void alert.onDidDismiss().then(restoreFocus);
}
