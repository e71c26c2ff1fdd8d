import type { CompanySettings, CountryVersion } from '@/core/company';
import { firstProblem, setAt } from '@/forms/checks';
import { applyListDefaults } from '@/forms/optionLists';
import type { AddressLevels } from '@/parties/useAddressLevels';
import {
  accountRules,
  bodyOf,
  type ContactContext,
  type ContactDraft,
  type ContactLists,
  type ContactCountryRules,
  draftOf,
  newDraft,
} from './contact';
import { checksOf } from './contactFields';
import type { Contact } from './contactsService';

interface Case {
  /** What the user has filled in, by the paths of the fields. */
  typed?: Record<string, unknown>;
  /** The contact that is edited; without one it is new. */
  stored?: Partial<Contact>;
  settings?: CompanySettings;
  lists?: Partial<ContactLists>;
}

/** The form of a country as a test needs it, without the service. */
export function contextOf(
  country: CountryVersion,
  countryRules: ContactCountryRules,
  { typed = {}, stored, settings, lists }: Case = {},
): ContactContext {
  const none = { priceLists: [], terms: [], accounts: {}, types: [], regimes: [], numberings: [], ...lists };
  const contact = stored && { id: 1, name: '', ...stored };
  const levels = { rows: { value: [] }, chosen: () => undefined, clear: () => undefined };
  const context: ContactContext = {
    record: contact ? draftOf(contact, country) : newDraft(countryRules),
    stored: contact,
    country,
    countryRules,
    company: { id: 1, applicationVersion: country, settings },
    lists: none,
    levels: levels as unknown as AddressLevels,
  };
  if (contact) countryRules.adaptStoredRecord?.(context);
  else applyListDefaults(context, accountRules);
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

/** What a save would refuse. */
export const refusalOf = (context: ContactContext): string | undefined =>
  firstProblem(context, checksOf(context.countryRules))?.message;

/** What is sent, as far as it is expected: fields that are left out count as undefined. */
export const sentLike = (context: ContactContext, expected: object): object => {
  const body = bodyOf(context);
  return Object.fromEntries(Object.keys(expected).map((name) => [name, body[name]]));
};

/** Runs what follows from a choice, as the field does. */
export function choose(
  context: ContactContext,
  path: keyof ContactDraft | (string & {}),
  value: unknown,
): void {
  const { identification, taxes = [], address } = context.countryRules.fields;
  const field = [...identification, ...taxes, ...address].find((one) => 'path' in one && one.path === path);
  setAt(context.record, path, value);
  if (field && 'onChange' in field) void field.onChange?.(context);
}
