/*
 * Tests which locale the app picks and what it stores for requests, before and after sign-in. The
 * phone's language comes from a mock, while the storage is real and is emptied before each test.
 * The order matters in the first table: `detectDeviceLanguage` stores a raw value, which
 * `resolveLocale` then reads and may overwrite.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import { preferredLanguage } from '@/device/language';
import { detectDeviceLanguage, resolveLocale } from './locale';

vi.mock('@/device/language');

beforeEach(() => localStorage.clear());

const stored = () => [storage.read('userLanguageAndCountry'), storage.read('userLanguage')];

// es_419 is no regional code, so the locale is plain `es`, yet the stored value stays. In
// "zh-Hant-TW" just the first hyphen becomes an underscore.
test.each([
  ['es-CO', ['es_CO', 'es'], 'es_CO', ['es_CO', 'es']],
  ['es-CO-u-fw-mon-mu-celsius', ['es_CO', 'es'], 'es_CO', ['es_CO', 'es']],
  ['es-419', ['es_419', 'es'], 'es', ['es_419', 'es']],
  ['es', ['es', 'es'], 'es', ['es', 'es']],
  ['en-GB', ['en_GB', 'en'], 'en', ['en_US', 'en']],
  ['pt-BR', ['pt_BR', 'en'], 'en', ['en_US', 'en']],
  ['zh-Hant-TW', ['zh_Hant-TW', 'en'], 'en', ['en_US', 'en']],
])(
  'a phone in %s stores %j, uses %s before sign-in, and then stores %j',
  async (tag, detected, locale, storedAfter) => {
    vi.mocked(preferredLanguage).mockResolvedValue(tag);
    await detectDeviceLanguage();
    expect(stored()).toEqual(detected);
    expect(resolveLocale()).toBe(locale);
    expect(stored()).toEqual(storedAfter);
  },
);

// A signed-in user's setting is not limited to known codes, so pt_BR is returned as it is. Without
// a setting and a stored phone language, the result is English.
test.each([
  ['es_MX', 'es_MX', ['es_MX', 'es']],
  ['es', 'es', ['es', 'es']],
  ['en_US', 'en', ['en_US', 'en']],
  ['pt_BR', 'pt_BR', ['pt_BR', 'pt']],
  [undefined, 'en', ['en_US', 'en']],
])('a user with the language setting %s gets %s, and %j is stored', (language, locale, storedAfter) => {
  storage.write('userSesionData', { id: 1, language });
  expect(resolveLocale()).toBe(locale);
  expect(stored()).toEqual(storedAfter);
});

test('English is used if the phone’s language can’t be read', async () => {
  vi.mocked(preferredLanguage).mockRejectedValue(new Error('no answer'));
  await detectDeviceLanguage();
  expect(stored()).toEqual(['en_US', 'en']);
});
