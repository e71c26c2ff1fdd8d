import { Browser } from '@capacitor/browser';
import { doubleTapMs } from '@/core/delay';
import { isNative } from './platform';

export const isWebAddress = (address: string): boolean => /^https?:\/\//i.test(address);

/** The last page that was opened, and when: of a double tap only the first counts. */
let last = { address: '', at: 0 };

/** Shows a page that isn't the app's. Anything but a web address is left alone. */
export async function openOutsidePage(address: string): Promise<void> {
  if (!isWebAddress(address)) return;
  const at = performance.now();
  if (address === last.address && at - last.at < doubleTapMs) return;
  last = { address, at };
  if (isNative) await Browser.open({ url: address, toolbarColor: '#00B19D' });
  else window.open(address, '_blank', 'noopener');
}
