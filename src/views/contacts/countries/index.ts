import { countryFiles } from '@/forms/countries';
import type { ContactCountry } from '../contact';

export const contactCountry = countryFiles(
  import.meta.glob<ContactCountry>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
    import: 'default',
  }),
);
