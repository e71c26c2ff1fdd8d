/*
 * Turns an expense into the texts and amounts that the list and the detail page show, and decides
 * which actions it offers. `expenseRow` makes the row for the list, while `expenseCards` puts
 * together the whole page from the row functions above it. An expense with bills is treated
 * differently in two places: its page has no group of totals, and it can't be edited.
 */
import { type AmountRow, isNonEmptyText } from '@/components/details';
import { getCompanyDetails, isExplicitlyAllowed } from '@/core/company';
import { filters } from '@/core/filters';
import {
  type DocumentCards,
  documentCurrencySymbol,
  type DocumentRow,
  notesOf,
  storedPricing,
} from '@/documents/detail/cards';
import { companyCurrencyOf } from '@/documents/document';
import { kindOf } from '@/documents/kinds';
import { type DocumentLine, lineOf } from '@/documents/line';
import { paymentMethodLabel } from '@/documents/paymentMethodLabel';
import { lineTexts } from '@/documents/rows';
import { label, type MessageKey, sentence, t } from '@/i18n';
import type { Expense } from './expensesService';
import { totalRows } from './totals';

/** The bills that were paid. Expenses without a bill have categories instead. */
const paidBills = ({ bills }: Expense): NonNullable<Expense['bills']> => bills ?? [];

/** The title if there is no client. */
function purposeOf({ categories = [] }: Expense): string {
  // Two or more categories get a collective title. A single one gives its name, and none gives an
  // empty text.
  if (categories.length > 1) return sentence(t('several'), t('categories'));
  return categories[0]?.name ?? '';
}

/**
 * Without a number, `lines` is empty, so the row has no line with a label and nothing after it.
 */
export const expenseRow = (expense: Expense): DocumentRow => ({
  title: expense.client?.name ?? purposeOf(expense),
  lines: expense.number ? [`${label('number')}: ${expense.number}`] : [],
  amount: filters.currency(expense.amount, expense.currency?.symbol),
  date: filters.dateFormat(expense.date),
});

function lineRow(line: DocumentLine, currencySymbol: string): DocumentRow {
  // The description is blanked before the texts are made, so that the row does without it.
  const { name, texts, amount } = lineTexts({ ...line, description: undefined }, currencySymbol);
  return { title: name, lines: texts, amount };
}

function billRow(bill: NonNullable<Expense['bills']>[number], currencySymbol: string): DocumentRow {
  const { id, number, date, totalPaid, balance, total } = bill;
  // Returns a list so that the caller can spread it: a missing amount, 0 or "0.00" adds no row. A
  // bill that is fully paid therefore has no row for the missing amount.
  const nonZeroAmount = (key: MessageKey, amount: typeof total): AmountRow[] =>
    Number(amount ?? 0) === 0
      ? []
      : [{ label: label(key), amount: filters.currency(amount, currencySymbol) }];
  return {
    title: `${label('bill')}: ${number || id}`,
    lines: [`${label('date')}: ${filters.dateFormat(date)}`],
    sums: [
      ...nonZeroAmount('amountPaid', totalPaid),
      ...nonZeroAmount('missingAmount', balance),
      ...nonZeroAmount('total', total),
    ],
  };
}

function generalRow({ bankAccount, paymentMethod, currency }: Expense): DocumentRow {
  // An entry is not a text if its condition fails, for example `false` when there is a currency,
  // so the filter below has to remove such entries.
  const lines = [
    paymentMethod && `${label('paymentMethod')}: ${paymentMethodLabel(paymentMethod)}`,
    // Not for a foreign currency, which is visible in the totals.
    !currency && `${label('currency')}: ${companyCurrencyOf(getCompanyDetails()).code}`,
  ];
  // The title stays empty without a bank account, but the row itself is still there, so the card
  // with the general data never drops out.
  return {
    title: bankAccount ? `${label('bankAccount')}: ${bankAccount.name}` : '',
    lines: lines.filter(isNonEmptyText),
  };
}

/** The detail page of an expense. */
export function expenseCards(expense: Expense): DocumentCards {
  const { number, date, client, amount, retentions } = expense;
  const currencySymbol = documentCurrencySymbol(expense);
  const { currencyTemp, pricing } = storedPricing(expense);
  // The stored lines are converted first, because both the rows and the totals below use them.
  const lines = kindOf('expense', 'stored')
    .storedLines(expense)
    .map((line) => lineOf(line));
  // The service may return amounts as text, while the totals need numbers. Without retentions,
  // this stays undefined.
  const numericRetentions = retentions?.map((retention) => ({
    ...retention,
    amount: Number(retention.amount),
  }));
  const bills = paidBills(expense);
  // Headings without rows are filtered out, so an expense with categories and no bills has no card
  // for bills.
  return {
    title: sentence(t('expenseVoucher'), number && String(number)),
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? purposeOf(expense),
      lines: [client?.email].filter(isNonEmptyText),
      amount: filters.currency(amount, currencySymbol),
    },
    notes: notesOf(expense),
    lists: [
      { heading: label('generalData'), rows: [generalRow(expense)] },
      {
        heading: sentence(t('Associate'), t('categoryTitle')),
        rows: lines.map((line) => lineRow(line, currencySymbol)),
      },
      { heading: label('bills'), rows: bills.map((bill) => billRow(bill, currencySymbol)) },
    ].filter(({ rows }) => rows.length),
    amountGroups: bills.length
      ? []
      : [totalRows({ lines, retentions: numericRetentions, currencyTemp }, pricing)],
  };
}

export type ExpenseAction = 'edit' | 'delete';

/** A payment of bills can't be edited here, but on its own page, which opens from the bill. */
export function actionsOf(expense: Expense): ExpenseAction[] {
  // Comes before the look at the bills, since without this permission even deleting isn't offered.
  if (!isExplicitlyAllowed('payments', 'viewout')) return [];
  return paidBills(expense).length ? ['delete'] : ['edit', 'delete'];
}
