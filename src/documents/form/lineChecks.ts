/*
 * Lists the rules that a document line has to meet, each with its message, and works out whether
 * the stock covers the line. The checks get the line together with its document, because the
 * country, the kind, the sale concept and the other lines matter too. checkStock does the sum and
 * leaves the verdict on a shortage to the kind. Only "refuse" counts as a problem in the list, so
 * a line with "ask" passes.
 */
import type { Check } from '@/forms/checks';
import { isSameRecord } from '@/forms/fields';
import type { ItemInventory } from '@/views/items/itemsService';
import { countryLineRules } from '../countryLineRules';
import type { DocumentContext, DocumentDraft } from '../document';
import type { StockCheckResult } from '../kinds';
import type { DocumentLine, LineContext } from '../line';
import type { StoredLine } from '../stored';

/**
 * Null is ruled out first, because JavaScript takes `null >= 0` for true and an empty field would
 * pass as 0.
 */
const isAtLeast0 = (amount: number | null): boolean => amount !== null && amount >= 0;

const needsDiscountReason = ({ document }: LineContext): boolean =>
  Boolean(countryLineRules(document.country).needsDiscountReason);

/** Sale tickets don't show the origin of goods. */
export const canHaveImportNumbers = ({ kind, record }: DocumentContext): boolean =>
  kind.hasImportNumbers && record.documentInvoice !== 'saleTicket';

/**
 * An empty text still counts as an import number and fails the digit check. Only undefined turns
 * the import checks off.
 */
const hasImportNumber = ({ record, document }: LineContext): boolean =>
  canHaveImportNumbers(document) && record.importRequestTemp !== undefined;

/** Argentina: the units that each `saleConcept` allows. */
const unitChecks: Record<string, ((unit: string) => boolean) | undefined> = {
  SERVICES: (unit) => unit === 'service',
  PRODUCTS: (unit) => unit !== 'service',
};

/** Items without a unit are always allowed. */
export const suitsSaleConcept = (
  { inventory }: Pick<DocumentLine, 'inventory'>,
  concept?: string,
): boolean => {
  const isAllowed = unitChecks[concept ?? ''];
  // A concept without an entry above, such as PRODUCTS_SERVICES, allows any unit.
  return !isAllowed || !inventory?.unit || isAllowed(inventory.unit);
};

/**
 * The concept is compared first, so that a line is only held to the rule of its own document.
 * Otherwise the check for SERVICES would also refuse goods in a sale of PRODUCTS.
 */
const hasUnsuitedUnit =
  (concept: string) =>
  ({ record, document }: LineContext): boolean =>
    document.record.saleConcept === concept && !suitsSaleConcept(record, concept);

/**
 * The order matters when a line breaks several rules, as firstProblem reports the first.
 */
export const lineChecks: Check<LineContext>[] = [
  { required: 'name', message: 'rememberToChooseAProductOrService' },
  {
    path: 'price',
    isInvalid: ({ record }) => !isAtLeast0(record.price),
    message: 'rememberThatThePriceIsAtLeast0',
  },
  {
    path: 'quantity',
    isInvalid: ({ record }) => !isAtLeast0(record.quantity),
    message: 'rememberThatTheMinimumAmountIs0',
  },
  {
    path: 'discount',
    when: needsDiscountReason,
    // With the next check, this demands both a discount and its nature or neither. A discount of 0
    // counts as none.
    isInvalid: ({ record }) => Boolean(record.nature && !record.discount),
    message: 'rememberToWriteOff',
  },
  {
    path: 'nature',
    when: needsDiscountReason,
    isInvalid: ({ record }) => Boolean(record.discount && !record.nature),
    message: 'rememberToWriteTheNatureOfTheDiscount',
  },
  {
    path: 'importRequestTemp',
    when: hasImportNumber,
    isInvalid: ({ record }) => !/^\d+$/.test(record.importRequestTemp ?? ''),
    message: 'rememberThatTheMotionFieldMustBeANumericValueWithoutSpecialCharacters',
  },
  {
    path: 'importRequestTemp',
    when: hasImportNumber,
    // Counts characters of any sort, so it relies on the digit check before it.
    isInvalid: ({ record }) => record.importRequestTemp?.length !== 15,
    message: 'rememberThatThePedimentoFieldMustHave15Digits',
  },
  {
    isInvalid: hasUnsuitedUnit('SERVICES'),
    message: 'rememberThatIfTheConceptOfSellingIsServicesYouCanOnlyAddItemsToTheUnitOfMeasureService',
  },
  {
    isInvalid: hasUnsuitedUnit('PRODUCTS'),
    message: 'rememberThatIfTheConceptOfSellingIsProductsCanNotAddItemsToTheUnitOfMeasureService',
  },
  {
    path: 'quantity',
    isInvalid: (context) => checkStock(context) === 'refuse',
    message: 'theAmountSoldIsGreaterThanTheAvailableInventory',
  },
];

/**
 * Quantities can be text or null, so each is converted before adding. Null counts as 0.
 */
const quantityOf = (lines: readonly Pick<StoredLine, 'quantity'>[]): number =>
  lines.reduce((sum, { quantity }) => sum + Number(quantity), 0);

/** The item's stock in the document's warehouse, or in total if it isn't known for each warehouse. */
function availableOf({ availableQuantity, warehouses }: ItemInventory, { warehouse }: DocumentDraft): number {
  if (!warehouse || !warehouses?.length) return Number(availableQuantity);
  // A warehouse that isn't in the item's list has none of it, so the result is 0 and not the
  // total.
  return Number(warehouses.find((place) => isSameRecord(place, warehouse))?.availableQuantity ?? 0);
}

/** All lines of an item share its stock. What the stored document has taken from the same warehouse is added back. */
export function checkStock({ record, document }: LineContext): StockCheckResult {
  const { kind, stored } = document;
  const { inventory } = record;
  // Undefined means that the item has no stock to count. Null goes on and counts as 0.
  if (inventory?.availableQuantity === undefined) return 'enough';
  const isOfItem = (line: Pick<StoredLine, 'id'>) => isSameRecord(line, record);
  // A draft has taken nothing from the stock, so there is nothing to add back.
  const hasDeducted = stored && kind.deductsStock && stored.status !== 'draft';
  // Two missing warehouses count as the same. If the warehouse has changed, the old quantities
  // went back to another place and don't help here.
  const isSameWarehouse = isSameRecord(stored?.warehouse ?? '', document.record.warehouse ?? '');
  const deducted = hasDeducted && isSameWarehouse ? kind.storedLines(stored).filter(isOfItem) : [];
  // The checked line is left out by its key, because its new quantity is compared below and the
  // document may still hold the old one.
  const others = document.record.lines.filter((line) => isOfItem(line) && line.key !== record.key);
  // With a stock of 10, 3 pieces taken by the stored invoice and 2 on another line, 11 are
  // available.
  const available = availableOf(inventory, document.record) + quantityOf(deducted) - quantityOf(others);
  // Using up the stock exactly is enough. With a stock of -2 even 0 pieces are too many.
  return Number(record.quantity) > available ? kind.onInsufficientStock(inventory) : 'enough';
}
