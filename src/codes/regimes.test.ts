/*
 * Covers the three ways to a regime list: argentina has no entry, so 5 is the placeholder plus
 * four defaults; chile has its own; panama has none.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { getRegimeOptions } from './regimes';

test.each<[CountryVersion, number | undefined, object]>([
  ['argentina', 5, { name: 'Seleccionar...' }],
  ['chile', 7, { name: 'Seleccionar...', value: '' }],
  ['panama', undefined, {}],
])('the list of tax regimes in %s has the length %s', (applicationVersion, count, placeholder) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion });
  const rows = getRegimeOptions();
  expect(rows?.length).toBe(count);
  // `toStrictEqual` also tells a missing `value` from an undefined one.
  if (rows) expect(rows[0]).toStrictEqual(placeholder);
});
