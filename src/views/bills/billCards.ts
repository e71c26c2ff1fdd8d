/*
 * Prepares a stored bill for display, as a row in a list and as a detail page. It requests
 * nothing: everything comes from the bill, apart from the company's country, which is read on each
 * call and decides about discounts and proportionality. Amounts are formatted with the currency
 * symbol of the bill itself.
 */
import { getCompanyCountry } from '@/core/company';
import { filters } from '@/core/filters';
import {
  balanceRows,
  type DocumentCards,
  documentCurrencySymbol,
  type DocumentRow,
  lineRow,
  linkRow,
  notesOf,
  openScreen,
  summaryLines,
  sumsOf,
} from '@/documents/detail/cards';
import { kindOf } from '@/documents/kinds';
import type { StoredLine } from '@/documents/stored';
import { sum } from '@/documents/totals';
import { label, sentence, t } from '@/i18n';
import type { Bill } from './billsService';

/** The number as printed on the provider's bill. `documentNumber` would reformat it. */
const fullNumber = ({ numberTemplate }: Bill): string =>
  `${numberTemplate?.prefix ?? ''}${numberTemplate?.number ?? ''}`;

/**
 * Returns a list so that callers can spread it: a bill without prefix and number then adds no line
 * at all. The prefix 'FC' and the number 12 give "FC12" after the label.
 */
const numberLines = (bill: Bill): string[] =>
  fullNumber(bill) ? [`${label('number')}: ${fullNumber(bill)}`] : [];

export const billRow = (bill: Bill): DocumentRow => ({
  title: bill.provider?.name ?? '',
  lines: [...numberLines(bill), filters.dateFormat(bill.date)],
  amount: filters.currency(bill.total, documentCurrencySymbol(bill)),
});

/**
 * Only `undefined` suppresses the line here. A stored `null` still reaches the filter, so the two
 * aren't interchangeable.
 */
function proportionality({ subjectToProportionality }: Bill): string | undefined {
  if (getCompanyCountry() !== 'republicaDominicana' || subjectToProportionality === undefined)
    return undefined;
  return `Operación sujeta a proporcionalidad: ${filters.subjectToProportionalityDOM(subjectToProportionality)}`;
}

/** Costa Rica's bills don't show discounts. */
const shownLine = (line: StoredLine): StoredLine =>
  getCompanyCountry() === 'costaRica' ? { ...line, discount: 0, discountObject: undefined } : line;

function listsOf(bill: Bill): DocumentCards['lists'] {
  const currencySymbol = documentCurrencySymbol(bill);
  const lines = kindOf('bill', 'stored').storedLines(bill);
  const voucher = label('expenseVoucher');
  // Both lists are built first, and the filter at the end drops those without rows, so an unpaid
  // bill has no empty payments heading. Each payment links to its own detail screen.
  return [
    { heading: label('categoryTitle'), rows: lines.map((line) => lineRow(shownLine(line), currencySymbol)) },
    {
      heading: label('payments'),
      rows: (bill.payments ?? []).map((payment) =>
        linkRow(
          voucher,
          payment,
          currencySymbol,
          openScreen('billsPaymentDetail', { paymentId: payment.id }),
        ),
      ),
    },
  ].filter(({ rows }) => rows.length);
}

/** The detail page of a bill. */
export function billCards(bill: Bill): DocumentCards {
  const { date, provider, total, balance, retentions } = bill;
  const formatAmount = (amount: Bill['balance']) => filters.currency(amount, documentCurrencySymbol(bill));
  // The title is an empty string if the bill has no number. Retentions are summed only if the bill
  // has the list: an empty list still gives a sum, a missing one gives `undefined`. Their amounts
  // may be text, and `Number` keeps them from being joined instead of added.
  return {
    title: fullNumber(bill) && sentence(t('bill'), fullNumber(bill)),
    date: filters.dateFormat(date),
    summary: {
      title: provider?.name ?? '',
      lines: [...numberLines(bill), ...summaryLines(bill, proportionality(bill))],
      amount: formatAmount(total),
      balance: { label: label('toPay'), amount: formatAmount(balance) },
    },
    notes: notesOf(bill),
    lists: listsOf(bill),
    amountGroups: [
      sumsOf('bill', bill),
      balanceRows(bill, retentions && sum(retentions.map(({ amount }) => Number(amount)))),
    ],
  };
}
