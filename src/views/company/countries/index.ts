import { countryFiles } from '@/forms/countries';
import type { CompanyCountry } from '../company';

export const companyCountry = countryFiles(
  import.meta.glob<CompanyCountry>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
