import dayjs from 'dayjs';
import type { Component } from 'vue';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { RemoteConfig } from '@/core/remoteConfig';
import type { AutoValue } from '@/documents/autoValue';
import { moveDueDate } from '@/documents/changes';
import {
  addDays,
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
  totalsOf,
} from '@/documents/document';
import type { NumberLike, StoredDocument, StoredLine } from '@/documents/stored';
import type { Check, Path } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import { type Field, isSameRecord } from '@/forms/fields';
import { applyListDefaults, type ListDefaults } from '@/forms/optionLists';
import type { SuccessMessage } from '@/forms/useRecordForm';
import type { CostCenter } from '@/services/costCenters';
import type { TaxRegime } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Term } from '@/services/terms';
import type { Contact } from '@/views/contacts/contactsService';
import type { ActionRules } from './invoiceActions';
import type { CountryDetail } from './invoiceCards';
import type { DocumentStamp, Invoice, InvoiceNumberTemplate, TaxFields } from './invoicesService';
import {
  completeNumberTemplate,
  type InvoiceType,
  isSameInvoiceType,
  type NumberTemplateRules,
  numberTemplatesFor,
  withDefaultRules,
  withNextNumber,
} from './numberTemplateRules';

/** An invoice is sent with the documents that it was made from. */
interface SourceDocuments {
  estimate?: Invoice['estimate'] | Id;
  estimateTemp?: object[];
  /** The remissions that the invoice bills. */
  remissionsTemp?: { id: Id; number?: NumberLike; status?: string }[];
}

export type InvoiceSource = Partial<StoredDocument> & SourceDocuments;

export interface InvoiceDraft extends DocumentDraft, TaxFields, InvoiceType, SourceDocuments {
  numberTemplate?: InvoiceNumberTemplate | null;
  stamp?: DocumentStamp | null;
  documentInvoice: InvoiceType['documentInvoice'];
  /** The checkbox that makes the invoice a draft. */
  statusTemp?: boolean;
  costCenter?: Id;
  termsConditions?: string | null;
}

type Dates = Pick<InvoiceDraft, 'date' | 'dueDate'>;

export interface InvoiceLists extends DocumentLists {
  numberTemplates?: NumberTemplate[];
  terms?: Term[];
  costCenters?: CostCenter[];
  /** Mexico. */
  regimes?: TaxRegime[];
  /** Only loaded for countries that use its feature flags. */
  remoteConfig?: RemoteConfig;
}

export interface InvoiceContext extends DocumentContext {
  record: InvoiceDraft;
  stored?: Invoice;
  lists: InvoiceLists;
  countryRules: InvoiceCountryRules;
  initialDates?: Dates;
  /** The current contact record of a stored invoice's client: undefined until it is loaded, null if there is none. */
  contact?: Contact | null;
  /** The client's default number template, and the one that it replaced. */
  numberTemplateFromClient?: AutoValue<InvoiceDraft['numberTemplate']>;
}

export type InvoiceField = Field<InvoiceContext>;
export type InvoiceCheck = Check<InvoiceContext>;

/** Where a country can add fields among the common ones. */
type Place = 'top' | 'afterClient' | 'afterDate' | 'afterWarehouse' | 'afterCurrency';

type Conditions = Partial<Record<Path<InvoiceDraft>, (context: InvoiceContext) => boolean>>;

type CountryParts = CountryForm<InvoiceContext, Partial<Record<Place, InvoiceField[]>>, object>;

export interface InvoiceCountryRules extends Omit<CountryParts, 'initialValues'> {
  /** Overrides the initial values of a new invoice. */
  initialValues?: (context: InvoiceContext) => Partial<InvoiceDraft>;
  /** When a common field is hidden, locked or marked as required. Hidden fields aren't checked. */
  hidden?: Conditions;
  locked?: Conditions;
  showAsRequired?: Conditions;
  /** For the notes below the lines. */
  maxLengths?: Partial<Record<Path<InvoiceDraft>, number>>;
  /** The terms to choose from, if they depend on another field. */
  availableTerms?: (context: InvoiceContext) => Term[] | undefined;
  /** Also runs when a new invoice is loaded with a client, such as that of an estimate. */
  onClientChange?: (context: InvoiceContext) => void;
  onDateChange?: (context: InvoiceContext) => unknown;
  /** Runs only if the number templates are loaded later than the form. */
  onNumberTemplatesLoaded?: (context: InvoiceContext) => void;
  /** Replaces the default message. */
  successMessage?: (saved: Invoice, context: InvoiceContext) => SuccessMessage | undefined;
  /** Doesn't run while the form loads. */
  onTotalChange?: (context: InvoiceContext) => void;
  /** A component below the lines. It gets the `form` and decides itself whether it is visible. */
  card?: Component;
  /** How to handle errors of a save, by error code. */
  failures?: FailureRules['code'];
  numberTemplateRules?: Partial<NumberTemplateRules>;
  actions?: ActionRules;
  detail?: CountryDetail;
}

export const countryRuleApplies = (
  context: InvoiceContext,
  condition: 'hidden' | 'locked' | 'showAsRequired',
  path: Path<InvoiceDraft>,
): boolean => context.countryRules[condition]?.[path]?.(context) ?? false;

/** Whether the new invoice will be sent to the tax authority: the checkbox is visible and ticked. */
export const willBeStamped = (context: InvoiceContext): boolean =>
  !context.stored &&
  Boolean(context.record.stamp?.generateStamp) &&
  !countryRuleApplies(context, 'hidden', 'stamp.generateStamp');

/** The client's current contact record, if it is loaded. The client in a stored invoice may be outdated. */
export const clientOf = ({ record: { client }, contact }: InvoiceContext): InvoiceDraft['client'] =>
  isSameRecord(client, contact) ? contact : client;

export const termsOf = (context: InvoiceContext): Term[] | undefined =>
  context.countryRules.availableTerms?.(context) ?? context.lists.terms;

/** The term between the invoice's date and its due date. */
export function termOf(
  context: InvoiceContext,
  { date, dueDate }: Dates = context.record,
): InvoiceDraft['term'] {
  // Compares dates instead of counting days, because a day has only 23 hours where clocks change at midnight.
  const term = termsOf(context)?.find(({ days }) => addDays(date, Number(days)) === dueDate?.slice(0, 10));
  return term ? Number(term.days) : 'manual';
}

/** Cash sales lock the term at 0 days. */
export function updateTermAndDueDate(context: InvoiceContext): void {
  if (countryRuleApplies(context, 'locked', 'term')) context.record.term = 0;
  moveDueDate(context);
}

/**
 * If the due date is hidden, the invoice is due on its date, unless its stored dates and payment form are unchanged. The
 * form keeps the agreed due date, in case the field becomes visible again.
 */
function dueDateOf(context: InvoiceContext): string | undefined {
  const { record, stored } = context;
  const isUnchanged = (['date', 'dueDate', 'paymentForm'] as const).every(
    (name) => record[name] === stored?.[name],
  );
  return countryRuleApplies(context, 'hidden', 'dueDate') && !isUnchanged ? record.date : record.dueDate;
}

export const storedNumberTemplate = ({ stored, lists }: InvoiceContext) =>
  stored && completeNumberTemplate(stored.numberTemplate, lists.numberTemplates);

/** The type of a stored invoice follows from its number template. For a new invoice, the user chooses it. */
function invoiceTypeOf(context: InvoiceContext): InvoiceType {
  const { record, stored, countryRules } = context;
  return stored
    ? withDefaultRules(countryRules.numberTemplateRules).readInvoiceType(
        storedNumberTemplate(context)!,
        stored,
      )
    : record;
}

/** The number template to select. A stored invoice keeps its template and number, unless its type changes. */
export function numberTemplateFor(context: InvoiceContext): InvoiceDraft['numberTemplate'] {
  const { record, stored, lists, countryRules } = context;
  if (stored && isSameInvoiceType(invoiceTypeOf(context), record)) return storedNumberTemplate(context);
  const rules = withDefaultRules(countryRules.numberTemplateRules);
  const template = rules.selectDefault(numberTemplatesFor(lists.numberTemplates, record, rules));
  return stored && template ? withNextNumber(template) : template;
}

/** The fields that depend on the list of number templates. */
export const numberTemplateDefaults: ListDefaults<InvoiceContext> = {
  documentInvoice: (context) => invoiceTypeOf(context).documentInvoice,
  invoiceTypeCRI: (context) => invoiceTypeOf(context).invoiceTypeCRI,
  numberTemplate: numberTemplateFor,
};

/**
 * Stored invoices and those from an estimate keep their dates. Their term follows from the dates, not from the client, and
 * is undefined until the terms are loaded.
 */
export const termDefaults: ListDefaults<InvoiceContext> = {
  term: (context) =>
    context.stored || context.record.estimate
      ? termsOf(context) && termOf(context, context.initialDates)
      : context.record.term,
};

/** Initial values of a new invoice, in addition to those of all documents. */
const newDraft = ({ company }: InvoiceContext): Partial<InvoiceDraft> => ({
  status: 'open',
  stamp: company?.settings?.canStampInvoices ? { generateStamp: true } : undefined,
});

/** The form's values for a stored invoice, in addition to those of all documents. */
const draftOf = ({ status, costCenter, remissions }: Invoice): Partial<InvoiceDraft> => ({
  statusTemp: status === 'draft',
  costCenter: costCenter?.id,
  remissionsTemp: remissions?.length ? remissions : undefined,
});

/** Completes a record that has only the fields of all documents. */
export function addInvoiceFields(context: InvoiceContext): void {
  const { record, stored, countryRules } = context;
  Object.assign(
    record,
    stored ? draftOf(stored) : { ...newDraft(context), ...countryRules.initialValues?.(context) },
  );
  applyListDefaults(context, numberTemplateDefaults);
  if (stored) countryRules.adaptStoredRecord?.(context);
  context.initialDates = { date: record.date, dueDate: record.dueDate };
  applyListDefaults(context, termDefaults);
  if (!stored && record.client) countryRules.onClientChange?.(context);
}

/**
 * The remissions that the invoice bills. If the user removes all lines of a remission, it isn't billed any more. A stored
 * remission that never had lines stays.
 */
export function billedRemissions({ record, stored }: InvoiceContext) {
  return record.remissionsTemp?.filter((remission) => {
    const isOfRemission = (line: Pick<StoredLine, 'remission'>) => isSameRecord(line.remission, remission);
    return record.lines.some(isOfRemission) || (stored && !stored.items?.some(isOfRemission));
  });
}

export function bodyOf(context: InvoiceContext) {
  const { record, stored, countryRules } = context;
  const remissions = billedRemissions(context);
  const generateStamp = willBeStamped(context);
  return {
    ...documentBody(context),
    dueDate: dueDateOf(context),
    // An invoice that will be stamped can't be a draft.
    status: generateStamp ? 'open' : record.status,
    stamp: stored || !record.stamp ? record.stamp : { ...record.stamp, generateStamp },
    datetime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    total: stored && totalsOf(context).total,
    remissionsTemp: remissions,
    remissions: remissions?.map(({ id }) => Number(id)),
    // Only the form uses these two.
    documentInvoice: undefined,
    invoiceTypeCRI: undefined,
    ...countryRules.body?.(context),
  };
}
