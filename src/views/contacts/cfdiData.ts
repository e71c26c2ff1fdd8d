import type { ContactCheck, ContactContext, ContactField } from './contact';
import { cardsOf, checksOf } from './contactFields';
import { missingForCfdi, neededForCfdi } from './pickers';

/** In the form, the tax number has another path. */
const formPathsOf = (needed: ReturnType<typeof neededForCfdi>) =>
  needed.map((path) => (path === 'identification' ? 'identificationObjectTemp.number' : path));

const allPaths = formPathsOf(neededForCfdi({}));

/** The fields that an electronic invoice needs: first a card with the missing ones, then the others. */
export function cfdiCards({ countryRules, stored }: ContactContext): ContactField[][] {
  const missing: string[] = formPathsOf(missingForCfdi(stored!));
  const fields = cardsOf(countryRules).flatMap((card) => card.fields);
  const fieldsAt = (paths: string[]) =>
    fields.filter((field) => 'path' in field && paths.includes(field.path));
  return [fieldsAt(missing), fieldsAt(allPaths.filter((path) => !missing.includes(path)))];
}

/** Includes the contact form's checks of the CFDI fields. */
export const cfdiChecks = ({ countryRules }: ContactContext): ContactCheck[] => [
  { required: 'thirdType', message: () => 'Recuerda seleccionar el tipo de tercero' },
  ...allPaths.map((required): ContactCheck => ({
    required,
    when: ({ record }) => formPathsOf(neededForCfdi(record)).includes(required),
    message: () => 'Recuerda completar todos los campos',
  })),
  ...checksOf(countryRules).filter(({ required, path = required }) =>
    allPaths.some((listedPath) => listedPath === path),
  ),
];
