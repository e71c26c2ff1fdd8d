import { request } from '@/core/api';
import type { Id } from '@/core/company';

/** A record of any kind whose texts hold what was searched. */
export interface SearchResult {
  /** The kind, in Spanish as the service words it. */
  categoryNameES: string;
  title: string;
  description: string;
  resource: { resourceType: string; idResource: Id };
}

export const getSearchResults = (query: string): Promise<SearchResult[]> =>
  request('GET', 'search', { query: { query } });
