import { invoicesElectronically } from '@/core/company';
import { clientChosen, moveDueDate } from '@/documents/changes';
import { isActive } from '@/documents/document';
import { documentNumber } from '@/documents/documentNumber';
import { documentFields, noteFields } from '@/documents/form/documentFields';
import { isEmpty } from '@/forms/checks';
import { choices, isSameRecord } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label, t } from '@/i18n';
import { getCostCenters } from '@/services/costCenters';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import {
  followTerm,
  holds,
  type InvoiceCheck,
  type InvoiceContext,
  type InvoiceCountryRules,
  type InvoiceField,
  numberingRules,
  numberTemplateFor,
  storedNumberTemplate,
  termOf,
  termRules,
  termsOf,
  willBeStamped,
} from './invoice';
import type { InvoiceNumbering } from './invoicesService';
import { numberTemplatesFor, withDefaultRules, withNextNumber } from './numberings';

/** Common rows, which countries can take away, shut or mark. */
const common = (...fields: InvoiceField[]): InvoiceField[] =>
  fields.map((field) =>
    'path' in field
      ? {
          ...field,
          when: (context) => !holds(context, 'hidden', field.path) && (field.when?.(context) ?? true),
          locked: (context) => holds(context, 'locked', field.path) || (field.locked?.(context) ?? false),
          showAsRequired: (context) =>
            holds(context, 'showAsRequired', field.path) || (field.showAsRequired?.(context) ?? false),
        }
      : field,
  );

const client: InvoiceField = {
  ...documentFields.client,
  onChange(context) {
    clientChosen(context);
    followTerm(context);
    context.countryRules.onClientChange?.(context);
  },
};

const date: InvoiceField = {
  ...documentFields.date,
  onChange(context) {
    followTerm(context);
    return context.countryRules.onDateChange?.(context);
  },
};

/** The term that the dates had moves the due date, as if it had been known all along. */
async function rereadTerms(context: InvoiceContext): Promise<void> {
  if (await retryList(context, 'terms', getTerms, termRules)) moveDueDate(context);
}

const term: InvoiceField = {
  kind: 'select',
  path: 'term',
  label: 'Term',
  showAsRequired: () => true,
  options(context) {
    const terms = termsOf(context);
    if (!terms) return () => rereadTerms(context);
    return [
      { value: 'manual', text: label('manualExpiration') },
      ...terms.map(({ name, days }) => ({ value: Number(days), text: name })),
    ];
  },
  fallbackText: ({ record }) =>
    typeof record.term === 'number' ? record.client?.term?.name : record.term && label('manualExpiration'),
  onChange(context) {
    // The due date on show is the user's own from now on.
    context.autoDueDate = undefined;
    moveDueDate(context);
  },
};

const dueDate: InvoiceField = {
  ...documentFields.dueDate,
  onChange(context) {
    documentFields.dueDate.onChange(context);
    context.record.term = termOf(context);
  },
};

const stamp: InvoiceField = {
  kind: 'check',
  path: 'stamp.generateStamp',
  label: 'stamp',
  when: ({ stored, company }) => !stored && Boolean(company?.settings?.canStampInvoices),
};

/** What the invoice can be numbered in now. */
export const seriesOf = (context: InvoiceContext) =>
  numberTemplatesFor(
    context.lists.numberings,
    context.record,
    withDefaultRules(context.countryRules.numberTemplateRules),
    storedNumberTemplate(context),
  );

/** People number by hand, or correct a number that has been given. */
function typesNumber({ record: { numberTemplate }, stored, countryRules }: InvoiceContext): boolean {
  const isByHand = numberTemplate?.autoincrement === false;
  if (!stored) return isByHand;
  return (
    numberTemplate?.status === 'active' ||
    (isByHand && withDefaultRules(countryRules.numberTemplateRules).canEditInactiveManualNumbers)
  );
}

const seriesName = ({ name, fullNumber = '' }: InvoiceNumbering): string => name ?? fullNumber;

async function rereadNumberings(context: InvoiceContext): Promise<void> {
  if (await retryList(context, 'numberings', getNumberTemplates, numberingRules))
    context.countryRules.onNumberTemplatesLoaded?.(context);
}

/** The series and the number in it. */
export const numberingFields = common(
  {
    kind: 'select',
    path: 'numberTemplate',
    label: 'numeration',
    when: (context) => seriesOf(context).length > 0 || !context.lists.numberings?.length,
    options: (context) =>
      context.lists.numberings ? choices(seriesOf(context), seriesName) : () => rereadNumberings(context),
    fallbackText: ({ record }) => (record.numberTemplate ? seriesName(record.numberTemplate) : undefined),
    onChange({ record, stored }) {
      if (stored) record.numberTemplate = withNextNumber(record.numberTemplate!);
    },
  },
  {
    kind: 'info',
    label: 'number',
    when: (context) => Boolean(context.record.numberTemplate) && !typesNumber(context),
    text: ({ record: { numberTemplate }, stored }) =>
      documentNumber({
        ...numberTemplate,
        number: stored ? numberTemplate!.number : numberTemplate!.nextInvoiceNumber,
      }),
  },
  { kind: 'text', path: 'numberTemplate.prefix', label: 'prefix', when: typesNumber },
  { kind: 'digits', path: 'numberTemplate.number', label: 'number', when: typesNumber },
);

/** After another kind of document. */
export function documentChosen(context: InvoiceContext): void {
  context.record.numberTemplate = numberTemplateFor(context);
}

/** The active ones, and the stored one whatever has become of it. */
const costCentersOf = ({ lists, stored }: InvoiceContext) =>
  lists.costCenters?.filter((one) => isActive(one) || isSameRecord(one, stored?.costCenter));

const costCenter: InvoiceField = {
  kind: 'select',
  path: 'costCenter',
  label: 'costcenter',
  clearable: true,
  when: (context) => costCentersOf(context)?.length !== 0,
  showAsRequired: invoicesElectronically,
  options: (context) =>
    choices(costCentersOf(context), 'name', 'id') ??
    (() => retryList(context, 'costCenters', getCostCenters)),
  fallbackText: ({ record, stored }) =>
    isSameRecord(record.costCenter, stored?.costCenter) ? stored?.costCenter?.name : undefined,
};

const seller: InvoiceField = {
  ...documentFields.seller,
  // The service is told that there is none any more.
  onChange: ({ record }) => (record.seller ??= null),
};

const { warehouse, priceList, currency, rate } = documentFields;

const rows = {
  client: common(client),
  date: common(date),
  due: common(term, dueDate, warehouse),
  number: [...common(stamp), ...numberingFields],
  prices: common(priceList, currency, rate),
  last: common(costCenter, seller),
};

/** The rows above the lines. Where a country has a common one elsewhere, it stands only there. */
export function fieldsOf({ fields }: InvoiceCountryRules): InvoiceField[] {
  const own = { top: [], client: [], terms: [], operation: [], payment: [], closing: [], ...fields };
  const shown = [
    ...own.top,
    ...rows.client,
    ...own.client,
    ...rows.date,
    ...own.terms,
    ...rows.due,
    ...own.operation,
    ...own.payment,
    ...rows.number,
    ...rows.prices,
    ...own.closing,
    ...rows.last,
  ];
  return [...new Set(shown)];
}

const termsConditions: InvoiceField = {
  kind: 'multiline',
  path: 'termsConditions',
  label: 'termAndCondition',
};

/** The rows that can be unfolded below the lines. */
export const notesOf = ({ kind, countryRules: { limits = {} } }: InvoiceContext): InvoiceField[] => [
  ...[...noteFields(kind), termsConditions].map((field) =>
    field.kind === 'multiline' ? { ...field, max: limits[field.path] } : field,
  ),
  {
    kind: 'check',
    path: 'statusTemp',
    label: 'saveAsDraft',
    when: (context) =>
      !willBeStamped(context) &&
      !context.stored?.stamp?.generateStamp &&
      ['draft', 'open'].includes(context.record.status ?? ''),
    onChange: ({ record }) => (record.status = record.statusTemp ? 'draft' : 'open'),
  },
];

const checks: InvoiceCheck[] = [
  { required: 'client', message: 'itIsNecessaryToAssignAClient' },
  {
    path: 'lines',
    isInvalid: ({ record }) => !record.lines.length,
    message: 'youNeedToAddAtLeastOneProductOrService',
  },
  {
    path: 'numberTemplate',
    isInvalid: ({ record }) => !record.numberTemplate,
    message: ({ lists }) =>
      lists.numberings
        ? label('TheTypeOfDocumentYouSelectedHasNoActiveNumbers')
        : `${label('numeration')}: ${t('couldNotBeLoadedTryAgain')}`,
  },
  { required: 'numberTemplate.number', when: typesNumber, message: 'RememberThatTheFieldNumberIsRequired' },
  {
    // What can't be typed comes with another series.
    path: 'numberTemplate',
    when: ({ stored }) => Boolean(stored),
    isInvalid: ({ record }) => isEmpty(record.numberTemplate?.number),
    message: 'RememberThatTheFieldNumberIsRequired',
  },
  {
    path: 'numberTemplate.number',
    isInvalid(context) {
      const { number } = context.record.numberTemplate ?? {};
      // Nobody could mend one that isn't typed.
      return typesNumber(context) ? /\D/.test(String(number)) : !(Number(number ?? 0) >= 0);
    },
    message: 'RememberThatTheFieldNumberMustBeNumericValueGreaterThan0Here',
  },
];

/** In the order in which they speak. */
export const checksOf = ({ countryRules }: InvoiceContext): InvoiceCheck[] => [
  ...checks.map((check) => ({
    ...check,
    when: (context: InvoiceContext) =>
      !holds(context, 'hidden', (check.path ?? check.required)!) && (check.when?.(context) ?? true),
  })),
  ...(countryRules.checks ?? []),
];
