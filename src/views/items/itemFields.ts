/*
 * Describes the item form as data: lists of fields for its sections, and the checks that a record
 * has to pass. Country rules insert their own fields at fixed places and append their own checks.
 * Conditions, options and change handlers receive the whole `ItemContext`, so they work on the
 * current record, the stored item and the loaded lists. Handlers change the record directly, and
 * lists that are missing are requested through `retryList`.
 */
import { noTax, taxName } from '@/documents/rows';
import { choices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { pickCategory } from '@/lists/pickCategory';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { customChecks, hasCustomField } from './customFields';
import {
  chosenTax,
  type ItemCheck,
  type ItemContext,
  type ItemCountryRules,
  type ItemField,
  taxChoices,
  taxesOf,
} from './item';
import { recalculatePrices } from './priceLists';
import { isInventoried, needsWarehouseList, stockChecks, usesTotalQuantity } from './stock';

export const mainFields = ({ fields }: ItemCountryRules): ItemField[] => [
  ...(fields.aboveName ?? []),
  { kind: 'text', path: 'name', label: 'name' },
  { kind: 'text', path: 'reference.reference', label: 'reference' },
  ...(fields.belowReference ?? []),
  {
    kind: 'amount',
    numberKind: 'itemPrice',
    path: 'basePrice',
    label: 'salePrice',
    showAsRequired: () => true,
    // `bodyOf` sends the base price and the price lists separately, so the lists have to follow
    // each change of the base price here.
    onChange: ({ record }) => (record.priceLists = recalculatePrices(record)),
  },
  {
    kind: 'slot',
    slot: 'taxAndTotal',
    path: 'taxIdTemp',
    label: 'tax',
    // Hidden while the price is null or 0. The item's taxes after the first also count, so the
    // total can appear even if no tax is chosen.
    when: (context) => Boolean(context.record.basePrice) && taxesOf(context).length > 0,
  },
  ...(fields.belowPrice ?? []),
  { kind: 'slot', slot: 'barcode', path: 'barcode', label: 'Barcode', when: hasCustomField('barcode') },
  ...(fields.belowBarcode ?? []),
];

export const otherFields = ({ fields }: ItemCountryRules): ItemField[] => [
  { kind: 'multiline', path: 'description', label: 'description' },
  {
    kind: 'select',
    path: 'taxIdTemp',
    label: 'tax',
    showAsRequired: () => true,
    // While the taxes are still an empty list, this offers "no tax" and the item's own first tax.
    // If loading failed, the list is undefined and a function that loads it again takes the place
    // of the options.
    options: (context) =>
      context.lists.taxes
        ? [{ value: '', text: noTax() }, ...choices(taxChoices(context), taxName, 'id')]
        : () => retryList(context, 'taxes', getTaxes),
    fallbackText(context) {
      // Works without the loaded list too, because `taxChoices` takes the stored item's first tax
      // from the item itself.
      const tax = chosenTax(context);
      return tax ? taxName(tax) : noTax();
    },
  },
  ...fields.unit,
  {
    kind: 'checkbox',
    path: 'isInventariable',
    label: 'inventoriedQuestion',
    when: ({ record }) => record.itemType !== 'service',
    // Runs on ticking and on unticking. For an item that isn't stored as inventoried, both clear
    // the figures, so a cost typed before unticking is gone when the box is ticked again. The
    // warehouses are requested only on ticking.
    onChange(context) {
      const { inventory, isInventariable } = context.record;
      // An inventoried item keeps its cost and quantity, in case the user has unticked the box by mistake.
      if (!isInventoried(context.stored)) {
        inventory.unitCost = null;
        inventory.initialQuantity = null;
      }
      // The number of warehouses decides how the quantity is entered.
      return isInventariable && retryList(context, 'warehouses', getWarehouses);
    },
  },
];

export const stockFields = ({ fields }: ItemCountryRules): ItemField[] => [
  ...(fields.inStockCard ?? []),
  { kind: 'amount', numberKind: 'itemPrice', path: 'inventory.unitCost', label: 'costUnit' },
  {
    kind: 'amount',
    numberKind: 'stockOrCustomField',
    path: 'inventory.initialQuantity',
    label: 'initialQuantity',
    when: usesTotalQuantity,
  },
  // Offers to load the warehouses again, in place of the quantity.
  {
    kind: 'select',
    path: 'inventory.initialQuantity',
    label: 'initialQuantity',
    showAsRequired: () => true,
    when: needsWarehouseList,
    // The result is a function rather than a list, as for the taxes after a failure, so this
    // select serves only to load the warehouses.
    options: (context) => () => retryList(context, 'warehouses', getWarehouses),
  },
];

/** Offers the income categories of the two levels below the root. */
export const categoryFields: ItemField[] = [
  {
    kind: 'record',
    path: 'category',
    label: 'category',
    pick: () => pickCategory({ type: 'income', maxDepth: 2 }),
  },
];

const isForBill = (context: ItemContext): boolean => context.documentKind === 'bill';

/**
 * The checks for custom fields are built from the list as it is at the time of the call, so a
 * result from before the fields are loaded lacks them.
 */
export const checksOf = ({ countryRules, lists }: ItemContext): ItemCheck[] => [
  { required: 'name', message: 'RememberToEnterTheNameOfTheItem' },
  {
    path: 'basePrice',
    // Catches null and 0, but lets -5 through to the next check.
    isInvalid: ({ record }) => !record.basePrice,
    message: 'RememberToEnterThePriceOfTheItem',
  },
  {
    path: 'basePrice',
    // Null is not less than 0 in JavaScript, so a missing price fails only the check above and
    // gets one message.
    isInvalid: ({ record }) => record.basePrice! < 0,
    message: 'RememberThePriceOfTheItemMustBeGreaterThanOrEqualTo0',
  },
  {
    path: 'isInventariable',
    when: isForBill,
    isInvalid: ({ record }) => !record.isInventariable,
    message: 'RememberThatYouCanOnlyAddInventoriedItemsToYourBills',
  },
  ...stockChecks,
  ...(countryRules.checks ?? []),
  ...customChecks(lists.customFields),
];
