/*
 * Gives the number of the day that starts the week for each country; the Record type makes an
 * omission a compile error.
 */
import type { CountryVersion } from '@/core/company';

const sunday = 0;
const monday = 1;

export const firstWeekday: Record<CountryVersion, number> = {
  colombia: sunday,
  peru: sunday,
  mexico: sunday,
  costaRica: monday,
  republicaDominicana: sunday,
  argentina: monday,
  panama: sunday,
  chile: monday,
  spain: monday,
  usa: sunday,
  kenya: sunday,
  nigeria: monday,
  southAfrica: sunday,
  other: monday,
};
