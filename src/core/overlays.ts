export { alertController, modalController, toastController } from '@ionic/vue';
export { checkmarkCircleOutline, informationCircleOutline } from 'ionicons/icons';

/**
 * Ionic hides the page from screen readers while a dialog is open. Of two that close at the same time, each
 * leaves it to the other to bring the page back.
 */
function bringPageBack({ target }: Event): void {
  const dialogs = document.querySelectorAll('ion-alert, ion-action-sheet, ion-modal, ion-popover');
  if ([...dialogs].some((dialog) => dialog !== target && !dialog.classList.contains('overlay-hidden')))
    return;
  document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
}

for (const kind of ['Alert', 'ActionSheet', 'Modal', 'Popover'])
  document.addEventListener(`ion${kind}DidDismiss`, bringPageBack);
