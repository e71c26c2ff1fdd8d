/*
 * Defines the periods that the charts can show, and turns a chosen one into a range of days and a
 * title. `periods` is the single source: the type `Period` is derived from it, and `periodRow`
 * finds the row whose `range` function and chart kind apply. Today's date is passed in as text, so
 * a range doesn't depend on the clock.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { filters } from '@/core/filters';
import type { MessageKey } from '@/i18n';

/** What a chart's points stand for: the amount of one day, days of a week or month, or sums of months. */
type ChartKind = 'day' | 'week' | 'month' | 'recentMonths' | 'year';

/** First and last day, as "YYYY-MM-DD". */
export interface DayRange {
  from: string;
  to: string;
}

interface PeriodRow {
  value: string;
  label: MessageKey;
  /**
   * Both days are included. Their time of day doesn't matter, because `periodRange` formats only
   * the date.
   */
  range: (today: Dayjs) => [Dayjs, Dayjs];
  hasMarkers: boolean;
  /**
   * Decides which labels and points `chartData` returns.
   */
  chart: ChartKind;
}

/**
 * In Day.js, Sunday is 0. Sunday goes back (0 + 6) % 7 = 6 days and Monday (1 + 6) % 7 = 0, so
 * weeks start on Monday.
 */
const mondayOf = (day: Dayjs): Dayjs => day.subtract((day.day() + 6) % 7, 'day');
const whole = (unit: 'month' | 'year', day: Dayjs): [Dayjs, Dayjs] => [day.startOf(unit), day.endOf(unit)];
const weekOf = (day: Dayjs): [Dayjs, Dayjs] => [mondayOf(day), mondayOf(day).add(6, 'day')];

/** In the order of the page's select. */
export const periods = [
  { value: 'today', label: 'today', range: (today) => [today, today], hasMarkers: true, chart: 'day' },
  { value: 'week', label: 'thisWeek', range: weekOf, hasMarkers: true, chart: 'week' },
  {
    value: 'month',
    label: 'thisMonth',
    range: (today) => whole('month', today),
    hasMarkers: false,
    chart: 'month',
  },
  {
    value: 'semester',
    label: 'thisSemester',
    // Touches six calendar months, but the first may be partial: from 19 July to 19 December,
    // July's sum starts on the 19th.
    range: (today) => [today.subtract(5, 'month'), today],
    hasMarkers: true,
    chart: 'recentMonths',
  },
  {
    value: 'year',
    label: 'thisYear',
    range: (today) => whole('year', today),
    hasMarkers: true,
    chart: 'year',
  },
  {
    value: 'yesterday',
    label: 'yesterday',
    range: (today) => [today.subtract(1, 'day'), today.subtract(1, 'day')],
    hasMarkers: true,
    chart: 'day',
  },
  {
    value: 'lastweek',
    label: 'lastWeek',
    range: (today) => weekOf(today.subtract(7, 'day')),
    hasMarkers: true,
    chart: 'week',
  },
  {
    value: 'lastmonth',
    label: 'lastMonth',
    // Day.js shortens 31 March to 28 February here, so the result can't slip back into March.
    range: (today) => whole('month', today.subtract(1, 'month')),
    hasMarkers: false,
    chart: 'month',
  },
  {
    value: 'lastyear',
    label: 'lastYear',
    range: (today) => whole('year', today.subtract(1, 'year')),
    hasMarkers: true,
    chart: 'year',
  },
] as const satisfies PeriodRow[];

export type Period = (typeof periods)[number]['value'];

/**
 * The row is found because `Period` allows only values from `periods`.
 */
export const periodRow = (period: Period): PeriodRow => periods.find(({ value }) => value === period)!;

export function periodRange(period: Period, today: string): DayRange {
  const [from, to] = periodRow(period).range(dayjs(today));
  return { from: from.format('YYYY-MM-DD'), to: to.format('YYYY-MM-DD') };
}

export const periodTitle = ({ from, to }: DayRange): string => [from, to].map(filters.dateFormat).join(' - ');
