import { App } from '@capacitor/app';
import { SplashScreen } from '@capacitor/splash-screen';
import { AppTrackingTransparency } from 'capacitor-plugin-app-tracking-transparency';
import { isIos, isNative } from './platform';

export function showSplash(milliseconds: number): void {
  if (isNative) void SplashScreen.show({ showDuration: milliseconds, autoHide: true });
}

/** iOS requires the user's permission for tracking. The app doesn't use the answers. */
export function askToTrack(): void {
  if (!isNative || !isIos) return;
  AppTrackingTransparency.getStatus().catch(() => undefined);
  AppTrackingTransparency.requestPermission().catch(() => undefined);
}

export function exitApp(): void {
  if (isNative) void App.exitApp();
}

/** The URL before the router changes it. */
const initialUrl = location.href;

/**
 * Calls the listener with each URL that opens the app. In a browser these are only sign-in links ("?token=…"), not the URL
 * of Google's popup ("access_token=…").
 */
export function onAppUrl(listener: (url: string) => void): void {
  if (isNative) void App.addListener('appUrlOpen', ({ url }) => listener(url));
  else if (/[?&]token=/.test(initialUrl)) listener(initialUrl);
}
