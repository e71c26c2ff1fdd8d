import type { CountryVersion } from '@/core/company';

/**
 * Where people write a decimal comma. With a coarse one, no price has three decimals: behind either sign, three digits
 * of an amount are thousands, however many decimals fit. With a fine one they may be decimals, as in a litre's 1,459.
 */
export const decimalComma: Record<CountryVersion, 'coarse' | 'fine' | false> = {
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
  southAfrica: 'coarse',
  other: false,
};
