import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { taxNumberBody, taxNumberOf } from './taxNumber';

type Places = [text: string | undefined, record: string | undefined];

it.each<['company' | 'contact', CountryVersion, Places, string, Places]>([
  ['company', 'mexico', ['A', 'B'], 'A', ['N', 'N']],
  ['company', 'colombia', ['A', 'B'], 'B', ['N', 'N']],
  ['company', 'peru', ['', 'B'], 'B', ['N', 'N']],
  ['company', 'argentina', ['A', ''], 'A', ['N', '']],
  ['contact', 'peru', ['A', 'B'], 'B', ['N', 'N']],
  ['contact', 'chile', ['A', undefined], 'A', ['N', undefined]],
  ['contact', 'spain', [undefined, 'B'], 'B', [undefined, 'N']],
  ['contact', 'argentina', ['Array', 'Array'], '', ['N', 'N']],
])(
  'a %s in %s with %j has the number "%s", and sends another one as %j',
  (kind, country, places, known, sent) => {
    const fields = ([identification, number]: Places) => ({
      identification,
      identificationObject: { type: 'T', number },
    });
    const stored = fields(places);
    expect(taxNumberOf(kind, stored, country)).toBe(known);
    expect(taxNumberBody(kind, { stored, country }, known)).toEqual(stored);
    expect(taxNumberBody(kind, { stored, country }, 'N')).toEqual(fields(sent));
  },
);
