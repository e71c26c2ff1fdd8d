import { addressField, numberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, needsName } from '../companyFields';

/** The countries without rules of their own. */
export default {
  fields: {
    identity: [nameField(), numberField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [{ ...needsName, when: ({ country }) => !['usa', 'other'].includes(country) }],
} satisfies CompanyCountryRules as CompanyCountryRules;
