import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface Term {
  id: Id;
  name: string;
  /** Until the document is due. */
  days: number | string;
}

export const getTerms = (): Promise<Term[]> => request('GET', 'terms');
