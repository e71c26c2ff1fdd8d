import { type CompanyDetails, type CountryVersion, getUser } from '@/core/company';
import { taxNumberOf } from '@/parties/taxNumber';
import { companyBody, type CompanyUpdate } from '@/services/company';

/** What a company that mails its invoices has to tell of itself. */
export interface CompanyData {
  identification?: string;
  email?: string;
}

/** How companies have their tax number; "optional" where the e-mail is enough to mail an invoice. */
const identifications: Record<CountryVersion, 'record' | 'text' | 'optional'> = {
  colombia: 'record',
  peru: 'optional',
  mexico: 'text',
  costaRica: 'record',
  republicaDominicana: 'text',
  argentina: 'text',
  panama: 'record',
  chile: 'text',
  spain: 'text',
  usa: 'optional',
  kenya: 'optional',
  nigeria: 'optional',
  southAfrica: 'optional',
  other: 'optional',
};

/** The user's stands in for one that was never set. */
const emailOf = ({ email }: CompanyDetails): string | undefined => email ?? getUser()?.email;

export function missingData(company: CompanyDetails): (keyof CompanyData)[] {
  const { applicationVersion: country } = company;
  const isAsked = identifications[country] !== 'optional';
  return [
    ...(isAsked && !taxNumberOf('company', company, country) ? (['identification'] as const) : []),
    ...(emailOf(company) ? [] : (['email'] as const)),
  ];
}

/** The whole company with what was typed, which may be empty. */
export function companyWith(
  company: CompanyDetails,
  { identification, email = emailOf(company) }: CompanyData,
): CompanyUpdate {
  const { applicationVersion, identificationObject } = company;
  const identity =
    identifications[applicationVersion] === 'record'
      ? { identificationObject: { ...identificationObject, number: identification, type: undefined } }
      : { identification };
  return companyBody({ ...company, email, ...(identification !== undefined && identity) });
}
