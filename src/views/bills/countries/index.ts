/*
 * Loads a country's rules on demand from the modules beside this one.
 */
import { countryLoader } from '@/forms/countries';
import type { BillCountryRules } from '../bill';

export const loadBillRules = countryLoader(
  import.meta.glob<BillCountryRules>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
