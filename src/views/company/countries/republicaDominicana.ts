/*
 * Describes the company form for the Dominican Republic, where only the name is required. The
 * trade name appears only with electronic invoicing, and the address combines a typed description
 * with two dependent levels, the province and then its municipality.
 */
import { hasElectronicInvoicing } from '@/core/company';
import { addressField, identificationNumberField, levelField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, nameRequired, regimeField, tradeNameField } from '../companyFields';

export default {
  fields: {
    identity: [
      nameField(),
      tradeNameField({ when: hasElectronicInvoicing }),
      identificationNumberField(),
      regimeField(),
    ],
    address: [
      addressField('address.description', 'address'),
      levelField('address.provinceTemp', () => 'Provincia', 0),
      levelField('address.municipalityTemp', () => 'Municipio', 1),
    ],
  },
  checks: [nameRequired],
} satisfies CompanyCountryRules as CompanyCountryRules;
