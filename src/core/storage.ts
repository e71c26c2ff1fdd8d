import { reactive } from 'vue';
import { forgetCookies } from '@/device/http';
import { unregisterFromPush } from '@/device/push';
import type { CompanyDetails, Id, UserSessionData } from './company';

type SessionEnd = 'kept' | 'removed' | { set: string };

interface StorageEntry<T> {
  parse(text: string): T | null;
  format(value: Readonly<T>): string;
  atSessionEnd: SessionEnd;
}

const text = (atSessionEnd: SessionEnd): StorageEntry<string> => ({
  parse: (value) => value,
  format: (value) => value,
  atSessionEnd,
});

const json = <T>(atSessionEnd: SessionEnd): StorageEntry<T> => ({
  parse(value) {
    try {
      return JSON.parse(value) as T;
    } catch {
      return null;
    }
  },
  format: (value) => JSON.stringify(value),
  atSessionEnd,
});

/** Everything that the app keeps in `localStorage`, and what happens to it at the end of a session. */
const entries = {
  ledmor_authHeader: text('removed'),
  ledmor_companyDetails: json<CompanyDetails>('removed'),
  userSesionData: json<UserSessionData>('removed'),
  authGIT: text('removed'),
  loadPermissionsForPushNotification: text('removed'),
  count_expenses_ocr_documents: json<{ count: number; date: string }>('removed'),
  stepFourWidgetOnboardingViewed: text('removed'),
  reloadHelpCenter: text('removed'),
  webNotifications: text('removed'),
  localNotifications: text('removed'),
  wizardFECOStep: text({ set: '0' }),
  wizardFEPEStep: text({ set: '0' }),
  FEPEaprobationDate: text({ set: '' }),
  userLanguage: text('kept'),
  userLanguageAndCountry: text('kept'),
  slidesViewed: text('kept'),
  quotasPERActivated: json<boolean>('kept'),
  surveyFirstInvoiceOn: json<boolean>('kept'),
  showUpdateMessageStartController: text('kept'),
  typeMagicLink: text('kept'),
  emailMagicLinkSignupOrLogin: text('kept'),
  emailEnteredForLogin: text('kept'),
  signupWithoutAnswer: text('kept'),
  gps_country: text('kept'),
  warehouseId: text('kept'),
  otherCurrency: text('kept'),
  exchangeRate: text('kept'),
  pricelist: json<{ id: Id } | null>('kept'),
  searchItemModalQuery: text('kept'),
  searchContactModalQuery: text('kept'),
};

export type StoredKey = keyof typeof entries;
type StoredValue<K extends StoredKey> = (typeof entries)[K] extends StorageEntry<infer T> ? T : never;

/** Counts the writes to each key, because Vue can't observe `localStorage`. */
const writes = reactive(new Map<StoredKey, number>());

/** The parsed values, because a page reads the company hundreds of times. */
const cache = new Map<StoredKey, { text: string; value: unknown }>();

function textAt(key: StoredKey): string | null {
  // Makes the getters reactive.
  writes.get(key);
  return localStorage.getItem(key);
}

export const storage = {
  has: (key: StoredKey): boolean => textAt(key) !== null,

  /** The stored value, or null if there is none or it can't be parsed. Don't change it: all callers get the same object. */
  read<K extends StoredKey>(key: K): Readonly<StoredValue<K>> | null {
    const text = textAt(key);
    if (text === null) return null;
    let cached = cache.get(key);
    if (cached?.text !== text) {
      cached = { text, value: (entries[key] as StorageEntry<StoredValue<K>>).parse(text) ?? null };
      cache.set(key, cached);
    }
    return cached.value as StoredValue<K> | null;
  },

  write<K extends StoredKey>(key: K, value: Readonly<StoredValue<K>>): void {
    localStorage.setItem(key, (entries[key] as StorageEntry<StoredValue<K>>).format(value));
    writes.set(key, (writes.get(key) ?? 0) + 1);
  },

  remove: (key: StoredKey): void => localStorage.removeItem(key),

  /** Like `remove`, doesn't notify Vue: pages keep their values until the sign-in page replaces them. */
  endSession(): void {
    void forgetCookies();
    if (storage.has('loadPermissionsForPushNotification')) void unregisterFromPush();
    for (const [key, { atSessionEnd }] of Object.entries(entries)) {
      if (atSessionEnd === 'removed') localStorage.removeItem(key);
      else if (atSessionEnd !== 'kept') localStorage.setItem(key, atSessionEnd.set);
    }
  },
};
