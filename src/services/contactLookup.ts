import { request, requestHeaders } from '@/core/api';
import type { CompanyDetails } from '@/core/company';
import { settings } from '@/core/settings';

/** The response of each country's register for an identification number. */
export interface IdentificationLookupResult {
  colombia: {
    /** The name of a person. */
    firstName?: string;
    secondName?: string;
    firstLastname?: string;
    secondLastname?: string;
    /** The name of a company. */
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
      /** The district's official code. */
      ubigeo?: string;
    };
  };
}

/** The register is a separate service: it needs an access key, and doesn't get the session. */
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
    loggableQuery: { identification, idType, version },
    headers: withAccessKey,
  });

/** A company's name is one text, a person's has parts. */
export type RegisteredName = string | NonNullable<CompanyDetails['nameObject']>;

export function registeredName(found?: IdentificationLookupResult['colombia']): RegisteredName | undefined {
  const { firstName, secondName, firstLastname, secondLastname, socialReason } = found ?? {};
  if (!firstName) return socialReason || undefined;
  return { firstName, secondName, lastName: [firstLastname, secondLastname].filter(Boolean).join(' ') };
}
