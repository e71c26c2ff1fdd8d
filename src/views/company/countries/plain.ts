import { addressField, identificationNumberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, nameRequired } from '../companyFields';

/** For all countries without a file of their own. */
export default {
  fields: {
    identity: [nameField(), identificationNumberField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [{ ...nameRequired, when: ({ country }) => !['usa', 'other'].includes(country) }],
} satisfies CompanyCountryRules as CompanyCountryRules;
