import { Geolocation } from '@capacitor/geolocation';
import { NativeGeocoder } from '@capgo/nativegeocoder';
import { isNative } from './platform';

/** A browser knows no addresses. Its time zone names the country well enough. */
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

function codeOfTimeZone(): string {
  const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
  return Object.keys(zones).find((code) => zones[code]!.test(timeZone)) ?? 'ZZ';
}

/**
 * The two letters of the country where the phone is, or nothing for a place that belongs to none.
 * Fails when the phone doesn't tell its position.
 */
export async function countryCodeHere(): Promise<string | undefined> {
  // Fails while the phone's location is off. Android would ask to switch it on, at each visit.
  if (isNative) await Geolocation.checkPermissions();
  const { coords } = await Geolocation.getCurrentPosition();
  if (!isNative) return codeOfTimeZone();
  const { latitude, longitude } = coords;
  const place = { latitude, longitude, useLocale: true, maxResults: 1 };
  const { addresses } = await NativeGeocoder.reverseGeocode(place);
  return addresses[0]?.countryCode || undefined;
}
