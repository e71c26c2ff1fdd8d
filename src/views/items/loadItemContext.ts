import { markRaw, reactive } from 'vue';
import { getCompanyCountry, getCompanyDetails, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { loadLists } from '@/forms/optionLists';
import { getCustomFields } from '@/services/customFields';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { loadItemRules } from './countries';
import { shownFields } from './customFields';
import { draftOf, type ItemContext, type ItemCountryRules, type ItemLists, newDraft } from './item';
import { getItemById } from './itemsService';

const loadOptionLists = (
  { lists = {} }: ItemCountryRules,
  visit: ScreenVisit,
): Promise<Partial<ItemLists>>[] => [
  loadLists<ItemLists>(lists, { visit }),
  loadLists<ItemLists>({ taxes: getTaxes }, { otherwise: 'silent', visit }),
  loadLists<ItemLists>({ warehouses: getWarehouses }, { ...reportOnly, visit }),
];

type LoadOptions = Pick<ItemContext, 'documentKind'> & { asModal?: boolean };

/**
 * Loads the data of the form. Waits only for the stored item and the custom fields. The options of other fields and the
 * names of the item's unit and product key may arrive later.
 */
export async function loadItemContext(
  id: Id | undefined,
  { asModal, documentKind }: LoadOptions = {},
): Promise<ItemContext> {
  const visit = currentVisit();
  const country = getCompanyCountry();
  const countryRules = await loadItemRules(country);
  const pendingLists = loadOptionLists(countryRules, visit);
  const [stored, customFields = []] = await Promise.all([
    id === undefined ? undefined : getItemById(id),
    // A stored item may have values in these fields, so the form doesn't open without them.
    id === undefined ? tryLoad(getCustomFields(), { visit }) : getCustomFields(),
  ]);
  const lists = { taxes: [], units: [], warehouses: [], customFields: shownFields(customFields, stored) };
  const context = reactive({
    documentKind,
    record: stored ? draftOf(stored, lists) : newDraft(lists, countryRules, asModal),
    stored: stored && markRaw(stored),
    country,
    countryRules: markRaw(countryRules),
    company: getCompanyDetails(),
    lists: markRaw(lists),
  }) as ItemContext;
  for (const list of pendingLists)
    void list.then((loaded) => {
      // Keeps the lists that the form has reloaded in the meantime.
      const reloaded = Object.entries<unknown[] | undefined>({ ...context.lists }).filter(
        ([, rows]) => rows?.length,
      );
      context.lists = markRaw({ ...context.lists, ...loaded, ...Object.fromEntries(reloaded) });
    });
  if (stored && visit.isActive) countryRules.adaptStoredRecord?.(context);
  return context;
}
