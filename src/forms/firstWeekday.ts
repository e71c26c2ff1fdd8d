import type { CountryVersion } from '@/core/company';

const sunday = 0;
const monday = 1;

/** The weekday that a calendar's rows begin with. */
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
