/*
 * Passes lazy imports of the country modules to `countryLoader`, without shared code and tests.
 */
import { countryLoader } from '@/forms/countries';
import type { ItemCountryRules } from '../item';

export const loadItemRules = countryLoader(
  import.meta.glob<ItemCountryRules>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
