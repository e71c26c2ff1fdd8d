/*
 * Checks the first and last day of each period for a fixed "today", and the title made from such a
 * range. The days are chosen at the edges of weeks, months and years, where the date arithmetic
 * can go wrong.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { type Period, periodRange, periodTitle } from './periods';

// 20 December 2026 is a Sunday, so it still belongs to the week from the 14th. Five months before
// 31 July is 28 February, because February has no 31st.
it.each<[Period, string, string, string]>([
  ['today', '2026-12-16', '2026-12-16', '2026-12-16'],
  ['yesterday', '2027-01-01', '2026-12-31', '2026-12-31'],
  ['week', '2026-12-16', '2026-12-14', '2026-12-20'],
  ['week', '2026-12-20', '2026-12-14', '2026-12-20'],
  ['week', '2026-12-21', '2026-12-21', '2026-12-27'],
  ['lastweek', '2026-12-20', '2026-12-07', '2026-12-13'],
  ['lastweek', '2027-01-01', '2026-12-21', '2026-12-27'],
  ['month', '2028-02-29', '2028-02-01', '2028-02-29'],
  ['lastmonth', '2026-03-31', '2026-02-01', '2026-02-28'],
  ['lastmonth', '2027-01-31', '2026-12-01', '2026-12-31'],
  ['semester', '2027-07-31', '2027-02-28', '2027-07-31'],
  ['semester', '2027-01-01', '2026-08-01', '2027-01-01'],
  ['year', '2027-01-01', '2027-01-01', '2027-12-31'],
  ['lastyear', '2028-02-29', '2027-01-01', '2027-12-31'],
])('the period "%s", chosen on %s, is from %s to %s', (period, today, from, to) => {
  expect(periodRange(period, today)).toEqual({ from, to });
});

it.each<[CountryVersion, string]>([
  ['colombia', '19/07/2026 - 19/12/2026'],
  ['usa', '07/19/2026 - 12/19/2026'],
])('in %s, the title of a period is %s', (applicationVersion, title) => {
  // `periodTitle` takes no country, so the date format depends on the stored company.
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion });
  expect(periodTitle({ from: '2026-07-19', to: '2026-12-19' })).toBe(title);
});
