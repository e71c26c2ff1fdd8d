import { apiConfig, request } from '@/core/api';
import type { CountryVersion, Id } from '@/core/company';

export interface IdentificationType {
  id: Id;
  key: string;
  value: string;
  abbreviature?: string;
}

export interface TaxRegime {
  key: string;
  value: string;
  /** Missing if the regime is for companies and persons. */
  kindOfPerson?: 'LEGAL_ENTITY' | 'PERSON_ENTITY';
}

export interface City {
  id: Id;
  value: string;
  parentValue?: string;
  provinceValue?: string;
  /** Peru: the district with its province and department. */
  caption?: string;
}

const lookUp = <T>(path: string | string[], query: Record<string, Id>): Promise<T[]> =>
  request('GET', path, { base: apiConfig.configUrl, loggableQuery: query });

export const getIdentificationTypes = (country: CountryVersion) =>
  lookUp<IdentificationType>('identification-types', { application_version: country });

export const getTaxRegimes = (country: CountryVersion) =>
  lookUp<TaxRegime>(['company', 'regimes'], { application_version: country });

/** All cities of the country. The service expects an empty parameter in place of the parent's id. */
export const getAllCities = (country: CountryVersion) =>
  lookUp<City>('cities', { '': '', application_version: country });

/** `parentId` comes from `codes/geography.ts`. */
const citiesBelow =
  (parentKey: string) =>
  (parentId: Id, country: CountryVersion): Promise<City[]> =>
    parentId === ''
      ? Promise.resolve([])
      : lookUp('cities', { [parentKey]: parentId, application_version: country });

export const getCitiesByDepartment = citiesBelow('department_id');
export const getCitiesByProvince = citiesBelow('province_id');
export const getCitiesByDistrict = citiesBelow('district_id');
export const getCitiesByRegion = citiesBelow('region_id');

interface CheckDigitResponse {
  data: { body: { checkDigit: string } };
}

/** Panama's check digit of a taxpayer number. `kind`: 1 is a legal entity, 2 a person, 0 not chosen yet. */
export const getCheckDigit = (ruc: string, kind: 0 | 1 | 2 = 0): Promise<CheckDigitResponse> =>
  request('GET', ['company', 'check-digit'], { loggableQuery: { ruc, type: kind } });
