import type { Check } from '@/forms/checks';
import { isSameChoice } from '@/forms/fields';
import type { ItemInventory } from '@/views/items/itemsService';
import { countryLines } from '../countryLines';
import type { DocumentContext, DocumentDraft } from '../document';
import type { StockAnswer } from '../kinds';
import type { DocumentLine, LineContext } from '../line';
import type { StoredLine } from '../stored';

const isAtLeast0 = (amount: number | null): boolean => amount !== null && amount >= 0;

const needsReason = ({ document }: LineContext): boolean =>
  Boolean(countryLines(document.version).discountReason);

/** A sale ticket doesn't say where its goods come from. */
export const takesImportNumbers = ({ kind, record }: DocumentContext): boolean =>
  kind.isTaxDocument && record.documentInvoice !== 'saleTicket';

const hasImportNumber = ({ record, document }: LineContext): boolean =>
  takesImportNumbers(document) && record.importRequestTemp !== undefined;

/** The units that Argentina allows, by what a sale is about. */
const unitsFor: Record<string, ((unit: string) => boolean) | undefined> = {
  SERVICES: (unit) => unit === 'service',
  PRODUCTS: (unit) => unit !== 'service',
};

/** An item whose unit isn't known suits every sale. */
export const suitsConcept = ({ inventory }: Pick<DocumentLine, 'inventory'>, concept?: string): boolean => {
  const isAllowed = unitsFor[concept ?? ''];
  return !isAllowed || !inventory?.unit || isAllowed(inventory.unit);
};

const isUnsuited =
  (concept: string) =>
  ({ record, document }: LineContext): boolean =>
    document.record.saleConcept === concept && !suitsConcept(record, concept);

/** What a line is refused for when its sheet is saved. */
export const lineChecks: Check<LineContext>[] = [
  { needs: 'name', says: 'rememberToChooseAProductOrService' },
  {
    at: 'price',
    fails: ({ record }) => !isAtLeast0(record.price),
    says: 'rememberThatThePriceIsAtLeast0',
  },
  {
    at: 'quantity',
    fails: ({ record }) => !isAtLeast0(record.quantity),
    says: 'rememberThatTheMinimumAmountIs0',
  },
  {
    at: 'discount',
    when: needsReason,
    fails: ({ record }) => Boolean(record.nature && !record.discount),
    says: 'rememberToWriteOff',
  },
  {
    at: 'nature',
    when: needsReason,
    fails: ({ record }) => Boolean(record.discount && !record.nature),
    says: 'rememberToWriteTheNatureOfTheDiscount',
  },
  {
    at: 'importRequestTemp',
    when: hasImportNumber,
    fails: ({ record }) => !/^\d+$/.test(record.importRequestTemp ?? ''),
    says: 'rememberThatTheMotionFieldMustBeANumericValueWithoutSpecialCharacters',
  },
  {
    at: 'importRequestTemp',
    when: hasImportNumber,
    fails: ({ record }) => record.importRequestTemp?.length !== 15,
    says: 'rememberThatThePedimentoFieldMustHave15Digits',
  },
  {
    fails: isUnsuited('SERVICES'),
    says: 'rememberThatIfTheConceptOfSellingIsServicesYouCanOnlyAddItemsToTheUnitOfMeasureService',
  },
  {
    fails: isUnsuited('PRODUCTS'),
    says: 'rememberThatIfTheConceptOfSellingIsProductsCanNotAddItemsToTheUnitOfMeasureService',
  },
  {
    at: 'quantity',
    fails: (context) => stockAnswer(context) === 'refuse',
    says: 'theAmountSoldIsGreaterThanTheAvailableInventory',
  },
];

const quantityOf = (lines: readonly Pick<StoredLine, 'quantity'>[]): number =>
  lines.reduce((sum, { quantity }) => sum + Number(quantity), 0);

/** What there is of an item in the document's warehouse, or everywhere if its places aren't told apart. */
function availableOf({ availableQuantity, warehouses }: ItemInventory, { warehouse }: DocumentDraft): number {
  if (!warehouse || !warehouses?.length) return Number(availableQuantity);
  return Number(warehouses.find((place) => isSameChoice(place, warehouse))?.availableQuantity ?? 0);
}

/** All lines of one item draw on its stock. What a stored document took out of the same warehouse is free again. */
export function stockAnswer({ record, document }: LineContext): StockAnswer {
  const { kind, stored } = document;
  const { inventory } = record;
  if (inventory?.availableQuantity === undefined) return 'enough';
  const isOfItem = (line: Pick<StoredLine, 'id'>) => isSameChoice(line, record);
  const hasLeft = stored && kind.movesStock && stored.status !== 'draft';
  const isSamePlace = isSameChoice(stored?.warehouse ?? '', document.record.warehouse ?? '');
  const gone = hasLeft && isSamePlace ? kind.storedLines(stored).filter(isOfItem) : [];
  const others = document.record.lines.filter((line) => isOfItem(line) && line.key !== record.key);
  const available = availableOf(inventory, document.record) + quantityOf(gone) - quantityOf(others);
  return Number(record.quantity) > available ? kind.shortStock(inventory) : 'enough';
}
