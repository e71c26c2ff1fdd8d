import { request, requestHeaders } from '@/core/api';
import type { CompanyDetails } from '@/core/company';
import { settings } from '@/core/settings';

/** Who is registered under a number, as each country's register says it. */
export interface IdentificationLookupResult {
  colombia: {
    /** Only persons have one. */
    firstName?: string;
    secondName?: string;
    firstLastname?: string;
    secondLastname?: string;
    /** Only companies have one. */
    socialReason?: string;
  };
  peru: {
    identification: string;
    name: string;
    address?: {
      address?: string;
      department?: string;
      province?: string;
      /** The district. */
      city?: string;
      ubigeo?: string;
    };
  };
}

/** A service of its own: it knows the app by a key, and the session is none of its business. */
const withAccessKey = () => ({
  ...requestHeaders.preSession(),
  'x-access-key': settings.contactsLookupAccessKey,
});

export const lookupContactByIdentification = <V extends keyof IdentificationLookupResult>(
  identification: string,
  idType: string,
  version: V,
): Promise<IdentificationLookupResult[V]> =>
  request('GET', ['api', 'search-by-id-number'], {
    base: settings.contactsLookupUrl,
    reportedQuery: { identification, idType, version },
    headers: withAccessKey,
  });

/** A company's name is one text, a person's has parts. */
export type RegisteredName = string | NonNullable<CompanyDetails['nameObject']>;

/** The name out of the register's answer, if anybody was found. */
export function registeredName(found?: IdentificationLookupResult['colombia']): RegisteredName | undefined {
  const { firstName, secondName, firstLastname, secondLastname, socialReason } = found ?? {};
  if (!firstName) return socialReason || undefined;
  return { firstName, secondName, lastName: [firstLastname, secondLastname].filter(Boolean).join(' ') };
}
