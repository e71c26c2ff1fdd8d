import { markRaw } from 'vue';
import type { DetailRow } from '@/components/details';
import type { CompanyDetails } from '@/core/company';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Choice, Field } from '@/forms/fields';
import { type Message, textOf, ucfirst } from '@/i18n';
import type { NumberTemplate, NumberTemplateBody } from '@/services/numberTemplates';

/** The app's texts call number templates "numberings". */

/** A document type as the user chooses it. The service stores an export invoice as an invoice with a subtype. */
export type DocumentTypeOption = NumberTemplate['documentType'] | 'exportInvoice';

/** For example "INVOICE_A" in Argentina, or "INVOICE_B01" in the Dominican Republic. */
type Subtype = NumberTemplate['subDocumentType'];

export interface NumberTemplateDraft extends Omit<
  Partial<NumberTemplate>,
  'documentType' | 'subDocumentType'
> {
  documentType?: DocumentTypeOption;
  subtype?: Subtype;
}

export interface NumberTemplateContext {
  record: NumberTemplateDraft;
  /** The record when the form opened. Undefined for a new one. */
  stored?: Readonly<NumberTemplateDraft>;
  countryRules: NumberTemplateCountryRules;
  company: CompanyDetails | null;
}

export type NumberTemplateField = Field<NumberTemplateContext>;
export type NumberTemplateCheck = Check<NumberTemplateContext>;

export interface NumberTemplateCountryRules extends CountryForm<
  NumberTemplateContext,
  NumberTemplateField[],
  NumberTemplateBody
> {
  initialValues?: (company?: CompanyDetails | null) => Partial<NumberTemplateDraft>;
  checks: NumberTemplateCheck[];
  /** Without these, the service decides on the document type of a new number template. */
  documentTypes?: {
    label: Message;
    offered: Partial<Record<DocumentTypeOption, Message>>;
    /** The name of a stored document type, which may not be offered any more. */
    name: (documentType: DocumentTypeOption | undefined) => string;
  };
  subtypes?: {
    label: Message;
    name: (subtype: Subtype) => string;
  };
  /** Rows of the detail page that only this country has. */
  detail?: (template: NumberTemplate) => DetailRow[];
}

export const newDraft = (
  { initialValues }: NumberTemplateCountryRules,
  company: CompanyDetails | null,
): NumberTemplateDraft => ({
  autoincrement: true,
  ...initialValues?.(company),
});

const exportSubtype = 'EXPORT_INVOICE';

/** Converts numeric texts to numbers, except those that would change, such as "007". */
const toExactNumber = <T>(number: T): T | number =>
  String(Number(number)) === number ? Number(number) : number;

export const draftOf = ({
  documentType,
  subDocumentType,
  ...template
}: NumberTemplate): NumberTemplateDraft => ({
  ...template,
  nextInvoiceNumber: toExactNumber(template.nextInvoiceNumber),
  maxInvoiceNumber: toExactNumber(template.maxInvoiceNumber),
  documentType: subDocumentType === exportSubtype ? 'exportInvoice' : documentType,
  subtype: subDocumentType,
});

export function contextOf(
  countryRules: NumberTemplateCountryRules,
  company: CompanyDetails | null,
  template?: NumberTemplate,
): NumberTemplateContext {
  const record = template ? draftOf(template) : newDraft(countryRules, company);
  const context: NumberTemplateContext = { record, countryRules: markRaw(countryRules), company };
  if (!template) return context;
  countryRules.adaptStoredRecord?.(context);
  return { ...context, stored: { ...record } };
}

/** False for a new number template. An unchanged type is valid even if it isn't among the options. */
export const isDocumentTypeUnchanged = ({ record, stored }: NumberTemplateContext): boolean =>
  stored !== undefined && record.documentType === stored.documentType;

export const isSubtypeUnchanged = (context: NumberTemplateContext): boolean =>
  isDocumentTypeUnchanged(context) && context.record.subtype === context.stored?.subtype;

/** The subtype depends on the document type. Null removes a stored subtype, which the service would keep otherwise. */
export function resetSubtype({ record, stored }: NumberTemplateContext): void {
  const isExport = record.documentType === 'exportInvoice';
  record.subtype = isExport ? exportSubtype : stored && null;
}

export function bodyOf(context: NumberTemplateContext): NumberTemplateBody {
  const { documentType, subtype, ...template } = context.record;
  return {
    ...template,
    documentType: documentType === 'exportInvoice' ? 'invoice' : documentType,
    subDocumentType: subtype,
    documentTypeTemp: context.stored ? undefined : { value: null, name: '' },
    ...context.countryRules.body?.(context),
  };
}

const documentTypeText = (
  { documentTypes }: NumberTemplateCountryRules,
  documentType: DocumentTypeOption | undefined,
): string => {
  const offered = documentType && documentTypes?.offered[documentType];
  return offered ? ucfirst(textOf(offered)) : (documentTypes?.name(documentType) ?? '');
};

export const documentTypeChoices = ({ countryRules }: NumberTemplateContext): Choice[] =>
  Object.keys(countryRules.documentTypes?.offered ?? {}).map((value) => ({
    value,
    text: documentTypeText(countryRules, value as DocumentTypeOption),
  }));

/** Some countries also send the selected option of the document type, with its value and name. */
export const documentTypeBody = ({ record, countryRules }: NumberTemplateContext): NumberTemplateBody => ({
  documentTypeTemp: {
    value: record.documentType ?? null,
    name: documentTypeText(countryRules, record.documentType),
  },
});
