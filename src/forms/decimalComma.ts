import type { CountryVersion } from '@/core/company';

/**
 * How prices are written in countries with a decimal comma:
 * - "twoDecimals": no price has three decimals, so a point or comma before three digits separates thousands.
 * - "moreDecimals": prices may have three decimals, such as 1,459 for a litre of petrol.
 * - "pointOrComma": prices are also written with a decimal point, so a point never separates thousands. A comma before three digits does.
 */
export const decimalComma: Record<CountryVersion, 'twoDecimals' | 'moreDecimals' | 'pointOrComma' | false> = {
  colombia: 'twoDecimals',
  peru: false,
  mexico: false,
  costaRica: 'twoDecimals',
  republicaDominicana: false,
  argentina: 'twoDecimals',
  panama: false,
  chile: 'twoDecimals',
  spain: 'moreDecimals',
  usa: false,
  kenya: false,
  nigeria: false,
  southAfrica: 'pointOrComma',
  other: false,
};
