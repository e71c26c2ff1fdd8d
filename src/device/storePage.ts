/*
 * Opens the store page natively or in a new tab; browsers outside iOS, even on a desktop, get
 * Android's.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { settings } from '@/core/settings';
import { isIos, isNative } from './platform';

export async function openStorePage(): Promise<void> {
  const url = isIos ? settings.iosStorePage : settings.androidStorePage;
  if (isNative) await AppLauncher.openUrl({ url });
  else window.open(url, '_blank', 'noopener');
}
