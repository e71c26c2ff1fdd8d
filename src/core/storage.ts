import { reactive } from 'vue';
import type { CompanyDetails, UserSessionData } from './company';

type SessionEnd = 'kept' | 'removed' | { set: string };

interface Entry<T> {
  parse(text: string): T | null;
  format(value: T): string;
  atSessionEnd: SessionEnd;
}

const text = (atSessionEnd: SessionEnd): Entry<string> => ({
  parse: (value) => value,
  format: (value) => value,
  atSessionEnd,
});

const json = <T>(atSessionEnd: SessionEnd): Entry<T> => ({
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

/** Everything that the app keeps on the phone, and what a session's end does to it. */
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
  gps_country: text('kept'),
  warehouseId: text('kept'),
  otherCurrency: text('kept'),
  exchangeRate: text('kept'),
  pricelist: text('kept'),
  searchItemModalQuery: text('kept'),
  searchContactModalQuery: text('kept'),
};

export type StoredKey = keyof typeof entries;
type StoredValue<K extends StoredKey> = (typeof entries)[K] extends Entry<infer T> ? T : never;

const writes = reactive(new Map<StoredKey, number>());

export const storage = {
  /** Counts the writes of an entry: whoever shows it can watch this. */
  writesOf: (key: StoredKey): number => writes.get(key) ?? 0,

  has: (key: StoredKey): boolean => localStorage.getItem(key) !== null,

  /** The stored value, or null when there is none or it can't be read. */
  read<K extends StoredKey>(key: K): StoredValue<K> | null {
    const value = localStorage.getItem(key);
    return value === null ? null : ((entries[key] as Entry<StoredValue<K>>).parse(value) ?? null);
  },

  write<K extends StoredKey>(key: K, value: StoredValue<K>): void {
    localStorage.setItem(key, (entries[key] as Entry<StoredValue<K>>).format(value));
    writes.set(key, storage.writesOf(key) + 1);
  },

  remove: (key: StoredKey): void => localStorage.removeItem(key),

  endSession(): void {
    for (const [key, { atSessionEnd }] of Object.entries(entries)) {
      if (atSessionEnd === 'removed') localStorage.removeItem(key);
      else if (atSessionEnd !== 'kept') localStorage.setItem(key, atSessionEnd.set);
    }
  },
};
