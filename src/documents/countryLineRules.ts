import type { CountryVersion } from '@/core/company';
import type { MessageKey } from '@/i18n';

/** What countries change on the lines of all documents. */
interface CountryLineRules {
  /** A discount needs its reason, and both are sent as one record. */
  discountReason?: boolean;
  /** An item's reference is a record. */
  referenceRecord?: boolean;
  /** What a discount is called. */
  discountWord?: MessageKey;
  productKey?: boolean;
  /** Imported goods are sold with the number of their customs request. */
  importNumber?: boolean;
}

const countries: Partial<Record<CountryVersion, CountryLineRules>> = {
  costaRica: { discountReason: true, referenceRecord: true },
  republicaDominicana: { referenceRecord: true },
  argentina: { discountWord: 'discountAbbreviature' },
  mexico: { productKey: true, importNumber: true },
};

export const countryLineRules = (country: CountryVersion): CountryLineRules => countries[country] ?? {};
