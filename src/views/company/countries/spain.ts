/*
 * Describes the company form for Spain, with a typed address and city; only the name is required,
 * so the identification number and regime may stay empty.
 */
import { addressField, identificationNumberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, nameRequired, regimeField } from '../companyFields';

export default {
  fields: {
    identity: [nameField(), identificationNumberField(), regimeField()],
    address: [addressField('address.address', 'address'), addressField('address.city', 'city')],
  },
  checks: [nameRequired],
} satisfies CompanyCountryRules as CompanyCountryRules;
