/*
 * Builds the loader that imports one country's rules on demand, through the default export of its
 * file, leaving out this index and the tests.
 */
import { countryLoader } from '@/forms/countries';
import type { CompanyCountryRules } from '../company';

export const loadCompanyRules = countryLoader(
  import.meta.glob<CompanyCountryRules>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
