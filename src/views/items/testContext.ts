/*
 * Helps tests to fill in and check an item form without a service. `contextOf` builds the context
 * of a country's form and writes the typed values into its record, `changeField` simulates one
 * later edit, and `firstError` gives the message of the first failed check. The context is a plain
 * object, not a reactive one.
 */
import type { CompanySettings, CountryVersion } from '@/core/company';
import { firstProblem, setAt } from '@/forms/checks';
import type { CustomField } from '@/services/customFields';
import { loadItemRules } from './countries';
import { shownFields } from './customFields';
import { draftOf, type ItemContext, type ItemLists, newDraft } from './item';
import { checksOf, mainFields, otherFields } from './itemFields';
import type { Item } from './itemsService';

interface Case {
  /** The values that the user has typed, by field path. */
  typed?: Record<string, unknown>;
  /** Missing for a new item. */
  stored?: Partial<Item>;
  settings?: CompanySettings;
  /**
   * A list given as `undefined` replaces the empty default, which simulates warehouses that failed
   * to load.
   */
  lists?: Partial<ItemLists>;
  documentKind?: ItemContext['documentKind'];
}

export const customField = (field: Partial<CustomField>): CustomField => ({
  id: 7,
  name: 'Peso',
  type: 'text',
  status: 'active',
  ...field,
});

/** The context of a country's form, without requests to the service. */
export async function contextOf(
  country: CountryVersion,
  { typed = {}, stored, settings, lists, documentKind }: Case = {},
): Promise<ItemContext> {
  const countryRules = await loadItemRules(country);
  const item: Item | undefined = stored && {
    id: 1,
    name: 'Pan',
    status: 'active',
    price: [{ price: 10 }],
    ...stored,
  };
  const allLists: ItemLists = { taxes: [], units: [], warehouses: [], customFields: [], ...lists };
  // Has to happen before the draft is made, because the draft is built from the fields that are
  // shown for this item.
  allLists.customFields = shownFields(allLists.customFields, item);
  const context: ItemContext = {
    record: item ? draftOf(item, allLists) : newDraft(allLists, countryRules),
    stored: item,
    documentKind,
    country,
    countryRules,
    company: { id: 1, applicationVersion: country, settings },
    lists: allLists,
  };
  // Sets the values without calling `onChange`. A test that depends on the reaction of a field
  // needs `changeField`.
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

export async function changeField(context: ItemContext, path: string, value: unknown): Promise<void> {
  setAt(context.record, path, value);
  const fields = [...mainFields(context.countryRules), ...otherFields(context.countryRules)];
  // Some fields have no path, so they are skipped. If no field has this path, the value is set
  // without any reaction.
  const field = fields.find((candidate) => 'path' in candidate && candidate.path === path);
  if (field && 'onChange' in field) await field.onChange?.(context);
}

/** The message that a save would show. */
export const firstError = (context: ItemContext): string | undefined =>
  firstProblem(context, checksOf(context))?.message;
