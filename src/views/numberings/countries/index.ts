/*
 * Gives `countryLoader` lazy imports of the rules, the default export of each sibling file.
 */
import { countryLoader } from '@/forms/countries';
import type { NumberTemplateCountryRules } from '../numbering';

export const loadNumberTemplateRules = countryLoader(
  import.meta.glob<NumberTemplateCountryRules>(['./*.ts', '!./index.ts'], { import: 'default' }),
);
