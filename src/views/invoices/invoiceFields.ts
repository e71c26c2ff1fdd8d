/*
 * Defines the fields of the invoice form, in their order, and the checks that run on them. The
 * common fields are built once and look up the country's rules in the context each time they are
 * asked, so the same objects serve all countries. Changing a client, date, term or due date
 * updates the related values in the shared record, after which a country's hook may adjust them.
 * Lists that couldn't be loaded stay undefined, and their fields then offer a function that loads
 * them instead of choices.
 */
import { hasElectronicInvoicing } from '@/core/company';
import { copyFromClient, moveDueDate } from '@/documents/changes';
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
  countryRuleApplies,
  type InvoiceCheck,
  type InvoiceContext,
  type InvoiceCountryRules,
  type InvoiceField,
  numberTemplateDefaults,
  numberTemplateFor,
  storedNumberTemplate,
  termDefaults,
  termOf,
  termsOf,
  updateTermAndDueDate,
  willBeStamped,
} from './invoice';
import type { InvoiceNumberTemplate } from './invoicesService';
import { numberTemplatesFor, withDefaultRules, withNextNumber } from './numberTemplateRules';

/** Lets countries hide common fields, lock them or mark them as required. */
const withCountryRules = (...fields: InvoiceField[]): InvoiceField[] =>
  fields.map((field) =>
    'path' in field
      ? {
          ...field,
          // Hiding by the country wins over the field's own condition. A field without a condition
          // is visible.
          when: (context) =>
            !countryRuleApplies(context, 'hidden', field.path) && (field.when?.(context) ?? true),
          // A country can add a lock, but it can't lift one that the field sets itself. The same
          // goes for the mark as required below.
          locked: (context) =>
            countryRuleApplies(context, 'locked', field.path) || (field.locked?.(context) ?? false),
          showAsRequired: (context) =>
            countryRuleApplies(context, 'showAsRequired', field.path) ||
            (field.showAsRequired?.(context) ?? false),
        }
      : field,
  );

const client: InvoiceField = {
  ...documentFields.client,
  onChange(context) {
    // The client's values are copied first, because the term and the due date are worked out from
    // the updated record. The country's hook comes last and sees the result of both.
    copyFromClient(context);
    updateTermAndDueDate(context);
    context.countryRules.onClientChange?.(context);
  },
};

const date: InvoiceField = {
  ...documentFields.date,
  onChange(context) {
    updateTermAndDueDate(context);
    // The result of the hook is handed on to the caller.
    return context.countryRules.onDateChange?.(context);
  },
};

/** If the user has changed the date while the terms were missing, the due date moves now. */
async function reloadTerms(context: InvoiceContext): Promise<void> {
  if (await retryList(context, 'terms', getTerms, termDefaults)) moveDueDate(context);
}

/**
 * The record holds either "manual" or the number of days, not the term's id or name.
 */
const term: InvoiceField = {
  kind: 'select',
  path: 'term',
  label: 'Term',
  showAsRequired: () => true,
  options(context) {
    const terms = termsOf(context);
    if (!terms) return () => reloadTerms(context);
    // The service delivers the days as text, such as '30'. They are converted because the record's
    // term is compared as a number, here 30.
    return [
      { value: 'manual', text: label('manualExpiration') },
      ...terms.map(({ name, days }) => ({ value: Number(days), text: name })),
    ];
  },
  // A number of days is shown by the name of the client's term, if the client has one. An unset
  // term gives no text.
  fallbackText: ({ record }) =>
    typeof record.term === 'number' ? record.client?.term?.name : record.term && label('manualExpiration'),
  onChange(context) {
    // Otherwise choosing "manual" or a client without a term would restore the previous due date.
    context.autoDueDate = undefined;
    moveDueDate(context);
  },
};

const dueDate: InvoiceField = {
  ...documentFields.dueDate,
  // This handler replaces the one from the spread, so the common one is called explicitly. Then
  // the term is adapted to the entered due date: it becomes "manual" if no term matches.
  onChange(context) {
    documentFields.dueDate.onChange(context);
    context.record.term = termOf(context);
  },
};

const stamp: InvoiceField = {
  kind: 'checkbox',
  path: 'stamp.generateStamp',
  label: 'stamp',
  // Stamping can be requested only while the invoice is new, and only if the company's settings
  // allow it.
  when: ({ stored, company }) => !stored && Boolean(company?.settings?.canStampInvoices),
};

export const availableNumberTemplates = (context: InvoiceContext) =>
  numberTemplatesFor(
    context.lists.numberTemplates,
    context.record,
    withDefaultRules(context.countryRules.numberTemplateRules),
    storedNumberTemplate(context),
  );

/** A manual number template needs a typed number. The number of a stored invoice can also be corrected. */
function canTypeNumber({ record: { numberTemplate }, stored, countryRules }: InvoiceContext): boolean {
  // The comparison with false is deliberate: a template whose autoincrement is unknown doesn't
  // count as manual.
  const isManual = numberTemplate?.autoincrement === false;
  if (!stored) return isManual;
  // With an active template, the number of a stored invoice can be typed even if it uses
  // autoincrement. With an inactive one, it must be manual and the country must allow it.
  return (
    numberTemplate?.status === 'active' ||
    (isManual && withDefaultRules(countryRules.numberTemplateRules).canEditInactiveManualNumbers)
  );
}

const numberTemplateName = ({ name, fullNumber = '' }: InvoiceNumberTemplate): string => name ?? fullNumber;

async function reloadNumberTemplates(context: InvoiceContext): Promise<void> {
  // The country's hook runs only after a successful load, so it can rely on the list.
  if (await retryList(context, 'numberTemplates', getNumberTemplates, numberTemplateDefaults))
    context.countryRules.onNumberTemplatesLoaded?.(context);
}

/**
 * The template's select is hidden only if templates are loaded and none of them suits the invoice.
 * The number then appears either as plain text or as two inputs, depending on canTypeNumber, never
 * as both.
 */
export const numberTemplateFields = withCountryRules(
  {
    kind: 'select',
    path: 'numberTemplate',
    label: 'numeration',
    // If the list isn't loaded, this field offers to load it.
    when: (context) => availableNumberTemplates(context).length > 0 || !context.lists.numberTemplates?.length,
    // An empty list counts as loaded and gives no choices, whereas a missing one gives the
    // function that loads it.
    options: (context) =>
      context.lists.numberTemplates
        ? choices(availableNumberTemplates(context), numberTemplateName)
        : () => reloadNumberTemplates(context),
    fallbackText: ({ record }) =>
      record.numberTemplate ? numberTemplateName(record.numberTemplate) : undefined,
    onChange({ record, stored }) {
      // A stored invoice shows and checks its own number, so a newly chosen template must fill it
      // in. For a new invoice the next number is read from the template when it is displayed.
      if (stored) record.numberTemplate = withNextNumber(record.numberTemplate!);
    },
  },
  {
    kind: 'info',
    label: 'number',
    when: (context) => Boolean(context.record.numberTemplate) && !canTypeNumber(context),
    // The assertions hold because the condition above requires a number template.
    text: ({ record: { numberTemplate }, stored }) =>
      documentNumber({
        ...numberTemplate,
        number: stored ? numberTemplate!.number : numberTemplate!.nextInvoiceNumber,
      }),
  },
  { kind: 'text', path: 'numberTemplate.prefix', label: 'prefix', when: canTypeNumber },
  { kind: 'digits', path: 'numberTemplate.number', label: 'number', when: canTypeNumber },
);

/**
 * Sets the template without running the field's onChange. In Peru, returning to the stored
 * document type brings back the stored number instead of the next one.
 */
export function selectNumberTemplate(context: InvoiceContext): void {
  context.record.numberTemplate = numberTemplateFor(context);
}

/** The active cost centers, and that of the stored invoice, even if it is inactive. */
const costCentersOf = ({ lists, stored }: InvoiceContext) =>
  lists.costCenters?.filter((center) => isActive(center) || isSameRecord(center, stored?.costCenter));

const costCenter: InvoiceField = {
  kind: 'select',
  path: 'costCenter',
  label: 'costcenter',
  clearable: true,
  // The field is hidden only if the list is loaded and has nothing to offer. A missing list gives
  // undefined, which isn't 0, so the field stays visible and can be used to load it.
  when: (context) => costCentersOf(context)?.length !== 0,
  showAsRequired: hasElectronicInvoicing,
  // Unlike terms and number templates, reloaded cost centers don't get a function for defaults.
  options: (context) =>
    choices(costCentersOf(context), 'name', 'id') ??
    (() => retryList(context, 'costCenters', getCostCenters)),
  // The stored name is used only while the record still has the stored cost center. For another
  // one it would be wrong.
  fallbackText: ({ record, stored }) =>
    isSameRecord(record.costCenter, stored?.costCenter) ? stored?.costCenter?.name : undefined,
};

const seller: InvoiceField = {
  ...documentFields.seller,
  // Null tells the service to remove the stored seller.
  onChange: ({ record }) => (record.seller ??= null),
};

const { warehouse, priceList, currency, rate } = documentFields;

/**
 * These fields are wrapped once, not per call, because fieldsOf recognizes repeated fields by
 * object identity.
 */
const commonFields = {
  client: withCountryRules(client),
  date: withCountryRules(date),
  due: withCountryRules(term, dueDate, warehouse),
  number: [...withCountryRules(stamp), ...numberTemplateFields],
  prices: withCountryRules(priceList, currency, rate),
  last: withCountryRules(costCenter, seller),
};

/** The fields above the lines. Common fields that a country has placed further up aren't repeated. */
export function fieldsOf({ fields }: InvoiceCountryRules): InvoiceField[] {
  // The empty arrays stand in for places that the country doesn't use. An explicit undefined would
  // override them and fail when spread below.
  const countryFields = {
    top: [],
    afterClient: [],
    afterDate: [],
    afterWarehouse: [],
    afterCurrency: [],
    ...fields,
  };
  const fieldsInOrder = [
    ...countryFields.top,
    ...commonFields.client,
    ...countryFields.afterClient,
    ...commonFields.date,
    ...countryFields.afterDate,
    ...commonFields.due,
    ...countryFields.afterWarehouse,
    ...commonFields.number,
    ...commonFields.prices,
    ...countryFields.afterCurrency,
    ...commonFields.last,
  ];
  // A Set keeps the first occurrence, so a field that the country puts at the top disappears from
  // its usual place. This works only with the same object: a copy would be shown twice.
  return [...new Set(fieldsInOrder)];
}

const termsConditions: InvoiceField = {
  kind: 'multiline',
  path: 'termsConditions',
  label: 'termAndCondition',
};

/** The fields that the user can unfold below the lines. */
export const notesOf = ({ kind, countryRules: { maxLengths = {} } }: InvoiceContext): InvoiceField[] => [
  ...[...noteFields(kind), termsConditions].map((field) =>
    field.kind === 'multiline' ? { ...field, maxLength: maxLengths[field.path] } : field,
  ),
  {
    kind: 'checkbox',
    path: 'statusTemp',
    label: 'saveAsDraft',
    // A draft can't be stamped, so the choice disappears if a stamp is requested now or was
    // requested in the stored invoice. It is also missing for other statuses, such as "void".
    when: (context) =>
      !willBeStamped(context) &&
      !context.stored?.stamp?.generateStamp &&
      ['draft', 'open'].includes(context.record.status ?? ''),
    // The checkbox has its own boolean, and the real status is derived from it.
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
    // Without a loaded list, the user is told to try loading it again, since it is unknown whether
    // the type has active numbers.
    message: ({ lists }) =>
      lists.numberTemplates
        ? label('TheTypeOfDocumentYouSelectedHasNoActiveNumbers')
        : `${label('numeration')}: ${t('couldNotBeLoadedTryAgain')}`,
  },
  { required: 'numberTemplate.number', when: canTypeNumber, message: 'RememberThatTheFieldNumberIsRequired' },
  {
    // Shown at the number template: if the user can't type a number, another template provides one.
    path: 'numberTemplate',
    // A new invoice needs no number here, because it only displays the template's next one. In a
    // stored invoice whose number can be typed, the check before this one has already reported the
    // gap.
    when: ({ stored }) => Boolean(stored),
    isInvalid: ({ record }) => isEmpty(record.numberTemplate?.number),
    message: 'RememberThatTheFieldNumberIsRequired',
  },
  {
    path: 'numberTemplate.number',
    isInvalid(context) {
      const { number } = context.record.numberTemplate ?? {};
      // Less strict if the user can't correct the number.
      return canTypeNumber(context) ? /\D/.test(String(number)) : !(Number(number ?? 0) >= 0);
    },
    message: 'RememberThatTheFieldNumberMustBeNumericValueGreaterThan0Here',
  },
];

/** The order matters, because the form reports only the first failed check. */
export const checksOf = ({ countryRules }: InvoiceContext): InvoiceCheck[] => [
  ...checks.map((check) => ({
    ...check,
    // A check that names only a required field uses that as its path. The country's own checks
    // come after the common ones and aren't skipped for hidden fields, so they need their own
    // conditions.
    when: (context: InvoiceContext) =>
      !countryRuleApplies(context, 'hidden', (check.path ?? check.required)!) &&
      (check.when?.(context) ?? true),
  })),
  ...(countryRules.checks ?? []),
];
