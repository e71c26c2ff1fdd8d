import { Capacitor } from '@capacitor/core';

export const isNative = Capacitor.isNativePlatform();

/** An iPad's Safari says that it is a Mac, but takes more than one finger. */
const isIpad = /Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1;

/** Also true in a browser on an iPhone, where the app looks and behaves as in its shell. */
export const isIos =
  Capacitor.getPlatform() === 'ios' ||
  (!isNative && (isIpad || /iPhone|iPad|iPod/.test(navigator.userAgent)));

/** The keyboard for amounts. An iPhone's number keys go by its region, and may lack the point that its language writes. */
export const amountKeys = isIos ? 'search' : 'decimal';
