/*
 * Gives `countryLoader` one lazy import per country module, so a helper or test added here must
 * match an exclusion.
 */
import { countryLoader } from '@/forms/countries';
import type { ContactCountryRules } from '../contact';

export const loadContactRules = countryLoader(
  import.meta.glob<ContactCountryRules>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
