import type { CountryVersion } from '@/core/company';

/**
 * How a country writes decimals. Where it isn't `false`, people write a decimal comma:
 * - "coarse": no price has three decimals, so a point or comma before three digits of an amount separates thousands.
 * - "fine": three digits may be decimals, as in 1,459 for a litre.
 * - "optional": a decimal point is as common as the comma, so a point never separates thousands. A comma may.
 */
export const decimalComma: Record<CountryVersion, 'coarse' | 'fine' | 'optional' | false> = {
  colombia: 'coarse',
  peru: false,
  mexico: false,
  costaRica: 'coarse',
  republicaDominicana: false,
  argentina: 'coarse',
  panama: false,
  chile: 'coarse',
  spain: 'fine',
  usa: false,
  kenya: false,
  nigeria: false,
  southAfrica: 'optional',
  other: false,
};
