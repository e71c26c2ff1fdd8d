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

interface Said {
  /** What this one is called. */
  word: string;
  /** What stands above the facts that all documents have. */
  lines?: DetailLine[];
  state?: DocumentRow['state'];
  invoices?: readonly LinkedInvoice[];
}

/** What the detail of an estimate or a remission tells. */
export function billableCards(
  name: 'estimate' | 'remission',
  document: BillableDocument,
  { word, lines = [], state, invoices = [] }: Said,
): DocumentCards {
  const { items = [] } = document;
  const currencySymbol = documentCurrencySymbol(document);
  const invoiceWord = ucfirst(getDictionary().invoices);
  const lists = [
    { heading: label('productsAndServices'), rows: items.map((line) => lineRow(line, currencySymbol)) },
    {
      heading: invoiceWord,
      rows: invoices.map(({ numberTemplate, ...invoice }) =>
        linkRow(
          invoiceWord,
          { ...invoice, number: numberTemplate?.number },
          currencySymbol,
          openScreen('invoicesDetail', { id: invoice.id }),
        ),
      ),
    },
  ];
  return {
    title: sentence(word, '#', document.number),
    date: filters.dateFormat(document.date),
    summary: {
      title: document.client?.name ?? '',
      lines: [...lines, ...summaryLines(document)],
      amount: filters.currency(document.total, currencySymbol),
      state,
    },
    notes: notesOf(document),
    lists: lists.filter(({ rows }) => rows.length),
    sums: [sumsOf(name, document)],
  };
}
