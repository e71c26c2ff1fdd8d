/*
 * Defines the form, checks, request body and detail rows for Colombian contacts. Much hangs on the
 * identification type: a NIT, or no type yet, leaves kind and regime to the user, while another
 * type fixes both when the body is built. The change handlers fill in kind and regime on the form
 * record, the checks read that record, and `body` reads it last. The country select keeps the
 * chosen entry in a `Temp` field beside the name that is stored, so the two must change together.
 */
import { countries } from '@/codes/countries';
import { colombianZipProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { fiscalResponsabilityListCOL } from '@/codes/sets/colombia';
import { optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { label } from '@/i18n';
import {
  checkDigitOf,
  colombianNumberFields,
  digitsRequired,
  isNit,
  isNumericType,
  requiredForNit,
  responsabilityFlags,
  validNitRequired,
} from '@/parties/colombia';
import {
  addressField,
  identificationBody,
  identificationNumberRequired,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
  levelField,
  namePartsRequired,
} from '@/parties/party';
import { getIdentificationTypes } from '@/services/lookups';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressLines, numberWithCheckDigitRow, typeRow } from './shared';

/** With a type other than NIT, the contact is a person under the simplified regime. */
const canBeCompany = (context: ContactContext): boolean => !identificationType(context) || isNit(context);

/**
 * Choosing a kind for a new contact resets the regime, even one chosen before. Clearing the kind
 * leaves the regime alone, and a stored contact keeps its own.
 */
function onKindChange({ record, stored }: ContactContext): void {
  if (!stored && record.kindOfPerson) record.regime = 'COMMON_REGIME';
}

function onTypeChange(context: ContactContext): void {
  if (!isNit(context)) return;
  context.record.kindOfPerson ||= 'LEGAL_ENTITY';
  // The kind may have been set by code just above, so the regime has to follow here.
  onKindChange(context);
}

/**
 * A missing country counts as Colombia, so department and city can be chosen before a country is.
 */
const isInColombia = ({ record }: ContactContext): boolean =>
  [undefined, null, '', 'Colombia'].includes(record.address?.country);

const identification: ContactField[] = [
  identificationTypeField({ onChange: onTypeChange }),
  ...colombianNumberFields(),
  {
    kind: 'select',
    path: 'kindOfPerson',
    label: 'kindOfPerson',
    clearable: true,
    when: canBeCompany,
    options: () => codeChoices(codeSets.kindsOfPersonCOL),
    onChange: onKindChange,
  },
];

const taxes: ContactField[] = [
  {
    kind: 'select',
    path: 'regime',
    label: 'regime',
    clearable: true,
    when: canBeCompany,
    // A legal entity can pick only the common regime; without a kind or with another one, the
    // whole list is open.
    options: ({ record }) =>
      filterChoices(
        codeChoices(codeSets.regimesCOL),
        record.regime,
        (regime) => record.kindOfPerson !== 'LEGAL_ENTITY' || regime === 'COMMON_REGIME',
      ),
  },
  {
    kind: 'select',
    path: 'fiscalResidence',
    label: 'fiscalResidence',
    clearable: true,
    options: () => codeChoices(codeSets.fiscalResidenceCOL),
  },
  ...fiscalResponsabilityListCOL.map(({ code, label: text }): ContactField => ({
    kind: 'checkbox',
    path: 'fiscalResponsabilities',
    value: code,
    // A function because the list holds the text itself, where a plain string would be a
    // translation key.
    label: () => text,
  })),
];

const address: ContactField[] = [
  {
    kind: 'select',
    path: 'address.countryTemp',
    label: 'country',
    options: () => choices(countries, 'value'),
    onChange({ record, levels }) {
      record.address!.country = record.address!.countryTemp?.value;
      // The levels belong to the former country; kept, they could leave a department that the new
      // one doesn't have.
      levels.clear();
    },
  },
  levelField('address.departmentTemp', 'department', 0, { when: isInColombia }),
  levelField('address.cityTemp', 'city', 1, { when: isInColombia }),
  addressField('address.address', 'address'),
  addressField('address.zipCode', 'zipCode', { kind: 'digits' }),
];

/** An electronic invoice needs both parts or neither. */
const addressParts = [
  { required: 'address.department', path: 'address.departmentTemp' },
  { required: 'address.address' },
] as const;

/**
 * The order decides which message the user sees first: with a NIT that has neither kind nor
 * regime, the kind is asked for first.
 */
const checks: ContactCheck[] = [
  { ...identificationTypeRequired, when: hasElectronicInvoicing },
  ...namePartsRequired,
  {
    ...identificationNumberRequired,
    // Without electronic invoicing a CC still needs its number, but a PP doesn't.
    when: (context) => hasElectronicInvoicing(context) || isNumericType(context),
  },
  digitsRequired,
  validNitRequired,
  requiredForNit('kindOfPerson'),
  requiredForNit('regime'),
  ...addressParts.map((part): ContactCheck => ({
    ...part,
    // Applies to both parts: if only the street is filled in, the department fails, and the other
    // way round. With neither, both checks are skipped.
    when: (context) =>
      hasElectronicInvoicing(context) &&
      context.record.address?.country === 'Colombia' &&
      Boolean(context.record.address.department || context.record.address.address),
    message: () =>
      'Debes incluir la dirección cuando realizas la venta por fuera de tu local o si eliges el municipio de tu cliente.',
  })),
  {
    // The zip code is optional, but once typed it must pass: '05001' fails for its five digits,
    // '050012' passes.
    when: ({ record }) => Boolean(record.address?.zipCode),
    path: 'address.zipCode',
    message: ({ record }) => colombianZipProblem(record.address!.zipCode!),
  },
];

const detail: CountryDetailRows = {
  identity: (contact) => [
    ...typeRow(filters.identificationTypesCOL(contact.identificationObject?.type)),
    ...numberWithCheckDigitRow(contact),
    ...optionalRow(label('kindOfPerson'), filters.kindsOfPersonCOL(contact.kindOfPerson)),
    ...optionalRow(label('regime'), filters.regimesCOL(contact.regime)),
    ...optionalRow(
      label('responsabilities'),
      ...(contact.fiscalResponsabilities ?? []).map(({ value }) => ` - ${value}`),
    ),
  ],
  address: (address) =>
    optionalRow(
      label('address'),
      address.address,
      ...addressLines(address, 'country', 'department', 'city', 'zipCode'),
    ),
};

export default {
  initialValues() {
    const country = countries.find(({ id }) => id === 'COL')!;
    return { nameObject: {}, address: { country: country.value, countryTemp: country } };
  },
  adaptStoredRecord(context) {
    const { address } = context.record;
    // The select needs the whole entry, but only the name is stored; a name that isn't in the list
    // leaves the select empty.
    if (address) address.countryTemp = countries.find(({ value }) => value === address.country);
    if (isNit(context)) context.record.kindOfPerson ||= 'LEGAL_ENTITY';
  },
  lists: { types: () => getIdentificationTypes('colombia') },
  fields: { identification, taxes, address },
  checks,
  // Later spreads win, so for a stored contact the identification object with its check digit
  // replaces the plain one, while a new contact gets `ignoreRepeated`. For a type such as CC, the
  // kind and regime still held by the form are ignored. Empty texts become undefined, and a code
  // such as '7' adds the flag `tempFiscalResp7`.
  body(context) {
    const { record, stored } = context;
    const identificationFields = identificationBody(context);
    return {
      ...identificationFields,
      ...(stored
        ? {
            identificationObject: identificationFields.identificationObject && {
              ...identificationFields.identificationObject,
              dv: checkDigitOf(context),
            },
          }
        : { ignoreRepeated: false }),
      nameString: record.name,
      kindOfPerson: canBeCompany(context) ? record.kindOfPerson || undefined : 'PERSON_ENTITY',
      regime: canBeCompany(context) ? record.regime || undefined : 'SIMPLIFIED_REGIME',
      ...responsabilityFlags(record.fiscalResponsabilities),
    };
  },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
