import { invoicesElectronically } from '@/core/company';
import { addressField, levelField, numberField } from '@/parties/party';
import type { CompanyCountryRules } from '../company';
import { nameField, needsName, regimeField, tradeNameField } from '../companyFields';

export default {
  fields: {
    identity: [nameField(), tradeNameField({ when: invoicesElectronically }), numberField(), regimeField()],
    address: [
      addressField('address.description', 'address'),
      levelField('address.provinceTemp', () => 'Provincia', 0),
      levelField('address.municipalityTemp', () => 'Municipio', 1),
    ],
  },
  checks: [needsName],
} satisfies CompanyCountryRules as CompanyCountryRules;
