import dayjs from 'dayjs';
import type { Component } from 'vue';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { ReleaseSettings } from '@/core/release';
import type { AutoValue } from '@/documents/autoValue';
import { moveDueDate } from '@/documents/changes';
import {
  bodyOf as documentBody,
  dayAfter,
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
import type { DocumentStamp, Invoice, InvoiceNumbering, TaxFields } from './invoicesService';
import {
  completeNumberTemplate,
  type InvoiceType,
  isSameKind,
  type NumberTemplateRules,
  numberTemplatesFor,
  withDefaultRules,
  withNextNumber,
} from './numberings';

/** What an invoice was made from goes along with it. */
interface Origin {
  estimate?: Invoice['estimate'] | Id;
  estimateTemp?: object[];
  /** The remissions that it bills. */
  remissionsTemp?: { id: Id; number?: NumberLike; status?: string }[];
}

export type InvoiceSource = Partial<StoredDocument> & Origin;

export interface InvoiceDraft extends DocumentDraft, TaxFields, InvoiceType, Origin {
  numberTemplate?: InvoiceNumbering | null;
  stamp?: DocumentStamp | null;
  documentInvoice: InvoiceType['documentInvoice'];
  /** Whether the box that makes it a draft is ticked. */
  statusTemp?: boolean;
  costCenter?: Id;
  termsConditions?: string | null;
}

type Dates = Pick<InvoiceDraft, 'date' | 'dueDate'>;

export interface InvoiceLists extends DocumentLists {
  numberings?: NumberTemplate[];
  terms?: Term[];
  costCenters?: CostCenter[];
  /** Mexico. */
  regimes?: TaxRegime[];
  /** What is switched on from afar, for the countries that ask. */
  release?: ReleaseSettings;
}

export interface InvoiceContext extends DocumentContext {
  record: InvoiceDraft;
  stored?: Invoice;
  lists: InvoiceLists;
  countryRules: InvoiceCountryRules;
  /** The dates that the form opened with. */
  opened?: Dates;
  /** The client of a stored invoice as the contacts have it, which may come later than the form. */
  contact?: Contact | null;
  /** The series that came with the client, and the one that had to give way. */
  numberTemplateFromClient?: AutoValue<InvoiceDraft['numberTemplate']>;
}

export type InvoiceField = Field<InvoiceContext>;
export type InvoiceCheck = Check<InvoiceContext>;

/** Where a country's own rows stand among the common ones. */
type Place = 'top' | 'client' | 'terms' | 'operation' | 'payment' | 'closing';

/** When something holds for a common row, by its path. */
type Conditions = Partial<Record<Path<InvoiceDraft>, (context: InvoiceContext) => boolean>>;

type OwnParts = CountryForm<InvoiceContext, Partial<Record<Place, InvoiceField[]>>, object>;

/** What is a country's own about invoices. */
export interface InvoiceCountryRules extends Omit<OwnParts, 'start'> {
  /** Laid over what a new invoice has anyway. */
  start?: (context: InvoiceContext) => Partial<InvoiceDraft>;
  /** The common rows that it takes away, shuts or marks with a star. What is hidden isn't asked for either. */
  hidden?: Conditions;
  locked?: Conditions;
  showAsRequired?: Conditions;
  /** How long the texts below the lines can get. */
  limits?: Partial<Record<Path<InvoiceDraft>, number>>;
  /** The terms to choose from, where they depend on another choice. */
  termsOffered?: (context: InvoiceContext) => Term[] | undefined;
  /** What else follows from another client, also from the one of an estimate. */
  onClientChange?: (context: InvoiceContext) => void;
  onDateChange?: (context: InvoiceContext) => unknown;
  /** What else follows when the series come later than the form. */
  onNumberTemplatesLoaded?: (context: InvoiceContext) => void;
  /** What it says of a saved invoice, where that isn't the usual text. */
  confirmation?: (saved: Invoice, context: InvoiceContext) => SuccessMessage | undefined;
  /** What follows from another total; never while an invoice opens. */
  onTotalChange?: (context: InvoiceContext) => void;
  /** Below the lines. It gets the `form`, and shows itself or not. */
  card?: Component;
  /** What a refused save leads to, by the service's codes. */
  failures?: FailureRules['code'];
  /** Which series number its invoices. */
  numberTemplateRules?: Partial<NumberTemplateRules>;
  /** What can be done with a stored one. */
  actions?: ActionRules;
  /** What the detail tells of it. */
  detail?: CountryDetail;
}

/** Whether the country has this condition for a common row, and it holds. */
export const holds = (
  context: InvoiceContext,
  condition: 'hidden' | 'locked' | 'showAsRequired',
  path: Path<InvoiceDraft>,
): boolean => context.countryRules[condition]?.[path]?.(context) ?? false;

/** Whether the new invoice goes to the tax authority: the box that asks is on offer and ticked. */
export const willBeStamped = (context: InvoiceContext): boolean =>
  !context.stored &&
  Boolean(context.record.stamp?.generateStamp) &&
  !holds(context, 'hidden', 'stamp.generateStamp');

/** The client as the contacts have it: a stored invoice names its own, or tells what was known then. */
export const clientOf = ({ record: { client }, contact }: InvoiceContext): InvoiceDraft['client'] =>
  isSameRecord(client, contact) ? contact : client;

export const termsOf = (context: InvoiceContext): Term[] | undefined =>
  context.countryRules.termsOffered?.(context) ?? context.lists.terms;

/** The term that leads from the invoice's date to its due date. */
export function termOf(
  context: InvoiceContext,
  { date, dueDate }: Dates = context.record,
): InvoiceDraft['term'] {
  // No distance: where the clocks change at midnight, a day may have 23 hours.
  const term = termsOf(context)?.find(({ days }) => dayAfter(date, Number(days)) === dueDate?.slice(0, 10));
  return term ? Number(term.days) : 'manual';
}

/** After another date, client or way to pay. A locked term is one of no days. */
export function followTerm(context: InvoiceContext): void {
  if (holds(context, 'locked', 'term')) context.record.term = 0;
  moveDueDate(context);
}

/**
 * Where nobody is asked for it, an invoice is due on its date, unless it was stored otherwise. The form keeps what was
 * agreed, for when that counts again.
 */
function dueDateOf(context: InvoiceContext): string | undefined {
  const { record, stored } = context;
  const isAsStored = (['date', 'dueDate', 'paymentForm'] as const).every(
    (name) => record[name] === stored?.[name],
  );
  return holds(context, 'hidden', 'dueDate') && !isAsStored ? record.date : record.dueDate;
}

/** The series that a stored invoice was numbered in. */
export const storedNumberTemplate = ({ stored, lists }: InvoiceContext) =>
  stored && completeNumberTemplate(stored.numberTemplate, lists.numberings);

/** What a stored invoice is, its series says; a new one is what its user says. */
function invoiceTypeOf(context: InvoiceContext): InvoiceType {
  const { record, stored, countryRules } = context;
  return stored
    ? withDefaultRules(countryRules.numberTemplateRules).readInvoiceType(
        storedNumberTemplate(context)!,
        stored,
      )
    : record;
}

/** The series of an invoice. A stored one has its own, number and all, while it is of the same kind. */
export function numberTemplateFor(context: InvoiceContext): InvoiceDraft['numberTemplate'] {
  const { record, stored, lists, countryRules } = context;
  if (stored && isSameKind(invoiceTypeOf(context), record)) return storedNumberTemplate(context);
  const rules = withDefaultRules(countryRules.numberTemplateRules);
  const next = rules.selectDefault(numberTemplatesFor(lists.numberings, record, rules));
  return stored && next ? withNextNumber(next) : next;
}

/** What the numberings decide. */
export const numberingRules: ListDefaults<InvoiceContext> = {
  documentInvoice: (context) => invoiceTypeOf(context).documentInvoice,
  invoiceTypeCRI: (context) => invoiceTypeOf(context).invoiceTypeCRI,
  numberTemplate: numberTemplateFor,
};

/** The dates of an estimate stay, whatever was agreed with the client. Their term is unknown while the terms are. */
export const termRules: ListDefaults<InvoiceContext> = {
  term: (context) =>
    context.stored || context.record.estimate
      ? termsOf(context) && termOf(context, context.opened)
      : context.record.term,
};

/** What a new invoice has beside what all documents do. */
const newDraft = ({ company }: InvoiceContext): Partial<InvoiceDraft> => ({
  status: 'open',
  stamp: company?.settings?.canStampInvoices ? { generateStamp: true } : undefined,
});

/** What a stored invoice has beside what all documents do. */
const draftOf = ({ status, costCenter, remissions }: Invoice): Partial<InvoiceDraft> => ({
  statusTemp: status === 'draft',
  costCenter: costCenter?.id,
  remissionsTemp: remissions?.length ? remissions : undefined,
});

/** Gives the record what invoices have beside what all documents do. */
export function fillIn(context: InvoiceContext): void {
  const { record, stored, countryRules } = context;
  Object.assign(
    record,
    stored ? draftOf(stored) : { ...newDraft(context), ...countryRules.start?.(context) },
  );
  applyListDefaults(context, numberingRules);
  if (stored) countryRules.adaptStoredRecord?.(context);
  context.opened = { date: record.date, dueDate: record.dueDate };
  applyListDefaults(context, termRules);
  if (!stored && record.client) countryRules.onClientChange?.(context);
}

/**
 * The remissions that the invoice bills. One goes with the last line that was delivered with it; where the service
 * never said which lines were, nothing can take it away.
 */
export function billedRemissions({ record, stored }: InvoiceContext) {
  return record.remissionsTemp?.filter((remission) => {
    const names = (line: Pick<StoredLine, 'remission'>) => isSameRecord(line.remission, remission);
    return record.lines.some(names) || (stored && !stored.items?.some(names));
  });
}

export function bodyOf(context: InvoiceContext) {
  const { record, stored, countryRules } = context;
  const billed = billedRemissions(context);
  const isIssued = willBeStamped(context);
  return {
    ...documentBody(context),
    dueDate: dueDateOf(context),
    // What is issued is no draft.
    status: isIssued ? 'open' : record.status,
    stamp: stored || !record.stamp ? record.stamp : { ...record.stamp, generateStamp: isIssued },
    datetime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    total: stored && totalsOf(context).total,
    remissionsTemp: billed,
    remissions: billed?.map(({ id }) => Number(id)),
    documentInvoice: undefined,
    invoiceTypeCRI: undefined,
    ...countryRules.body?.(context),
  };
}
