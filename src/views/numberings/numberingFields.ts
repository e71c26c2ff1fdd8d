/*
 * Supplies the fields, conditions and checks from which the countries build their number template
 * forms. Fields write to the record, and their change handlers adjust properties that depend on
 * them. Conditions read the same record to decide whether a field is shown or a check applies.
 * Most number checks rest on one strict reading of the typed text, in which anything but whole
 * digits is not a number.
 */
import { isEmpty } from '@/forms/checks';
import type { Choice } from '@/forms/fields';
import { label, textOf } from '@/i18n';
import {
  documentTypeChoices,
  isDocumentTypeUnchanged,
  isSubtypeUnchanged,
  type NumberTemplateCheck,
  type NumberTemplateContext,
  type NumberTemplateField,
  resetSubtype,
} from './numbering';

type Condition = (context: NumberTemplateContext) => boolean;

export const isAutomatic: Condition = ({ record }) => Boolean(record.autoincrement);

/** Only the service can number electronic documents. */
export function automateIfElectronic({ record }: NumberTemplateContext): void {
  // Works in one direction: clearing the electronic box leaves `autoincrement` as it is.
  if (record.isElectronic) record.autoincrement = true;
}

export const documentTypeChoicesWithEmptyOption = (context: NumberTemplateContext): Choice[] => [
  ...documentTypeChoices(context),
  { value: '', text: label('selectSimple') },
];

/** Each country builds its form from these fields, and sets the options of `subtype`. */
export const fields = {
  documentType: {
    kind: 'select',
    path: 'documentType',
    // A country that uses this field has to define `documentTypes`, or reading the label throws.
    label: ({ countryRules }) => textOf(countryRules.documentTypes!.label),
    showAsRequired: () => true,
    options: documentTypeChoices,
    // Names a stored type that is no longer among the options.
    fallbackText: ({ countryRules, record }) => countryRules.documentTypes?.name(record.documentType),
    onChange: resetSubtype,
  },
  subtype: {
    kind: 'select',
    path: 'subtype',
    label: ({ countryRules }) => textOf(countryRules.subtypes!.label),
    showAsRequired: () => true,
    // A placeholder: without options of its own, a country's subtype list would be empty.
    options: () => [],
    fallbackText: ({ countryRules, record }) => countryRules.subtypes?.name(record.subtype),
  },
  electronic: {
    kind: 'checkbox',
    path: 'isElectronic',
    label: 'electronicNumeration',
    onChange: automateIfElectronic,
  },
  name: { kind: 'text', path: 'name', label: 'name' },
  automatic: { kind: 'checkbox', path: 'autoincrement', label: 'automaticNumeration' },
  prefix: { kind: 'text', path: 'prefix', label: 'prefix', when: isAutomatic },
  initialNumber: { kind: 'digits', path: 'nextInvoiceNumber', label: 'initialNumber', when: isAutomatic },
  finalNumber: { kind: 'digits', path: 'maxInvoiceNumber', label: 'finalNumber', when: isAutomatic },
  invoiceText: { kind: 'multiline', path: 'invoiceText', label: 'resolutionText' },
  favorite: { kind: 'checkbox', path: 'isDefault', label: 'favorite' },
} satisfies Record<string, NumberTemplateField>;

export const nameRequired: NumberTemplateCheck = { required: 'name', message: 'theNameIsRequired' };

export const documentTypeRequired = (text: string): NumberTemplateCheck => ({
  required: 'documentType',
  // For a stored template, an unchanged type passes even if it is empty, so old templates can
  // still be saved. For a new one, the type is always required.
  when: (context) => !isDocumentTypeUnchanged(context),
  message: () => text,
});

export const subtypeRequired = (text: string, when: Condition): NumberTemplateCheck => ({
  required: 'subtype',
  // Changing the document type alone is enough to require the subtype again.
  when: (context) => when(context) && !isSubtypeUnchanged(context),
  message: () => text,
});

type NumberPath = 'nextInvoiceNumber' | 'maxInvoiceNumber';

/** "1.001" counts as invalid, because it would be printed like that on every document. */
const numberAt = ({ record }: NumberTemplateContext, path: NumberPath): number =>
  /^-?\d+$/.test(String(record[path])) ? Number(record[path]) : NaN;

/** A filled field has to be a number, and greater than 0 if `mustBePositive` applies. */
export const numberChecks = (
  path: NumberPath,
  name: string,
  when: Condition,
  mustBePositive: Condition = when,
): NumberTemplateCheck[] => {
  // An empty field passes both checks below. Whether it may be empty is up to a separate
  // `required` check.
  const isFilled: Condition = ({ record }) => !isEmpty(record[path]);
  return [
    {
      path,
      when: (context) => when(context) && isFilled(context),
      // "12a" and "1.001" fail here. "-5" is a whole number, so it passes and is left to the next
      // check.
      isInvalid: (context) => Number.isNaN(numberAt(context, path)),
      message: () => `Recuerda que el ${name} no puede contener letras ni caracteres especiales`,
    },
    positiveNumberRequired(
      path,
      () => `Recuerda que el ${name} debe ser mayor a 0`,
      (context) => mustBePositive(context) && isFilled(context),
    ),
  ];
};

/**
 * Also rejects what isn't a number, including an empty field. The comparison is negated for this
 * reason: NaN <= 0 is false, so "12a" would pass with that test.
 */
export const positiveNumberRequired = (
  path: NumberPath,
  message: NumberTemplateCheck['message'],
  when = isAutomatic,
): NumberTemplateCheck => ({ path, when, isInvalid: (context) => !(numberAt(context, path) > 0), message });

/**
 * The order decides which error comes first: the name, then a missing initial number, then an
 * invalid one. The list is built when the module loads, so it has to stand below
 * `positiveNumberRequired`.
 */
export const commonChecks: NumberTemplateCheck[] = [
  { required: 'name', message: 'theNumberingNameIsRequired' },
  {
    required: 'nextInvoiceNumber',
    when: isAutomatic,
    message: 'rememberToWriteAnInitialNumberMustBeGreaterThan0AndCanNotContainLettersOrSpecialCharacters',
  },
  positiveNumberRequired('nextInvoiceNumber', 'rememberThatTheInitialNumberMustBeGreaterThan0'),
];
