import { App } from '@capacitor/app';
import { SplashScreen } from '@capacitor/splash-screen';
import { AppTrackingTransparency } from 'capacitor-plugin-app-tracking-transparency';
import { isIos, isNative } from './platform';

export function showSplash(milliseconds: number): void {
  if (isNative) void SplashScreen.show({ showDuration: milliseconds, autoHide: true });
}

/** iOS wants to be asked before anything is measured; the app goes on whatever the answer. */
export function askToTrack(): void {
  if (!isNative || !isIos) return;
  AppTrackingTransparency.getStatus().catch(() => undefined);
  AppTrackingTransparency.requestPermission().catch(() => undefined);
}

/** Ends the app. A browser's page stays open. */
export function exitApp(): void {
  if (isNative) void App.exitApp();
}

/** Read before the router changes it. */
const openedWith = location.href;

/**
 * Hears each address with which the system opens the app. A browser is opened so by sign-in links only; Google's window
 * comes back with an "access_token".
 */
export function onAppUrl(heard: (url: string) => void): void {
  if (isNative) void App.addListener('appUrlOpen', ({ url }) => heard(url));
  else if (/[?&]token=/.test(openedWith)) heard(openedWith);
}
