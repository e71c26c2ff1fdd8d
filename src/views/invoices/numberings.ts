import { isEmpty } from '@/forms/checks';
import { isSameRecord } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Invoice, InvoiceNumbering } from './invoicesService';

/** What decides which series can number an invoice. */
export interface InvoiceType {
  /** A sale ticket in Peru and Mexico, a contingency in Costa Rica. */
  documentInvoice: 'invoice' | 'saleTicket' | 'provisionalDocument';
  /** Costa Rica. */
  invoiceTypeCRI?: 'NATIONAL' | 'EXPORT' | 'SALE_TICKET';
}

/** Which series number a country's invoices. */
export interface NumberTemplateRules {
  matches: (series: InvoiceNumbering, document: InvoiceType) => boolean;
  /** The one that a new invoice starts with. */
  selectDefault: (series: readonly InvoiceNumbering[]) => InvoiceNumbering | undefined;
  /** What a series says of a stored invoice. */
  readInvoiceType: (series: InvoiceNumbering, stored: Pick<Invoice, 'contingency'>) => InvoiceType;
  /** A number from a paper pad can be corrected even when that isn't in use any more. */
  canEditInactiveManualNumbers: boolean;
}

const defaultOne: NumberTemplateRules['selectDefault'] = (series) =>
  series.find(({ isDefault }) => isDefault);
export const defaultOrFirst: NumberTemplateRules['selectDefault'] = (series) =>
  defaultOne(series) ?? series[0];

const defaultRules: NumberTemplateRules = {
  matches: ({ documentType }, { documentInvoice }) => documentType === documentInvoice,
  selectDefault: defaultOne,
  readInvoiceType: () => ({ documentInvoice: 'invoice' }),
  canEditInactiveManualNumbers: false,
};

export const withDefaultRules = (overrides?: Partial<NumberTemplateRules>): NumberTemplateRules => ({
  ...defaultRules,
  ...overrides,
});

/** Contingencies of all types are numbered in one series. */
export const isSameKind = (one: InvoiceType, other: InvoiceType): boolean =>
  one.documentInvoice === other.documentInvoice &&
  (one.documentInvoice !== 'invoice' || one.invoiceTypeCRI === other.invoiceTypeCRI);

/**
 * The series in use that can number the invoice. That of a stored one is among them in any case.
 * They are copies: users may type a number into the chosen one.
 */
export function numberTemplatesFor(
  templates: readonly NumberTemplate[] = [],
  document: InvoiceType,
  { matches }: NumberTemplateRules,
  stored?: InvoiceNumbering,
): InvoiceNumbering[] {
  const offered = templates
    .filter((series) => series.status === 'active' && matches(series, document))
    .map((series) => ({ ...series }));
  return stored ? [...offered.filter((series) => !isSameRecord(series, stored)), stored] : offered;
}

/** A draft or a series may have no number yet, which isn't number 0. */
const numberIn = (number: InvoiceNumbering['number']) => (isEmpty(number) ? undefined : Number(number));

/** A stored invoice's series, with its own number and with what only the company's list says of it. */
export function completeNumberTemplate(
  stored: InvoiceNumbering,
  templates: readonly NumberTemplate[] = [],
): InvoiceNumbering {
  const { name, status, autoincrement, subDocumentType } =
    templates.find((series) => isSameRecord(series, stored)) ?? {};
  return { subDocumentType, ...stored, name, status, autoincrement, number: numberIn(stored.number) };
}

/** What a corrected invoice gets of another series: its next number, where the service counts. */
export const withNextNumber = (series: InvoiceNumbering): InvoiceNumbering => ({
  ...series,
  number: numberIn((series.autoincrement && series.nextInvoiceNumber) || series.number),
});
