import { getCompanyCountry } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { Tax } from '@/services/taxes';
import type { Item, ItemInventory, ItemPrice, ItemReference } from '@/views/items/itemsService';
import type { PickedCategory } from '@/views/items/pickers';
import { countryLineRules } from './countryLineRules';
import type { DocumentContext } from './document';
import { defaultPrice, rememberEnteredPrice } from './pricing';
import type { ReasonedDiscount, StoredLine } from './stored';
import { lineAmounts } from './totals';

/** A price as it was entered, in the currency with this code. */
export interface EnteredPrice {
  price: number;
  code: string;
}

/** What a line can be about. */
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
  /** Tells lines apart, and stays the same through every edit. The `id` is the product's. */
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
  /** Only without a price list: the entered price, to convert it. */
  enteredPrice?: EnteredPrice;
  inventory?: ItemInventory;
  /** Mexico: whether the import number is asked for, and its digits. */
  haveimportRequest?: boolean;
  importRequestTemp?: string;
}

/** A line in its sheet, where the user can empty the fields. */
export type LineDraft = Omit<DocumentLine, 'price' | 'quantity' | 'discount' | 'tax'> & {
  price: number | null;
  quantity: number | null;
  discount: number | null;
  tax: (Tax | null | undefined)[];
};

/** What the fields and checks of a line look at. */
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

/** Costa Rica stores a discount as a number, as an object, or as both. The object may then be empty. */
function discountOf(
  discount: StoredLine['discount'],
  reasoned: StoredLine['discountObject'],
): ReasonedDiscount {
  const { discountReason } = countryLineRules(getCompanyCountry());
  if (discountReason && Number(reasoned?.discount)) return reasoned!;
  return typeof discount === 'object' ? { ...discount } : { discount };
}

/** A line of a stored document, with the current prices and stock of its item. */
export function lineOf(
  stored: StoredLine,
  item?: Pick<Item, 'price' | 'reference' | 'inventory' | 'hasNoIvaDays' | 'noIvaDaysCategory'>,
): DocumentLine {
  const { discountObject, ...read } = stored;
  const { discount, nature } = discountOf(stored.discount, discountObject);
  return {
    ...read,
    key: ++newestKey,
    price: Number(stored.price),
    quantity: Number(stored.quantity),
    discount: Number(discount ?? 0),
    nature,
    reference: referenceOf(stored, item),
    tax: [stored.tax].flat().filter((tax) => tax != null),
    // No price list, because the service bills the lines of a remission at the remission's prices.
    priceLists: (!stored.remission && item?.price) || [],
    inventory: item?.inventory,
    hasNoIvaDays: item?.hasNoIvaDays,
    noIvaDaysCategory: item?.noIvaDaysCategory,
    haveimportRequest: Boolean(stored.importRequest),
    // `undefined` without a stored number, so that none is required. An emptied field is "" and fails the check.
    importRequestTemp: stored.importRequest?.replace(/\s/g, '') || undefined,
  };
}

/**
 * The taxes of an edited line, without duplicates. The user can change the first one, also to another tax of the line.
 * The form keeps that duplicate, so that no tax is lost when the first one is changed back.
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

/** An item's first tax, as long as it is active; on a day without VAT marked items have another one. */
function taxOf(item: Item, { kind, lists, company }: DocumentContext): Tax | undefined {
  const [first] = item.tax ?? [];
  // If the company's taxes couldn't be loaded, the item's count as active: the sale must not become tax-free.
  const activeTaxes = lists.taxes?.filter(({ status }) => status === 'active') ?? item.tax;
  const itemTax = first && activeTaxes?.find((tax) => isSameRecord(tax, first));
  const isVatFree = company?.isActiveNoIvaDay && item.hasNoIvaDays && (!first || itemTax?.type === 'IVA');
  if (!isVatFree || kind.vatFreeTax === 'itemTax') return itemTax;
  return kind.vatFreeTax === 'zero' ? activeTaxes?.find(isZeroVat) : undefined;
}

/** The company has a field that marks imported goods, and the item's is ticked. */
const isImported = ({ customFields }: Item, { lists }: DocumentContext): boolean =>
  (lists.customFields?.some(({ key, status }) => key === 'importRequest' && status === 'active') ?? true) &&
  Boolean(customFields?.some(({ key, value }) => key === 'importRequest' && Number(value) === 1));

const itemFields = (item: Item, document: DocumentContext) => ({
  reference: asObject(item.reference),
  category: item.category,
  inventory: item.inventory,
  priceLists: (document.kind.hasPriceLists && item.price) || [],
  tax: [taxOf(item, document) ?? []].flat(),
  productKey: countryLineRules(document.country).productKey ? item.productKey : undefined,
  haveimportRequest: isImported(item, document),
  hasNoIvaDays: item.hasNoIvaDays,
  noIvaDaysCategory: item.noIvaDaysCategory,
});

const accountFields = { typeItem: 'category', reference: {}, priceLists: [] };

/**
 * A new line, or the edited one with another product: it keeps its quantity and discount, and for an account its
 * taxes. Without a price list, the price is the proposed one, or stays.
 */
export function withProduct(
  line: LineDraft | undefined,
  picked: Product,
  document: DocumentContext,
  proposed?: EnteredPrice,
): LineDraft {
  const { kind, pricing } = document;
  const isAccount = 'isACategory' in picked;
  const before = line ?? newLine(isAccount ? {} : picked);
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
    ...(isAccount ? accountFields : itemFields(picked, document)),
    enteredPrice: proposed,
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

/** Two blanks stand between year, customs office, licence and number. */
const importNumber = (digits: string): string =>
  digits.replace(/^(\d\d)(\d\d)(\d{4})(\d{7})$/, '$1  $2  $3  $4');

/** The edited line, once its checks have passed. */
export function editedLine({ record, document }: LineContext): DocumentLine {
  const { pricing } = document;
  const price = Number(record.price);
  const before = document.record.lines.find(({ key }) => key === record.key);
  const isTyped = price !== before?.price && price !== defaultPrice({ ...record, price }, pricing);
  const line = {
    ...record,
    // Only a typed price is rounded: a stored one, or a list's, may have more decimals.
    price: isTyped ? pricing.round(price) : price,
    quantity: Number(record.quantity),
    discount: record.discount ?? 0,
    tax: taxesOf(record),
    importRequest: record.importRequestTemp ? importNumber(record.importRequestTemp) : record.importRequest,
  };
  return rememberEnteredPrice(line, pricing);
}

/** A line as it is sent: with its amounts, and without what only the form needs. */
export function lineBody(
  line: DocumentLine,
  { country, record }: Pick<DocumentContext, 'country' | 'record'>,
) {
  const { discountReason, referenceAsObject } = countryLineRules(country);
  const { discount, nature, reference } = line;
  return {
    ...line,
    ...lineAmounts(line),
    key: undefined,
    enteredPrice: undefined,
    nature: undefined,
    discount: discountReason && discount ? { discount, nature } : discount,
    reference: referenceAsObject ? reference : reference.reference,
    currencyPrice: record.currencyTemp,
  };
}

export type SentLine = ReturnType<typeof lineBody>;
