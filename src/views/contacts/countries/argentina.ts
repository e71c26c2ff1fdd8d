/*
 * Defines how an Argentine contact is entered, checked, sent and shown, as one rules object. A
 * stored record first has its identification type turned into the short name, because the select
 * options and the CUIT test both compare with that form. The checks then read the same form record
 * as the fields, and the body turns the identification into the object that is sent. The detail
 * rows read the contact itself, so they look the type up again.
 */
import { argentineNumberProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { identificationTypeListARG } from '@/codes/sets/argentina';
import { namedValue, optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices, codeChoices } from '@/forms/fields';
import { label } from '@/i18n';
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
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressLines, numberWithCheckDigitRow, typeRow } from './shared';

/** Finds a type by its key, or by the short name that the form uses. */
const findType = (name = '') =>
  identificationTypeListARG.find(({ key, abbreviature }) => [key, abbreviature].includes(name));

/**
 * Relies on the short name, so a stored key must go through `adaptStoredRecord` before this can
 * match.
 */
const hasCuit = (context: ContactContext): boolean => identificationType(context) === 'CUIT';

const identification: ContactField[] = [
  identificationTypeField({ options: () => choices(identificationTypeListARG, 'value', 'abbreviature') }),
  identificationNumberField(),
];

const taxes: ContactField[] = [
  {
    kind: 'select',
    path: 'ivaCondition',
    label: () => 'Condición de IVA',
    options: () => codeChoices(codeSets.ivaConditions),
  },
];

const address: ContactField[] = [
  levelField('address.provinceTemp', 'province', 0),
  levelField('address.cityTemp', 'city', 1),
  addressField('address.address', 'address'),
  addressField('address.postalCode', 'postalCode'),
];

/**
 * Province and city are required by their stored value, but name the `Temp` path that the fields
 * in `address` use, so the two spellings must stay in step.
 */
const checks: ContactCheck[] = [
  requiredToInvoice('identificationObjectTemp.type', 'Recuerda que el tipo de identificación es obligatorio'),
  {
    required: 'identificationObjectTemp.number',
    // A CUIT needs its number even when the company doesn't invoice electronically; another type
    // needs it only when it does.
    when: (context) => hasElectronicInvoicing(context) || hasCuit(context),
    message: () => 'Recuerda que el número de identificación es obligatorio',
  },
  {
    when: hasCuit,
    path: 'identificationObjectTemp.number',
    message: (context) => argentineNumberProblem(identificationNumber(context)),
  },
  { required: 'ivaCondition', message: () => 'Recuerda que la condición de IVA es obligatoria' },
  requiredToInvoice('address.province', 'Recuerda que la provincia es obligatoria', 'address.provinceTemp'),
  requiredToInvoice('address.city', 'Recuerda que la localidad es obligatoria', 'address.cityTemp'),
  requiredToInvoice('address.address', 'Recuerda que el domicilio es obligatorio'),
];

const detail: CountryDetailRows = {
  // The contact may hold a key or a short name; an unknown type becomes an empty text.
  identity: (contact) => [
    ...typeRow(findType(contact.identificationObject?.type)?.value ?? ''),
    ...numberWithCheckDigitRow(contact),
  ],
  taxes: ({ ivaCondition }) => optionalRow('Condición de IVA', filters.ivaConditions(ivaCondition)),
  address: (address) =>
    optionalRow(
      label('address'),
      namedValue('Provincia', address.province),
      ...addressLines(address, 'city'),
      namedValue('Domicilio', address.address),
      ...addressLines(address, 'postalCode'),
    ),
};

export default {
  adaptStoredRecord({ record: { identificationObjectTemp: identity } }) {
    // Without a match, the type stays as stored instead of being lost.
    identity.type = findType(identity.type)?.abbreviature ?? identity.type;
  },
  fields: { identification, taxes, address },
  checks,
  // With no identification the body sends an empty object, and the form's working copy is
  // overwritten with undefined.
  body: (context) => ({
    identification: identificationBody(context).identificationObject ?? {},
    identificationObjectTemp: undefined,
  }),
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
