import { AppLauncher } from '@capacitor/app-launcher';
import { isIos, isNative } from './platform';

export interface OtherApp {
  /** The URL scheme of the app. */
  ios: string;
  /** The package name of the app. */
  android: string;
  /** The page that a browser opens instead, because it can't open apps. */
  browser?: string;
}

/** Opens another app. Returns false if it isn't installed. */
export async function openOtherApp({ ios, android, browser }: OtherApp): Promise<boolean> {
  if (!isNative) return Boolean(browser && window.open(browser, '_blank'));
  const url = isIos ? ios : android;
  const { value: isInstalled } = await AppLauncher.canOpenUrl({ url });
  if (isInstalled) await AppLauncher.openUrl({ url });
  return isInstalled;
}
