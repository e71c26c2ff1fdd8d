import { countryFiles } from '@/forms/countries';
import type { NumberingCountry } from '../numbering';

export const numberingCountry = countryFiles(
  import.meta.glob<NumberingCountry>(['./*.ts', '!./index.ts'], { import: 'default' }),
);
