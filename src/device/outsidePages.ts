import { Browser } from '@capacitor/browser';
import { isNative } from './platform';

export const isWebAddress = (address: string): boolean => /^https?:\/\//i.test(address);

/** When the last page was opened: of a double tap only the first counts. */
let openedAt = -Infinity;

/** Shows a page that isn't the app's. Anything but a web address is left alone. */
export async function openOutsidePage(address: string): Promise<void> {
  if (!isWebAddress(address) || performance.now() - openedAt < 500) return;
  openedAt = performance.now();
  if (isNative) await Browser.open({ url: address, toolbarColor: '#00B19D' });
  else window.open(address, '_blank', 'noopener');
}
