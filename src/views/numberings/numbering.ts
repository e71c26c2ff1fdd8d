import { markRaw } from 'vue';
import type { DetailRow } from '@/components/details';
import type { CompanyDetails } from '@/core/company';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Choice, Field } from '@/forms/fields';
import { type Message, textOf, ucfirst } from '@/i18n';
import type { NumberTemplate, NumberTemplateBody } from '@/services/numberTemplates';

/** A document as the lists have it: that for exports is an invoice with a kind of its own. */
export type DocumentId = NumberTemplate['documentType'] | 'exportInvoice';

/** An Argentine letter, the key of a Dominican kind, or what was stored in their place. */
type Subtype = NumberTemplate['subDocumentType'];

export interface NumberingDraft extends Omit<Partial<NumberTemplate>, 'documentType' | 'subDocumentType'> {
  document?: DocumentId;
  subtype?: Subtype;
}

export interface NumberingContext {
  record: NumberingDraft;
  /** The numbering as it was opened; a new one has none. */
  stored?: Readonly<NumberingDraft>;
  countryRules: NumberingCountryRules;
  company: CompanyDetails | null;
}

export type NumberingField = Field<NumberingContext>;
export type NumberingCheck = Check<NumberingContext>;

/** What is a country's own about numberings. */
export interface NumberingCountryRules extends CountryForm<
  NumberingContext,
  NumberingField[],
  NumberTemplateBody
> {
  start?: (company?: CompanyDetails | null) => Partial<NumberingDraft>;
  checks: NumberingCheck[];
  /** Without them, what a new numbering is for is up to the service. */
  documents?: {
    label: Message;
    /** The documents to choose from, in order. */
    offered: Partial<Record<DocumentId, Message>>;
    /** Names the document of a stored numbering, which may not be offered any more. */
    name: (document: DocumentId | undefined) => string;
  };
  subtypes?: {
    label: Message;
    name: (subtype: Subtype) => string;
  };
  /** What only this country's detail tells. */
  detail?: (template: NumberTemplate) => DetailRow[];
}

export const newDraft = (
  { start }: NumberingCountryRules,
  company: CompanyDetails | null,
): NumberingDraft => ({
  autoincrement: true,
  ...start?.(company),
});

const exportKind = 'EXPORT_INVOICE';

/** Series numbers come as numbers or as texts. A text that a number would write otherwise stays. */
const whole = <T>(number: T): T | number => (String(Number(number)) === number ? Number(number) : number);

/** A stored numbering as the form holds it. */
export const draftOf = ({ documentType, subDocumentType, ...template }: NumberTemplate): NumberingDraft => ({
  ...template,
  nextInvoiceNumber: whole(template.nextInvoiceNumber),
  maxInvoiceNumber: whole(template.maxInvoiceNumber),
  document: subDocumentType === exportKind ? 'exportInvoice' : documentType,
  subtype: subDocumentType,
});

/** What the form starts with: a new numbering, or this one. */
export function contextOf(
  countryRules: NumberingCountryRules,
  company: CompanyDetails | null,
  template?: NumberTemplate,
): NumberingContext {
  const record = template ? draftOf(template) : newDraft(countryRules, company);
  const context: NumberingContext = { record, countryRules: markRaw(countryRules), company };
  if (!template) return context;
  countryRules.adaptStoredRecord?.(context);
  return { ...context, stored: { ...record } };
}

/** A stored numbering stays what it is until the user says otherwise, even if the lists lack that. */
export const keepsDocument = ({ record, stored }: NumberingContext): boolean =>
  stored !== undefined && record.document === stored.document;

export const keepsSubtype = (context: NumberingContext): boolean =>
  keepsDocument(context) && context.record.subtype === context.stored?.subtype;

/** The kind belongs to the document. A stored one has to be sent as nothing, or it would stay. */
export function dropSubtype({ record, stored }: NumberingContext): void {
  const isExport = record.document === 'exportInvoice';
  record.subtype = isExport ? exportKind : stored && null;
}

export function bodyOf(context: NumberingContext): NumberTemplateBody {
  const { document, subtype, ...numbering } = context.record;
  return {
    ...numbering,
    documentType: document === 'exportInvoice' ? 'invoice' : document,
    subDocumentType: subtype,
    documentTypeTemp: context.stored ? undefined : { value: null, name: '' },
    ...context.countryRules.body?.(context),
  };
}

const nameIn = ({ documents }: NumberingCountryRules, document: DocumentId | undefined): string => {
  const offered = document && documents?.offered[document];
  return offered ? ucfirst(textOf(offered)) : (documents?.name(document) ?? '');
};

export const documentChoices = ({ countryRules }: NumberingContext): Choice[] =>
  Object.keys(countryRules.documents?.offered ?? {}).map((value) => ({
    value,
    text: nameIn(countryRules, value as DocumentId),
  }));

/** In some countries the chosen document is sent along as its select had it. */
export const sentDocument = ({ record, countryRules }: NumberingContext): NumberTemplateBody => ({
  documentTypeTemp: { value: record.document ?? null, name: nameIn(countryRules, record.document) },
});
