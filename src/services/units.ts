import { apiConfig, request } from '@/core/api';
import type { CountryVersion } from '@/core/company';

/** A unit of measure, named in the language that was asked for. */
export interface Unit {
  key: string;
  value: string;
  /** Dominican Republic: what the unit measures. */
  itemType?: 'product' | 'service';
}

const lookUp = (query: Record<string, string | boolean | null>): Promise<Unit[]> =>
  request('GET', [], { base: apiConfig.unitsUrl, reportedQuery: query });

export const getMostUsedUnits = (version: CountryVersion, lang: string | null) =>
  lookUp({ application_version: version, lang, most_used: true });

export const searchUnits = (query: string, version: CountryVersion, lang: string | null) =>
  lookUp({ application_version: version, query, lang });

export const getAllUnits = (version: CountryVersion, lang: string | null) =>
  lookUp({ application_version: version, lang });
