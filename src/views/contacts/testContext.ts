import type { CompanySettings, CountryVersion } from '@/core/company';
import { firstProblem, setAt } from '@/forms/checks';
import { applyListDefaults } from '@/forms/optionLists';
import type { AddressLevels } from '@/parties/useAddressLevels';
import {
  accountDefaults,
  bodyOf,
  type ContactContext,
  type ContactCountryRules,
  type ContactDraft,
  type ContactLists,
  draftOf,
  newDraft,
} from './contact';
import { checksOf } from './contactFields';
import type { Contact } from './contactsService';

interface Case {
  /** The values that the user has entered, by field path. */
  typed?: Record<string, unknown>;
  /** The edited contact. Without it, the contact is new. */
  stored?: Partial<Contact>;
  settings?: CompanySettings;
  lists?: Partial<ContactLists>;
}

/** The context of a country's form, without requests to the service. */
export function contextOf(
  country: CountryVersion,
  countryRules: ContactCountryRules,
  { typed = {}, stored, settings, lists }: Case = {},
): ContactContext {
  const allLists = {
    priceLists: [],
    terms: [],
    accounts: {},
    types: [],
    regimes: [],
    numberTemplates: [],
    ...lists,
  };
  const contact = stored && { id: 1, name: '', ...stored };
  const levels = { rows: { value: [] }, onSelect: () => undefined, clear: () => undefined };
  const context: ContactContext = {
    record: contact ? draftOf(contact, country) : newDraft(countryRules),
    stored: contact,
    country,
    countryRules,
    company: { id: 1, applicationVersion: country, settings },
    lists: allLists,
    levels: levels as unknown as AddressLevels,
  };
  if (contact) countryRules.adaptStoredRecord?.(context);
  else applyListDefaults(context, accountDefaults);
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

/** The error that a save would show. */
export const errorOf = (context: ContactContext): string | undefined =>
  firstProblem(context, checksOf(context.countryRules))?.message;

/** The fields of `expected` with the values that are sent. A field that isn't sent is undefined. */
export const sentFields = (context: ContactContext, expected: object): object => {
  const body = bodyOf(context);
  return Object.fromEntries(Object.keys(expected).map((name) => [name, body[name]]));
};

export function changeField(
  context: ContactContext,
  path: keyof ContactDraft | (string & {}),
  value: unknown,
): void {
  const { identification, taxes = [], address } = context.countryRules.fields;
  const field = [...identification, ...taxes, ...address].find(
    (item) => 'path' in item && item.path === path,
  );
  setAt(context.record, path, value);
  if (field && 'onChange' in field) void field.onChange?.(context);
}
