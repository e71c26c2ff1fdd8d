import { getCompanyCountry } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { Tax } from '@/services/taxes';
import type { Item, ItemInventory, ItemPrice, ItemReference } from '@/views/items/itemsService';
import type { PickedCategory } from '@/views/items/pickers';
import { countryLineRules } from './countryLineRules';
import type { DocumentContext } from './document';
import { listPrice, rememberEnteredPrice } from './pricing';
import type { ReasonedDiscount, StoredLine } from './stored';
import { lineAmounts } from './totals';

/** A price as somebody entered it, in the currency with this code. */
export interface EnteredPrice {
  price: number;
  code: string;
}

/** What a line can be about. */
export type Product = Item | PickedCategory;

type Read = Omit<
  StoredLine,
  'price' | 'quantity' | 'discount' | 'discountObject' | 'reference' | 'tax' | 'total'
>;

/**
 * A line as forms hold it, in every country: numbers as numbers, all taxes in a list, the reference as a record.
 * It is never changed in place; an edit puts another one there. What else was read travels along.
 */
export interface DocumentLine extends Read {
  /** Tells lines apart, and stays the same through every edit. */
  key: number;
  price: number;
  quantity: number;
  /** In percent. */
  discount: number;
  /** Costa Rica: the reason of the discount. */
  nature?: string;
  reference: ItemReference;
  tax: Tax[];
  priceLists: readonly ItemPrice[];
  /** What the price comes from where there are no price rows. */
  enteredPrice?: EnteredPrice;
  inventory?: ItemInventory;
  /** Mexico: whether the import number is asked for, and its digits. */
  haveimportRequest?: boolean;
  importRequestTemp?: string;
}

/** The same on its sheet, where a field may be empty. */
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

const asRecord = (reference: StoredLine['reference']): ItemReference =>
  typeof reference === 'object' ? { ...reference } : { reference };

/** A stored text is only a part of what the item's own record says. */
const referenceOf = ({ reference }: StoredLine, item?: Pick<Item, 'reference'>): ItemReference =>
  typeof reference === 'string' && typeof item?.reference === 'object'
    ? { ...item.reference, reference }
    : asRecord(reference);

/** Costa Rica's discounts are a number, a record, or a record beside the number, which may be empty. */
function discountOf(
  discount: StoredLine['discount'],
  reasoned: StoredLine['discountObject'],
): ReasonedDiscount {
  const { discountReason } = countryLineRules(getCompanyCountry());
  if (discountReason && Number(reasoned?.discount)) return reasoned!;
  return typeof discount === 'object' ? { ...discount } : { discount };
}

/** A line out of a stored document, with what its item has now. */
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
    // The service bills what was delivered at the price that it had then.
    priceLists: (!stored.remission && item?.price) || [],
    inventory: item?.inventory,
    hasNoIvaDays: item?.hasNoIvaDays,
    noIvaDaysCategory: item?.noIvaDaysCategory,
    haveimportRequest: Boolean(stored.importRequest),
    // An import number that was emptied is refused. Where there never was one, none is asked for.
    importRequestTemp: stored.importRequest?.replace(/\s/g, '') || undefined,
  };
}

/**
 * The taxes of a line on its sheet, where the first can be changed. One that the line has already counts once,
 * but keeps its own place while the sheet is open: the former first may be chosen again.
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

/** An item's first tax, as long as it is in force; on a day without VAT marked items have another one. */
function taxOf(item: Item, { kind, lists, company }: DocumentContext): Tax | undefined {
  const [first] = item.tax ?? [];
  // Without the company's list nobody knows better: a lost call must not make a sale free of tax.
  const inForce = lists.taxes?.filter(({ status }) => status === 'active') ?? item.tax;
  const itemTax = first && inForce?.find((tax) => isSameRecord(tax, first));
  const isVatFree = company?.isActiveNoIvaDay && item.hasNoIvaDays && (!first || itemTax?.type === 'IVA');
  if (!isVatFree || kind.vatFreeTax === 'own') return itemTax;
  return kind.vatFreeTax === 'zero' ? inForce?.find(isZeroVat) : undefined;
}

/** The company has a field that marks imported goods, and the item's is ticked. */
const isImported = ({ customFields }: Item, { lists }: DocumentContext): boolean =>
  (lists.customFields?.some(({ key, status }) => key === 'importRequest' && status === 'active') ?? true) &&
  Boolean(customFields?.some(({ key, value }) => key === 'importRequest' && Number(value) === 1));

/** What only a line about an item has; accounts have none of it. */
const ofItem = (item: Item, document: DocumentContext) => ({
  reference: asRecord(item.reference),
  category: item.category,
  inventory: item.inventory,
  priceLists: (document.kind.hasPriceLists && item.price) || [],
  tax: [taxOf(item, document) ?? []].flat(),
  productKey: countryLineRules(document.country).productKey ? item.productKey : undefined,
  haveimportRequest: isImported(item, document),
  hasNoIvaDays: item.hasNoIvaDays,
  noIvaDaysCategory: item.noIvaDaysCategory,
});

const ofAccount = { typeItem: 'category', reference: {}, priceLists: [] };

/**
 * A new line, or another product in an open one, which keeps whatever the product doesn't say.
 * Where no list has its price, it costs what is proposed, or what it did.
 */
export function withItem(
  line: LineDraft | undefined,
  picked: Product,
  document: DocumentContext,
  proposed?: EnteredPrice,
): LineDraft {
  const { kind, pricing } = document;
  const isAccount = 'isACategory' in picked;
  const before = line ?? newLine(isAccount ? {} : picked);
  const { key, quantity, discount, nature, price } = before;
  const next = {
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
    ...(isAccount ? ofAccount : ofItem(picked, document)),
    enteredPrice: proposed,
  };
  const listed = listPrice(next, pricing);
  return { ...next, price: kind.hasPriceLists ? pricing.round(listed) : listed };
}

/** A copy for its sheet, which may be left without a trace. */
export const openedLine = (line: DocumentLine): LineDraft => ({
  ...line,
  reference: { ...line.reference },
  tax: [...line.tax],
});

/** Two blanks stand between year, customs office, licence and number. */
const importNumber = (digits: string): string =>
  digits.replace(/^(\d\d)(\d\d)(\d{4})(\d{7})$/, '$1  $2  $3  $4');

/** The line that a sheet leaves behind, once its checks have passed. */
export function editedLine({ record, document }: LineContext): DocumentLine {
  const { pricing } = document;
  const price = Number(record.price);
  const before = document.record.lines.find(({ key }) => key === record.key);
  const isTyped = price !== before?.price && price !== listPrice({ ...record, price }, pricing);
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

/** A line as it is sent: with what it comes to, and without what only the form needs. */
export function lineBody(
  line: DocumentLine,
  { country, record }: Pick<DocumentContext, 'country' | 'record'>,
) {
  const { discountReason, referenceRecord } = countryLineRules(country);
  const { discount, nature, reference } = line;
  return {
    ...line,
    ...lineAmounts(line),
    key: undefined,
    enteredPrice: undefined,
    nature: undefined,
    discount: discountReason && discount ? { discount, nature } : discount,
    reference: referenceRecord ? reference : reference.reference,
    currencyPrice: record.currencyTemp,
  };
}

export type SentLine = ReturnType<typeof lineBody>;
