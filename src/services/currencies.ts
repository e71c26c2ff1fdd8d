import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Currency {
  id?: Id;
  code: string;
  symbol?: string | null;
  /** The value of one unit in the company's currency. Missing for the company's currency itself. */
  exchangeRate?: number | string;
  status?: string;
}

/** All currencies except the company's own. */
export const getCurrencies = (): Promise<Currency[]> => request('GET', 'currencies');
