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
  listRules,
  pricingOf,
} from '../document';

/** The lists that documents of every kind offer, read with the form or later. */

/** The currencies are those beside the company's own. */
export async function readLists(
  { kind, country }: Pick<DocumentContext, 'kind' | 'country'>,
  visit: ScreenVisit,
): Promise<DocumentLists> {
  const hasImportNumbers = kind.isTaxDocument && countryLineRules(country).importNumber;
  const [taxes, common, kindLists] = await Promise.all([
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
  return { ...taxes, ...common, ...kindLists };
}

export const rereadTaxes = (context: DocumentContext) => retryList(context, 'taxes', getTaxes);

/** The lists that decide what a document is about and costs. */
const decisive = ({ company, record }: DocumentContext) => ({
  priceLists: getPriceLists,
  warehouses: getWarehouses,
  currencies: async () =>
    currencyChoices(await getCurrencies(), companyCurrencyOf(company), record.currencyTemp),
});

/** Asks once more for one that didn't come. Prices that stand don't change. */
export async function rereadList(
  context: DocumentContext,
  name: keyof ReturnType<typeof decisive>,
): Promise<void> {
  if (!(await retryList(context, name, decisive(context)[name], listRules))) return;
  const priceList = findInList(context.lists.priceLists, context.pricing.priceList);
  context.pricing = pricingOf(context, { priceList });
}
