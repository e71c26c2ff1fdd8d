import { type CountryVersion, getCompanyCountry } from '@/core/company';
import type { PartyContext } from './party';

type Stored = NonNullable<PartyContext['stored']>;

const companies: CountryVersion[] = ['argentina', 'colombia', 'costaRica', 'panama'];

/** Where the number is written into the record. Elsewhere the text counts, and a record beside it may be older. */
const inRecord = {
  company: companies,
  contact: [...companies, 'peru', 'republicaDominicana', 'spain'] as CountryVersion[],
};

type Kind = keyof typeof inRecord;

/** Some old records hold this in place of a number. */
const lostNumber = 'Array';

/** The tax number that the service has of a company or a contact. */
export function taxNumberOf(
  kind: Kind,
  { identification, identificationObject }: Stored,
  country = getCompanyCountry(),
): string {
  const places = [identification, identificationObject?.number];
  if (inRecord[kind].includes(country)) places.reverse();
  const number = String(places.find(Boolean) ?? '').trim();
  return number === lostNumber ? '' : number;
}

/** Text and record for a form's body: each that holds a number gets a changed one, else both go back as they came. */
export function numberFields(
  kind: Kind,
  { stored = {}, country }: Pick<PartyContext, 'stored' | 'country'>,
  number: string,
): Stored {
  const { identification, identificationObject } = stored;
  if (number === taxNumberOf(kind, stored, country)) return { identification, identificationObject };
  const isText = !inRecord[kind].includes(country);
  return {
    identification: isText || identification ? number : identification,
    identificationObject: identificationObject?.number
      ? { ...identificationObject, number }
      : identificationObject,
  };
}
