const selector = '.action-sheet-button:enabled, ion-radio:not(.radio-disabled)';

/**
 * Focuses the chosen option, or else the first. Ionic focuses the element around the options, where arrow keys do nothing
 * and Shift+Tab leads to the page behind.
 */
function focusOptions({ target }: Event): void {
  const options = [...(target as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  const chosen = options.find((option) => option.matches('.action-sheet-selected, .radio-checked'));
  (chosen ?? options[0])?.focus();
}

/** Hides the focus ring that Ionic shows on the chosen option of a popover, even after a tap. A key shows it again. */
document.addEventListener('ionPopoverWillPresent', () => {
  void document.querySelector<HTMLIonAppElement>('ion-app')?.setFocus([]);
});

for (const kind of ['ActionSheet', 'Popover'])
  document.addEventListener(`ion${kind}DidPresent`, focusOptions);
