import { addressField, identificationNumberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, nameRequired } from '../companyFields';

/** The countries without rules of their own. */
export default {
  fields: {
    identity: [nameField(), identificationNumberField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [{ ...nameRequired, when: ({ country }) => !['usa', 'other'].includes(country) }],
} satisfies CompanyCountryRules as CompanyCountryRules;
