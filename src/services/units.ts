/*
 * Fetches units of measure for a country in a requested language. The exported functions only
 * build the query, and `lookUp` sends it as a GET with an empty path to `apiConfig.unitsUrl`.
 */
import { apiConfig, request } from '@/core/api';
import type { CountryVersion } from '@/core/company';

/** A unit of measure, named in the requested language. */
export interface Unit {
  key: string;
  value: string;
  /** Dominican Republic: what the unit measures. */
  itemType?: 'product' | 'service';
}

const lookUp = (query: Record<string, string | boolean | null>): Promise<Unit[]> =>
  request('GET', [], { base: apiConfig.unitsUrl, loggableQuery: query });

export const getMostUsedUnits = (country: CountryVersion, lang: string | null) =>
  lookUp({ application_version: country, lang, most_used: true });

export const searchUnits = (query: string, country: CountryVersion, lang: string | null) =>
  lookUp({ application_version: country, query, lang });

/**
 * Sends neither `query` nor `most_used`, so country and language are the only criteria.
 */
export const getAllUnits = (country: CountryVersion, lang: string | null) =>
  lookUp({ application_version: country, lang });
