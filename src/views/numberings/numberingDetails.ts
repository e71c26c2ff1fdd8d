import { type AmountRow, type DetailRow, row } from '@/components/details';
import { filters } from '@/core/filters';
import { label, textOf } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import { draftOf, type NumberingCountry } from './numbering';

/** The number that the next document gets: what people look for first. */
export const nextNumber = ({ autoincrement, nextInvoiceNumber: next }: NumberTemplate): AmountRow[] =>
  autoincrement && next && Number(next) !== 0 ? [{ label: label('nextIssue'), amount: String(next) }] : [];

/** What is worth telling of a numbering. A point of sale for emergencies needs no word on its document. */
export function numberingRows(
  template: NumberTemplate,
  { documents, subtypes, detail }: NumberingCountry,
  { caea }: { caea?: boolean } = {},
): DetailRow[] {
  const { autoincrement, prefix, maxInvoiceNumber: last, startDate, endDate } = template;
  const { document, subtype } = draftOf(template);
  return [
    ...(documents && !caea ? row(textOf(documents.label), documents.name(document)) : []),
    ...(subtypes ? row(textOf(subtypes.label), subtypes.name(subtype)) : []),
    ...(template.isDefault ? [{ lines: [{ text: label('favorite'), tone: 'accent' as const }] }] : []),
    ...row(label('prefix'), autoincrement && prefix),
    ...row(label('maximumNumber'), autoincrement && Number(last) > 0 && String(last)),
    ...row(label('validFrom'), startDate && filters.dateFormat(startDate)),
    ...row(label('validUntil'), endDate && filters.dateFormat(endDate)),
    ...(detail?.(template) ?? []),
    ...row(label('resolutionText'), template.invoiceText),
    { lines: [label(autoincrement ? 'automaticNumeration' : 'manualNnumbering')] },
    ...(template.isElectronic ? [{ lines: [label('electronicNumeration')] }] : []),
  ];
}
