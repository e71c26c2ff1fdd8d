/*
 * Gathers the country's rules, the contact, the company and the lists into one reactive context
 * for the form. The rules have to come first, because they name the country's lists; the rest then
 * loads in parallel. Once the record exists, it is adapted or given defaults, and the address
 * levels are preselected last.
 */
import { markRaw, reactive } from 'vue';
import { fetchCompanyDetails, getCompanyCountry, getCompanyDetails, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { applyListDefaults, loadLists } from '@/forms/optionLists';
import { useAddressLevels } from '@/parties/useAddressLevels';
import { getPriceLists } from '@/services/priceLists';
import { getTerms } from '@/services/terms';
import {
  accountDefaults,
  type ContactContext,
  type ContactCountryRules,
  type ContactLists,
  draftOf,
  newDraft,
} from './contact';
import { getContactAccounts, getContactById } from './contactsService';
import { loadContactRules } from './countries';

async function loadAllLists({ lists = {} }: ContactCountryRules, visit: ScreenVisit): Promise<ContactLists> {
  // Three groups, because each has its own way of handling a failure.
  const [pricesAndTerms, accounts, countryLists] = await Promise.all([
    loadLists<ContactLists>({ priceLists: getPriceLists, terms: getTerms }, { ...reportOnly, visit }),
    loadLists<ContactLists>({ accounts: getContactAccounts }, { otherwise: 'silent', visit }),
    loadLists<ContactLists>(lists, { visit }),
  ]);
  // Later spreads win, so a country's list replaces a common one of the same name.
  return { ...pricesAndTerms, ...accounts, ...countryLists };
}

/** Loads everything that the form needs. */
export async function loadContactContext(id?: Id): Promise<ContactContext> {
  // Read before the first `await`, so that all the loading below belongs to the visit that started
  // it.
  const visit = currentVisit();
  const country = getCompanyCountry();
  const countryRules = await loadContactRules(country);
  // The contact has no `tryLoad` around it: if it fails, the whole load rejects. The company
  // details have a fallback below.
  const [stored, company, lists] = await Promise.all([
    id === undefined ? undefined : getContactById(id),
    tryLoad(fetchCompanyDetails(), { ...reportOnly, visit }),
    loadAllLists(countryRules, visit),
  ]);
  // The callback uses `context`, which is declared below, so it mustn't be called before that
  // declaration has run.
  const levels = useAddressLevels(country, () => context.record.address, {
    unmatched: countryRules.unmatched ?? 'keep',
    visit,
  });
  const context = reactive({
    record: stored ? draftOf(stored, country) : newDraft(countryRules),
    stored: stored && markRaw(stored),
    country,
    countryRules: markRaw(countryRules),
    company: company ?? getCompanyDetails(),
    lists: markRaw(lists),
    levels: markRaw(levels),
  }) as ContactContext;
  // Defaults are for a new contact; a stored one keeps its own values.
  if (stored) countryRules.adaptStoredRecord?.(context);
  else applyListDefaults(context, accountDefaults);
  await levels.preselect();
  return context;
}
