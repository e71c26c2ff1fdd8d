/*
 * Describes the company form for Argentina: identity, tax data and address, with the checks and
 * the body that belong to them. The record is adapted once before it is edited, so that the fields
 * and checks can rely on a type and on a text in `numberIibb`. Many checks apply only with
 * electronic invoicing, while the name, the start of activities and the regime are required in any
 * case.
 */
import { argentineNumberProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { identificationTypeListARG, IiBBConditions } from '@/codes/sets/argentina';
import { hasElectronicInvoicing } from '@/core/company';
import { choices, codeChoices } from '@/forms/fields';
import {
  addressField,
  identificationBody,
  identificationNumber,
  identificationNumberField,
  identificationType,
  identificationTypeField,
  levelField,
  requiredToInvoice,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { fieldRequired, nameField } from '../companyFields';

const identity: CompanyField[] = [
  nameField(),
  identificationTypeField({
    clearable: false,
    options: () => choices(identificationTypeListARG, 'value', 'key'),
  }),
  identificationNumberField(),
];

const taxes: CompanyField[] = [
  {
    kind: 'day',
    path: 'activityStartDate',
    label: () => 'Inicio de actividades',
    // The company may be older than the default minimum.
    min: () => '1900-01-01',
  },
  {
    kind: 'select',
    path: 'ivaCondition',
    label: 'regime',
    options: () => codeChoices(codeSets.ivaConditions),
  },
  {
    kind: 'select',
    path: 'conditionIibb',
    label: () => 'Condición IIBB',
    // The asterisk stays without electronic invoicing, although the check then accepts an empty
    // condition.
    showAsRequired: () => true,
    options: () => codeChoices(IiBBConditions),
  },
  { kind: 'text', path: 'numberIibb', label: () => 'Número IIBB' },
];

const address: CompanyField[] = [
  levelField('address.provinceTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  addressField('address.address', () => 'Domicilio'),
  addressField('address.postalCode', 'zipCode'),
];

/**
 * The first problem is the one reported, so a check for an empty value comes before the one for
 * its format.
 */
const checks: CompanyCheck[] = [
  { required: 'name', message: () => 'Recuerda que la razón social es obligatoria' },
  requiredToInvoice('identificationObjectTemp.type', 'Recuerda que el tipo de identificación es obligatorio'),
  requiredToInvoice(
    'identificationObjectTemp.number',
    'Recuerda que el número de identificación es obligatorio',
  ),
  {
    // Without electronic invoicing the number may stay empty, so the format matters only once both
    // parts are filled in. A number such as '-12' is then refused even there.
    when: (context) => identificationType(context) !== '' && identificationNumber(context) !== '',
    path: 'identificationObjectTemp.number',
    message: (context) => argentineNumberProblem(identificationNumber(context)),
  },
  {
    required: 'activityStartDate',
    message: () => 'Recuerda que la fecha de inicio de actividades es obligatoria',
  },
  fieldRequired('ivaCondition', 'regime'),
  requiredToInvoice('conditionIibb', 'Recuerda que la condición IIBB es obligatoria'),
  requiredToInvoice('numberIibb', 'Recuerda que el número IIBB es obligatorio'),
  {
    when: hasElectronicInvoicing,
    path: 'numberIibb',
    // A stored 0 has become the text '0', which isn't empty and so passes the check above. A
    // missing number becomes '' and fails there already.
    isInvalid: ({ record }) => record.numberIibb === '0',
    message: () => 'Recuerda que el número IIBB es obligatorio',
  },
  requiredToInvoice('address.address', 'Recuerda que el domicilio es obligatorio'),
];

export default {
  // Changes the record in place. An empty type becomes CUIT as well as a missing one, because
  // `||=` replaces both.
  adaptStoredRecord({ record }) {
    record.identificationObjectTemp.type ||= 'CUIT';
    // The service may return a number.
    record.numberIibb = String(record.numberIibb ?? '');
  },
  fields: { identity, taxes, address },
  showsDecimalPrecisionAsRequired: () => true,
  checks,
  // `bodyOf` spreads this over the record's own fields, so an empty condition is replaced by
  // `undefined`. The two temporary fields carry the values exactly as they are in the form.
  body(context) {
    const { ivaCondition, conditionIibb } = context.record;
    return {
      ...identificationBody(context),
      conditionIibb: conditionIibb || undefined,
      ivaConditionTemp: ivaCondition,
      conditionIiBBTemp: conditionIibb,
    };
  },
} satisfies CompanyCountryRules as CompanyCountryRules;
