/*
 * Describes the company form for Panama, where the check digit is calculated from other fields and
 * shown as a note instead of being typed. A change of the number or of the kind of person renews
 * it, and `body` later sends it with the rest of the identification. Most requirements depend on
 * electronic invoicing, and the required name depends on whether the company uses name parts.
 */
import { checkDigitPlaceholder } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { hasElectronicInvoicing } from '@/core/company';
import { codeChoices } from '@/forms/fields';
import { createCheckDigitHandlers } from '@/parties/panama';
import {
  addressField,
  hasNameParts,
  identificationBody,
  identificationNumber,
  identificationNumberField,
  levelField,
  namePartFields,
  namePartsRequired,
  placesOf,
  requiredToInvoice,
} from '@/parties/party';
import type { CompanyCheck, CompanyCountryRules, CompanyField } from '../company';
import { businessNameField, tradeNameField } from '../companyFields';

/** The check digit depends on the number and on the kind of person. */
const { onNumberChange: renewCheckDigit } = createCheckDigitHandlers(identificationNumber);

/**
 * The kind of person and the number share `renewCheckDigit`. Without the handler on either field,
 * the note would keep a digit that belongs to the earlier value.
 */
const identity: CompanyField[] = [
  {
    kind: 'select',
    path: 'identificationObjectTemp.kindOfPerson',
    label: () => 'Tipo contribuyente',
    // Panama has the same kinds as Colombia.
    options: () => codeChoices(codeSets.kindsOfPersonCOL),
    onChange: renewCheckDigit,
  },
  identificationNumberField({
    note: ({ record }) => `DV ${record.identificationObjectTemp.dv || checkDigitPlaceholder}`,
    onChange: renewCheckDigit,
  }),
  businessNameField(),
  ...namePartFields,
  tradeNameField(),
];

const address: CompanyField[] = [
  addressField('address.address', 'address'),
  levelField('address.citiesTemp', () => 'Provincia / Distrito / Corregimiento', 0, {
    clearable: false,
    // One select covers all three levels. A place C with parent B in province A reads "A / B / C",
    // in the order of the label, which tells apart places of the same name.
    options: (context) =>
      placesOf(context, 0, ({ value, parentValue, provinceValue }) =>
        [provinceValue, parentValue, value].join(' / '),
      ),
  }),
  addressField('address.geographicCoordinates', () => 'Ubicación geográfica', {
    when: hasElectronicInvoicing,
  }),
];

/**
 * For the place, the required value is `address.township`, whereas the form's field is at
 * `address.citiesTemp`, so both paths are given.
 */
const checks: CompanyCheck[] = [
  requiredToInvoice(
    'identificationObjectTemp.kindOfPerson',
    'Recuerda que el tipo contribuyente es obligatorio',
  ),
  requiredToInvoice('identificationObjectTemp.number', 'Recuerda que el RUC es obligatorio'),
  ...namePartsRequired,
  {
    required: 'name',
    // The business name is required only if the name isn't split into parts; `namePartsRequired`
    // covers the other case.
    when: (context) => hasElectronicInvoicing(context) && !hasNameParts(context),
    message: () => 'Recuerda que la razón social es obligatoria',
  },
  requiredToInvoice('phoneTemp', 'Recuerda que el teléfono es obligatorio'),
  requiredToInvoice('address.address', 'Recuerda que la dirección es obligatoria'),
  requiredToInvoice(
    'address.township',
    'Recuerda que el campo Provincia / Distrito / corregimiento es obligatorio',
    'address.citiesTemp',
  ),
  requiredToInvoice('address.geographicCoordinates', 'Recuerda que la ubicación geográfica es obligatoria'),
];

export default {
  fields: { identity, address },
  showsDecimalPrecisionAsRequired: hasElectronicInvoicing,
  checks,
  body(context) {
    const { name, address, identificationObjectTemp } = context.record;
    const { kindOfPerson, dv } = identificationObjectTemp;
    // The shared identification is taken out of the body, so that it can be extended below without
    // losing its other properties.
    const { identificationObject, ...otherFields } = identificationBody(context);
    // Empty strings for the kind of person and the township become `undefined`, which JSON leaves
    // out. A record without an address keeps it absent instead of getting an object with an empty
    // township.
    return {
      ...otherFields,
      identificationObject: { ...identificationObject, kindOfPerson: kindOfPerson || undefined, dv },
      nameString: name,
      address: address && { ...address, township: address.township || undefined },
    };
  },
} satisfies CompanyCountryRules as CompanyCountryRules;
