import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Currency {
  id?: Id;
  code: string;
  symbol?: string | null;
  /** The company's units for one of this currency; the company's own has none. */
  exchangeRate?: number | string;
  status?: string;
}

/** The currencies beside the company's own. */
export const getCurrencies = (): Promise<Currency[]> => request('GET', 'currencies');
