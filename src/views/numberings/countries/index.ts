import { countryFiles } from '@/forms/countries';
import type { NumberTemplateCountryRules } from '../numbering';

export const numberTemplateCountry = countryFiles(
  import.meta.glob<NumberTemplateCountryRules>(['./*.ts', '!./index.ts'], { import: 'default' }),
);
