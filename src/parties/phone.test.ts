/*
 * Checks how a stored phone number is split for its field and how a typed one is joined for
 * storage, using tables of inputs and expected results.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { prefixForCountry } from '@/codes/phonePrefixes';
import { joinPhone, splitPhone } from './phone';

// The company's own prefix is tried before the list, so +1 gives "do" for República Dominicana,
// while Peru's doesn't match and the list decides.
test.each<[CountryVersion, string | undefined, string]>([
  ['colombia', '+57 310 555', 'co 310 555'],
  ['colombia', '+57310555', 'co 310555'],
  ['colombia', '+57 +57 310', 'co 310'],
  ['colombia', '310 555', 'co 310 555'],
  ['colombia', '+999 310', 'co +999 310'],
  ['colombia', '+34 600', 'es 600'],
  ['colombia', undefined, 'co '],
  ['republicaDominicana', '+1 809', 'do 809'],
  ['usa', '+1 305', 'us 305'],
  // Many countries have the prefix +1. The first in the list is chosen.
  ['peru', '+1 305', 'ag 305'],
])('in %s, the phone number %s is split into flag and number "%s"', (country, phone, shown) => {
  const { prefix, number } = splitPhone(phone, country);
  expect(`${prefix.flag} ${number}`).toBe(shown);
});

// A typed prefix wins over the selected +57. A bare "+57" leaves no number behind it, so the
// result is undefined.
test.each([
  ['310 555', '+57 310 555'],
  ['+57 310 555', '+57 310 555'],
  ['+57310555', '+57 310555'],
  ['+34 600 555', '+34 600 555'],
  ['0034 600 555', '+34 600 555'],
  ['+57', undefined],
])('a phone number that is typed in Colombia as %s is stored as %s', (typed, phone) => {
  expect(joinPhone(prefixForCountry('colombia'), typed)).toBe(phone);
});
