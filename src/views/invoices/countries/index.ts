/*
 * Gives `countryLoader` a lazy import of each country module's default export.
 */
import { countryLoader } from '@/forms/countries';
import type { InvoiceCountryRules } from '../invoice';

export const loadInvoiceRules = countryLoader(
  import.meta.glob<InvoiceCountryRules>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
