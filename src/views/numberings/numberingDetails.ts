import { type AmountRow, type DetailRow, optionalRow } from '@/components/details';
import { getCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { label, textOf } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import { draftOf, type NumberingContext, type NumberingCountryRules, type NumberingDraft } from './numbering';

/** The number that the next document gets: what people look for first. */
export const nextNumber = ({ autoincrement, nextInvoiceNumber: next }: NumberTemplate): AmountRow[] =>
  autoincrement && next && Number(next) !== 0 ? [{ label: label('nextIssue'), amount: String(next) }] : [];

/** What the form calls the text that stands on the documents. */
function textName(record: NumberingDraft, countryRules: NumberingCountryRules): string {
  const context: NumberingContext = { record, countryRules, company: getCompanyDetails() };
  const field = countryRules.fields.find(
    (one) => 'path' in one && one.path === 'invoiceText' && (one.when?.(context) ?? true),
  );
  return textOf(field?.label ?? 'resolutionText', context);
}

/** What is worth telling of a numbering. A point of sale for emergencies needs no word on its document. */
export function numberingRows(
  template: NumberTemplate,
  countryRules: NumberingCountryRules,
  { caea }: { caea?: boolean } = {},
): DetailRow[] {
  const { autoincrement, prefix, maxInvoiceNumber: last, startDate, endDate } = template;
  const { documents, subtypes, detail } = countryRules;
  const draft = draftOf(template);
  return [
    ...(documents && !caea ? optionalRow(textOf(documents.label), documents.name(draft.document)) : []),
    ...(subtypes ? optionalRow(textOf(subtypes.label), subtypes.name(draft.subtype)) : []),
    ...(template.isDefault ? [{ lines: [{ text: label('favorite'), tone: 'accent' as const }] }] : []),
    ...optionalRow(label('prefix'), autoincrement && prefix),
    ...optionalRow(label('maximumNumber'), autoincrement && Number(last) > 0 && String(last)),
    ...optionalRow(label('validFrom'), startDate && filters.dateFormat(startDate)),
    ...optionalRow(label('validUntil'), endDate && filters.dateFormat(endDate)),
    ...(detail?.(template) ?? []),
    ...optionalRow(textName(draft, countryRules), template.invoiceText),
    { lines: [label(autoincrement ? 'automaticNumeration' : 'manualNnumbering')] },
    ...(template.isElectronic ? [{ lines: [label('electronicNumeration')] }] : []),
  ];
}
