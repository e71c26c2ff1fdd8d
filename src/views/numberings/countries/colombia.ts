import { optionalRow } from '@/components/details';
import { invoicesElectronically } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { isEmpty } from '@/forms/checks';
import { label } from '@/i18n';
import type { NumberingCheck, NumberingContext, NumberingCountryRules, NumberingField } from '../numbering';
import { fields, isAutomatic, nameRequired, numberRequired } from '../numberingFields';

/** Only invoices need the authority's resolution; a new numbering is one for invoices. */
const needsResolution = (context: NumberingContext): boolean =>
  invoicesElectronically(context) && (context.record.document ?? 'invoice') === 'invoice';

/** Where the authorised range begins. Once invoices were made, only the resolution's own text still says so. */
function firstNumber({ record, stored }: NumberingContext): string | number | null | undefined {
  const isSameRange = (['nextInvoiceNumber', 'resolutionNumber'] as const).every(
    (name) => String(record[name]) === String(stored?.[name]),
  );
  const [, first] = /Desde N°\s*(\d+)/.exec((isSameRange && stored?.invoiceText) || '') ?? [];
  return first ?? record.nextInvoiceNumber;
}

/** Writes the resolution as the authority words it, once all its parts are there. */
export function writeResolution(context: NumberingContext): void {
  const { record } = context;
  const { nextInvoiceNumber, maxInvoiceNumber, startDate, endDate, resolutionNumber } = record;
  if ([nextInvoiceNumber, startDate, endDate, resolutionNumber].some(isEmpty)) return;
  // 0 says that there is none.
  if (!Number(maxInvoiceNumber)) return;
  record.invoiceText =
    `Autorización de numeración de facturación N°${resolutionNumber} de ${startDate} Modalidad Factura Electrónica ` +
    `Desde N°\u00a0${firstNumber(context)} hasta ${maxInvoiceNumber} con vigencia hasta ${endDate}`;
}

const endsTooEarly = ({ record: { startDate, endDate } }: NumberingContext): boolean =>
  Boolean(startDate && endDate && endDate < startDate);

const hasNewDates = ({ record, stored }: NumberingContext): boolean =>
  record.startDate !== stored?.startDate || record.endDate !== stored?.endDate;

/** An end before the start isn't taken. */
function endChosen(context: NumberingContext, before: unknown): unknown {
  const { record } = context;
  if (!endsTooEarly(context)) return writeResolution(context);
  record.endDate = before as string | undefined;
  return presentAlert(
    label('rememberThatTheFinalValidDateMustBeGreaterThanTheInitialValidDate'),
    label('thisDateDoesNotSeemValid'),
  );
}

const resolution: NumberingField[] = [
  { kind: 'day', path: 'startDate', label: 'validFrom', onChange: writeResolution },
  { kind: 'day', path: 'endDate', label: 'validUntil', onChange: endChosen },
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
  when: needsResolution,
  message: () => `Recuerda recuerda que el campo ${name} es obligatorio`,
})) as NumberingCheck[];

const needsFinal = (context: NumberingContext): boolean => needsResolution(context) && isAutomatic(context);

export default {
  fields: [
    { ...fields.electronic, when: invoicesElectronically },
    fields.name,
    { ...fields.automatic, locked: ({ record }) => record.isElectronic === true },
    fields.prefix,
    { ...fields.initial, onChange: writeResolution },
    { ...fields.final, onChange: writeResolution },
    ...resolution,
    fields.text,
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
    ...numberRequired('nextInvoiceNumber', 'número inicial', isAutomatic),
    {
      required: 'maxInvoiceNumber',
      when: needsFinal,
      message: () => 'Recuerda que el número final es obligatorio',
    },
    // Where it isn't needed, 0 says that there is none.
    ...numberRequired('maxInvoiceNumber', 'número final', isAutomatic, needsFinal),
    ...resolutionChecks,
    // Checked again because the user may have changed only the start date. A stored numbering with such dates can
    // still be renamed.
    {
      path: 'endDate',
      when: hasNewDates,
      isInvalid: endsTooEarly,
      message: 'rememberThatTheFinalValidDateMustBeGreaterThanTheInitialValidDate',
    },
  ],
  detail: ({ resolutionNumber }) => optionalRow('Número de resolución', resolutionNumber),
} satisfies NumberingCountryRules as NumberingCountryRules;
