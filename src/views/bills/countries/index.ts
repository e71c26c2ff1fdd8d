import { countryFiles } from '@/forms/countries';
import type { BillCountryRules } from '../bill';

export const billCountry = countryFiles(
  import.meta.glob<BillCountryRules>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
