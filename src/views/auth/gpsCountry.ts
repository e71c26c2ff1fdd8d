import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { countryCodeHere } from '@/device/position';

const versions: Record<string, CountryVersion> = {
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

/** Guesses the country from where the phone is, and remembers it. A phone that doesn't tell gives none. */
export async function detectGpsCountry(): Promise<CountryVersion | undefined> {
  const code = await countryCodeHere().catch(() => undefined);
  if (!code) return undefined;
  const country = versions[code] ?? 'other';
  storage.write('gps_country', country);
  return country;
}
