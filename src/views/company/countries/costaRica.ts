import { costaRicanIdProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { invoicesElectronically } from '@/core/company';
import { codeChoices } from '@/forms/fields';
import {
  addressField,
  addressParts,
  identificationAsRecord,
  identificationNumber,
  identificationNumberField,
  identificationType,
  identificationTypeField,
  levelField,
  numberRequired,
  typeRequired,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { nameField, needsField, regimeField } from '../companyFields';

const identity: CompanyField[] = [
  identificationTypeField({ clearable: false, options: () => codeChoices(codeSets.identificationTypesCRI) }),
  identificationNumberField(),
  nameField(),
  regimeField(),
];

const address: CompanyField[] = [
  levelField('address.departmentTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  levelField('address.districtTemp', 'district', 2),
  levelField('address.neighborhoodTemp', 'neighborhood', 3, { showAsRequired: invoicesElectronically }),
  addressField('address.address', 'address'),
];

const checks: CompanyCheck[] = [
  needsField('regime', 'regime'),
  { ...typeRequired, when: invoicesElectronically },
  { ...numberRequired, when: invoicesElectronically },
  {
    path: 'identificationObjectTemp.number',
    message: (context) => costaRicanIdProblem(identificationType(context), identificationNumber(context)),
  },
  needsField('email', 'email', invoicesElectronically),
  needsField('decimalPrecision', 'decimalPrecision'),
  ...addressParts.map((check) => ({ ...check, when: invoicesElectronically })),
];

export default {
  fields: { identity, address },
  checks,
  body: identificationAsRecord,
} satisfies CompanyCountryRules as CompanyCountryRules;
