import type { Country } from '@/codes/countries';
import { missingNamePart, usesNameParts } from '@/codes/identityRules';
import {
  type CompanyAddress,
  type CompanyDetails,
  type CountryVersion,
  hasElectronicInvoicing,
} from '@/core/company';
import type { Check, Path } from '@/forms/checks';
import {
  type Choice,
  type ChoiceField,
  choices,
  type Field,
  type ReloadList,
  type TextInputField,
} from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { t } from '@/i18n';
import type { IdentificationType } from '@/services/lookups';
import type { AddressLevels, Division } from './useAddressLevels';

/** Identification and address: the fields, checks and parts of the request that contacts and the company share. */

export interface Identification {
  type?: string;
  number?: string;
  /** The number's check digit. */
  dv?: string;
  kindOfPerson?: string;
}

export interface NameParts {
  firstName?: string;
  secondName?: string;
  lastName?: string;
  secondLastName?: string;
}

/** The stored names, such as `city`, and the selected rows, such as `cityTemp`. */
export type PartyAddress = CompanyAddress & { countryTemp?: Country } & Partial<
    Record<
      | 'departmentTemp'
      | 'cityTemp'
      | 'districtTemp'
      | 'neighborhoodTemp'
      | 'provinceTemp'
      | 'municipalityTemp'
      | 'regionTemp'
      | 'communeTemp'
      | 'citiesTemp',
      Division
    >
  >;

export interface PartyContext {
  record: {
    identificationObjectTemp: Identification;
    nameObject?: NameParts;
    kindOfPerson?: string;
    regime?: string;
    address?: PartyAddress;
  };
  /** The contact or company as it was loaded. */
  stored?: { identification?: string; identificationObject?: Identification };
  country: CountryVersion;
  countryRules: { lists?: { types?: () => Promise<IdentificationType[] | undefined> } };
  company: CompanyDetails | null;
  lists: { types?: IdentificationType[] };
  levels: AddressLevels;
}

type PartyField = Field<PartyContext>;
export type PartyCheck = Check<PartyContext>;
export type TextOverrides<C extends PartyContext> = Partial<TextInputField<C>>;
type SelectOverrides<C extends PartyContext> = Partial<ChoiceField<C>>;
type AddressPath = Path<PartyContext['record']> & `address.${string}`;

export const identificationType = ({ record }: PartyContext): string =>
  record.identificationObjectTemp.type ?? '';

/** Trimmed, because a pasted number may have blanks around it. */
export const identificationNumber = ({ record }: PartyContext): string =>
  (record.identificationObjectTemp.number ?? '').trim();

/** Whether first and last name are separate. */
export function hasNameParts({ country, record }: PartyContext): boolean {
  const { type, kindOfPerson } = record.identificationObjectTemp;
  return usesNameParts(country, type, country === 'panama' ? kindOfPerson : record.kindOfPerson);
}

const withOverrides = <C extends PartyContext>(
  defaults: PartyField,
  overrides: TextOverrides<C> | SelectOverrides<C>,
): Field<C> => ({ ...defaults, ...overrides }) as Field<C>;

/** The type of identification, from the list that the service has for the country. */
export const identificationTypeField = <C extends PartyContext>(
  overrides: SelectOverrides<C> = {},
): Field<C> =>
  withOverrides(
    {
      kind: 'select',
      path: 'identificationObjectTemp.type',
      label: 'identificationType',
      options: (context) =>
        choices(context.lists.types, 'value', 'key') ?? (() => retryList(context, 'types')),
      clearable: true,
      fallbackText: identificationType,
    },
    overrides,
  );

export const identificationNumberField = <C extends PartyContext>(
  overrides: TextOverrides<C> = {},
): Field<C> =>
  withOverrides(
    { kind: 'text', path: 'identificationObjectTemp.number', label: 'identification' },
    overrides,
  );

export const namePartFields = (['firstName', 'secondName', 'lastName'] as const).map((part): PartyField => ({
  kind: 'text',
  path: `nameObject.${part}`,
  label: part,
  when: hasNameParts,
}));

export const addressField = <C extends PartyContext>(
  path: AddressPath,
  label: PartyField['label'],
  overrides: TextOverrides<C> = {},
): Field<C> => withOverrides({ kind: 'text', path, label }, overrides);

/** The options of one level of the address. */
export const placesOf = (
  { levels }: Pick<PartyContext, 'levels'>,
  level: number,
  text: 'value' | ((place: Division) => string) = 'value',
): Choice[] | ReloadList => choices(levels.rows.value[level], text) ?? levels.retry;

/** A select for one level of the address, such as the province. */
export const levelField = <C extends PartyContext>(
  path: AddressPath,
  label: PartyField['label'],
  level: number,
  overrides: SelectOverrides<C> = {},
): Field<C> =>
  withOverrides(
    {
      kind: 'select',
      path,
      label,
      options: (context) => placesOf(context, level),
      clearable: true,
      fallbackText: ({ levels }) => levels.nameAt(level),
      locked: ({ levels }) => levels.rows.value[level]?.length === 0,
      onChange: ({ levels }) => levels.onSelect(level),
    },
    overrides,
  );

export const identificationTypeRequired: PartyCheck = {
  required: 'identificationObjectTemp.type',
  message: () => `Recuerda que el ${t('identificationType')} es obligatorio`,
};

export const identificationNumberRequired: PartyCheck = {
  required: 'identificationObjectTemp.number',
  message: () => `Recuerda que ${t('theIdentification')} ${t('identification')} es obligatoria`,
};

/** A check for a field that only electronic invoicing requires. */
export const requiredToInvoice = <C extends PartyContext>(
  required: Path<C['record']>,
  text: string,
  path?: Path<C['record']>,
): Check<C> => ({ required, path, when: hasElectronicInvoicing, message: () => text });

/** A person's first and last names, if they are separate. */
export const namePartsRequired: PartyCheck[] = (['nameObject.firstName', 'nameObject.lastName'] as const).map(
  (required) => ({
    required,
    when: hasNameParts,
    message: ({ record }) => missingNamePart(record.nameObject, t),
  }),
);

/**
 * For the countries that send type and number as an object. A new contact is also sent with `identificationObjectTemp`;
 * a stored one keeps the object's other fields. Some countries also need the number as `numberTemp`.
 */
export function identificationBody(context: PartyContext, { withNumberTemp = false } = {}) {
  const { record, stored } = context;
  const [type, number] = [identificationType(context) || undefined, identificationNumber(context)];
  const isEmpty = !type && !number && !stored?.identificationObject;
  const numberCopy = withNumberTemp ? { numberTemp: number } : {};
  const identificationObject = stored
    ? { ...stored.identificationObject, type, number, ...numberCopy }
    : { type, number };
  return {
    identification: undefined,
    identificationObject: isEmpty ? undefined : identificationObject,
    identificationObjectTemp: stored
      ? undefined
      : { ...record.identificationObjectTemp, number, ...numberCopy },
  };
}

/** Costa Rica: the required parts of an address. Stored names that the selects no longer offer are accepted. */
export const addressPartsRequired: PartyCheck[] = [
  {
    required: 'address.department',
    path: 'address.departmentTemp',
    message: () => `Recuerda que debes seleccionar una ${t('department')}`,
  },
  {
    required: 'address.city',
    path: 'address.cityTemp',
    message: () => `Recuerda que debes seleccionar un ${t('city')}`,
  },
  {
    required: 'address.district',
    path: 'address.districtTemp',
    message: () => `Recuerda que debes seleccionar un ${t('district')}`,
  },
  { required: 'address.address', message: () => `Recuerda que el campo ${t('address')} es obligatorio` },
];
