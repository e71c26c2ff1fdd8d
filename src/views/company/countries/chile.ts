import { addressField, identificationNumberField, levelField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, regimeField } from '../companyFields';

export default {
  fields: {
    identity: [nameField(), identificationNumberField(), regimeField()],
    address: [
      addressField('address.description', 'address'),
      levelField('address.regionTemp', 'region', 0),
      levelField('address.communeTemp', 'commune', 1),
      addressField('address.city', 'city'),
    ],
  },
  // The service hands them out, but doesn't take them back.
  body: () => ({ economicActivities: undefined }),
} satisfies CompanyCountryRules as CompanyCountryRules;
