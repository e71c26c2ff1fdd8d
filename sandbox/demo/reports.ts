import dayjs from 'dayjs';
import type { Account } from '../accounts';
import { expenseTotal } from '../records/expenseRecord';
import type { SalesRecord } from '../records/salesRecord';
import { bills } from './bills';
import { invoices } from './invoices';
import { fromDollars } from './money';
import { payments } from './payments';

/** Older income and expenses, for which the sandbox has no documents: dollars on each day of the week, Sunday first. */
const history = {
  income: [0, 140, 90, 120, 60, 210, 260],
  expense: [0, 75, 0, 160, 0, 95, 30],
};
const monthFactors = [0.7, 0.8, 0.95, 0.9, 1.1, 1, 0.85, 0.95, 1.05, 1.1, 1.3, 1.7];

interface Document extends Pick<SalesRecord, 'currency'> {
  date: string;
  status: string;
  total: number;
}

/** Without payments of bills, because the bills are counted already. */
const expenses = (account: Account): Document[] =>
  payments(account)
    .rows.filter(({ categories }) => categories)
    .map((expense) => ({ ...expense, status: 'open', total: expenseTotal(account, expense) }));

const documents = {
  income: (account: Account): Document[] => invoices(account).rows,
  expense: (account: Account): Document[] => [...bills(account).rows, ...expenses(account)],
};

export type ReportType = keyof typeof history;
export const isReportType = (type: string): type is ReportType => Object.hasOwn(history, type);

/** The income or the expenses of a day, in the company's currency. */
export function dailyAmount(account: Account, type: ReportType, day: dayjs.Dayjs): number {
  const daysAgo = dayjs().diff(day, 'day', true);
  const hasHistory = daysAgo >= 0 && day.isAfter(dayjs().subtract(2, 'year'));
  const { isNew, records } = account.traits;
  const pastAmount =
    hasHistory && !isNew && !records ? (history[type][day.day()] ?? 0) * (monthFactors[day.month()] ?? 0) : 0;
  return documents[type](account)
    .filter(({ date, status }) => date === day.format('YYYY-MM-DD') && !['draft', 'void'].includes(status))
    .reduce(
      (sum, { total, currency }) => sum + total * Number(currency?.exchangeRate ?? 1),
      fromDollars(account, pastAmount),
    );
}
