import { isEmpty } from '@/forms/checks';
import type { Choice } from '@/forms/fields';
import { label, textOf } from '@/i18n';
import {
  documentChoices,
  dropSubtype,
  keepsDocument,
  keepsSubtype,
  type NumberingCheck,
  type NumberingContext,
  type NumberingField,
} from './numbering';

type Holds = (context: NumberingContext) => boolean;

export const isAutomatic: Holds = ({ record }) => Boolean(record.autoincrement);

/** Only the service can number electronic documents. */
export function automate({ record }: NumberingContext): void {
  if (record.isElectronic) record.autoincrement = true;
}

/** Two countries let the document be taken back. */
export const documentsOrNone = (context: NumberingContext): Choice[] => [
  ...documentChoices(context),
  { value: '', text: label('selectSimple') },
];

/** The rows that countries share. Each puts its own list together from them. */
export const fields = {
  document: {
    kind: 'select',
    path: 'document',
    label: ({ countryRules }) => textOf(countryRules.documents!.label),
    showAsRequired: () => true,
    options: documentChoices,
    fallbackText: ({ countryRules, record }) => countryRules.documents?.name(record.document),
    onChange: dropSubtype,
  },
  subtype: {
    kind: 'select',
    path: 'subtype',
    label: ({ countryRules }) => textOf(countryRules.subtypes!.label),
    showAsRequired: () => true,
    options: () => [],
    fallbackText: ({ countryRules, record }) => countryRules.subtypes?.name(record.subtype),
  },
  electronic: { kind: 'check', path: 'isElectronic', label: 'electronicNumeration', onChange: automate },
  name: { kind: 'text', path: 'name', label: 'name' },
  automatic: { kind: 'check', path: 'autoincrement', label: 'automaticNumeration' },
  prefix: { kind: 'text', path: 'prefix', label: 'prefix', when: isAutomatic },
  initial: { kind: 'digits', path: 'nextInvoiceNumber', label: 'initialNumber', when: isAutomatic },
  final: { kind: 'digits', path: 'maxInvoiceNumber', label: 'finalNumber', when: isAutomatic },
  text: { kind: 'multiline', path: 'invoiceText', label: 'resolutionText' },
  favorite: { kind: 'check', path: 'isDefault', label: 'favorite' },
} satisfies Record<string, NumberingField>;

export const nameRequired: NumberingCheck = { required: 'name', message: 'theNameIsRequired' };

export const needsDocument = (text: string): NumberingCheck => ({
  required: 'document',
  when: (context) => !keepsDocument(context),
  message: () => text,
});

export const needsSubtype = (text: string, when: Holds): NumberingCheck => ({
  required: 'subtype',
  when: (context) => when(context) && !keepsSubtype(context),
  message: () => text,
});

type Series = 'nextInvoiceNumber' | 'maxInvoiceNumber';

/** "1.001" is no number: it would be printed so on every document. */
const numberAt = ({ record }: NumberingContext, path: Series): number =>
  /^-?\d+$/.test(String(record[path])) ? Number(record[path]) : NaN;

/** What is there at all has to be a number, and above 0 while the last rule holds. */
export const numberRequired = (
  path: Series,
  name: string,
  when: Holds,
  above0: Holds = when,
): NumberingCheck[] => {
  const isFilled: Holds = ({ record }) => !isEmpty(record[path]);
  return [
    {
      path,
      when: (context) => when(context) && isFilled(context),
      isInvalid: (context) => Number.isNaN(numberAt(context, path)),
      message: () => `Recuerda que el ${name} no puede contener letras ni caracteres especiales`,
    },
    needsPositive(
      path,
      () => `Recuerda que el ${name} debe ser mayor a 0`,
      (context) => above0(context) && isFilled(context),
    ),
  ];
};

export const needsPositive = (
  path: Series,
  message: NumberingCheck['message'],
  when = isAutomatic,
): NumberingCheck => ({ path, when, isInvalid: (context) => !(numberAt(context, path) > 0), message });

/** For the countries that ask for nothing else. */
export const commonChecks: NumberingCheck[] = [
  { required: 'name', message: 'theNumberingNameIsRequired' },
  {
    required: 'nextInvoiceNumber',
    when: isAutomatic,
    message: 'rememberToWriteAnInitialNumberMustBeGreaterThan0AndCanNotContainLettersOrSpecialCharacters',
  },
  needsPositive('nextInvoiceNumber', 'rememberThatTheInitialNumberMustBeGreaterThan0'),
];
