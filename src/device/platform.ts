import { Capacitor } from '@capacitor/core';

export const isNative = Capacitor.isNativePlatform();

/** Safari on an iPad pretends to run on a Mac, but supports more than one touch point. */
const isIpad = /Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1;

/** Also true in a browser on an iPhone, where the app looks and behaves as in its shell. */
export const isIos =
  Capacitor.getPlatform() === 'ios' ||
  (!isNative && (isIpad || /iPhone|iPad|iPod/.test(navigator.userAgent)));

/**
 * The `inputmode` for amounts. An iPhone gets the full keyboard, because the decimal one may lack the decimal separator
 * of the app's language.
 */
export const amountInputMode = isIos ? 'search' : 'decimal';
