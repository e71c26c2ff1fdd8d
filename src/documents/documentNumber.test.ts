/*
 * Checks how a prefix and a number become the shown number and the file name of a document.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { baseNameOf, documentNumber } from './documentNumber';

test.each<[CountryVersion, string | null, number, string, string]>([
  ['spain', 'F', 12, 'F12', 'F12'],
  ['spain', null, 12, '12', '12'],
  ['peru', 'F001', 12, 'F001-12', 'F001-12'],
  ['peru', '', 12, '12', '12'],
  ['republicaDominicana', 'B01', 8, 'B0100000008', 'B018'],
  ['republicaDominicana', 'E31', 15, 'E310000000015', 'E3115'],
])(
  'in %s, the prefix %s and the number %i are shown as %s, and in lists as %s',
  (applicationVersion, prefix, number, written, listed) => {
    // The country isn't a parameter: documentNumber asks getCompanyCountry for it, so the company
    // has to be stored before the calls.
    storage.write('ledmor_companyDetails', { id: 1, applicationVersion });
    expect(documentNumber({ prefix, number })).toBe(written);
    expect(documentNumber({ prefix, number }, { padded: false })).toBe(listed);
  },
);

// The id comes last and without a separator. A missing prefix or number leaves nothing behind.
test.each([
  ['FV', 7, 'FV752'],
  [undefined, 7, '752'],
  ['FV', null, 'FV52'],
])('with the prefix %s and the number %s, the file of document 52 is named %s', (prefix, number, name) => {
  expect(baseNameOf({ prefix, number }, 52)).toBe(name);
});
