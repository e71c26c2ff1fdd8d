import { countryFiles } from '@/forms/countries';
import type { BillCountry } from '../bill';

export const billCountry = countryFiles(
  import.meta.glob<BillCountry>(['./*.ts', '!./index.ts', '!./*.test.ts'], { import: 'default' }),
);
