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
import { fieldRequired, nameField, regimeField } from '../companyFields';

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
  fieldRequired('regime', 'regime'),
  { ...typeRequired, when: invoicesElectronically },
  { ...numberRequired, when: invoicesElectronically },
  {
    path: 'identificationObjectTemp.number',
    message: (context) => costaRicanIdProblem(identificationType(context), identificationNumber(context)),
  },
  fieldRequired('email', 'email', invoicesElectronically),
  fieldRequired('decimalPrecision', 'decimalPrecision'),
  ...addressParts.map((check) => ({ ...check, when: invoicesElectronically })),
];

export default {
  fields: { identity, address },
  checks,
  body: identificationAsRecord,
} satisfies CompanyCountryRules as CompanyCountryRules;
