import { missingNamePart } from '@/codes/identityRules';
import { type ChosenField, choices, type TypedField } from '@/forms/fields';
import { useTranslations } from '@/i18n';
import {
  type ContactCheck,
  type ContactContext,
  type ContactField,
  hasNameParts,
  invoicesElectronically,
  type SentFields,
} from '../contact';

/** Fields, checks and steps of the body that several countries have. */

const { t } = useTranslations();

type Typed = TypedField<ContactContext>;
type Chosen = ChosenField<ContactContext>;
type InAddress = Typed['path'] & `address.${string}`;

export const typeOf = ({ record }: ContactContext): string => record.identificationObjectTemp.type ?? '';
export const numberOf = ({ record }: ContactContext): string => record.identificationObjectTemp.number ?? '';

/** The type of identification, from the list that the service has for the country. */
export const typeField = (own: Partial<Chosen> = {}): ContactField => ({
  kind: 'select',
  path: 'identificationObjectTemp.type',
  label: 'identificationType',
  options: ({ lists }) => choices(lists.types, 'value', 'key'),
  clearable: true,
  kept: typeOf,
  ...own,
});

export const numberField = (own: Partial<Typed> = {}): ContactField => ({
  kind: 'text',
  path: 'identificationObjectTemp.number',
  label: 'identification',
  ...own,
});

/** A text of the address. */
export const addressField = (
  path: InAddress,
  label: Typed['label'],
  own: Partial<Typed> = {},
): ContactField => ({ kind: 'text', path, label, ...own });

/** A division of the country; the smaller ones follow from it. */
export const levelField = (
  path: InAddress,
  label: Chosen['label'],
  level: number,
  own: Partial<Chosen> = {},
): ContactField => ({
  kind: 'select',
  path,
  label,
  options: ({ levels }) => choices(levels.rows.value[level] ?? [], 'value'),
  clearable: true,
  kept: ({ levels }) => levels.nameAt(level),
  locked: ({ levels }) => !levels.rows.value[level]?.length,
  change: ({ levels }) => levels.chosen(level),
  ...own,
});

export const needsType: ContactCheck = {
  needs: 'identificationObjectTemp.type',
  says: () => `Recuerda que el ${t('identificationType')} es obligatorio`,
};

export const needsNumber: ContactCheck = {
  needs: 'identificationObjectTemp.number',
  says: () => `Recuerda que ${t('theIdentification')} ${t('identification')} es obligatoria`,
};

/** What only companies that invoice electronically have to fill in. */
export const needsToInvoice = (
  needs: ContactCheck['needs'],
  text: string,
  at?: ContactCheck['at'],
): ContactCheck => ({ needs, at, when: invoicesElectronically, says: () => text });

/** A person's first and last names, while the name has parts. */
export const needsNameParts: ContactCheck[] = (['nameObject.firstName', 'nameObject.lastName'] as const).map(
  (needs) => ({ needs, when: hasNameParts, says: ({ record }) => missingNamePart(record.nameObject, t) }),
);

/** For the countries that send the number alone. */
export const identificationAsText = (context: ContactContext): SentFields => ({
  identification: numberOf(context) || undefined,
  identificationObjectTemp: undefined,
});

/**
 * For the countries that send type and number as a record. A new contact gets a new one, beside the form's own;
 * a stored contact keeps what else the service has there. Some countries repeat the number as `numberTemp`.
 */
export function identificationAsRecord(context: ContactContext, { repeated = false } = {}): SentFields {
  const { record, stored } = context;
  const [type, number] = [typeOf(context) || undefined, numberOf(context)];
  const isEmpty = !type && !number && !stored?.identificationObject;
  const working = repeated ? { numberTemp: number } : {};
  const identificationObject = stored
    ? { ...stored.identificationObject, type, number, ...working }
    : { type, number };
  return {
    identification: undefined,
    identificationObject: isEmpty ? undefined : identificationObject,
    identificationObjectTemp: stored ? undefined : { ...record.identificationObjectTemp, ...working },
  };
}
