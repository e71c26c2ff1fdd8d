import { filters } from '@/core/filters';
import type { MessageKey } from '@/i18n';
import { type Period, periodRow } from './periods';
import type { SeriesRow } from './seriesService';

const monthKeys: MessageKey[] = [
  'january',
  'february',
  'march',
  'april',
  'may',
  'june',
  'july',
  'august',
  'september',
  'october',
  'november',
  'december',
];

const weekdayKeys: MessageKey[] = [
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
  'sunday',
];

/** The rows of a period from the oldest to the newest. */
export interface ChartSeries {
  days: string[];
  /** For the chart of a month: "0", "", "", "", "", "5", … */
  dayLabels: string[];
  amounts: number[];
  /** The sums of January to December, whatever the year. */
  monthSums: number[];
  /** From the oldest to the newest. January is 0. */
  months: number[];
}

export function toChartSeries(newestFirst: SeriesRow[]): ChartSeries {
  const rows = [...newestFirst].reverse();
  const monthOf = ({ date }: SeriesRow): number => Number(date.slice(5, 7)) - 1;
  const monthSums = monthKeys.map(() => 0);
  for (const row of rows) monthSums[monthOf(row)]! += row.value;
  return {
    days: rows.map(({ date }) => date),
    dayLabels: rows.map((_, position) => (position % 5 === 0 ? String(position) : '')),
    amounts: rows.map(({ value }) => value),
    monthSums,
    months: [...new Set(rows.map(monthOf))],
  };
}

export interface ChartData {
  labels: string[];
  points: number[];
  /** For tooltips and screen readers. Empty if the point isn't an amount. */
  pointNames: string[];
}

/** `monthOrder`: the months that both charts show, in this order. */
export function chartData(
  period: Period,
  { days, dayLabels, amounts, monthSums }: ChartSeries,
  monthOrder: number[],
  label: (key: MessageKey) => string,
): ChartData {
  const withNames = (keys: MessageKey[], points: number[]): ChartData => {
    const names = keys.map(label);
    return { labels: names, points, pointNames: names };
  };
  switch (periodRow(period).chart) {
    case 'year':
      return withNames(monthKeys, monthSums);
    case 'recentMonths':
      return withNames(
        monthOrder.map((month) => monthKeys[month]!),
        monthOrder.map((month) => monthSums[month]!),
      );
    case 'week':
      return withNames(weekdayKeys, amounts);
    case 'month':
      return { labels: dayLabels, points: amounts, pointNames: days.map(filters.dateFormat) };
    case 'day': {
      const [amount = 0] = amounts;
      // A line needs several points, so there is one before and one after the amount.
      return {
        labels: ['0', '', '1'],
        points: [0, amount, amount > 0 ? 1 : 0],
        pointNames: ['', filters.dateFormat(days[0]), ''],
      };
    }
  }
}

/** A short text for the axis: 1500 is "1.5k". */
export function tickText(value: number): string {
  if (value >= 1_000_000) return `${value / 1_000_000}M`;
  return value >= 1000 ? `${value / 1000}k` : String(value);
}
