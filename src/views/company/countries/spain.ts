import { addressField, numberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, needsName, regimeField } from '../companyFields';

export default {
  fields: {
    identity: [nameField(), numberField(), regimeField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [needsName],
} satisfies CompanyCountryRules as CompanyCountryRules;
