import type { CountryVersion } from '@/core/company';
import type { MessageKey } from '@/i18n';

/** How the lines of all documents differ between countries. */
interface CountryLineRules {
  /** The discount and its reason are sent as one object. */
  needsDiscountReason?: boolean;
  /** The reference is sent as an object. */
  referenceAsObject?: boolean;
  discountLabel?: MessageKey;
  hasProductKey?: boolean;
  /** Imported goods are sold with the number of their customs request. */
  hasImportNumbers?: boolean;
}

const countries: Partial<Record<CountryVersion, CountryLineRules>> = {
  costaRica: { needsDiscountReason: true, referenceAsObject: true },
  republicaDominicana: { referenceAsObject: true },
  argentina: { discountLabel: 'discountAbbreviature' },
  mexico: { hasProductKey: true, hasImportNumbers: true },
};

export const countryLineRules = (country: CountryVersion): CountryLineRules => countries[country] ?? {};
