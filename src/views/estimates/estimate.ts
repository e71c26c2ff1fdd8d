import { type DetailLine, isNonEmptyText, labeledValue } from '@/components/details';
import { type CountryVersion, getCompanyCountry, may } from '@/core/company';
import { filters } from '@/core/filters';
import { billableBody, billableChecks } from '@/documents/billable';
import { billableCards } from '@/documents/detail/billableCards';
import { type DocumentCards, documentCurrencySymbol, type DocumentRow } from '@/documents/detail/cards';
import type { DocumentContext } from '@/documents/document';
import { type DocumentField, documentFields } from '@/documents/form/documentFields';
import type { Check } from '@/forms/checks';
import { label, sentence, t } from '@/i18n';
import type { Estimate } from './estimatesService';

const { client, date, dueDate, warehouse, priceList, currency, rate, seller } = documentFields;

/** The form's fields above the lines. */
export const estimateFields: DocumentField[] = [
  client,
  { ...date, showAsRequired: () => true },
  { ...dueDate, showAsRequired: () => true },
  warehouse,
  priceList,
  currency,
  rate,
  seller,
];

export const estimateChecks: Check<DocumentContext>[] = [
  ...billableChecks,
  { required: 'dueDate', when: ({ stored }) => !stored, message: 'rememberToChooseTheDueDate' },
];

/** Sends back the number template, so that the estimate keeps its number. Mexico's service doesn't accept one. */
export function bodyOf(context: DocumentContext) {
  const { numberTemplate } = (context.stored ?? {}) as Partial<Estimate>;
  const isSent = context.country !== 'mexico' && numberTemplate?.id !== undefined;
  return { ...billableBody(context), numberTemplate: isSent ? numberTemplate : undefined };
}

export type EstimateAction = 'edit' | 'delete' | 'email' | 'moreOptions';

/** Independent of the status: an estimate can be converted to an invoice more than once. */
export const actionsOf = (): EstimateAction[] => [
  'edit',
  ...(may('estimates', 'delete') ? (['delete'] as const) : []),
  'email',
  'moreOptions',
];

interface Texts {
  empty: string;
  noAccess: string;
}

/** Countries with another word for estimates. These texts are in Spanish for every user. */
const countryTexts: Partial<Record<CountryVersion, Texts>> = {
  argentina: {
    empty: 'No tienes ningún presupuesto creado',
    noAccess: 'No tienes permiso para ver los presupuestos',
  },
};

/** The texts for an empty list and for a missing permission. */
export const placeholderTexts = (): Texts =>
  countryTexts[getCompanyCountry()] ?? {
    empty: label('youHaveNoQuoteCreated'),
    noAccess: label('youDoNotHavePermissionToViewQuotes'),
  };

export function estimateRow(estimate: Estimate): DocumentRow {
  const { number, client, seller, observations, total, status } = estimate;
  const lines: DetailLine[] = [
    // Always in Spanish.
    { text: `Cliente: ${client?.name ?? ''}`, tone: 'dark' },
    ...[labeledValue('seller', seller?.name), filters.dateFormat(estimate.date), observations].filter(
      isNonEmptyText,
    ),
  ];
  return {
    title: sentence(t('estimate'), '#', number),
    lines,
    amount: filters.currency(total, documentCurrencySymbol(estimate)),
    state: status === 'billed' ? { text: label('invoiced'), tone: 'success' } : undefined,
  };
}

/** The detail page of an estimate. */
export const estimateCards = (estimate: Estimate): DocumentCards =>
  billableCards('estimate', estimate, { typeName: t('estimate'), invoices: estimate.invoices });
