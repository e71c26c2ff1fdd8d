import { addressField, numberField } from '@/parties/party';
import type { CompanyCountry } from '../company';
import { nameField, needsName } from '../companyFields';

/** The countries without rules of their own. */
export default {
  fields: {
    identity: [nameField(), numberField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [{ ...needsName, when: ({ version }) => !['usa', 'other'].includes(version) }],
} satisfies CompanyCountry as CompanyCountry;
