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
import type { Invoice, InvoiceNumbering } from './invoicesService';

const words = {
  invoice: () => getDictionary().specializedInvoice ?? t('specializedInvoice'),
  saleTicket: () => t('saleTicket'),
};

/** What a country's detail tells otherwise than the usual one. */
export interface CountryDetail {
  /** What the document is, where there are sale tickets, too. What is neither has no title. */
  kindOf?: (type: InvoiceNumbering['documentType']) => keyof typeof words | undefined;
  /** How the number is told below the client's name. */
  numbering?: (invoice: Invoice, word: string) => string | undefined;
  /** What a legal state means, where the tax authority has words of its own. */
  legalState?: (status?: string) => string;
  /** What only this country asks for. */
  facts?: (invoice: Invoice) => OptionalText[];
}

/** The general words; a state without any is told by its code. */
const generalState = (status?: string): string | undefined => filters.legalStatusPAN(status) || status;

function listsOf(invoice: Invoice): DocumentCards['lists'] {
  const { items = [], payments = [], estimate, remissions = [] } = invoice;
  const currencySymbol = documentCurrencySymbol(invoice);
  const receipt = label('transactionIn');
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
        .map((one) =>
          linkRow(label('estimate'), one, currencySymbol, openScreen('estimatesDetail', { id: one.id })),
        ),
    },
    {
      heading: label('remissions'),
      rows: remissions.map((one) =>
        linkRow(label('remission'), one, currencySymbol, openScreen('remissionsDetail', { id: one.id })),
      ),
    },
  ].filter(({ rows }) => rows.length);
}

/** What the detail of an invoice tells. */
export function invoiceCards(invoice: Invoice, country: CountryDetail = {}): DocumentCards {
  const { numberTemplate, date, client, total, balance, costCenter, status, stamp } = invoice;
  const { kindOf = () => 'invoice', legalState = generalState } = country;
  const kind = kindOf(numberTemplate.documentType);
  const word = kind && words[kind]();
  const number = documentNumber(numberTemplate);
  const numbering = word && (country.numbering?.(invoice, word) ?? `${ucfirst(word)}: ${number}`);
  const formatAmount = (amount: Invoice['balance']) =>
    filters.currency(amount, documentCurrencySymbol(invoice));
  const more = [...(country.facts?.(invoice) ?? []), labeledValue('costcenter', costCenter?.name)];
  return {
    title: word ? sentence(word, number) : '',
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? '',
      lines: [
        ...[numbering].filter(isNonEmptyText),
        ...summaryLines(invoice),
        ...more.filter(isNonEmptyText),
      ],
      amount: formatAmount(total),
      balance: { label: label('toPay'), amount: formatAmount(balance) },
      state: invoiceState(status),
    },
    stamp: legalState(stamp?.legalStatus),
    notes: notesOf(invoice),
    lists: listsOf(invoice),
    sums: [sumsOf('invoice', invoice), balanceRows(invoice)],
  };
}
