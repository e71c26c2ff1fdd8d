/*
 * Describes the company form for Chile with fields and one change to the body. It has no checks,
 * so even an empty name can be saved. The `undefined` in the body overrides the activities copied
 * from the record.
 */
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
  // The service returns activities, but doesn't accept them.
  body: () => ({ economicActivities: undefined }),
} satisfies CompanyCountryRules as CompanyCountryRules;
