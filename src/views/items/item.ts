import type { CompanyDetails, CountryVersion, Id } from '@/core/company';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Field } from '@/forms/fields';
import type { CustomField } from '@/services/customFields';
import type { Tax } from '@/services/taxes';
import type { Unit } from '@/services/units';
import type { Warehouse } from '@/services/warehouses';
import { type CustomValue, customEntries, customValues, valueApart } from './customFields';
import type { ItemDetail } from './itemDetails';
import type { Item, ItemBody, ItemPrice, ItemReference } from './itemsService';
import type { ItemsFor } from './pickerContext';
import { isInventoried, sentInventory, type StockDraft, stockOf } from './stock';

/** A code with the words that it's shown in. */
export interface NamedCode {
  key: string;
  name: string;
  /** The code alone: a name that is found later is no change of the user's. */
  toJSON?: () => string;
}

/**
 * An item as the form holds it, in every country: numbers as numbers, the base price apart from those of the lists,
 * the reference as a record.
 */
export interface ItemDraft extends Omit<
  Partial<Item>,
  'price' | 'tax' | 'reference' | 'inventory' | 'customFields'
> {
  name: string;
  basePrice: number | null;
  priceLists: ItemPrice[];
  reference: ItemReference;
  /** The chosen tax, empty for none. */
  taxIdTemp: Id;
  isInventariable: boolean;
  inventory: StockDraft;
  /** Mexico: the unit, chosen from a long table. */
  unitTemp?: NamedCode;
  productKeyTemp?: NamedCode;
  barcode: string;
  importRequest: boolean;
  /** The values of the company's own fields, by their ids. */
  custom: Record<string, CustomValue>;
}

/** What the fields offer; a list is empty until it has come, and missing where it couldn't be read. */
export interface ItemLists {
  taxes?: Tax[];
  units?: Unit[];
  warehouses?: Warehouse[];
  /** The company's own fields on show, barcode and import request among them. */
  customFields: CustomField[];
}

export interface ItemContext {
  record: ItemDraft;
  /** The item as the service gave it; a new one has none. */
  stored?: Item;
  /** The document that a new item is for. */
  for?: ItemsFor;
  country: CountryVersion;
  countryRules: ItemCountryRules;
  company: CompanyDetails | null;
  lists: ItemLists;
}

export type ItemField = Field<ItemContext>;
export type ItemCheck = Check<ItemContext>;

/** The form's own fields travel with the item; what is undefined is left out. */
export type SentItem = ItemBody & Record<string, unknown>;

interface CountryFields {
  /** Above the name. */
  first?: ItemField[];
  /** Below the reference. */
  reference?: ItemField[];
  /** Below the price. */
  codes?: ItemField[];
  /** Below the barcode. */
  last?: ItemField[];
  unit: ItemField[];
  /** In the card of the stock. */
  stock?: ItemField[];
}

/** What is a country's own about items. */
export interface ItemCountryRules extends CountryForm<ItemContext, CountryFields, Partial<SentItem>> {
  start?: (asModal?: boolean) => Partial<ItemDraft>;
  /** What only this country's detail tells. */
  detail?: ItemDetail;
}

/** A reference is a text, or a record with its kind. */
export const referenceText = ({ reference }: Pick<Item, 'reference'>): string =>
  (typeof reference === 'object' ? reference?.reference : reference) ?? '';

export const newDraft = (
  { customFields }: ItemLists,
  { start }: ItemCountryRules,
  asModal?: boolean,
): ItemDraft => ({
  name: '',
  basePrice: null,
  priceLists: [],
  reference: { reference: '', type: '' },
  taxIdTemp: '',
  isInventariable: false,
  inventory: { unit: 'unit', unitCost: null, initialQuantity: null, warehouses: [] },
  barcode: '',
  importRequest: false,
  custom: customValues(customFields),
  ...start?.(asModal),
});

/** A loaded item as the form holds it. */
export function draftOf(stored: Item, { customFields }: ItemLists): ItemDraft {
  const { price = [], tax = [], reference, ...item } = structuredClone(stored);
  const [base, ...priceLists] = price;
  return {
    ...item,
    basePrice: base ? Number(base.price) : null,
    priceLists,
    reference: typeof reference === 'object' ? { ...reference } : { reference },
    taxIdTemp: tax[0]?.id ?? '',
    isInventariable: isInventoried(stored),
    inventory: stockOf(stored),
    barcode: String(valueApart('barcode', customFields, stored) ?? ''),
    importRequest: Boolean(valueApart('importRequest', customFields, stored)),
    custom: customValues(customFields, stored),
  };
}

/** The taxes to choose the first from. An inactive one that the item has stays; none is charged twice. */
export function taxChoices({ lists, stored }: ItemContext): Tax[] {
  const itemTaxes = stored?.tax ?? [];
  const isOwn = ({ id }: Tax) => itemTaxes.some((tax) => String(tax.id) === String(id));
  const others = lists.taxes?.filter((tax) => tax.status === 'active' && !isOwn(tax)) ?? [];
  return [...itemTaxes.slice(0, 1), ...others];
}

export const chosenTax = (context: ItemContext): Tax | undefined =>
  taxChoices(context).find(({ id }) => String(id) === String(context.record.taxIdTemp));

/** The form changes the first tax of an item; it may have more. */
const otherTaxes = ({ stored }: ItemContext): Tax[] => stored?.tax?.slice(1) ?? [];

export const taxesOf = (context: ItemContext): Tax[] => {
  const chosen = chosenTax(context);
  return [...(chosen ? [chosen] : []), ...otherTaxes(context)];
};

function sentTaxes(context: ItemContext): ItemBody['tax'] {
  const chosen = chosenTax(context);
  if (!context.stored) return chosen && [{ id: chosen.id }];
  return [chosen ?? { id: null }, ...otherTaxes(context)];
}

export function bodyOf(context: ItemContext): SentItem {
  const { record, stored, countryRules } = context;
  const { basePrice, priceLists, reference, ...item } = record;
  return {
    ...item,
    reference: reference.reference,
    price: [{ ...stored?.price?.[0], price: basePrice! }, ...priceLists],
    // What was taken back is sent as nothing, or the service would keep it.
    category: item.category ?? (stored?.category && null),
    tax: sentTaxes(context),
    inventory: sentInventory(context),
    custom: undefined,
    customFields: customEntries(context),
    ...countryRules.body?.(context),
  };
}
