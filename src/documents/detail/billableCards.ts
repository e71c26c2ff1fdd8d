import type { DetailLine } from '@/components/details';
import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { label, sentence, ucfirst } from '@/i18n';
import type { BillableDocument, LinkedInvoice } from '../billable';
import {
  type DocumentCards,
  documentCurrencySymbol,
  type DocumentRow,
  lineRow,
  linkRow,
  notesOf,
  openScreen,
  summaryLines,
  sumsOf,
} from './cards';

interface BillableDetails {
  /** The document type's name, such as "estimate". */
  typeName: string;
  /** Shown above the lines that all documents have. */
  lines?: DetailLine[];
  state?: DocumentRow['state'];
  invoices?: readonly LinkedInvoice[];
}

export function billableCards(
  name: 'estimate' | 'remission',
  document: BillableDocument,
  { typeName, lines = [], state, invoices = [] }: BillableDetails,
): DocumentCards {
  const { items = [] } = document;
  const currencySymbol = documentCurrencySymbol(document);
  const invoiceLabel = ucfirst(getDictionary().invoices);
  const lists = [
    { heading: label('productsAndServices'), rows: items.map((line) => lineRow(line, currencySymbol)) },
    {
      heading: invoiceLabel,
      rows: invoices.map(({ numberTemplate, ...invoice }) =>
        linkRow(
          invoiceLabel,
          { ...invoice, number: numberTemplate?.number },
          currencySymbol,
          openScreen('invoicesDetail', { id: invoice.id }),
        ),
      ),
    },
  ];
  return {
    title: sentence(typeName, '#', document.number),
    date: filters.dateFormat(document.date),
    summary: {
      title: document.client?.name ?? '',
      lines: [...lines, ...summaryLines(document)],
      amount: filters.currency(document.total, currencySymbol),
      state,
    },
    notes: notesOf(document),
    lists: lists.filter(({ rows }) => rows.length),
    amountGroups: [sumsOf(name, document)],
  };
}
