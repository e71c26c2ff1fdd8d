import type { CountryVersion } from '@/core/company';
import type { CountryForm } from '../contact';

const forms = import.meta.glob<CountryForm>(['./*.ts', '!./index.ts', '!./shared.ts', '!./*.test.ts'], {
  import: 'default',
});

/** What is special about contacts in a country; only that country's file is loaded. */
export const countryForm = (version: CountryVersion): Promise<CountryForm> =>
  (forms[`./${version}.ts`] ?? forms['./plain.ts']!)();
