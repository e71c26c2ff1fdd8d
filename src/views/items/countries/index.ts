import { countryFiles } from '@/forms/countries';
import type { ItemCountry } from '../item';

export const itemCountry = countryFiles(
  import.meta.glob<ItemCountry>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
