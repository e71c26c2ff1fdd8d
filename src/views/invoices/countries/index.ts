import { countryFiles } from '@/forms/countries';
import type { InvoiceCountry } from '../invoice';

export const invoiceCountry = countryFiles(
  import.meta.glob<InvoiceCountry>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
