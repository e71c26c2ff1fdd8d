import { headerForms, request } from '@/core/api';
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
  ...headerForms.preSession(),
  'x-access-key': settings.contactsLookupAccessKey,
});

export const lookupContactByIdentification = <V extends keyof IdentificationLookupResult>(
  identification: string,
  idType: string,
  version: V,
): Promise<IdentificationLookupResult[V]> =>
  request('GET', ['api', 'search-by-id-number'], {
    base: settings.contactsLookupUrl,
    addressQuery: { identification, idType, version },
    headers: withAccessKey,
  });
