import { Device } from '@capacitor/device';
import { isNative } from './platform';

/** The language tag of the phone or browser, such as "es-CO". */
export const preferredLanguage = async (): Promise<string> =>
  isNative ? (await Device.getLanguageTag()).value : navigator.language;
