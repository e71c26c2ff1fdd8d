import { type CompanyDetails, type CountryVersion, getUser } from '@/core/company';
import { companyBody, type CompanyUpdate } from '@/services/company';

/** What a company that mails its invoices has to tell of itself. */
export interface CompanyData {
  identification?: string;
  email?: string;
}

/** Where the e-mail is enough. */
const withoutIdentification: CountryVersion[] = ['usa', 'nigeria', 'southAfrica', 'kenya', 'peru', 'other'];

/** Where the identification is kept as a record. */
const withRecord: CountryVersion[] = ['panama', 'costaRica', 'colombia'];

/** The user's stands in for one that was never set. */
const emailOf = ({ email }: CompanyDetails): string | undefined => email ?? getUser()?.email;

export function missingData(company: CompanyDetails): (keyof CompanyData)[] {
  const isAsked = !withoutIdentification.includes(company.applicationVersion);
  return [
    ...(isAsked && !company.identification ? (['identification'] as const) : []),
    ...(emailOf(company) ? [] : (['email'] as const)),
  ];
}

/** The whole company with what was typed, which may be empty. */
export function companyWith(
  company: CompanyDetails,
  { identification, email = emailOf(company) }: CompanyData,
): CompanyUpdate {
  const { applicationVersion, identificationObject } = company;
  const inRecord = { ...identificationObject, number: identification, type: undefined };
  return companyBody({
    ...company,
    email,
    ...(identification !== undefined &&
      (withRecord.includes(applicationVersion) ? { identificationObject: inRecord } : { identification })),
  });
}
