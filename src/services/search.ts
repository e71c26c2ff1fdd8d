/*
 * Sends the user's text to the search endpoint as `query` instead of `loggableQuery`, which keeps
 * it out of the URL in error reports.
 */
import { request } from '@/core/api';
import type { Id } from '@/core/company';

export interface SearchResult {
  /** The kind of record, in Spanish. */
  categoryNameES: string;
  title: string;
  description: string;
  resource: { resourceType: string; idResource: Id };
}

export const getSearchResults = (query: string): Promise<SearchResult[]> =>
  request('GET', 'search', { query: { query } });
