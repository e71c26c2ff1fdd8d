/*
 * Loads the lists that a document's form offers, and loads a single one again when it is missing.
 * loadDocumentLists requests only what the kind and the country use and merges the results into
 * one object. reloadList first stores its list through retryList and then derives the pricing
 * again, because that rests on the loaded lists.
 */
import { reportOnly } from '@/core/failures';
import type { ScreenVisit } from '@/core/visit';
import { findInList } from '@/forms/fields';
import { loadLists, retryList } from '@/forms/optionLists';
import { getCurrencies } from '@/services/currencies';
import { getCustomFields } from '@/services/customFields';
import { getPriceLists } from '@/services/priceLists';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { countryLineRules } from '../countryLineRules';
import { currencyChoices } from '../currency';
import {
  companyCurrencyOf,
  type DocumentContext,
  type DocumentLists,
  listDefaults,
  pricingOf,
} from '../document';

/** Loads the options of the selects. The currencies don't include the company's. */
export async function loadDocumentLists(
  { kind, country }: Pick<DocumentContext, 'kind' | 'country'>,
  visit: ScreenVisit,
): Promise<DocumentLists> {
  // Both have to agree: a kind with import numbers still loads no custom fields in a country
  // without them.
  const hasImportNumbers = kind.hasImportNumbers && countryLineRules(country).hasImportNumbers;
  // Three calls, because each handles errors differently.
  const [taxes, optionalLists, customFieldList] = await Promise.all([
    loadLists<DocumentLists>({ taxes: getTaxes }, { otherwise: 'silent', visit }),
    loadLists<DocumentLists>(
      {
        priceLists: kind.hasPriceLists ? getPriceLists : undefined,
        currencies: getCurrencies,
        warehouses: kind.hasWarehouse ? getWarehouses : undefined,
      },
      { ...reportOnly, visit },
    ),
    hasImportNumbers
      ? loadLists<DocumentLists>({ customFields: getCustomFields }, { visit })
      : { customFields: [] },
  ]);
  return { ...taxes, ...optionalLists, ...customFieldList };
}

/**
 * Unlike reloadList, this leaves the pricing alone.
 */
export const reloadTaxes = (context: DocumentContext) => retryList(context, 'taxes', getTaxes);

/** The lists on which the warehouse and the prices depend. */
const listLoaders = ({ company, record }: DocumentContext) => ({
  priceLists: getPriceLists,
  warehouses: getWarehouses,
  // The record's currency is passed along so that an edited rate, such as 5000, survives the
  // reload. It is read after getCurrencies has answered, so an edit made in the meantime counts
  // too.
  currencies: async () =>
    currencyChoices(await getCurrencies(), companyCurrencyOf(company), record.currencyTemp),
});

/** Loads a list again after an error. The document's lines keep their prices. */
export async function reloadList(
  context: DocumentContext,
  name: keyof ReturnType<typeof listLoaders>,
): Promise<void> {
  // If the list still can't be loaded, the pricing stays as it was.
  if (!(await retryList(context, name, listLoaders(context)[name], listDefaults))) return;
  // Replaces the pricing's price list with its loaded counterpart. Only the pricing is set here,
  // the lines aren't touched.
  const priceList = findInList(context.lists.priceLists, context.pricing.priceList);
  context.pricing = pricingOf(context, { priceList });
}
