const selector = '.action-sheet-button:enabled, ion-radio:not(.radio-disabled)';

/**
 * Focuses the chosen option, or else the first. Ionic focuses the element around the options, where arrow keys do nothing
 * and Shift+Tab leads to the page below.
 */
function focusOptions({ target }: Event): void {
  const offered = [...(target as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  const chosen = offered.find((option) => option.matches('.action-sheet-selected, .radio-checked'));
  (chosen ?? offered[0])?.focus();
}

/** In a popover, Ionic shows a focus ring on the chosen option even after a tap. The next key brings it back. */
document.addEventListener('ionPopoverWillPresent', () => {
  void document.querySelector<HTMLIonAppElement>('ion-app')?.setFocus([]);
});

for (const kind of ['ActionSheet', 'Popover'])
  document.addEventListener(`ion${kind}DidPresent`, focusOptions);
