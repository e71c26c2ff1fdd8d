import { countryFiles } from '@/forms/countries';
import type { NumberingCountryRules } from '../numbering';

export const numberingCountry = countryFiles(
  import.meta.glob<NumberingCountryRules>(['./*.ts', '!./index.ts'], { import: 'default' }),
);
