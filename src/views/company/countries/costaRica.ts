import { costaRicanIdProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { invoicesElectronically } from '@/core/company';
import { codeChoices } from '@/forms/fields';
import {
  addressField,
  addressParts,
  identificationAsRecord,
  levelField,
  needsNumber,
  needsType,
  numberField,
  numberOf,
  typeField,
  typeOf,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { nameField, needsField, regimeField } from '../companyFields';

const identity: CompanyField[] = [
  typeField({ clearable: false, options: () => codeChoices(codeSets.identificationTypesCRI) }),
  numberField(),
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
  { ...needsType, when: invoicesElectronically },
  { ...needsNumber, when: invoicesElectronically },
  {
    path: 'identificationObjectTemp.number',
    message: (context) => costaRicanIdProblem(typeOf(context), numberOf(context)),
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
