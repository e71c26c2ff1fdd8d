import { Device } from '@capacitor/device';
import { isNative } from './platform';

/** The language tag that the phone's owner prefers ("es-CO"). */
export const preferredLanguage = async (): Promise<string> =>
  isNative ? (await Device.getLanguageTag()).value : navigator.language;
