import { storage } from '@/core/storage';
import { preferredLanguage } from '@/device/language';
import { type LocaleCode, regionalCodes } from './catalogs';

function storeLanguage(languageAndCountry: string, language: string): void {
  storage.write('userLanguageAndCountry', languageAndCountry);
  storage.write('userLanguage', language);
}

/** Stores the phone's language, which is used until the user signs in. */
export async function detectDeviceLanguage(): Promise<void> {
  const preferred = await preferredLanguage().catch(() => 'en-US');
  // The part after "-u-" is only about the formats of dates and numbers.
  const tag = preferred.replace(/-u-.*/, '');
  const language = tag.slice(0, 2);
  storeLanguage(tag.replace('-', '_'), ['es', 'en'].includes(language) ? language : 'en');
}

/**
 * Returns the user's language. Before sign-in, it is Spanish if the phone is in Spanish, with the words of its country if
 * there are any, otherwise English. Also stores the language for requests.
 */
export function resolveLocale(): LocaleCode | (string & {}) {
  const userLanguage = storage.read('userSesionData')?.language;
  if (userLanguage) {
    const language = userLanguage.slice(0, 2);
    storeLanguage(userLanguage, language);
    return language === 'en' ? 'en' : userLanguage;
  }
  if (storage.read('userLanguage') === 'es') {
    const phoneLocale = storage.read('userLanguageAndCountry');
    return regionalCodes.find((code) => code === phoneLocale) ?? 'es';
  }
  storeLanguage('en_US', 'en');
  return 'en';
}
