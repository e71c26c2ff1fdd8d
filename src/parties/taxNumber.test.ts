/*
 * Checks which of two stored tax numbers is read, and where a new one is written, depending on
 * kind and country.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { taxNumberBody, taxNumberOf } from './taxNumber';

type Numbers = [identification: string | undefined, inObject: string | undefined];

// For Argentina the object's number comes first, but '' is falsy, so "A" is found. "N" then
// replaces only "A", because an empty number in the object isn't filled.
it.each<['company' | 'contact', CountryVersion, Numbers, string, Numbers]>([
  ['company', 'mexico', ['A', 'B'], 'A', ['N', 'N']],
  ['company', 'colombia', ['A', 'B'], 'B', ['N', 'N']],
  ['company', 'peru', ['', 'B'], 'B', ['N', 'N']],
  ['company', 'argentina', ['A', ''], 'A', ['N', '']],
  ['contact', 'peru', ['A', 'B'], 'B', ['N', 'N']],
  ['contact', 'chile', ['A', undefined], 'A', ['N', undefined]],
  ['contact', 'spain', [undefined, 'B'], 'B', [undefined, 'N']],
  ['contact', 'argentina', ['Array', 'Array'], '', ['N', 'N']],
])(
  'a %s in %s with the stored numbers %j has the tax number "%s"; a new number "N" is sent as %j',
  (kind, country, numbers, taxNumber, sent) => {
    const fields = ([identification, number]: Numbers) => ({
      identification,
      identificationObject: { type: 'T', number },
    });
    const stored = fields(numbers);
    expect(taxNumberOf(kind, stored, country)).toBe(taxNumber);
    // Passing back the number just read must leave both places as stored, even where they differ.
    expect(taxNumberBody(kind, { stored, country }, taxNumber)).toEqual(stored);
    expect(taxNumberBody(kind, { stored, country }, 'N')).toEqual(fields(sent));
  },
);
