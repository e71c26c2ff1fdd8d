import type { UserSessionData } from '@/core/company';
import { choices, type Field } from '@/forms/fields';
import { label, sentence, t } from '@/i18n';

export interface ProfileContext {
  record: Partial<UserSessionData>;
  stored: Readonly<UserSessionData>;
}

const languages = [
  { value: 'es', name: 'spanish' },
  { value: 'en', name: 'english' },
] as const;

const always = (): boolean => true;

/** Names are shown as required, but only the service checks them. */
export const profileFields: Field<ProfileContext>[] = [
  { kind: 'text', path: 'name', label: 'name', showAsRequired: always },
  { kind: 'text', path: 'lastName', label: 'lastName', showAsRequired: always },
  { kind: 'text', path: 'username', label: () => sentence(t('name'), t('on'), 'Ledmor') },
  { kind: 'phone', path: 'phone', label: 'phone' },
  {
    kind: 'select',
    path: 'language',
    label: 'language',
    options: () => choices(languages, ({ name }) => label(name), 'value'),
  },
];

/** The stored language may include a country ("es_CO"), which can't be chosen here. */
const languageOf = ({ language }: Readonly<UserSessionData>): string | undefined => language?.slice(0, 2);

export const draftOf = (user: Readonly<UserSessionData>): ProfileContext => ({
  record: { ...user, language: languageOf(user) },
  stored: user,
});

export const bodyOf = ({ record, stored }: ProfileContext): Partial<UserSessionData> => ({
  ...record,
  language: record.language === languageOf(stored) ? stored.language : record.language,
  // The user can't change these fields.
  permissions: undefined,
  profilepic: undefined,
  position: undefined,
});
