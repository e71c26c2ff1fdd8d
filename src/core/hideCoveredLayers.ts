import { focusAlert } from './focus';

const layerSelector =
  '#ion-view-container-root, :is(ion-alert, ion-action-sheet, ion-modal, ion-popover):not(.overlay-hidden)';

/**
 * Hides everything below the top dialog from screen readers. Ionic doesn't hide a dialog below another one, and if two
 * dialogs close at the same time, it leaves the page hidden.
 */
function hideCoveredLayers({ type, target }: Event): void {
  const closingDialog = type.endsWith('WillDismiss') && target;
  // Right after this event, Ionic makes the dialog visible to screen readers, even below another one.
  queueMicrotask(() => {
    const [top, ...below] = [...document.querySelectorAll(layerSelector)]
      .filter((layer) => layer !== closingDialog)
      .reverse();
    top?.removeAttribute('aria-hidden');
    // An alert on top also needs the focus.
    if (below.some((layer) => layer.contains(document.activeElement))) focusAlert();
    for (const layer of below) layer.setAttribute('aria-hidden', 'true');
  });
}

for (const kind of ['Alert', 'ActionSheet', 'Modal', 'Popover'])
  for (const change of ['WillPresent', 'DidPresent', 'WillDismiss', 'DidDismiss'])
    document.addEventListener(`ion${kind}${change}`, hideCoveredLayers);
