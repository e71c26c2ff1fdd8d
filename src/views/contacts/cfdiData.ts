import type { ContactCheck, ContactContext, ContactField } from './contact';
import { cardsOf, checksOf } from './contactFields';
import { missingForCfdi, neededForCfdi } from './pickers';

/** Where the contact's form keeps what electronic invoices need to know of a Mexican client. */
const pathsOf = (needed: ReturnType<typeof neededForCfdi>) =>
  needed.map((path) => (path === 'identification' ? 'identificationObjectTemp.number' : path));

const all = pathsOf(neededForCfdi({}));

/** Those rows of the contact's form: first what was still missing, then what can be corrected beside it. */
export function cfdiCards({ countryRules, stored }: ContactContext): ContactField[][] {
  const missing: string[] = pathsOf(missingForCfdi(stored!));
  const fields = cardsOf(countryRules).flatMap((card) => card.fields);
  const among = (paths: string[]) => fields.filter((field) => 'path' in field && paths.includes(field.path));
  return [among(missing), among(all.filter((path) => !missing.includes(path)))];
}

/** With those of the contact's own checks whose rows are there. */
export const cfdiChecks = ({ countryRules }: ContactContext): ContactCheck[] => [
  { required: 'thirdType', message: () => 'Recuerda seleccionar el tipo de tercero' },
  ...all.map((required): ContactCheck => ({
    required,
    when: ({ record }) => pathsOf(neededForCfdi(record)).includes(required),
    message: () => 'Recuerda completar todos los campos',
  })),
  ...checksOf(countryRules).filter(({ required, path: at = required }) => all.some((path) => path === at)),
];
