import { Geolocation } from '@capacitor/geolocation';
import { NativeGeocoder } from '@capgo/nativegeocoder';
import { isNative } from './platform';

/** The time zones of each country. A browser can't look up addresses, but its time zone is good enough. */
const zones: Record<string, RegExp> = {
  AR: /Argentina|Buenos_Aires/,
  CL: /Santiago|Punta_Arenas|Coyhaique|Easter/,
  CO: /Bogota/,
  CR: /Costa_Rica/,
  DO: /Santo_Domingo/,
  ES: /Madrid|Canary|Ceuta/,
  MX: /Mexico|Bahia_Banderas|Cancun|Chihuahua|Ciudad_Juarez|Hermosillo|Matamoros|Mazatlan|Merida|Monterrey|Ojinaga|Tijuana/,
  PA: /Panama/,
  PE: /Lima/,
};

/** "ZZ" stands for all other countries. */
function codeOfTimeZone(): string {
  const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
  return Object.keys(zones).find((code) => zones[code]!.test(timeZone)) ?? 'ZZ';
}

/**
 * The two-letter code of the country where the phone is, or `undefined` for a place outside all countries.
 * Rejects if the position isn't available.
 */
export async function currentCountryCode(): Promise<string | undefined> {
  // Rejects if the phone's location is off. Otherwise Android would ask the user to switch it on, at each visit.
  if (isNative) await Geolocation.checkPermissions();
  const { coords } = await Geolocation.getCurrentPosition();
  if (!isNative) return codeOfTimeZone();
  const { latitude, longitude } = coords;
  const place = { latitude, longitude, useLocale: true, maxResults: 1 };
  const { addresses } = await NativeGeocoder.reverseGeocode(place);
  return addresses[0]?.countryCode || undefined;
}
