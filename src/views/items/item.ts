import type { CompanyDetails, CountryVersion, Id } from '@/core/company';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Field } from '@/forms/fields';
import type { CustomField } from '@/services/customFields';
import type { Tax } from '@/services/taxes';
import type { Unit } from '@/services/units';
import type { Warehouse } from '@/services/warehouses';
import { customFieldsBody, type CustomValue, customValues, storedValueOf } from './customFields';
import type { ItemDetailRules } from './itemDetails';
import type { Item, ItemBody, ItemPrice, ItemReference } from './itemsService';
import type { ItemDocumentKind } from './pickerContext';
import { inventoryBody, isInventoried, type StockDraft, stockOf } from './stock';

/** A code with the text that is shown for it. */
export interface NamedCode {
  key: string;
  name: string;
  /** Returns only the key, so that a name that is loaded later doesn't count as an unsaved change. */
  toJSON?: () => string;
}

/** The form's data, the same in every country. The base price is separate from those of the price lists. */
export interface ItemDraft extends Omit<
  Partial<Item>,
  'price' | 'tax' | 'reference' | 'inventory' | 'customFields'
> {
  name: string;
  basePrice: number | null;
  priceLists: ItemPrice[];
  reference: ItemReference;
  /** The id of the chosen tax, or "" for none. */
  taxIdTemp: Id;
  isInventariable: boolean;
  inventory: StockDraft;
  /** Mexico: the unit, chosen from a long table. */
  unitTemp?: NamedCode;
  productKeyTemp?: NamedCode;
  barcode: string;
  importRequest: boolean;
  /** The values of the custom fields, by field id. */
  custom: Record<string, CustomValue>;
}

/** A list is empty until it is loaded, and `undefined` if that failed. */
export interface ItemLists {
  taxes?: Tax[];
  units?: Unit[];
  warehouses?: Warehouse[];
  /** The fields that the form shows, including barcode and import request. */
  customFields: CustomField[];
}

export interface ItemContext {
  record: ItemDraft;
  /** `undefined` for a new item. */
  stored?: Item;
  /** The document that a new item is for. */
  documentKind?: ItemDocumentKind;
  country: CountryVersion;
  countryRules: ItemCountryRules;
  company: CompanyDetails | null;
  lists: ItemLists;
}

export type ItemField = Field<ItemContext>;
export type ItemCheck = Check<ItemContext>;

/** The request also contains fields that only the form needs, such as `taxIdTemp`. */
export type SentItem = ItemBody & Record<string, unknown>;

interface CountryFields {
  aboveName?: ItemField[];
  belowReference?: ItemField[];
  belowPrice?: ItemField[];
  belowBarcode?: ItemField[];
  unit: ItemField[];
  inStockCard?: ItemField[];
}

export interface ItemCountryRules extends CountryForm<ItemContext, CountryFields, Partial<SentItem>> {
  initialValues?: (asModal?: boolean) => Partial<ItemDraft>;
  detail?: ItemDetailRules;
}

/** A reference is a text, or an object with its type. */
export const referenceText = ({ reference }: Pick<Item, 'reference'>): string =>
  (typeof reference === 'object' ? reference?.reference : reference) ?? '';

export const newDraft = (
  { customFields }: ItemLists,
  { initialValues }: ItemCountryRules,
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
  ...initialValues?.(asModal),
});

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
    barcode: String(storedValueOf('barcode', customFields, stored) ?? ''),
    importRequest: Boolean(storedValueOf('importRequest', customFields, stored)),
    custom: customValues(customFields, stored),
  };
}

/** The options for the item's first tax: the current tax, even if inactive, and active taxes that the item lacks. */
export function taxChoices({ lists, stored }: ItemContext): Tax[] {
  const itemTaxes = stored?.tax ?? [];
  const isItemTax = ({ id }: Tax) => itemTaxes.some((tax) => String(tax.id) === String(id));
  const others = lists.taxes?.filter((tax) => tax.status === 'active' && !isItemTax(tax)) ?? [];
  return [...itemTaxes.slice(0, 1), ...others];
}

export const chosenTax = (context: ItemContext): Tax | undefined =>
  taxChoices(context).find(({ id }) => String(id) === String(context.record.taxIdTemp));

/** The form changes only the first tax of an item. */
const otherTaxes = ({ stored }: ItemContext): Tax[] => stored?.tax?.slice(1) ?? [];

export const taxesOf = (context: ItemContext): Tax[] => {
  const chosen = chosenTax(context);
  return [...(chosen ? [chosen] : []), ...otherTaxes(context)];
};

function taxesBody(context: ItemContext): ItemBody['tax'] {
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
    // Null removes the category. Without the field, the service would keep it.
    category: item.category ?? (stored?.category && null),
    tax: taxesBody(context),
    inventory: inventoryBody(context),
    custom: undefined,
    customFields: customFieldsBody(context),
    ...countryRules.body?.(context),
  };
}
