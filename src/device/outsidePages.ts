import { Browser } from '@capacitor/browser';
import { doubleTapMs } from '@/core/delay';
import { isNative } from './platform';

export const isWebAddress = (url: string): boolean => /^https?:\/\//i.test(url);

/** The last page that was opened, so that a double tap opens it only once. */
let lastOpened = { url: '', time: 0 };

/** Opens a page that isn't part of the app. Ignores URLs that aren't http(s), because they could run code. */
export async function openOutsidePage(url: string): Promise<void> {
  if (!isWebAddress(url)) return;
  const time = performance.now();
  if (url === lastOpened.url && time - lastOpened.time < doubleTapMs) return;
  lastOpened = { url, time };
  if (isNative) await Browser.open({ url, toolbarColor: '#00B19D' });
  else window.open(url, '_blank', 'noopener');
}
