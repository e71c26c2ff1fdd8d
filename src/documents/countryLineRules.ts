import type { CountryVersion } from '@/core/company';
import type { MessageKey } from '@/i18n';

/** How the lines of all documents differ between countries. */
interface CountryLineRules {
  /** A discount needs a reason, and both are sent as one object. */
  discountReason?: boolean;
  /** The reference is sent as an object. */
  referenceAsObject?: boolean;
  discountLabel?: MessageKey;
  productKey?: boolean;
  /** Imported goods are sold with the number of their customs request. */
  importNumber?: boolean;
}

const countries: Partial<Record<CountryVersion, CountryLineRules>> = {
  costaRica: { discountReason: true, referenceAsObject: true },
  republicaDominicana: { referenceAsObject: true },
  argentina: { discountLabel: 'discountAbbreviature' },
  mexico: { productKey: true, importNumber: true },
};

export const countryLineRules = (country: CountryVersion): CountryLineRules => countries[country] ?? {};
