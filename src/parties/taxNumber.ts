import { type CountryVersion, getCompanyCountry } from '@/core/company';
import type { PartyContext } from './party';

type Stored = NonNullable<PartyContext['stored']>;

const companyCountries: CountryVersion[] = ['argentina', 'colombia', 'costaRica', 'panama'];

/** The countries that store the number in `identificationObject`. In others, the number there may be outdated. */
const countriesWithObject = {
  company: companyCountries,
  contact: [...companyCountries, 'peru', 'republicaDominicana', 'spain'] as CountryVersion[],
};

type Kind = keyof typeof countriesWithObject;

/** Some old records have this text in place of a number. */
const invalidNumber = 'Array';

export function taxNumberOf(
  kind: Kind,
  { identification, identificationObject }: Stored,
  country = getCompanyCountry(),
): string {
  const numbers = [identification, identificationObject?.number];
  if (countriesWithObject[kind].includes(country)) numbers.reverse();
  const number = String(numbers.find(Boolean) ?? '').trim();
  return number === invalidNumber ? '' : number;
}

/**
 * `identification` and `identificationObject` for the request. A changed number replaces the old one wherever it is.
 * A first number goes into `identification`, except in `countriesWithObject`, whose country rules send it.
 */
export function taxNumberBody(
  kind: Kind,
  { stored = {}, country }: Pick<PartyContext, 'stored' | 'country'>,
  number: string,
): Stored {
  const { identification, identificationObject } = stored;
  if (number === taxNumberOf(kind, stored, country)) return { identification, identificationObject };
  const isOutsideObject = !countriesWithObject[kind].includes(country);
  return {
    identification: isOutsideObject || identification ? number : identification,
    identificationObject: identificationObject?.number
      ? { ...identificationObject, number }
      : identificationObject,
  };
}
