import dayjs from 'dayjs';
import { computed, ref, shallowRef } from 'vue';
import { ServiceError } from '@/core/api';
import { may } from '@/core/company';
import { handleLoadError } from '@/core/failures';
import { trackRequests } from '@/core/latestRequest';
import { label } from '@/i18n';
import { chartData, type ChartSeries, shapeSeries } from './chartData';
import { type DayRange, type Period, periodRange, periodRow, periodTitle } from './periods';
import { getExpenseSeries, getIncomeSeries } from './seriesService';

/** The two charts, which differ in nothing else. */
const kinds = [
  { getSeries: getIncomeSeries, heading: 'incomes', colour: 'rgb(45, 211, 111)' },
  { getSeries: getExpenseSeries, heading: 'expenseOut', colour: 'rgb(235, 68, 90)' },
] as const;

/** Drawing takes a library of its own: it comes while the figures do. */
export const loadLineChart = () => import('./LineChart.vue');

const failed = { say: 'dataErrorHasOccurredBringingPleaseTryAgain', sub: 'bringingDataError' } as const;

export const hasStatus = (error: unknown, status: number): boolean =>
  error instanceof ServiceError && error.status === status;

const today = (): string => dayjs().format('YYYY-MM-DD');

/** Says what went wrong. Two series that fail alike are one message. */
export async function tellFailures(failures: unknown[]): Promise<void> {
  for (const failure of failures) {
    await handleLoadError(failure, {
      session: 'end',
      code: { 429: failed, 901: 'youDoNotHavePermissionToViewReportsStart' },
      otherwise: failed,
    });
  }
}

/** Income and expenses of a period, as the first page shows them. */
export function useCharts() {
  const selectPeriod = ref<Period>('semester');
  /** There is none until the page knows who may see it. */
  const range = shallowRef<DayRange>();
  const hasPermission = ref(true);
  const hasFailed = ref(false);
  /** Of both kinds, or of neither: figures of an earlier period never stand under a new title. */
  const series = shallowRef<ChartSeries[]>([]);
  let chosenOn: string | undefined;
  /** Both charts show their months in one order, which holds for the whole day. */
  let monthsSeen: number[] = [];
  const startLoad = trackRequests();

  const charts = computed(() => {
    const { markers } = periodRow(selectPeriod.value);
    const title = range.value && periodTitle(range.value);
    return kinds.map(({ heading, colour }, kind) => {
      const shaped = series.value[kind];
      const data = shaped && chartData(selectPeriod.value, shaped, monthsSeen, label);
      return { heading: label(heading), title, colour, markers, data };
    });
  });

  function choosePeriod(period: Period): void {
    if (isOutdated()) monthsSeen = [];
    selectPeriod.value = period;
    chosenOn = today();
    range.value = periodRange(period, chosenOn);
    series.value = [];
    hasFailed.value = false;
  }

  /** "Today" has become another day since. */
  const isOutdated = (): boolean => chosenOn !== today();

  function reset(): void {
    monthsSeen = [];
    hasPermission.value = may('reports', 'view-dashboard-info');
    choosePeriod('semester');
  }

  /** Resolves with what failed, to be told once nothing covers the page any more. */
  async function load(): Promise<unknown[]> {
    if (!range.value || !hasPermission.value) return [];
    const isLatest = startLoad();
    const { from, to } = range.value;
    const loaded: ChartSeries[] = [];
    const failures: unknown[] = [];
    let allowed = true;
    for (const { getSeries } of kinds) {
      if (!isLatest()) return [];
      try {
        loaded.push(shapeSeries(await getSeries(from, to)));
        allowed = true;
      } catch (error) {
        failures.push(error);
        if (hasStatus(error, 401)) break;
        if (hasStatus(error, 403)) allowed = false;
      }
    }
    await loadLineChart().catch((error) => failures.push(error));
    if (!isLatest()) return [];
    if (selectPeriod.value === 'semester')
      monthsSeen = [...new Set([monthsSeen, ...loaded.map(({ months }) => months)].flat())];
    hasPermission.value = allowed;
    hasFailed.value = failures.length > 0;
    series.value = hasFailed.value ? [] : loaded;
    return failures;
  }

  /** Ignores the response to a request that is still running. */
  const drop = (): void => void startLoad();

  return { selectPeriod, hasPermission, hasFailed, charts, choosePeriod, isOutdated, reset, load, drop };
}
