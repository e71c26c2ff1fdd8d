import { storage } from '@/core/storage';
import { preferredLanguage } from '@/device/language';
import { type LocaleCode, regionalCodes } from './catalogs';

function remember(languageAndCountry: string, language: string): void {
  storage.write('userLanguageAndCountry', languageAndCountry);
  storage.write('userLanguage', language);
}

/** Keeps the language of the phone, which decides until somebody signs in. */
export async function detectDeviceLanguage(): Promise<void> {
  const preferred = await preferredLanguage().catch(() => 'en-US');
  // What follows "-u-" is how the phone writes days and numbers.
  const tag = preferred.replace(/-u-.*/, '');
  const language = tag.slice(0, 2);
  remember(tag.replace('-', '_'), ['es', 'en'].includes(language) ? language : 'en');
}

/** The catalog for whoever holds the phone: the user's own, else one for the phone's country, else English. */
export function resolveLocale(): LocaleCode | (string & {}) {
  const userLanguage = storage.read('userSesionData')?.language;
  if (userLanguage) {
    const language = userLanguage.slice(0, 2);
    remember(userLanguage, language);
    return language === 'en' ? 'en' : userLanguage;
  }
  const ofPhone = storage.read('userLanguageAndCountry');
  const regional = regionalCodes.find((code) => code === ofPhone);
  if (regional && storage.read('userLanguage') === 'es') return regional;
  remember('en_US', 'en');
  return 'en';
}
