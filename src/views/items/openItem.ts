/*
 * Builds the reactive context that the item form works on, for a new or a stored item. The
 * country's rules load first, because they name further lists; then the stored item, the custom
 * fields and the lists load at the same time. The draft is made from all of these, and for a
 * stored item the country's `open` can still change the context before the promise resolves.
 */
import { markRaw, reactive } from 'vue';
import { getApplicationVersion, getCompanyDetails, type Id } from '@/core/company';
import { loadReference, silently } from '@/core/failures';
import { loadLists } from '@/forms/countries';
import { getCustomFields } from '@/services/customFields';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { itemCountry } from './countries';
import { shownFields } from './customFields';
import { draftOf, type ItemContext, type ItemCountry, type ItemLists, newDraft } from './item';
import { getItemById } from './itemsService';

async function listsOf({ lists = {} }: ItemCountry): Promise<Omit<ItemLists, 'customFields'>> {
  const loaded = await Promise.all([
    loadLists<ItemLists>(lists),
    loadLists<ItemLists>({ taxes: getTaxes }, { otherwise: 'silent' }),
    loadLists<ItemLists>({ warehouses: getWarehouses }, silently),
  ]);
  // Starts from empty lists, so a list that none of the loaders returns is empty and not missing.
  return Object.assign({ taxes: [], units: [], warehouses: [] }, ...loaded);
}

type Opening = Pick<ItemContext, 'for'> & { asModal?: boolean };

/** Everything that the form needs for a new item, or for the one with this id. */
export async function openItem(id: Id | undefined, { asModal, ...host }: Opening = {}): Promise<ItemContext> {
  const version = getApplicationVersion();
  const country = await itemCountry(version);
  const [stored, customFields = [], others] = await Promise.all([
    id === undefined ? undefined : getItemById(id),
    // A stored item may have values there: without the fields it isn't opened.
    id === undefined ? loadReference(getCustomFields()) : getCustomFields(),
    listsOf(country),
  ]);
  const lists = { ...others, customFields: shownFields(customFields, stored) };
  // `markRaw` keeps Vue from tracking changes inside these objects. Replacing one as a whole, such
  // as `context.lists`, still updates the form.
  const context = reactive({
    ...host,
    record: stored ? draftOf(stored, lists) : newDraft(lists, country, asModal),
    stored: stored && markRaw(stored),
    version,
    country: markRaw(country),
    company: getCompanyDetails(),
    lists: markRaw(lists),
  }) as ItemContext;
  if (stored) await country.open?.(context);
  return context;
}
