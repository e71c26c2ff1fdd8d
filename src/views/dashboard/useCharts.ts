import dayjs from 'dayjs';
import { computed, ref, shallowRef } from 'vue';
import { ServiceError } from '@/core/api';
import { may } from '@/core/company';
import { handleLoadError } from '@/core/failures';
import { trackRequests } from '@/core/trackRequests';
import { label } from '@/i18n';
import { chartData, type ChartSeries, toChartSeries } from './chartData';
import { type DayRange, type Period, periodRange, periodRow, periodTitle } from './periods';
import { getExpenseSeries, getIncomeSeries } from './seriesService';

const chartSettings = [
  { getSeries: getIncomeSeries, heading: 'incomes', colour: 'rgb(45, 211, 111)' },
  { getSeries: getExpenseSeries, heading: 'expenseOut', colour: 'rgb(235, 68, 90)' },
] as const;

/** The page calls this early, so that the chart library loads together with the figures. */
export const loadLineChart = () => import('./LineChart.vue');

const failureText = {
  message: 'dataErrorHasOccurredBringingPleaseTryAgain',
  subHeader: 'bringingDataError',
} as const;

export const hasStatus = (error: unknown, status: number): boolean =>
  error instanceof ServiceError && error.status === status;

const today = (): string => dayjs().format('YYYY-MM-DD');

/** Shows a message for each failure. If both series fail for the same reason, there is only one. */
export async function showFailures(failures: unknown[]): Promise<void> {
  for (const failure of failures) {
    await handleLoadError(failure, {
      on401: 'endSession',
      code: { 429: failureText, 901: 'youDoNotHavePermissionToViewReportsStart' },
      otherwise: failureText,
    });
  }
}

/** Income and expenses of a period, for the home screen. */
export function useCharts() {
  const selectedPeriod = ref<Period>('semester');
  /** Not set until the user's permissions are known. */
  const range = shallowRef<DayRange>();
  const hasPermission = ref(true);
  const hasFailed = ref(false);
  /** Both series, or none: figures of the last period must not appear below a new title. */
  const series = shallowRef<ChartSeries[]>([]);
  let periodChosenOn: string | undefined;
  /** The months that both charts show. Their order stays the same until the next visit or day. */
  let monthOrder: number[] = [];
  const startLoad = trackRequests();

  const charts = computed(() => {
    const { hasMarkers } = periodRow(selectedPeriod.value);
    const title = range.value && periodTitle(range.value);
    return chartSettings.map(({ heading, colour }, index) => {
      const chartSeries = series.value[index];
      const data = chartSeries && chartData(selectedPeriod.value, chartSeries, monthOrder, label);
      return { heading: label(heading), title, colour, hasMarkers, data };
    });
  });

  function choosePeriod(period: Period): void {
    if (isOutdated()) monthOrder = [];
    selectedPeriod.value = period;
    periodChosenOn = today();
    range.value = periodRange(period, periodChosenOn);
    series.value = [];
    hasFailed.value = false;
  }

  /** Whether a new day has begun since the period was chosen. */
  const isOutdated = (): boolean => periodChosenOn !== today();

  function reset(): void {
    monthOrder = [];
    hasPermission.value = may('reports', 'view-dashboard-info');
    choosePeriod('semester');
  }

  /** Returns the failures, because the loading overlay would cover their messages. */
  async function load(): Promise<unknown[]> {
    if (!range.value || !hasPermission.value) return [];
    const isLatest = startLoad();
    const { from, to } = range.value;
    const loaded: ChartSeries[] = [];
    const failures: unknown[] = [];
    // The last success or 403 decides whether the user may see the charts.
    let isAllowed = true;
    for (const { getSeries } of chartSettings) {
      if (!isLatest()) return [];
      try {
        loaded.push(toChartSeries(await getSeries(from, to)));
        isAllowed = true;
      } catch (error) {
        failures.push(error);
        if (hasStatus(error, 401)) break;
        if (hasStatus(error, 403)) isAllowed = false;
      }
    }
    await loadLineChart().catch((error) => failures.push(error));
    if (!isLatest()) return [];
    if (selectedPeriod.value === 'semester')
      monthOrder = [...new Set([monthOrder, ...loaded.map(({ months }) => months)].flat())];
    hasPermission.value = isAllowed;
    hasFailed.value = failures.length > 0;
    series.value = hasFailed.value ? [] : loaded;
    return failures;
  }

  const ignorePendingLoads = (): void => void startLoad();

  return {
    selectedPeriod,
    hasPermission,
    hasFailed,
    charts,
    choosePeriod,
    isOutdated,
    reset,
    load,
    ignorePendingLoads,
  };
}
