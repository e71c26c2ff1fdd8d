import type { CompanySettings, CountryVersion } from '@/core/company';
import { firstProblem, setAt } from '@/forms/checks';
import type { CustomField } from '@/services/customFields';
import { itemCountry } from './countries';
import { shownFields } from './customFields';
import { draftOf, type ItemContext, type ItemLists, newDraft } from './item';
import { checksOf, mainFields, otherFields } from './itemFields';
import type { Item } from './itemsService';

interface Case {
  /** What the user has filled in, by the paths of the fields. */
  typed?: Record<string, unknown>;
  /** The item that is edited; without one it is new. */
  stored?: Partial<Item>;
  settings?: CompanySettings;
  lists?: Partial<ItemLists>;
  for?: ItemContext['for'];
}

export const customField = (field: Partial<CustomField>): CustomField => ({
  id: 7,
  name: 'Peso',
  type: 'text',
  status: 'active',
  ...field,
});

/** The form of a country as a test needs it, without the service. */
export async function contextOf(
  country: CountryVersion,
  { typed = {}, stored, settings, lists, for: host }: Case = {},
): Promise<ItemContext> {
  const countryRules = await itemCountry(country);
  const item: Item | undefined = stored && {
    id: 1,
    name: 'Pan',
    status: 'active',
    price: [{ price: 10 }],
    ...stored,
  };
  const all: ItemLists = { taxes: [], units: [], warehouses: [], customFields: [], ...lists };
  all.customFields = shownFields(all.customFields, item);
  const context: ItemContext = {
    record: item ? draftOf(item, all) : newDraft(all, countryRules),
    stored: item,
    for: host,
    country,
    countryRules,
    company: { id: 1, applicationVersion: country, settings },
    lists: all,
  };
  for (const [path, value] of Object.entries(typed)) setAt(context.record, path, value);
  return context;
}

/** Changes a field of the form; what follows from that comes, too. */
export async function fill(context: ItemContext, path: string, value: unknown): Promise<void> {
  setAt(context.record, path, value);
  const fields = [...mainFields(context.countryRules), ...otherFields(context.countryRules)];
  const field = fields.find((one) => 'path' in one && one.path === path);
  if (field && 'onChange' in field) await field.onChange?.(context);
}

/** What a save would refuse. */
export const refusalOf = (context: ItemContext): string | undefined =>
  firstProblem(context, checksOf(context))?.message;
