import { noCheckDigit } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { invoicesElectronically } from '@/core/company';
import { codeChoices } from '@/forms/fields';
import { rucDigit } from '@/parties/panama';
import {
  addressField,
  hasNameParts,
  identificationAsRecord,
  levelField,
  namePartFields,
  needsNameParts,
  needsToInvoice,
  numberField,
  numberOf,
  placesOf,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { businessNameField, tradeNameField } from '../companyFields';

/** The digit follows from the number and from who has it. */
const { numberTyped: renewDigit } = rucDigit(numberOf);

const identity: CompanyField[] = [
  {
    kind: 'select',
    path: 'identificationObjectTemp.kindOfPerson',
    label: () => 'Tipo contribuyente',
    options: () => codeChoices(codeSets.kindsOfPersonCOL),
    onChange: renewDigit,
  },
  numberField({
    note: ({ record }) => `DV ${record.identificationObjectTemp.dv || noCheckDigit}`,
    onChange: renewDigit,
  }),
  businessNameField(),
  ...namePartFields,
  tradeNameField(),
];

const address: CompanyField[] = [
  addressField('address.address', 'address'),
  levelField('address.citiesTemp', () => 'Provincia / Distrito / Corregimiento', 0, {
    clearable: false,
    options: (context) =>
      placesOf(context, 0, ({ value, parentValue, provinceValue }) =>
        [provinceValue, parentValue, value].join(' / '),
      ),
  }),
  addressField('address.geographicCoordinates', () => 'Ubicación geográfica', {
    when: invoicesElectronically,
  }),
];

const checks: CompanyCheck[] = [
  needsToInvoice(
    'identificationObjectTemp.kindOfPerson',
    'Recuerda que el tipo contribuyente es obligatorio',
  ),
  needsToInvoice('identificationObjectTemp.number', 'Recuerda que el RUC es obligatorio'),
  ...needsNameParts,
  {
    required: 'name',
    when: (context) => invoicesElectronically(context) && !hasNameParts(context),
    message: () => 'Recuerda que la razón social es ogligatoria',
  },
  needsToInvoice('phoneTemp', 'Recuerda que el teléfono es obligatorio'),
  needsToInvoice('address.address', 'Recuerda que la dirección es obligatoria'),
  needsToInvoice(
    'address.township',
    'Recuerda que el campo Provincia / Distrito / corregimiento es obligatorio',
    'address.citiesTemp',
  ),
  needsToInvoice('address.geographicCoordinates', 'Recuerda que la ubicación geográfica es obligatoria'),
];

export default {
  fields: { identity, address },
  marksPrecision: invoicesElectronically,
  checks,
  body(context) {
    const { name, address, identificationObjectTemp } = context.record;
    const { kindOfPerson, dv } = identificationObjectTemp;
    const { identificationObject, ...sent } = identificationAsRecord(context);
    return {
      ...sent,
      identificationObject: { ...identificationObject, kindOfPerson: kindOfPerson || undefined, dv },
      nameString: name,
      address: address && { ...address, township: address.township || undefined },
    };
  },
} satisfies CompanyCountryRules as CompanyCountryRules;
