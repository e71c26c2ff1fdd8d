import { countryFiles } from '@/forms/countries';
import type { CompanyCountryRules } from '../company';

export const companyCountry = countryFiles(
  import.meta.glob<CompanyCountryRules>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
