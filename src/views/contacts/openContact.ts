/*
 * Prepares the context of the contact form from the country's form, the stored contact, the
 * company and the lists. The country's form comes first because it names its own lists, and the
 * draft of a new contact has to wait for the lists. A stored contact then passes through the
 * country's `open`, and the address levels are preselected before the context is returned.
 */
import { markRaw, reactive } from 'vue';
import { fetchCompanyDetails, getApplicationVersion, getCompanyDetails, type Id } from '@/core/company';
import { loadReference, silently } from '@/core/failures';
import { useAddressLevels } from '@/forms/useAddressLevels';
import { getAccountingSettings } from '@/services/categories';
import { getPriceLists } from '@/services/priceLists';
import { getTerms } from '@/services/terms';
import { type ContactContext, type ContactLists, type CountryForm, draftOf, newDraft } from './contact';
import { getContactById } from './contactsService';
import { countryForm } from './countries';

async function loadLists({ lists = {} }: CountryForm): Promise<ContactLists> {
  // The first three results have fixed places; `own` collects the rest as pairs of name and rows,
  // which `Object.fromEntries` needs below.
  const [priceLists, terms, accounting, ...own] = await Promise.all([
    loadReference(getPriceLists(), silently),
    loadReference(getTerms(), silently),
    loadReference(getAccountingSettings(), { otherwise: 'silent' }),
    ...Object.entries(lists).map(async ([name, load]): Promise<[string, unknown]> => [
      name,
      await loadReference<unknown>(load()),
    ]),
  ]);
  // A list of the country without a result is filtered out, so that it can't overwrite the empty
  // default. An empty array is truthy and stays.
  return {
    priceLists: priceLists ?? [],
    terms: terms ?? [],
    accounts: accounting?.contacts ?? {},
    types: [],
    regimes: [],
    numberings: [],
    ...Object.fromEntries(own.filter(([, rows]) => rows)),
  };
}

/** Everything that the form needs for a new contact, or for the one with this id. */
export async function openContact(id?: Id): Promise<ContactContext> {
  const version = getApplicationVersion();
  const country = await countryForm(version);
  const [stored, company, lists] = await Promise.all([
    id === undefined ? undefined : getContactById(id),
    loadReference(fetchCompanyDetails(), silently),
    loadLists(country),
  ]);
  const levels = useAddressLevels(version, () => context.record.address, {
    unmatched: country.unmatched ?? 'keep',
  });
  // `markRaw` keeps Vue from making the large or fixed parts reactive, while changes to `record`
  // are still tracked.
  const context = reactive({
    record: stored ? draftOf(stored) : newDraft(lists, country),
    stored: stored && markRaw(stored),
    version,
    country: markRaw(country),
    company: company ?? getCompanyDetails(),
    lists: markRaw(lists),
    levels: markRaw(levels),
  }) as ContactContext;
  if (stored) country.open?.(context);
  // Comes after `open`, which gets the context first and may change its record.
  await levels.preselect();
  return context;
}
