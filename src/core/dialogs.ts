import type { AlertOptions, BackButtonEvent, ToastOptions } from '@ionic/vue';
import { label } from '@/i18n';
import { delay } from './delay';
import { loadingOverlay } from './loading';

/** Ionic's dialogs, loaded after the first page, which needs none of them. */
export const loadOverlays = () => import('./overlays');

/** Settles once the newest alert is closed. */
let lastAlertClosed: Promise<unknown> = Promise.resolve();

/** Creates an alert, and waits until the previous alert is closed, because the new one would cover it. */
async function createAlert(options: AlertOptions): Promise<HTMLIonAlertElement> {
  const { alertController } = await loadOverlays();
  const alert = await alertController.create(options);
  const previousClosed = lastAlertClosed;
  lastAlertClosed = alert.onDidDismiss();
  await previousClosed;
  return alert;
}

/**
 * Waits until an alert is open, but not while the loading overlay is up. The overlay keeps the user from closing an
 * earlier alert, so a task that waits for its second alert would never end.
 */
async function waitUnlessLoading(opening: Promise<unknown>): Promise<void> {
  if (!loadingOverlay.isBlocking) await opening;
}

/** Without a heading, the message is the alert's name. If it were also the description, it would be read twice. */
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
  const alert = await createAlert({
    message,
    subHeader,
    buttons: ['OK'],
    htmlAttributes: ariaNameOf(message, subHeader),
  });
  ignoreBackdropTaps(alert);
  await alert.present();
  return alert;
}

/** Shows a message that the user must confirm. Resolves when it is visible, not when it is closed. */
export async function presentAlert(message: string, subHeader?: string): Promise<void> {
  await waitUnlessLoading(openAlert(message, subHeader));
}

const shownMessages = new Set<string>();

/** Like `presentAlert`, but skips a message that is still open: requests that fail together often have the same one. */
export async function presentAlertOnce(message: string, subHeader?: string): Promise<void> {
  if (shownMessages.has(message)) return;
  shownMessages.add(message);
  const opening = openAlert(message, subHeader);
  const removeMessage = () => shownMessages.delete(message);
  // Without a connection, the code for alerts may not load. Then the next failure shows the message.
  opening.then((alert) => alert.onDidDismiss()).then(removeMessage, removeMessage);
  await waitUnlessLoading(opening);
}

interface Question {
  header?: string;
  message: string;
  /** Missing if there is only one button. */
  no?: string;
  yes: string;
  /** Shows the `yes` button in red. */
  isDestructive?: boolean;
  /** `always` ignores the phone's back button, too. */
  staysOpen?: 'onBackdropTap' | 'always';
}

export async function confirm({
  header,
  message,
  no,
  yes,
  isDestructive,
  staysOpen,
}: Question): Promise<boolean> {
  const alert = await createAlert({
    header,
    message,
    htmlAttributes: ariaNameOf(message, header),
    backdropDismiss: staysOpen !== 'always',
    buttons: [
      ...(no ? [{ text: no, role: 'cancel' }] : []),
      { text: yes, role: 'confirm', cssClass: isDestructive ? 'removes' : undefined },
    ],
  });
  if (!no || staysOpen) ignoreBackdropTaps(alert);
  await alert.present();
  return (await alert.onDidDismiss()).role === 'confirm';
}

interface Choice<Answer> {
  header?: string;
  message: string;
  answers: readonly Answer[];
}

/** Returns the answer that the user taps, or `undefined` if they close the alert. */
export async function choose<Answer extends string>({
  header,
  message,
  answers,
}: Choice<Answer>): Promise<Answer | undefined> {
  const alert = await createAlert({
    header,
    message,
    htmlAttributes: ariaNameOf(message, header),
    buttons: answers.map((text) => ({ text, role: text })),
  });
  await alert.present();
  const { role } = await alert.onDidDismiss();
  // After a tap beside the alert, the role is "backdrop".
  return answers.find((answer) => answer === role);
}

interface TextQuestion {
  header: string;
  message?: string;
  label: string;
  type?: 'text' | 'email';
  inputmode?: 'decimal' | 'search';
  /** The initial text of the field. */
  text?: string;
  /** Runs before the user can type in the field. */
  prepareInput?: (input: HTMLInputElement) => void;
}

/** Asks the user for one text. Returns `undefined` if they cancel. */
export async function askText(question: TextQuestion): Promise<string | undefined> {
  const { header, message, label: placeholder, type, inputmode, text: value, prepareInput } = question;
  const attributes = { 'aria-label': placeholder, inputmode };
  const alert = await createAlert({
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
  // Before the alert is open, because quick users type while it still opens.
  prepareInput?.(input);
  // Once the alert is open, Ionic focuses its box. The field would lose the focus while the user is typing.
  alert.querySelector<HTMLElement>('.alert-wrapper')!.focus = () => input.focus();
  await alert.present();
  const { role, data } = await alert.onDidDismiss<{ values?: { text?: string } }>();
  return role === 'confirm' ? (data?.values?.text?.trim() ?? '') : undefined;
}

async function showToast(
  options: (ionic: Awaited<ReturnType<typeof loadOverlays>>) => ToastOptions,
): Promise<void> {
  const ionic = await loadOverlays();
  const toast = await ionic.toastController.create({ duration: 4000, position: 'bottom', ...options(ionic) });
  await toast.present();
}

export const presentToast = (message: string) => showToast(() => ({ message }));

export const presentSuccessToast = (message: string) =>
  showToast(({ checkmarkCircleOutline: icon }) => ({ message, cssClass: 'toast-success', icon }));

export const presentInfoToast = (message: string, duration: number) =>
  showToast(({ informationCircleOutline: icon }) => ({ message, duration, cssClass: 'toast-info', icon }));

/** When the newest alert opened. At first it ignores the back button, so that the user doesn't close it unread. */
let alertOpenedAt = 0;
document.addEventListener('ionAlertWillPresent', () => (alertOpenedAt = performance.now()));
document.addEventListener('ionBackButton', (event) => {
  // Alerts are shown one at a time, so the first one is the visible one.
  const alert = document.querySelector('ion-alert');
  if (!alert) return;
  const isUnread = performance.now() - alertOpenedAt < 500;
  // Ionic closes alerts with priority 100, but only those with `backdropDismiss`. For the others, the back button would
  // change the page below.
  if (isUnread || !alert.backdropDismiss) (event as BackButtonEvent).detail.register(101, () => undefined);
});

// Toasts would cover the first choices of an action sheet.
document.addEventListener('ionActionSheetWillPresent', () => {
  for (const toast of document.querySelectorAll('ion-toast')) void toast.dismiss();
});

/**
 * Waits until no alert is open and no task runs, and one second longer, because a saved form then opens its next page.
 * If a link or push message opened a page earlier, the form would ask about unsaved changes or replace that page.
 */
export async function waitUntilIdle(): Promise<void> {
  const isBusy = () => loadingOverlay.isBlocking || document.querySelector('ion-alert');
  while (isBusy()) {
    while (isBusy()) await delay(100);
    await delay(1000);
  }
}

/** Closes everything that was opened over the page, except for alerts and toasts. */
export function closePageOverlays(): void {
  const pageOverlays = 'ion-modal:not(.overlay-hidden), ion-popover:not(.overlay-hidden), ion-action-sheet';
  for (const overlay of document.querySelectorAll<HTMLIonModalElement>(pageOverlays))
    void overlay.dismiss?.();
}
