/*
 * Turns an invoice into the texts, rows and amounts that its detail page shows. The optional
 * CountryDetail replaces single steps: how the document is named, how its number is written, how a
 * legal status reads and which extra lines appear. The document's name is settled first, because
 * both the title and the line with the number depend on it. Amounts and linked rows use the
 * currency symbol of the invoice.
 */
import { isNonEmptyText, labeledValue, type OptionalText } from '@/components/details';
import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import {
  balanceRows,
  type DocumentCards,
  documentCurrencySymbol,
  lineRow,
  linkRow,
  notesOf,
  openScreen,
  summaryLines,
  sumsOf,
} from '@/documents/detail/cards';
import { invoiceState } from '@/documents/detail/invoiceState';
import { documentNumber } from '@/documents/documentNumber';
import { label, sentence, t, ucfirst } from '@/i18n';
import type { Invoice, InvoiceNumberTemplate } from './invoicesService';

/**
 * These are functions so that the company's dictionary and the translations are read when the
 * cards are built, not when the module is imported.
 */
const documentNames = {
  invoice: () => getDictionary().specializedInvoice ?? t('specializedInvoice'),
  saleTicket: () => t('saleTicket'),
};

/** Where a country's detail page differs from the common one. */
export interface CountryDetail {
  /** Whether the document is an invoice or a sale ticket, in countries with both. Other documents get no title. */
  invoiceOrTicket?: (type: InvoiceNumberTemplate['documentType']) => keyof typeof documentNames | undefined;
  /** The line with the number, below the client's name. */
  numberText?: (invoice: Invoice, documentName: string) => string | undefined;
  /** The tax authority's own words for a legal status. */
  legalStatusText?: (status?: string) => string;
  /** Fields that only this country has. */
  extraTexts?: (invoice: Invoice) => OptionalText[];
}

/** Most countries use the same words as Panama. An unknown status is shown as its code. */
const defaultLegalStatusText = (status?: string): string | undefined =>
  filters.legalStatusPAN(status) || status;

/**
 * Sections without rows are dropped at the end, so an invoice without payments, estimate or
 * remissions shows no empty headings.
 */
function listsOf(invoice: Invoice): DocumentCards['lists'] {
  // The defaults replace only undefined. A null in items, payments or remissions would fail at
  // map.
  const { items = [], payments = [], estimate, remissions = [] } = invoice;
  const currencySymbol = documentCurrencySymbol(invoice);
  const receipt = label('transactionIn');
  // The estimate may be missing, a single record or an array. Wrapping it in an array and
  // flattening that gives a plain list in all three cases.
  return [
    { heading: label('productsAndServices'), rows: items.map((line) => lineRow(line, currencySymbol)) },
    {
      heading: label('paymentsReceived'),
      rows: payments.map((payment) =>
        linkRow(
          receipt,
          payment,
          currencySymbol,
          openScreen('invoicesPaymentDetail', { paymentId: payment.id }),
        ),
      ),
    },
    {
      heading: label('estimate'),
      rows: [estimate ?? []]
        .flat()
        .map((linked) =>
          linkRow(
            label('estimate'),
            linked,
            currencySymbol,
            openScreen('estimatesDetail', { id: linked.id }),
          ),
        ),
    },
    {
      heading: label('remissions'),
      rows: remissions.map((linked) =>
        linkRow(
          label('remission'),
          linked,
          currencySymbol,
          openScreen('remissionsDetail', { id: linked.id }),
        ),
      ),
    },
  ].filter(({ rows }) => rows.length);
}

/**
 * The number template is required, since its document type is read without a check. The client,
 * the cost center and the stamp may be missing.
 */
export function invoiceCards(invoice: Invoice, countryDetail: CountryDetail = {}): DocumentCards {
  const { numberTemplate, date, client, total, balance, costCenter, status, stamp } = invoice;
  // Without a country's own rule, the document is named as an invoice whatever its type, even if
  // the type is missing.
  const { invoiceOrTicket = () => 'invoice', legalStatusText = defaultLegalStatusText } = countryDetail;
  const type = invoiceOrTicket(numberTemplate.documentType);
  const documentName = type && documentNames[type]();
  const number = documentNumber(numberTemplate);
  // Without a document name there is no line at all. If the country has no numberText or it
  // returns undefined, the default is used: "factura" and "F17" give "Factura: F17".
  const numberText =
    documentName &&
    (countryDetail.numberText?.(invoice, documentName) ?? `${ucfirst(documentName)}: ${number}`);
  const formatAmount = (amount: Invoice['balance']) =>
    filters.currency(amount, documentCurrencySymbol(invoice));
  // The country's lines come before the cost center, which therefore closes the summary. Empty
  // texts are filtered out below.
  const extraTexts = [
    ...(countryDetail.extraTexts?.(invoice) ?? []),
    labeledValue('costcenter', costCenter?.name),
  ];
  return {
    title: documentName ? sentence(documentName, number) : '',
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? '',
      lines: [
        ...[numberText].filter(isNonEmptyText),
        ...summaryLines(invoice),
        ...extraTexts.filter(isNonEmptyText),
      ],
      amount: formatAmount(total),
      balance: { label: label('toPay'), amount: formatAmount(balance) },
      state: invoiceState(status),
    },
    stamp: legalStatusText(stamp?.legalStatus),
    notes: notesOf(invoice),
    lists: listsOf(invoice),
    amountGroups: [sumsOf('invoice', invoice), balanceRows(invoice)],
  };
}
