import { apiConfig, request } from '@/core/api';

/** The income or the expenses of one day. */
export interface SeriesRow {
  date: string;
  value: number;
}

const seriesGetter =
  (type: 'income' | 'expense') =>
  async (from: string, to: string): Promise<SeriesRow[]> => {
    const rows = await request<{ date: string; value: number | string }[]>('GET', 'reports', {
      base: apiConfig.webAppUrl,
      query: { type, from, to },
    });
    return rows.map(({ date, value }) => ({ date, value: Number(value) }));
  };

/** The rows of a period, the newest first. */
export const getIncomeSeries = seriesGetter('income');
export const getExpenseSeries = seriesGetter('expense');
