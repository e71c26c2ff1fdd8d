/*
 * Holds the rules of the onboarding wizard, mostly as data. A table lists the fields by profile
 * and country, and the conditions made from it decide which inputs are shown and which answers are
 * required. `formFrom` fills the form from the company, the fields and checks read it through the
 * context, and `onboardingBody` merges the answers back into the company. `crmProperties` picks
 * the few answers that go to the CRM.
 */
import { type PhonePrefix, prefixForCountry } from '@/codes/phonePrefixes';
import { trackAppSectorSelected } from '@/core/analytics';
import type { CompanyDetails, CountryVersion, UserSessionData } from '@/core/company';
import type { Check, FormContext } from '@/forms/checks';
import { type Choice, choices, type Field } from '@/forms/fields';
import { joinPhone } from '@/parties/phone';
import type { TaxRegime } from '@/services/lookups';
import type { OnboardingProperties, Sector } from './onboardingService';
import { provincesSpain } from './provincesSpain';
import { replaceRejectedValues } from './rejectedValues';

export type Profile = 'entrepreneur' | 'freelancer/independent' | 'employee' | 'accountant' | 'student';

/** The answers, under the names that the company's record has for them. */
export interface OnboardingForm {
  /**
   * Until a profile is chosen, `profileFields` returns no fields, so no question is shown or
   * required.
   */
  profile?: Profile;
  name?: string;
  email?: string;
  prefix: PhonePrefix;
  /**
   * The number without its prefix. `formFrom` doesn't fill it from the company's phone, and
   * `onboardingBody` keeps that phone if this stays empty.
   */
  phoneTemp?: string;
  /**
   * Kept under `address` in the company, so `formFrom` takes it out and `onboardingBody` puts it
   * back.
   */
  province?: string;
  studyCarrer?: string;
  role?: string;
  sector?: string;
  regime?: string;
}

export interface OnboardingContext extends FormContext {
  record: OnboardingForm;
  country: CountryVersion;
  /** The options of the selects, once they are loaded. A field without options is hidden. */
  lists: { sector?: Sector[]; regime?: TaxRegime[] };
}

/**
 * These names differ from the paths in the form: 'phone' is stored as `phoneTemp`, 'study' as
 * `studyCarrer`, and 'managedCompanyName' as `name`.
 */
type FieldName =
  'name' | 'managedCompanyName' | 'phone' | 'province' | 'study' | 'role' | 'sector' | 'regime';

/** The fields of each profile, by country. "?" marks an optional one. A profile without fields isn't offered. */
const fieldsByProfile: Record<
  Profile,
  Partial<Record<CountryVersion | 'elsewhere', (FieldName | 'phone?')[]>>
> = {
  entrepreneur: {
    spain: ['name', 'phone', 'province', 'sector'],
    mexico: ['name', 'phone', 'sector', 'regime'],
    elsewhere: ['name', 'sector', 'regime'],
  },
  'freelancer/independent': {
    spain: ['name', 'phone', 'province', 'sector'],
    mexico: ['phone', 'sector', 'regime'],
    elsewhere: ['sector', 'regime'],
  },
  employee: {
    spain: [],
    mexico: ['name', 'phone', 'role', 'sector'],
    elsewhere: ['name', 'role', 'sector'],
  },
  accountant: {
    spain: ['name', 'phone', 'sector'],
    mexico: ['managedCompanyName', 'phone', 'sector'],
    republicaDominicana: ['managedCompanyName', 'phone', 'sector'],
    argentina: ['managedCompanyName', 'sector'],
    elsewhere: ['managedCompanyName', 'phone?', 'sector'],
  },
  student: {
    spain: ['name', 'province', 'study'],
    elsewhere: ['study'],
  },
};

/** The fields of a profile, each with whether it is required. */
export function profileFields(
  profile: Profile | undefined,
  country: CountryVersion,
): Partial<Record<FieldName, boolean>> {
  // `??` falls back to `elsewhere` only if the country has no list. An empty list counts as an
  // answer, so employees in Spain get no fields.
  const fields = (profile && (fieldsByProfile[profile][country] ?? fieldsByProfile[profile].elsewhere)) ?? [];
  // 'phone?' becomes the key 'phone' with `false`, and 'sector' gets `true`. To learn whether a
  // field exists, look for the key and not at the value.
  return Object.fromEntries(fields.map((field) => [field.replace('?', ''), !field.endsWith('?')]));
}

/**
 * Optional fields count as well, because the keys are counted and not their values.
 */
export const isOffered = (profile: Profile, country: CountryVersion): boolean =>
  Object.keys(profileFields(profile, country)).length > 0;

type Condition = (context: OnboardingContext) => boolean;

/**
 * Whether a field is shown. `lists` has no entry for a field such as 'phone', nor for a list that
 * is still loading, and `undefined` isn't 0, so both stay visible. Only a loaded list without
 * options hides its field.
 */
const offers =
  (field: FieldName): Condition =>
  ({ record, country, lists }) =>
    field in profileFields(record.profile, country) && lists[field as keyof typeof lists]?.length !== 0;

/**
 * Whether at least one of the fields is both shown and required. For an accountant in Colombia,
 * 'phone' is `false`, so it is shown but may stay empty. A select hidden by an empty list isn't
 * required either, or the user could never finish.
 */
const requires =
  (...fields: FieldName[]): Condition =>
  (context) =>
    fields.some(
      (field) => offers(field)(context) && profileFields(context.record.profile, context.country)[field],
    );

/** Roles are stored by their keys; their names are Spanish in every language. */
const roles: Choice[] = [
  { value: 'manager', text: 'Gerente' },
  { value: 'accountant', text: 'Contador' },
  { value: 'sales', text: 'Vendedor' },
  { value: 'administrator', text: 'Administrador' },
  { value: 'other', text: 'Otro' },
];

/**
 * Two entries edit `name` under different labels. No list in the table has both 'name' and
 * 'managedCompanyName', so they are never shown together.
 */
export const onboardingFields: Field<OnboardingContext>[] = [
  { kind: 'text', path: 'name', label: 'companyName', when: offers('name') },
  {
    kind: 'text',
    path: 'name',
    label: 'companyYouAreGoingToManageInLedmor',
    when: offers('managedCompanyName'),
  },
  { kind: 'slot', slot: 'phone', path: 'phoneTemp', label: 'phone', when: offers('phone') },
  {
    kind: 'select',
    path: 'province',
    label: 'province',
    options: () => provincesSpain,
    when: offers('province'),
  },
  { kind: 'text', path: 'studyCarrer', label: 'whereDoYouStudy', when: offers('study') },
  { kind: 'select', path: 'role', label: 'roleYouPlay', options: () => roles, when: offers('role') },
  {
    kind: 'select',
    path: 'sector',
    label: 'sectorToWhichYouBelong',
    options: ({ lists }) => choices(lists.sector ?? [], 'value', 'key'),
    // Locked only while the list is missing. If it arrives empty, `offers` hides the select
    // instead.
    locked: ({ lists }) => !lists.sector,
    when: offers('sector'),
    onChange: ({ record }) => trackAppSectorSelected(record.sector ?? ''),
  },
  {
    kind: 'select',
    path: 'regime',
    label: 'regime',
    options: ({ lists }) => choices(lists.regime ?? [], 'value', 'key'),
    locked: ({ lists }) => !lists.regime,
    when: offers('regime'),
  },
];

/** The messages are Spanish in every language. */
const remindTo = (what: string) => () => `Recuerda que debes ${what}`;

/**
 * The order decides which message comes first, as `firstProblem` reports one problem at a time: a
 * missing phone is reported last, though it stands near the top of the form. `required` takes a
 * path in the form, but `requires` takes field names.
 */
export const onboardingChecks: Check<OnboardingContext>[] = [
  { required: 'name', message: remindTo('escribir un nombre'), when: requires('name', 'managedCompanyName') },
  { required: 'province', message: remindTo('seleccionar una provincia'), when: requires('province') },
  { required: 'studyCarrer', message: remindTo('escribir un nombre'), when: requires('study') },
  { required: 'sector', message: remindTo('seleccionar un sector'), when: requires('sector') },
  { required: 'regime', message: remindTo('seleccionar un régimen'), when: requires('regime') },
  { required: 'role', message: remindTo('seleccionar un rol'), when: requires('role') },
  { required: 'phoneTemp', message: remindTo('escribir un teléfono'), when: requires('phone') },
];

/** Fills the form from the company's record, but leaves out a name that is only the user's email address. */
export const formFrom = (
  { name, email, address, sector, regime, applicationVersion }: CompanyDetails,
  user: UserSessionData | null,
): OnboardingForm => ({
  name: name === user?.email ? '' : name,
  email: email ?? user?.email,
  prefix: prefixForCountry(applicationVersion),
  province: address?.province,
  sector,
  regime,
});

/** The company with the user's answers, as the service accepts it. */
export function onboardingBody(
  company: CompanyDetails,
  { prefix, province, ...answers }: OnboardingForm,
): CompanyDetails {
  // The answers overwrite the company's values, and sector and regime survive this because
  // `formFrom` copied them into the form. The three properties after the spreads need rules of
  // their own: an empty name must not replace the stored one, the phone is joined with its prefix,
  // and the province is added to the address without losing, for example, the city.
  return replaceRejectedValues(
    {
      ...company,
      ...answers,
      name: answers.name || company.name,
      phone: joinPhone(prefix, answers.phoneTemp) ?? company.phone,
      address: province ? { ...company.address, province } : company.address,
    },
    'wizard',
  );
}

/** Only employees and, outside Spain, students have answers for the CRM. */
export function crmProperties(
  { profile, role, studyCarrer }: OnboardingForm,
  company: CompanyDetails,
  user: UserSessionData | null,
): OnboardingProperties | undefined {
  // `||` rather than `??`, so that an empty email of the company is also replaced by the user's.
  const identity = { idCompany: company.id, email: company.email || user?.email };
  if (profile === 'employee') {
    return {
      ...identity,
      properties: [
        { name: 'position', value: role },
        { name: 'company_profile', value: profile },
      ],
    };
  }
  // The country decides, not whether there is an answer: students in Spain are asked where they
  // study too, but that answer only goes into the company's record.
  if (profile !== 'student' || company.applicationVersion === 'spain') return undefined;
  return { ...identity, properties: [{ name: 'student_career', value: studyCarrer }] };
}
