import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { currentCountryCode } from '@/device/position';

const countriesByCode: Record<string, CountryVersion> = {
  AR: 'argentina',
  CL: 'chile',
  CO: 'colombia',
  CR: 'costaRica',
  DO: 'republicaDominicana',
  ES: 'spain',
  MX: 'mexico',
  PA: 'panama',
  PE: 'peru',
};

/** Detects the phone's country and stores it. Returns `undefined` if the phone doesn't tell its position. */
export async function detectGpsCountry(): Promise<CountryVersion | undefined> {
  const code = await currentCountryCode().catch(() => undefined);
  if (!code) return undefined;
  const country = countriesByCode[code] ?? 'other';
  storage.write('gps_country', country);
  return country;
}
