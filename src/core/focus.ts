import { isIos } from '@/device/platform';

/** The focused element, even inside an Ionic element. In Firefox, `blur` doesn't work on the outer element. */
export function getFocusedElement(): HTMLElement | null {
  const { activeElement } = document;
  return (activeElement?.shadowRoot?.activeElement ?? activeElement) as HTMLElement | null;
}

const buttonsIn = (card: Element | null): Element[] => [
  ...(card?.querySelectorAll('button, ion-button') ?? []),
];

/** Only the `button` inside an `ion-button` can have the focus. */
export function focusButton(button?: Element | null): void {
  ((button?.shadowRoot?.querySelector('button') ?? button) as HTMLElement | null | undefined)?.focus();
}

/** On an iPhone, the last field keeps the focus when a button is tapped. Focusing it again would only open the keyboard. */
const wouldOpenKeyboard = (element: Element): boolean => isIos && element.matches('input, textarea');

/**
 * Remembers the focused element, and returns a function that focuses it again if nothing else has the focus. In place of
 * a removed button, it focuses the card's next button, or else the last one, or else the page's heading.
 */
export function saveFocus(): () => void {
  const focusedElement = document.activeElement!;
  const card = focusedElement.closest('ion-card');
  const buttonNumber = buttonsIn(card).indexOf(focusedElement) + 1;
  // Null in a dialog, which lies outside the pages. `ion-app` has the class "ion-page", too.
  const page = focusedElement.closest('.ion-page:not(ion-app)');
  const heading = page?.querySelector<HTMLElement>('h1, [aria-level="1"]');
  return () => {
    if (document.activeElement !== document.body || wouldOpenKeyboard(focusedElement)) return;
    const button = focusedElement.isConnected ? focusedElement : buttonsIn(card).slice(0, buttonNumber).pop();
    if (button) return focusButton(button);
    heading?.setAttribute('tabindex', '-1');
    heading?.focus();
  };
}

/** Focuses an open alert, because a page that opened below it has taken the focus. */
export function focusAlert(): void {
  const alert = document.querySelector<HTMLIonAlertElement>('ion-alert:not(.overlay-hidden)');
  if (!alert) return;
  const restoreFocus = saveFocus();
  // With several buttons, the alert itself gets the focus, so that screen readers read its question first.
  const onlyButton = alert.querySelector<HTMLElement>('.alert-button:only-child');
  (onlyButton ?? alert.querySelector<HTMLElement>('.alert-wrapper'))?.focus();
  void alert.onDidDismiss().then(restoreFocus);
}
