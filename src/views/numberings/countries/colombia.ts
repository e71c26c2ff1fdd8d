import { optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isEmpty } from '@/forms/checks';
import { label } from '@/i18n';
import type {
  NumberTemplateCheck,
  NumberTemplateContext,
  NumberTemplateCountryRules,
  NumberTemplateField,
} from '../numbering';
import { fields, isAutomatic, nameRequired, numberChecks } from '../numberingFields';

/** Only invoices need a resolution: the official permit for a range of numbers. A new number template is for invoices. */
const isResolutionRequired = (context: NumberTemplateContext): boolean =>
  hasElectronicInvoicing(context) && (context.record.documentType ?? 'invoice') === 'invoice';

/** The first authorised number. It is read from the stored text, because `nextInvoiceNumber` grows with each invoice. */
function firstNumber({ record, stored }: NumberTemplateContext): string | number | null | undefined {
  const isSameRange = (['nextInvoiceNumber', 'resolutionNumber'] as const).every(
    (name) => String(record[name]) === String(stored?.[name]),
  );
  const [, first] = /Desde N°\s*(\d+)/.exec((isSameRange && stored?.invoiceText) || '') ?? [];
  return first ?? record.nextInvoiceNumber;
}

/** Writes the text of the resolution in the tax authority's words, once all its fields are filled. */
export function writeResolution(context: NumberTemplateContext): void {
  const { record } = context;
  const { nextInvoiceNumber, maxInvoiceNumber, startDate, endDate, resolutionNumber } = record;
  if ([nextInvoiceNumber, startDate, endDate, resolutionNumber].some(isEmpty)) return;
  // 0 means that there is no final number.
  if (!Number(maxInvoiceNumber)) return;
  record.invoiceText =
    `Autorización de numeración de facturación N°${resolutionNumber} de ${startDate} Modalidad Factura Electrónica ` +
    `Desde N°\u00a0${firstNumber(context)} hasta ${maxInvoiceNumber} con vigencia hasta ${endDate}`;
}

const endsBeforeStart = ({ record: { startDate, endDate } }: NumberTemplateContext): boolean =>
  Boolean(startDate && endDate && endDate < startDate);

const hasChangedDates = ({ record, stored }: NumberTemplateContext): boolean =>
  record.startDate !== stored?.startDate || record.endDate !== stored?.endDate;

/** Rejects an end date before the start date. */
function onEndDateChange(context: NumberTemplateContext, previousDate: unknown): unknown {
  const { record } = context;
  if (!endsBeforeStart(context)) return writeResolution(context);
  record.endDate = previousDate as string | undefined;
  return presentAlert(
    label('rememberThatTheFinalValidDateMustBeGreaterThanTheInitialValidDate'),
    label('thisDateDoesNotSeemValid'),
  );
}

const resolutionFields: NumberTemplateField[] = [
  { kind: 'day', path: 'startDate', label: 'validFrom', onChange: writeResolution },
  { kind: 'day', path: 'endDate', label: 'validUntil', onChange: onEndDateChange },
  {
    kind: 'digits',
    path: 'resolutionNumber',
    label: () => 'Número de resolución',
    onChange: writeResolution,
  },
];

const resolutionChecks = [
  ['startDate', '"Vigencia desde"'],
  ['endDate', '"Vigencia hasta"'],
  ['resolutionNumber', 'Número de resolución'],
].map(([required, name]) => ({
  required,
  when: isResolutionRequired,
  message: () => `Recuerda que el campo ${name} es obligatorio`,
})) as NumberTemplateCheck[];

const isFinalNumberRequired = (context: NumberTemplateContext): boolean =>
  isResolutionRequired(context) && isAutomatic(context);

export default {
  fields: [
    { ...fields.electronic, when: hasElectronicInvoicing },
    fields.name,
    { ...fields.automatic, locked: ({ record }) => record.isElectronic === true },
    fields.prefix,
    { ...fields.initialNumber, onChange: writeResolution },
    { ...fields.finalNumber, onChange: writeResolution },
    ...resolutionFields,
    fields.invoiceText,
    fields.favorite,
  ],
  checks: [
    nameRequired,
    {
      required: 'nextInvoiceNumber',
      when: isAutomatic,
      message: () =>
        'Recuerda que debes escribir un número inicial, debe ser mayor a 0 y no puede contener letras ni caracteres especiales',
    },
    ...numberChecks('nextInvoiceNumber', 'número inicial', isAutomatic),
    {
      required: 'maxInvoiceNumber',
      when: isFinalNumberRequired,
      message: () => 'Recuerda que el número final es obligatorio',
    },
    // If no final number is required, 0 means that there is none.
    ...numberChecks('maxInvoiceNumber', 'número final', isAutomatic, isFinalNumberRequired),
    ...resolutionChecks,
    // `onEndDateChange` doesn't run if only the start date changes. Unchanged stored dates aren't checked, so that a
    // number template with wrong dates can still be renamed.
    {
      path: 'endDate',
      when: hasChangedDates,
      isInvalid: endsBeforeStart,
      message: 'rememberThatTheFinalValidDateMustBeGreaterThanTheInitialValidDate',
    },
  ],
  detail: ({ resolutionNumber }) => optionalRow('Número de resolución', resolutionNumber),
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
