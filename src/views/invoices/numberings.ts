import type { CountryVersion } from '@/core/company';
import { isSameChoice } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { InvoiceNumbering } from './invoicesService';

/** What decides which series can number an invoice. */
export interface Numbered {
  /** A sale ticket in Peru and Mexico, a contingency in Costa Rica. */
  documentInvoice: 'invoice' | 'saleTicket' | 'provisionalDocument';
  /** Costa Rica. */
  invoiceTypeCRI?: 'NATIONAL' | 'EXPORT' | 'SALE_TICKET';
}

type Series = readonly InvoiceNumbering[];
type Serves = (series: InvoiceNumbering, document: Numbered) => boolean;

interface Rules {
  serves: Serves;
  /** The series that a new invoice starts with. */
  first: (series: Series) => InvoiceNumbering | undefined;
  /** What a series says of its invoices. */
  read?: (series: InvoiceNumbering) => Numbered;
  /** A number from a paper pad can be corrected even when that isn't in use any more. */
  correctsOldPads?: boolean;
}

const defaultOne = (series: Series) => series.find(({ isDefault }) => isDefault);
const defaultOrFirst = (series: Series) => defaultOne(series) ?? series[0];

const ofType: Serves = ({ documentType }, { documentInvoice }) => documentType === documentInvoice;

const typesCRI: Record<NonNullable<Numbered['invoiceTypeCRI']>, (series: InvoiceNumbering) => boolean> = {
  NATIONAL: ({ documentType, subDocumentType }) => documentType === 'invoice' && !subDocumentType,
  EXPORT: ({ subDocumentType }) => subDocumentType === 'EXPORT_INVOICE',
  SALE_TICKET: ({ documentType }) => documentType === 'saleTicket',
};

const invoiceOrTicket = ({ documentType }: InvoiceNumbering): Numbered => ({
  documentInvoice: documentType === 'saleTicket' ? 'saleTicket' : 'invoice',
});

const keysOf = <Key extends string>(record: Record<Key, unknown>) => Object.keys(record) as Key[];

const countries: Partial<Record<CountryVersion, Rules>> = {
  peru: { serves: ofType, first: defaultOrFirst, read: invoiceOrTicket, correctsOldPads: true },
  mexico: { serves: ofType, first: (series) => series[0], read: invoiceOrTicket },
  costaRica: {
    serves: (series, document) =>
      document.documentInvoice === 'invoice'
        ? typesCRI[document.invoiceTypeCRI ?? 'NATIONAL'](series)
        : ofType(series, document),
    first: defaultOrFirst,
    read: (series) => ({
      documentInvoice: series.documentType === 'provisionalDocument' ? 'provisionalDocument' : 'invoice',
      invoiceTypeCRI: keysOf(typesCRI).find((type) => typesCRI[type](series)),
    }),
  },
};

const usual: Rules = { serves: ofType, first: defaultOne };

const rulesOf = (version: CountryVersion): Rules => countries[version] ?? usual;

export const serves = (series: InvoiceNumbering, document: Numbered, version: CountryVersion): boolean =>
  rulesOf(version).serves(series, document);

/**
 * The series in use that can number the invoice. That of a stored one is among them in any case.
 * They are copies: users may type a number into the chosen one.
 */
export function numberingsFor(
  templates: readonly NumberTemplate[],
  document: Numbered,
  version: CountryVersion,
  stored?: InvoiceNumbering,
): InvoiceNumbering[] {
  const offered = templates
    .filter((series) => series.status === 'active' && serves(series, document, version))
    .map((series) => ({ ...series }));
  return stored ? [...offered.filter((series) => !isSameChoice(series, stored)), stored] : offered;
}

export const firstNumbering = (series: Series, version: CountryVersion): InvoiceNumbering | undefined =>
  rulesOf(version).first(series);

/** A stored invoice's series, with its own number and with what only the company's list says of it. */
export function storedNumbering(
  stored: InvoiceNumbering,
  templates: readonly NumberTemplate[],
): InvoiceNumbering {
  const { name, status, autoincrement, subDocumentType } =
    templates.find((series) => isSameChoice(series, stored)) ?? {};
  return { subDocumentType, ...stored, name, status, autoincrement, number: Number(stored.number) };
}

export const correctsOldPads = (version: CountryVersion): boolean =>
  rulesOf(version).correctsOldPads ?? false;

export const documentOf = (series: InvoiceNumbering, version: CountryVersion): Numbered =>
  rulesOf(version).read?.(series) ?? { documentInvoice: 'invoice' };

/** What a corrected invoice gets of another series: its next number, where the service counts. */
export const withNextNumber = (series: InvoiceNumbering): InvoiceNumbering => ({
  ...series,
  number: Number((series.autoincrement && series.nextInvoiceNumber) || series.number),
});
