/*
 * Describes the company form for Costa Rica: which fields it shows, what is checked before saving
 * and how the identification is sent. The identification type, identification number, email and
 * address parts are required only with electronic invoicing, while the regime and the decimal
 * precision are required regardless.
 */
import { costaRicanIdProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { hasElectronicInvoicing } from '@/core/company';
import { codeChoices } from '@/forms/fields';
import {
  addressField,
  addressPartsRequired,
  identificationBody,
  identificationNumber,
  identificationNumberField,
  identificationNumberRequired,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
  levelField,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { fieldRequired, nameField, regimeField } from '../companyFields';

const identity: CompanyField[] = [
  identificationTypeField({ clearable: false, options: () => codeChoices(codeSets.identificationTypesCRI) }),
  identificationNumberField(),
  nameField(),
  regimeField(),
];

/**
 * The last number is the depth in the tree of places, from 0 for the department to 3 for the
 * neighborhood, so it must follow the order of the fields.
 */
const address: CompanyField[] = [
  levelField('address.departmentTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  levelField('address.districtTemp', 'district', 2),
  levelField('address.neighborhoodTemp', 'neighborhood', 3, { showAsRequired: hasElectronicInvoicing }),
  addressField('address.address', 'address'),
];

/**
 * Shared checks are spread into new objects, so adding `when` here doesn't change them for other
 * countries.
 */
const checks: CompanyCheck[] = [
  fieldRequired('regime', 'regime'),
  { ...identificationTypeRequired, when: hasElectronicInvoicing },
  { ...identificationNumberRequired, when: hasElectronicInvoicing },
  {
    path: 'identificationObjectTemp.number',
    // The problem depends on type and number together, and without a `when` it is looked for even
    // if the company doesn't invoice electronically.
    message: (context) => costaRicanIdProblem(identificationType(context), identificationNumber(context)),
  },
  fieldRequired('email', 'email', hasElectronicInvoicing),
  fieldRequired('decimalPrecision', 'decimalPrecision'),
  ...addressPartsRequired.map((check) => ({ ...check, when: hasElectronicInvoicing })),
];

export default {
  fields: { identity, address },
  checks,
  body: identificationBody,
} satisfies CompanyCountryRules as CompanyCountryRules;
