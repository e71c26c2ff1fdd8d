/*
 * Turns a stored number template into the rows of its detail page. The template first becomes a
 * draft, the shape that the form's rules work with, so labels and names come from the same country
 * rules as in the form. The next number is separate from the other rows, so that it can be shown
 * apart from them.
 */
import { type AmountRow, type DetailRow, optionalRow } from '@/components/details';
import { getCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { label, textOf } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import {
  draftOf,
  type NumberTemplateContext,
  type NumberTemplateCountryRules,
  type NumberTemplateDraft,
} from './numbering';

/** The number of the next document. It is at the top, because users look for it first. */
export const nextNumberRows = ({ autoincrement, nextInvoiceNumber: next }: NumberTemplate): AmountRow[] =>
  autoincrement && next && Number(next) !== 0 ? [{ label: label('nextIssue'), amount: String(next) }] : [];

/** The label that `invoiceText` has in the form. */
function textLabel(record: NumberTemplateDraft, countryRules: NumberTemplateCountryRules): string {
  // Conditions of fields expect a whole context, so one is built around the draft. It has no
  // `stored`, as nothing is being edited.
  const context: NumberTemplateContext = { record, countryRules, company: getCompanyDetails() };
  // A country can have several fields for this text, each with its own condition. The first that
  // applies wins, and a field without a condition applies too. In Peru, this gives "Pie de boleta"
  // for a sale ticket and "Resolution" for a remission.
  const textField = countryRules.fields.find(
    (field) => 'path' in field && field.path === 'invoiceText' && (field.when?.(context) ?? true),
  );
  return textOf(textField?.label ?? 'resolutionText', context);
}

export function numberTemplateRows(
  template: NumberTemplate,
  countryRules: NumberTemplateCountryRules,
  { hidesDocumentType }: { hidesDocumentType?: boolean } = {},
): DetailRow[] {
  const { autoincrement, prefix, maxInvoiceNumber: last, startDate, endDate } = template;
  const { documentTypes, subtypes, detail } = countryRules;
  // Needed for the names: an invoice with the subtype "EXPORT_INVOICE" becomes "exportInvoice"
  // here, and is shown as an export invoice.
  const draft = draftOf(template);
  return [
    ...(documentTypes && !hidesDocumentType
      ? optionalRow(textOf(documentTypes.label), documentTypes.name(draft.documentType))
      : []),
    ...(subtypes ? optionalRow(textOf(subtypes.label), subtypes.name(draft.subtype)) : []),
    ...(template.isDefault ? [{ lines: [{ text: label('favorite'), tone: 'accent' as const }] }] : []),
    ...optionalRow(label('prefix'), autoincrement && prefix),
    ...optionalRow(label('maximumNumber'), autoincrement && Number(last) > 0 && String(last)),
    ...optionalRow(label('validFrom'), startDate && filters.dateFormat(startDate)),
    ...optionalRow(label('validUntil'), endDate && filters.dateFormat(endDate)),
    ...(detail?.(template) ?? []),
    ...optionalRow(textLabel(draft, countryRules), template.invoiceText),
    { lines: [label(autoincrement ? 'automaticNumeration' : 'manualNnumbering')] },
    ...(template.isElectronic ? [{ lines: [label('electronicNumeration')] }] : []),
  ];
}
