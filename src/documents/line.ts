import { getCompanyCountry } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { Tax } from '@/services/taxes';
import type { Item, ItemInventory, ItemPrice, ItemReference } from '@/views/items/itemsService';
import type { PickedCategory } from '@/views/items/pickers';
import { countryLineRules } from './countryLineRules';
import type { DocumentContext } from './document';
import { defaultPrice, withEnteredPrice } from './pricing';
import type { DiscountWithReason, StoredLine } from './stored';
import { lineAmounts } from './totals';

/** A typed, stored or suggested price, in the currency with this code. */
export interface EnteredPrice {
  price: number;
  code: string;
}

/** An item, or an accounting category, such as "Rent". */
export type Product = Item | PickedCategory;

type UnchangedFields = Omit<
  StoredLine,
  'price' | 'quantity' | 'discount' | 'discountObject' | 'reference' | 'tax' | 'total'
>;

/**
 * A line in a form, the same in every country: numbers as numbers, the taxes as a list, the reference as an object. The
 * other fields of the response are kept. An edit replaces the whole line.
 */
export interface DocumentLine extends UnchangedFields {
  /** Identifies the line, also after edits. `id` is the product's. */
  key: number;
  price: number;
  quantity: number;
  /** In percent. */
  discount: number;
  /** Costa Rica: the reason of the discount. */
  nature?: string;
  reference: ItemReference;
  tax: Tax[];
  /** The item's price in each price list. */
  priceLists: readonly ItemPrice[];
  /** Without a price list, `price` is converted from this price. */
  enteredPrice?: EnteredPrice;
  inventory?: ItemInventory;
  /** Mexico: whether the line has an import number. */
  haveimportRequest?: boolean;
  /** The digits of the import number. */
  importRequestTemp?: string;
}

/** A line while it is edited, when fields can be empty. */
export type LineDraft = Omit<DocumentLine, 'price' | 'quantity' | 'discount' | 'tax'> & {
  price: number | null;
  quantity: number | null;
  discount: number | null;
  tax: (Tax | null | undefined)[];
};

/** The context for the fields and checks of a line. */
export interface LineContext {
  record: LineDraft;
  document: DocumentContext;
}

let newestKey = 0;

const asObject = (reference: StoredLine['reference']): ItemReference =>
  typeof reference === 'object' ? { ...reference } : { reference };

/** If only the reference's text was stored, its other fields come from the item. */
const referenceOf = ({ reference }: StoredLine, item?: Pick<Item, 'reference'>): ItemReference =>
  typeof reference === 'string' && typeof item?.reference === 'object'
    ? { ...item.reference, reference }
    : asObject(reference);

/** Costa Rica stores a discount as a number, as an object, or as both. The object may be empty. */
function discountOf(
  discount: StoredLine['discount'],
  discountObject: StoredLine['discountObject'],
): DiscountWithReason {
  const { needsDiscountReason } = countryLineRules(getCompanyCountry());
  if (needsDiscountReason && Number(discountObject?.discount)) return discountObject!;
  return typeof discount === 'object' ? { ...discount } : { discount };
}

/** A line of a stored document, with the current price lists and stock of its item. */
export function lineOf(
  stored: StoredLine,
  item?: Pick<Item, 'price' | 'reference' | 'inventory' | 'hasNoIvaDays' | 'noIvaDaysCategory'>,
): DocumentLine {
  const { discountObject, ...otherFields } = stored;
  const { discount, nature } = discountOf(stored.discount, discountObject);
  return {
    ...otherFields,
    key: ++newestKey,
    price: Number(stored.price),
    quantity: Number(stored.quantity),
    discount: Number(discount ?? 0),
    nature,
    reference: referenceOf(stored, item),
    tax: [stored.tax].flat().filter((tax) => tax != null),
    // Lines of remissions have no price lists: the service bills them at the remission's prices.
    priceLists: (!stored.remission && item?.price) || [],
    inventory: item?.inventory,
    hasNoIvaDays: item?.hasNoIvaDays,
    noIvaDaysCategory: item?.noIvaDaysCategory,
    haveimportRequest: Boolean(stored.importRequest),
    // `undefined`, because "" fails the check: it means that the user has emptied the field.
    importRequestTemp: stored.importRequest?.replace(/\s/g, '') || undefined,
  };
}

/**
 * The taxes of an edited line, without duplicates. The draft keeps them: if the user changes the first tax from A to B
 * and back to A, a second tax B must still be there.
 */
export function taxesOf({ tax: [first, ...others] }: Pick<LineDraft, 'tax'>): Tax[] {
  return [first, ...others.filter((tax) => !isSameRecord(tax, first))].filter((tax) => tax != null);
}

const newLine = ({ discount }: Pick<Item, 'discount'>) => ({
  key: ++newestKey,
  price: 0,
  quantity: 1,
  discount: Number(discount?.discount ?? 0),
  nature: undefined,
  tax: [],
});

const isZeroVat = ({ type, percentage }: Tax): boolean => type === 'IVA' && Number(percentage) === 0;

/** The item's first tax, if it is active. On a day without VAT, `kind.vatFreeTax` decides for VAT-free items. */
function taxOf(item: Item, { kind, lists, company }: DocumentContext): Tax | undefined {
  const [first] = item.tax ?? [];
  // If the company's taxes couldn't be loaded, the item's count as active: the sale must not become tax-free.
  const activeTaxes = lists.taxes?.filter(({ status }) => status === 'active') ?? item.tax;
  const itemTax = first && activeTaxes?.find((tax) => isSameRecord(tax, first));
  const isVatFree = company?.isActiveNoIvaDay && item.hasNoIvaDays && (!first || itemTax?.type === 'IVA');
  if (!isVatFree || kind.vatFreeTax === 'itemTax') return itemTax;
  return kind.vatFreeTax === 'zero' ? activeTaxes?.find(isZeroVat) : undefined;
}

/** Whether the item's field for imported goods is ticked and active. Without the list of fields, it counts as active. */
const isImported = ({ customFields }: Item, { lists }: DocumentContext): boolean =>
  (lists.customFields?.some(({ key, status }) => key === 'importRequest' && status === 'active') ?? true) &&
  Boolean(customFields?.some(({ key, value }) => key === 'importRequest' && Number(value) === 1));

const itemFields = (item: Item, document: DocumentContext) => ({
  reference: asObject(item.reference),
  category: item.category,
  inventory: item.inventory,
  priceLists: (document.kind.hasPriceLists && item.price) || [],
  tax: [taxOf(item, document) ?? []].flat(),
  productKey: countryLineRules(document.country).hasProductKey ? item.productKey : undefined,
  haveimportRequest: isImported(item, document),
  hasNoIvaDays: item.hasNoIvaDays,
  noIvaDaysCategory: item.noIvaDaysCategory,
});

const categoryFields = { typeItem: 'category', reference: {}, priceLists: [] };

/**
 * A new line, or a copy of `line` with another product. The copy keeps the quantity and discount, and if the product is
 * a category, also the taxes. Without a price list, the price is `suggestedPrice`, or stays.
 */
export function withProduct(
  line: LineDraft | undefined,
  picked: Product,
  document: DocumentContext,
  suggestedPrice?: EnteredPrice,
): LineDraft {
  const { kind, pricing } = document;
  const isCategory = 'isACategory' in picked;
  const before = line ?? newLine(isCategory ? {} : picked);
  const { key, quantity, discount, nature, price } = before;
  const changed = {
    key,
    quantity,
    discount,
    nature,
    tax: taxesOf(before),
    price: price ?? 0,
    id: picked.id,
    name: picked.name,
    observations: line?.observations,
    [kind.descriptionField]: picked.description,
    ...(isCategory ? categoryFields : itemFields(picked, document)),
    enteredPrice: suggestedPrice,
  };
  const newPrice = defaultPrice(changed, pricing);
  return { ...changed, price: kind.hasPriceLists ? pricing.round(newPrice) : newPrice };
}

/** A copy to edit, so that cancelling changes nothing. */
export const copyLine = (line: DocumentLine): LineDraft => ({
  ...line,
  reference: { ...line.reference },
  tax: [...line.tax],
});

/** Year, customs office, licence and number: "102434561234567" becomes "10  24  3456  1234567". */
const formatImportNumber = (digits: string): string =>
  digits.replace(/^(\d\d)(\d\d)(\d{4})(\d{7})$/, '$1  $2  $3  $4');

/** The line to store after its sheet is saved. */
export function editedLine({ record, document }: LineContext): DocumentLine {
  const { pricing } = document;
  const price = Number(record.price);
  const before = document.record.lines.find(({ key }) => key === record.key);
  const isTyped = price !== before?.price && price !== defaultPrice({ ...record, price }, pricing);
  const line = {
    ...record,
    // Only typed prices are rounded: stored prices and list prices may have more decimals.
    price: isTyped ? pricing.round(price) : price,
    quantity: Number(record.quantity),
    discount: record.discount ?? 0,
    tax: taxesOf(record),
    importRequest: record.importRequestTemp
      ? formatImportNumber(record.importRequestTemp)
      : record.importRequest,
  };
  return withEnteredPrice(line, pricing);
}

/** A line for the request: with its amounts, and without what only the form needs. */
export function lineBody(
  line: DocumentLine,
  { country, record }: Pick<DocumentContext, 'country' | 'record'>,
) {
  const { needsDiscountReason, referenceAsObject } = countryLineRules(country);
  const { discount, nature, reference } = line;
  return {
    ...line,
    ...lineAmounts(line),
    key: undefined,
    enteredPrice: undefined,
    nature: undefined,
    discount: needsDiscountReason && discount ? { discount, nature } : discount,
    reference: referenceAsObject ? reference : reference.reference,
    currencyPrice: record.currencyTemp,
  };
}

export type SentLine = ReturnType<typeof lineBody>;
