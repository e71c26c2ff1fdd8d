/*
 * Loads the option lists of a document form, and loads single ones again later. The first read
 * runs before a record exists, so it needs only the kind and the country version. The later ones
 * get the whole context, because a list that arrives late can change the price list, prices or
 * warehouse already in the record.
 */
import { silently } from '@/core/failures';
import type { Visit } from '@/core/visit';
import { loadLists, retryList } from '@/forms/countries';
import { getCurrencies } from '@/services/currencies';
import { getCustomFields } from '@/services/customFields';
import { getPriceLists } from '@/services/priceLists';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { reprice } from '../changes';
import { countryLines } from '../countryLines';
import { currencyChoices } from '../currency';
import {
  type DocumentContext,
  type DocumentLists,
  isActive,
  ownCurrency,
  priceListOf,
  warehouseOf,
} from '../document';

/** The lists that documents of every kind offer, and what follows when one comes later than the form. */

const getActiveTaxes = async () => (await getTaxes()).filter(isActive);

/** The currencies are those beside the company's own. */
export async function readLists(
  { kind, version }: Pick<DocumentContext, 'kind' | 'version'>,
  visit: Visit,
): Promise<DocumentLists> {
  const hasImportNumbers = kind.isTaxDocument && countryLines(version).importNumber;
  // There are three calls because each group handles failures with its own options. They run at
  // the same time. Custom fields are requested only for import numbers; otherwise their list is
  // empty, which differs from one that is missing.
  const [taxes, common, own] = await Promise.all([
    loadLists<DocumentLists>({ taxes: getActiveTaxes }, { otherwise: 'silent', visit }),
    loadLists<DocumentLists>(
      {
        priceLists: kind.hasPriceLists ? getPriceLists : undefined,
        currencies: getCurrencies,
        warehouses: kind.hasWarehouse ? getWarehouses : undefined,
      },
      { ...silently, visit },
    ),
    hasImportNumbers
      ? loadLists<DocumentLists>({ customFields: getCustomFields }, { visit })
      : { customFields: [] },
  ]);
  return { ...taxes, ...common, ...own };
}

export const rereadTaxes = (context: DocumentContext) => retryList(context, 'taxes', getActiveTaxes);

export async function rereadPriceLists(context: DocumentContext): Promise<void> {
  // If the retry brings nothing, the record keeps its price list and prices. Otherwise the price
  // list is set before the prices are recalculated from the context.
  if (!(await retryList(context, 'priceLists', getPriceLists))) return;
  context.record.priceList = priceListOf(context.record, context);
  reprice(context);
}

export async function rereadWarehouses(context: DocumentContext): Promise<void> {
  await retryList(context, 'warehouses', getWarehouses);
  context.record.warehouse = warehouseOf(context.record, context);
}

/**
 * The record's current currency is passed along, as the choices depend on it and on the company's
 * own.
 */
export const rereadCurrencies = (context: DocumentContext) =>
  retryList(context, 'currencies', async () =>
    currencyChoices(await getCurrencies(), ownCurrency(context.company), context.record.currencyTemp),
  );
