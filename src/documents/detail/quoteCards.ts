import type { DetailLine } from '@/components/details';
import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { label, sentence, ucfirst } from '@/i18n';
import type { LinkedInvoice, StoredQuote } from '../quotes';
import {
  type DocumentCards,
  type DocumentRow,
  documentSign,
  leadTo,
  lineRow,
  linkRow,
  notesOf,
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
export function quoteCards(
  name: 'estimate' | 'remission',
  document: StoredQuote,
  { word, lines = [], state, invoices = [] }: Said,
): DocumentCards {
  const { items = [] } = document;
  const sign = documentSign(document);
  const invoiceWord = ucfirst(getDictionary().invoices);
  const lists = [
    { heading: label('productsAndServices'), rows: items.map((line) => lineRow(line, sign)) },
    {
      heading: invoiceWord,
      rows: invoices.map(({ numberTemplate, ...invoice }) =>
        linkRow(
          invoiceWord,
          { ...invoice, number: numberTemplate?.number },
          sign,
          leadTo('invoicesDetail', { id: invoice.id }),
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
      amount: filters.currency(document.total, sign),
      state,
    },
    notes: notesOf(document),
    lists: lists.filter(({ rows }) => rows.length),
    sums: [sumsOf(name, document)],
  };
}
