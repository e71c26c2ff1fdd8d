import { missingNamePart } from '@/codes/identityRules';
import type { DetailRow } from '@/components/details';
import type { CompanyAddress } from '@/core/company';
import { type ChosenField, choices, type TypedField } from '@/forms/fields';
import { type MessageKey, useTranslations } from '@/i18n';
import {
  type ContactCheck,
  type ContactContext,
  type ContactField,
  hasNameParts,
  invoicesElectronically,
  type SentFields,
} from '../contact';
import { type Line, row } from '../contactDetails';
import type { Contact } from '../contactsService';

/** Fields, checks, steps of the body and rows of the detail that several countries have. */

const { label, t } = useTranslations();

type Typed = TypedField<ContactContext>;
type Chosen = ChosenField<ContactContext>;
type InAddress = Typed['path'] & `address.${string}`;

export const typeOf = ({ record }: ContactContext): string => record.identificationObjectTemp.type ?? '';

/** Without the blanks that come along when a number is pasted. */
export const numberOf = ({ record }: ContactContext): string =>
  (record.identificationObjectTemp.number ?? '').trim();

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
  closed: ({ levels }) => levels.retry(level),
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
    identificationObjectTemp: stored ? undefined : { ...record.identificationObjectTemp, number, ...working },
  };
}

/** A line with its name before it. */
export const named = (name: string, value: Line): Line => value && `${name}: ${value}`;

/** The parts of an address under their names. */
export const parts = (address: CompanyAddress, ...names: (keyof CompanyAddress & MessageKey)[]): Line[] =>
  names.map((name) => named(label(name), address[name]));

export const typeRow = (text: string): DetailRow[] => row(label('identificationType'), text);

export const plainNumber = ({ identification }: Contact): DetailRow[] =>
  row(label('identification'), identification);

/** The number with its check digit. */
export const registeredNumber = ({ identificationObject: { number, dv } = {} }: Contact): DetailRow[] =>
  row(label('identification'), number && [number, dv].filter(Boolean).join(' - '));

export const plainAddress = (address: CompanyAddress): DetailRow[] =>
  address.address || address.city
    ? row(label('address'), address.address, address.city, address.province, address.country, address.zipCode)
    : [];
