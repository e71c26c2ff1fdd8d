import { Capacitor } from '@capacitor/core';

export const isNative = Capacitor.isNativePlatform();

/** Also true in a browser on an iPhone, where the app looks and behaves as in its shell. */
export const isIos =
  Capacitor.getPlatform() === 'ios' || (!isNative && /iPhone|iPad|iPod/.test(navigator.userAgent));
