import { request } from '@/core/api';
import type { Id } from '@/core/company';

/** The time until a document has to be paid. */
export interface Term {
  id: Id;
  name: string;
  days: number | string;
}

export const getTerms = (): Promise<Term[]> => request('GET', 'terms');
