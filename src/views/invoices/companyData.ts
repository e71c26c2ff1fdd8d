import { type CompanyDetails, type CountryVersion, getUser } from '@/core/company';
import { taxNumberOf } from '@/parties/taxNumber';
import { companyBody, type CompanyUpdate } from '@/services/company';

/** The company's data that is needed to send invoices by e-mail. */
export interface CompanyData {
  identification?: string;
  email?: string;
}

/** How the company's tax number is stored. "optional": it isn't needed to send invoices by e-mail. */
const taxNumberFormats: Record<CountryVersion, 'object' | 'text' | 'optional'> = {
  colombia: 'object',
  peru: 'optional',
  mexico: 'text',
  costaRica: 'object',
  republicaDominicana: 'text',
  argentina: 'text',
  panama: 'object',
  chile: 'text',
  spain: 'text',
  usa: 'optional',
  kenya: 'optional',
  nigeria: 'optional',
  southAfrica: 'optional',
  other: 'optional',
};

/** The company's e-mail address, or the user's if the company's was never set. */
const emailOf = ({ email }: CompanyDetails): string | undefined => email ?? getUser()?.email;

export function missingData(company: CompanyDetails): (keyof CompanyData)[] {
  const { applicationVersion: country } = company;
  const needsTaxNumber = taxNumberFormats[country] !== 'optional';
  return [
    ...(needsTaxNumber && !taxNumberOf('company', company, country) ? (['identification'] as const) : []),
    ...(emailOf(company) ? [] : (['email'] as const)),
  ];
}

/** The request body: all of the company's data, including what the user has entered. */
export function companyWith(
  company: CompanyDetails,
  { identification, email = emailOf(company) }: CompanyData,
): CompanyUpdate {
  const { applicationVersion, identificationObject } = company;
  // Without `type`, because the entered number may be of another type.
  const taxNumber =
    taxNumberFormats[applicationVersion] === 'object'
      ? { identificationObject: { ...identificationObject, number: identification, type: undefined } }
      : { identification };
  return companyBody({ ...company, email, ...(identification !== undefined && taxNumber) });
}
