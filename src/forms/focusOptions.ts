const options = '.action-sheet-button:enabled, ion-radio:not(.radio-disabled)';

/**
 * Ionic leaves the focus around a select's options: arrow keys do nothing there, and the way back leads to the page
 * below. It belongs on the chosen one, else on the first.
 */
function focusOptions({ target }: Event): void {
  const offered = [...(target as HTMLElement).querySelectorAll<HTMLElement>(options)];
  const chosen = offered.find((option) => option.matches('.action-sheet-selected, .radio-checked'));
  (chosen ?? offered[0])?.focus();
}

/** In a popover Ionic frames the chosen option, also for whoever has tapped. Keys bring the frame back. */
document.addEventListener('ionPopoverWillPresent', () => {
  void document.querySelector<HTMLIonAppElement>('ion-app')?.setFocus([]);
});

for (const kind of ['ActionSheet', 'Popover'])
  document.addEventListener(`ion${kind}DidPresent`, focusOptions);
