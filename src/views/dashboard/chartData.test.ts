/*
 * Checks how daily amounts become the labels, points and tooltips of a chart. Rows are written
 * here from the oldest to the newest, turned round into the service's order, then passed through
 * `toChartSeries` and `chartData`. Labels come back as message keys, because the label function
 * returns its key unchanged.
 */
import { describe, expect, it } from 'vitest';
import { chartData, tickText, toChartSeries } from './chartData';
import type { Period } from './periods';

/** The service returns the newest day first. */
const seriesOf = (...rows: [date: string, value: number][]) =>
  toChartSeries(rows.map(([date, value]) => ({ date, value })).reverse());

const chart = (period: Period, series = seriesOf(), monthOrder = series.months) =>
  chartData(period, series, monthOrder, (key) => key);

// The month is cut from the date's text, so no time zone can move 1 December into November.
it('adds up the days of the same month, even of different years, in any time zone', () => {
  const series = seriesOf(['2025-12-01', 5], ['2026-01-31', 2], ['2026-12-01', 1]);
  // Both Decembers add up at index 11: 5 + 1 = 6. A month takes its place from its oldest row, so
  // 11 comes before 0.
  expect(series.monthSums).toEqual([2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 6]);
  expect(series.months).toEqual([11, 0]);
});

describe('a chart', () => {
  it('of a day shows its amount between two points without a tooltip', () => {
    const day = (value: number) => chart('today', seriesOf(['2027-01-01', value]));
    expect(day(120)).toEqual({
      labels: ['0', '', '1'],
      points: [0, 120, 1],
      pointNames: ['', '01/01/2027', ''],
    });
    expect(day(0).points).toEqual([0, 0, 0]);
    // Without rows, the amount falls back to 0.
    expect(chart('yesterday').points).toEqual([0, 0, 0]);
  });

  it('of a week has a label for each day', () => {
    const { labels, points } = chart('lastweek', seriesOf(['2026-12-21', 1], ['2026-12-22', 2]));
    expect([labels[0], labels[6], points]).toEqual(['monday', 'sunday', [1, 2]]);
  });

  it('of a month has a label for every fifth day, and a tooltip for each day', () => {
    // The first day has the amount 0, so position, amount and label agree: "30" belongs to 31
    // January.
    const days = Array.from({ length: 31 }, (_, day): [string, number] => [
      `2027-01-${String(day + 1).padStart(2, '0')}`,
      day,
    ]);
    const { labels, points, pointNames } = chart('month', seriesOf(...days));
    // The text "0" is truthy, so the filter drops only the empty labels.
    expect(labels.filter(Boolean)).toEqual(['0', '5', '10', '15', '20', '25', '30']);
    expect([labels[30], points[30], pointNames[30]]).toEqual(['30', 30, '31/01/2027']);
  });

  it('of recent months shows the given months in their order, with 0 for those without amounts', () => {
    const series = seriesOf(['2026-12-31', 7], ['2027-01-01', 3]);
    expect(chart('semester', series, [11, 0, 6])).toMatchObject({
      labels: ['december', 'january', 'july'],
      points: [7, 3, 0],
    });
  });

  it('of a year has all its months', () => {
    const { labels, points } = chart('year', seriesOf(['2027-12-31', 7]));
    expect([labels.length, labels[11], points[11], points[0]]).toEqual([12, 'december', 7, 0]);
  });
});

it.each([
  [999, '999'],
  [1000, '1k'],
  [1500, '1.5k'],
  [2_500_000, '2.5M'],
  [-5000, '-5000'],
])('shortens %d on the axis to %s', (value, text) => {
  expect(tickText(value)).toBe(text);
});
