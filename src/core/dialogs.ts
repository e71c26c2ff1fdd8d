import type { AlertOptions, BackButtonEvent, ToastOptions } from '@ionic/vue';
import { label } from '@/i18n';
import { delay } from './delay';
import { loadingOverlay } from './loading';

/** Ionic's dialogs. They follow once the first page is on show, which needs none of them. */
export const loadOverlays = () => import('./overlays');

/** Settles once the newest alert is closed. */
let lastAlertClosed: Promise<unknown> = Promise.resolve();

/** Makes an alert and waits for its turn: of two over one another, nobody reads the lower one. */
async function nextAlert(options: AlertOptions): Promise<HTMLIonAlertElement> {
  const { alertController } = await loadOverlays();
  const alert = await alertController.create(options);
  const before = lastAlertClosed;
  lastAlertClosed = alert.onDidDismiss();
  await before;
  return alert;
}

/** Under the cover nobody can close the alert before: a task that waited for its own one would never end. */
async function waitUnlessLoading(shown: Promise<unknown>): Promise<void> {
  if (!loadingOverlay.isUp) await shown;
}

/** Screen readers call a dialog by its heading, else by what it says: once, and not as its description again. */
const ariaNameOf = (message: string, heading?: string) =>
  heading ? undefined : { 'aria-label': message, 'aria-describedby': null };

/**
 * Prevents a tap beside the alert from closing it. `backdropDismiss: false` would also switch off the Escape key and
 * the phone's back button.
 */
const ignoreBackdropTaps = (alert: HTMLIonAlertElement): void => {
  alert.querySelector('ion-backdrop')!.tappable = false;
};

async function openAlert(message: string, subHeader?: string): Promise<HTMLIonAlertElement> {
  const alert = await nextAlert({
    message,
    subHeader,
    buttons: ['OK'],
    htmlAttributes: ariaNameOf(message, subHeader),
  });
  ignoreBackdropTaps(alert);
  await alert.present();
  return alert;
}

/** Says something that must be acknowledged. Resolves when it is on show, not when it is closed. */
export async function presentAlert(message: string, subHeader?: string): Promise<void> {
  await waitUnlessLoading(openAlert(message, subHeader));
}

const shownMessages = new Set<string>();

/** The same, but a text that is still on show isn't said again: calls that fail together often share one. */
export async function presentAlertOnce(message: string, subHeader?: string): Promise<void> {
  if (shownMessages.has(message)) return;
  shownMessages.add(message);
  const opening = openAlert(message, subHeader);
  const forget = () => shownMessages.delete(message);
  // Without a connection the code for alerts may not arrive: then the next failure says it.
  opening.then((alert) => alert.onDidDismiss()).then(forget, forget);
  await waitUnlessLoading(opening);
}

interface Question {
  header?: string;
  message: string;
  /** Left out where there is nothing to choose. */
  no?: string;
  yes: string;
  /** Marks an answer that takes something away. */
  isDestructive?: boolean;
  /** Neither a tap beside it nor the phone's back says no; with "backdrop" only the back does. */
  persistent?: boolean | 'backdrop';
}

export async function confirm({
  header,
  message,
  no,
  yes,
  isDestructive,
  persistent,
}: Question): Promise<boolean> {
  const alert = await nextAlert({
    header,
    message,
    htmlAttributes: ariaNameOf(message, header),
    backdropDismiss: persistent !== true,
    buttons: [
      ...(no ? [{ text: no, role: 'cancel' }] : []),
      { text: yes, role: 'confirm', cssClass: isDestructive ? 'removes' : undefined },
    ],
  });
  if (!no || persistent) ignoreBackdropTaps(alert);
  await alert.present();
  return (await alert.onDidDismiss()).role === 'confirm';
}

interface Choice<Answer> {
  header?: string;
  message: string;
  answers: readonly Answer[];
}

/** Lets the user tap one of several answers; nothing when they tap beside them. */
export async function choose<Answer extends string>({
  header,
  message,
  answers,
}: Choice<Answer>): Promise<Answer | undefined> {
  const alert = await nextAlert({
    header,
    message,
    htmlAttributes: ariaNameOf(message, header),
    // A tap beside them has a role of its own.
    buttons: answers.map((text) => ({ text, role: text })),
  });
  await alert.present();
  const { role } = await alert.onDidDismiss();
  return answers.find((answer) => answer === role);
}

interface TextQuestion {
  header: string;
  message?: string;
  label: string;
  type?: 'text' | 'email';
  inputmode?: 'decimal' | 'search';
  /** What stands there from the start. */
  text?: string;
  /** Gets the field before it can be typed in. */
  opened?: (input: HTMLInputElement) => void;
}

/** Lets the user type one text; nothing when they leave. */
export async function askText(question: TextQuestion): Promise<string | undefined> {
  const { header, message, label: placeholder, type, inputmode, text: value, opened } = question;
  const attributes = { 'aria-label': placeholder, inputmode };
  const alert = await nextAlert({
    header,
    message,
    cssClass: 'asks',
    inputs: [{ name: 'text', type, placeholder, value, attributes }],
    buttons: [
      { text: label('cancelAction'), role: 'cancel' },
      { text: label('accept'), role: 'confirm' },
    ],
  });
  const input = alert.querySelector('input')!;
  input.addEventListener('keydown', ({ key }) => {
    if (key === 'Enter') alert.querySelector<HTMLElement>('.alert-button-role-confirm')?.click();
  });
  // Whoever is quick types while the alert still opens.
  opened?.(input);
  // Once it stands, Ionic focuses the box around the field, which would be left in the middle of a number.
  alert.querySelector<HTMLElement>('.alert-wrapper')!.focus = () => input.focus();
  await alert.present();
  const { role, data } = await alert.onDidDismiss<{ values?: { text?: string } }>();
  return role === 'confirm' ? (data?.values?.text?.trim() ?? '') : undefined;
}

async function toast(
  options: (ionic: Awaited<ReturnType<typeof loadOverlays>>) => ToastOptions,
): Promise<void> {
  const ionic = await loadOverlays();
  const shown = await ionic.toastController.create({ duration: 4000, position: 'bottom', ...options(ionic) });
  await shown.present();
}

export const presentToast = (message: string) => toast(() => ({ message }));

export const presentSuccessToast = (message: string) =>
  toast(({ checkmarkCircleOutline: icon }) => ({ message, cssClass: 'toast-success', icon }));

export const presentInfoToast = (message: string, duration: number) =>
  toast(({ informationCircleOutline: icon }) => ({ message, duration, cssClass: 'toast-info', icon }));

/** When the newest alert appeared. At first it ignores the back button, so that nobody closes it unread. */
let alertOpenedAt = 0;
document.addEventListener('ionAlertWillPresent', () => (alertOpenedAt = performance.now()));
document.addEventListener('ionBackButton', (event) => {
  // Alerts are shown one at a time, so the first one is on show.
  const alert = document.querySelector('ion-alert');
  if (!alert) return;
  const isUnread = performance.now() - alertOpenedAt < 500;
  // Ionic closes alerts with priority 100, but only those with `backdropDismiss`. For the others, the back button would
  // change the page below.
  if (isUnread || !alert.backdropDismiss) (event as BackButtonEvent).detail.register(101, () => undefined);
});

// A sheet of choices comes up where toasts lie, and its first ones couldn't be read or tapped.
document.addEventListener('ionActionSheetWillPresent', () => {
  for (const shown of document.querySelectorAll('ion-toast')) void shown.dismiss();
});

/**
 * Waits for the answer to a question, and for whatever runs. What is saved or deleted leads on first: it would lead
 * away from what comes next, and a form would ask about changes that aren't lost.
 */
export async function waitUntilIdle(): Promise<void> {
  const isBusy = () => loadingOverlay.isUp || document.querySelector('ion-alert');
  while (isBusy()) {
    while (isBusy()) await delay(100);
    await delay(1000);
  }
}

/** Whatever was opened over a page goes with it; only alerts and toasts stay. */
export function closePageOverlays(): void {
  const opened = 'ion-modal:not(.overlay-hidden), ion-popover:not(.overlay-hidden), ion-action-sheet';
  for (const overlay of document.querySelectorAll<HTMLIonModalElement>(opened)) void overlay.dismiss?.();
}
