import { AppLauncher } from '@capacitor/app-launcher';
import { isIos, isNative } from './platform';

export interface OtherApp {
  /** The scheme of the app's addresses. */
  ios: string;
  /** The app's package. */
  android: string;
  /** The page that stands in for it in a browser, where no app can be opened. */
  browser?: string;
}

/** Opens another app; false when the phone doesn't have it. */
export async function openOtherApp({ ios, android, browser }: OtherApp): Promise<boolean> {
  if (!isNative) return Boolean(browser && window.open(browser, '_blank'));
  const url = isIos ? ios : android;
  const { value: isInstalled } = await AppLauncher.canOpenUrl({ url });
  if (isInstalled) await AppLauncher.openUrl({ url });
  return isInstalled;
}
