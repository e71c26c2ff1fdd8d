/*
 * Supplies what tests of document forms start from: currencies, taxes, an item, lines made from
 * it, and a whole form context that needs no service. `contextOf` first collects the parts that
 * don't depend on the draft, then makes the draft from them, and calculates the pricing last,
 * since each step reads the result of the one before.
 */
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { applyListDefaults } from '@/forms/optionLists';
import type { Item } from '@/views/items/itemsService';
import {
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
  draftOf,
  listDefaults,
  newDraft,
  pricingOf,
} from './document';
import { type DocumentName, kindOf } from './kinds';
import { type DocumentLine, lineOf } from './line';
import type { StoredDocument, StoredLine } from './stored';

export const pesos = { code: 'COP', symbol: '$' };
export const dollar = { id: 1, code: 'USD', symbol: 'US$', exchangeRate: '4000', status: 'active' };

export const iva = { id: 1, name: 'IVA', percentage: '19.00', type: 'IVA', status: 'active' };
export const exempt = { id: 2, name: 'Exento', percentage: '0.00', type: 'IVA', status: 'active' };

/** Costs 10,000, or 9,000 in price list 2. */
export const cup: Item = {
  id: 7,
  name: 'Taza',
  status: 'active',
  description: 'Azul',
  reference: 'TAZ',
  price: [
    { idPriceList: 1, price: '10000' },
    { idPriceList: 2, price: 9000 },
  ],
  tax: [iva],
};

const cupLine: StoredLine = { id: 7, name: 'Taza', price: 10_000, quantity: 1 };

/**
 * An `item` that is passed replaces `cup` altogether instead of being merged with it, so the line
 * then has no prices from price lists unless that item brings its own.
 */
export const line = (stored: Partial<StoredLine> = {}, item: Partial<Item> = cup): DocumentLine =>
  lineOf({ ...cupLine, ...stored }, { price: [], ...item });

interface Case {
  country?: CountryVersion;
  /** What the user has filled in. */
  typed?: Partial<DocumentDraft>;
  /** The edited document. Default: a new one. */
  stored?: Partial<StoredDocument>;
  company?: Partial<CompanyDetails>;
  lists?: Partial<DocumentLists>;
}

/** The context of a document's form, without the service. */
export function contextOf(
  name: DocumentName,
  { country = 'colombia', typed, stored, company, lists }: Case = {},
): DocumentContext {
  // An empty `stored` object also counts as an edited document; its id, date and total come from
  // the defaults below.
  const kind = kindOf(name, stored ? 'stored' : 'new');
  const initialContext = {
    kind,
    country,
    company: { id: 1, applicationVersion: country, currency: pesos, decimalPrecision: 2, ...company },
    stored: stored && { id: 1, date: '2027-01-10', total: 0, ...stored },
    lists: {
      taxes: [iva, exempt],
      priceLists: [],
      currencies: [pesos, dollar],
      warehouses: [],
      customFields: [],
      ...lists,
    },
  };
  const record = initialContext.stored
    ? draftOf(initialContext.stored, initialContext)
    : newDraft(initialContext);
  // `applyListDefaults` gets a complete context, but it and `typed` can still change the record,
  // so this pricing serves only until the return statement calculates it again.
  const context = { ...initialContext, record, pricing: pricingOf({ ...initialContext, record }) };
  applyListDefaults(context, listDefaults);
  // Comes after the defaults so that the user's values win. The copy is shallow: an object in
  // `typed` replaces the whole object in the draft.
  Object.assign(record, typed);
  return { ...context, pricing: pricingOf(context) };
}
