import { focusAlert } from './focus';

const layers =
  '#ion-view-container-root, :is(ion-alert, ion-action-sheet, ion-modal, ion-popover):not(.overlay-hidden)';

/**
 * Screen readers find only what lies on top. Ionic hides no dialog below another one, and of two that close at the
 * same time, each leaves it to the other to bring the page back.
 */
function hideCoveredLayers({ type, target }: Event): void {
  const leaving = type.endsWith('WillDismiss') && target;
  // Ionic shows each dialog that has come to a stand, also below another one, right after it has said so.
  queueMicrotask(() => {
    const [top, ...below] = [...document.querySelectorAll(layers)]
      .filter((layer) => layer !== leaving)
      .reverse();
    top?.removeAttribute('aria-hidden');
    // It gets the focus then, too.
    if (below.some((layer) => layer.contains(document.activeElement))) focusAlert();
    for (const layer of below) layer.setAttribute('aria-hidden', 'true');
  });
}

for (const kind of ['Alert', 'ActionSheet', 'Modal', 'Popover'])
  for (const change of ['WillPresent', 'DidPresent', 'WillDismiss', 'DidDismiss'])
    document.addEventListener(`ion${kind}${change}`, hideCoveredLayers);
