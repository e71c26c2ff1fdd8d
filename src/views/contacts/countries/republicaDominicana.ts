/*
 * Supplies the Dominican rules for contacts: form fields, checks, request body and detail rows.
 * The chosen identification type steers the number field: it decides the label, the kind of input
 * and the length that the check accepts. Whether the company has electronic invoicing decides if
 * the number is required for other types too. The functions read all this from the context at the
 * time of the call, so nothing here keeps state.
 */
import { dominicanNumberNames } from '@/codes/identityRules';
import { namedValue, optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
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
import { getIdentificationTypes } from '@/services/lookups';
import { getInvoiceNumberTemplates } from '@/services/numberTemplates';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { typeRow } from './shared';

/** The types whose numbers have only digits, and how many. */
const numericTypes: Record<string, { name: string; digits: number }> = {
  RNC: { name: 'RNC', digits: 9 },
  CED: { name: 'Cédula', digits: 11 },
};

/**
 * The result is undefined for types other than RNC and CED, though the Record type doesn't show
 * it. Callers have to test it before they read `digits` or `name`.
 */
const numericTypeOf = (context: ContactContext) => numericTypes[identificationType(context)];
const numberLabel = (context: ContactContext): string =>
  dominicanNumberNames[identificationType(context)] ?? 'Número';

const identification: ContactField[] = [
  identificationTypeField(),
  identificationNumberField({
    label: numberLabel,
    kind: 'digits',
    // The two number fields have opposite conditions, so exactly one applies: the digits input for
    // RNC and CED, the plain one for a type such as IE.
    when: (context) => Boolean(numericTypeOf(context)),
  }),
  identificationNumberField({ label: numberLabel, when: (context) => !numericTypeOf(context) }),
];

const taxes: ContactField[] = [
  {
    kind: 'select',
    path: 'defaultInvoiceResolution',
    label: () => 'Tipo de NCF',
    clearable: true,
    // While `choices` gives null or undefined, the options are a function that calls `retryList`
    // for this list. An empty array passes through `??` and stays an empty list.
    options: (context) =>
      choices(context.lists.numberTemplates, 'name', 'id') ?? (() => retryList(context, 'numberTemplates')),
  },
];

/**
 * The last argument is the depth of the level: 0 for the province, 1 for the municipality. The
 * checks below pass the same `Temp` paths beside `address.province` and `address.municipality`.
 */
const address: ContactField[] = [
  addressField('address.description', 'address'),
  levelField('address.provinceTemp', 'province', 0),
  levelField('address.municipalityTemp', () => 'Municipio', 1),
];

/**
 * Undefined means that the number is accepted. An empty number fails here for RNC and CED, but
 * passes for other types, whose number is a matter for the required check.
 */
function numberProblem(context: ContactContext): string | undefined {
  const number = identificationNumber(context);
  const numericType = numericTypeOf(context);
  // Both tests are needed: as an RNC, "12345678A" has the right 9 characters but fails the
  // pattern, and "12345678" has only digits but is one short.
  if (numericType)
    return /^\d+$/.test(number) && number.length === numericType.digits
      ? undefined
      : `Recuerda que el ${numberLabel(context)} debe ser un valor numérico de ${numericType.digits} dígitos de longitud`;
  // An IE of 12 characters passes and one of 13 doesn't. Letters are accepted, and the remaining
  // types have no limit here.
  return identificationType(context) === 'IE' && number.length > 12
    ? 'Recuerda que el número debe tener un tamaño máximo de 12 caracteres'
    : undefined;
}

const checks: ContactCheck[] = [
  requiredToInvoice('identificationObjectTemp.type', 'Recuerda que el tipo de identificación es obligatorio'),
  {
    required: 'identificationObjectTemp.number',
    when: (context) => hasElectronicInvoicing(context) || Boolean(numericTypeOf(context)),
    message(context) {
      if (hasElectronicInvoicing(context))
        return `Recuerda que el campo ${numberLabel(context)} es obligatorio`;
      // The `!` relies on `when`: without electronic invoicing, this check applies only if the
      // type has an entry in `numericTypes`.
      const { name } = numericTypeOf(context)!;
      return `Recuerda que si seleccionas tipo de documento ${name} el campo número ${name} es obligatorio`;
    },
  },
  { path: 'identificationObjectTemp.number', message: numberProblem },
  requiredToInvoice('email', 'Recuerda que el correo electrónico es obligatorio'),
  requiredToInvoice('address.description', 'Recuerda que la dirección es obligatoria'),
  requiredToInvoice('address.province', 'Recuerda que la provincia es obligatoria', 'address.provinceTemp'),
  requiredToInvoice(
    'address.municipality',
    'Recuerda que el municipio es obligatorio',
    'address.municipalityTemp',
  ),
];

/**
 * A contact without an `identificationObject` is read as an empty one, so `type` and `number` are
 * undefined and the label falls back to an empty text instead of an error.
 */
const detail: CountryDetailRows = {
  identity: ({ identificationObject: { type, number } = {} }) => [
    ...typeRow(filters.identificationTypesDOM(type)),
    ...optionalRow(dominicanNumberNames[type ?? ''] ?? '', number),
  ],
  address: (address) =>
    optionalRow(
      label('address'),
      namedValue(label('address'), address.description),
      namedValue('Provincia', address.province),
      namedValue('Municipio', address.municipality),
    ),
  // The condition reads the contact's own value, but the line shows the template's name, which the
  // caller has to look up and pass in.
  belowTerm: ({ defaultInvoiceResolution }, numberTemplateName) =>
    defaultInvoiceResolution ? [{ heading: 'Tipo de NCF', lines: [numberTemplateName] }] : [],
};

/**
 * `satisfies` reports a misspelt or unknown member of this object; `as` then gives importers the
 * general type, with the optional members that this country leaves out.
 */
export default {
  lists: {
    // Wrapped in a function because the country has to be passed and because the request should
    // start when the lists are loaded, not on import.
    types: () => getIdentificationTypes('republicaDominicana'),
    numberTemplates: getInvoiceNumberTemplates,
  },
  fields: { identification, taxes, address },
  checks,
  body: (context) => identificationBody(context, { withNumberTemp: true }),
  streetField: 'description',
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
