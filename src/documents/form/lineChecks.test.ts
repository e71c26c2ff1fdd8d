/*
 * Runs the checks of a document line on small contexts and compares the outcome with the expected
 * one. The first two tables go through firstProblem with all of `lineChecks`, so the order of the
 * checks counts as well. The stock cases call checkStock directly, through a helper that builds
 * the item, its other lines and the document from a few numbers.
 */
import { expect, test } from 'vitest';
import { firstProblem } from '@/forms/checks';
import { label } from '@/i18n';
import type { Warehouse } from '@/services/warehouses';
import type { DocumentName } from '../kinds';
import type { LineDraft } from '../line';
import { contextOf, cup, line } from '../testContext';
import { checkStock, lineChecks } from './lineChecks';

const notDigits = 'rememberThatTheMotionFieldMustBeANumericValueWithoutSpecialCharacters';
const onlyServices = 'rememberThatIfTheConceptOfSellingIsServicesYouCanOnlyAddItemsToTheUnitOfMeasureService';
const noServices = 'rememberThatIfTheConceptOfSellingIsProductsCanNotAddItemsToTheUnitOfMeasureService';

// A row has the country, what differs from a valid line, the expected message and the type of
// invoice. Without a message no check may object, so a price of 0 and a discount of 120 pass. The
// import number with hyphens has 15 characters, so only the digit check can catch it. The empty
// one fails both import checks and gets the message of the first.
test.each<[string, Partial<LineDraft>, string?, string?]>([
  ['colombia', {}],
  ['colombia', { name: '' }, 'rememberToChooseAProductOrService'],
  ['colombia', { price: null }, 'rememberThatThePriceIsAtLeast0'],
  ['colombia', { price: 0, quantity: 0, discount: 120 }],
  ['colombia', { quantity: -1 }, 'rememberThatTheMinimumAmountIs0'],
  ['colombia', { quantity: null }, 'rememberThatTheMinimumAmountIs0'],
  ['colombia', { discount: 10 }],
  ['costaRica', { discount: 10 }, 'rememberToWriteTheNatureOfTheDiscount'],
  ['costaRica', { discount: null, nature: 'Cliente' }, 'rememberToWriteOff'],
  ['costaRica', { discount: 10, nature: 'Cliente' }],
  ['mexico', { importRequestTemp: '102434561234567' }],
  ['mexico', { importRequestTemp: '10243456123456' }, 'rememberThatThePedimentoFieldMustHave15Digits'],
  ['mexico', { importRequestTemp: '10-24-3456-1234' }, notDigits],
  ['mexico', { importRequestTemp: '' }, notDigits],
  // Sale tickets have no import numbers.
  ['mexico', { importRequestTemp: '' }, undefined, 'saleTicket'],
])('in %s a line with %j gets the error %s', (country, typed, message, documentInvoice = 'invoice') => {
  // The kind is an invoice in each row. Only `documentInvoice` makes one of them a sale ticket.
  const document = contextOf('invoice', { country: country as 'colombia', typed: { documentInvoice } });
  const problem = firstProblem({ record: { ...line(), ...typed }, document }, lineChecks);
  // Without an expected message the right side is undefined, the same as the message of a missing
  // problem.
  expect(problem?.message).toBe(message && label(message as 'price'));
});

// The last row has an item without a unit, which passes even where only services are sold.
test.each([
  ['SERVICES', 'unit', onlyServices],
  ['SERVICES', 'service', undefined],
  ['PRODUCTS', 'service', noServices],
  ['PRODUCTS', 'unit', undefined],
  ['PRODUCTS_SERVICES', 'unit', undefined],
  ['SERVICES', undefined, undefined],
] as const)('a sale of %s with an item whose unit is %s gets the error %s', (saleConcept, unit, message) => {
  const document = contextOf('invoice', { country: 'argentina', typed: { saleConcept } });
  // The unit belongs to the item's inventory, where the check looks for it.
  const record = line({}, { ...cup, inventory: { unit } });
  expect(firstProblem({ record, document }, lineChecks)?.message).toBe(message && label(message));
});

/**
 * The document's warehouse in the cases below. Its id 2 is the key to look for in `stocks`.
 */
const shop = { id: 2, name: '', status: 'active', initialQuantity: 0 };

/**
 * Checks a line with this quantity. `others` are the quantities of the item's other lines. With `stored`, the first of
 * them is the old quantity of the checked line.
 */
function checkQuantity(
  name: DocumentName,
  quantity: number,
  availableQuantity?: number | null,
  {
    negativeSale = false,
    others = [] as number[],
    stored = undefined as object | undefined,
    warehouse = undefined as Warehouse | undefined,
    stocks = undefined as Record<number, number> | undefined,
  } = {},
) {
  // Object.entries gives the ids as text, so the place "2" has to match the document's warehouse
  // 2.
  const warehouses =
    stocks && Object.entries(stocks).map(([id, stock]) => ({ ...shop, id, availableQuantity: stock }));
  // A case that leaves out `availableQuantity` gets undefined here, which stands for an item
  // without a stock. That differs from null, an empty stock.
  const item = { ...cup, inventory: { availableQuantity, negativeSale, warehouses } };
  const lines = others.map((other) => line({ quantity: other }, item));
  const document = contextOf(name, { typed: { lines, warehouse }, stored });
  // The copy keeps the key of the first line, so checkStock doesn't subtract that line's old
  // quantity. With 13 pieces, a stock of 10 and `others` of [3], nothing is subtracted and the 3
  // of the stored invoice are added, so 13 of 13 are enough.
  const record = stored ? { ...lines[0]!, quantity } : line({ quantity }, item);
  return checkStock({ record, document });
}

/**
 * The quantity is text, so the check has to convert it before adding it to a stock.
 */
const issued = { status: 'open', items: [{ id: '7', name: '', price: 1, quantity: '3' }] };

// The results are computed while this table is built, before its tests run, so an exception in
// checkQuantity fails the whole file and not just one case.
test.each([
  ['all of the stock', 'enough', checkQuantity('invoice', 10, 10)],
  ['more than the stock', 'refuse', checkQuantity('invoice', 10.5, 10)],
  [
    'more than the stock, if the item allows it',
    'ask',
    checkQuantity('invoice', 10.5, 10, { negativeSale: true }),
  ],
  ['0 pieces of an empty stock', 'enough', checkQuantity('invoice', 0, null)],
  ['0 pieces of a negative stock', 'refuse', checkQuantity('invoice', 0, -2)],
  ['an item without a stock, such as a service', 'enough', checkQuantity('invoice', 99)],
  ['what another line leaves of the stock', 'enough', checkQuantity('invoice', 7, 10, { others: [3] })],
  ['more than another line leaves of the stock', 'refuse', checkQuantity('invoice', 8, 10, { others: [3] })],
  [
    'the stock and what the issued invoice has taken',
    'enough',
    checkQuantity('invoice', 13, 10, { others: [3], stored: issued }),
  ],
  [
    'more than the stock and what the issued invoice has taken',
    'refuse',
    checkQuantity('invoice', 14, 10, { others: [3], stored: issued }),
  ],
  [
    'more than the stock on a draft, which has taken nothing',
    'refuse',
    checkQuantity('invoice', 13, 10, { others: [3], stored: { ...issued, status: 'draft' } }),
  ],
  [
    'what the issued invoice has taken from another warehouse',
    'refuse',
    checkQuantity('invoice', 11, 10, {
      others: [3],
      stored: issued,
      warehouse: shop,
    }),
  ],
  [
    'the stock of the document’s warehouse',
    'enough',
    checkQuantity('invoice', 2, 52, { warehouse: shop, stocks: { 1: 50, 2: 2 } }),
  ],
  [
    'more than the stock of the document’s warehouse',
    'refuse',
    checkQuantity('invoice', 3, 52, { warehouse: shop, stocks: { 1: 50, 2: 2 } }),
  ],
  [
    'an item that the warehouse never had',
    'refuse',
    checkQuantity('invoice', 1, 50, { warehouse: shop, stocks: { 1: 50 } }),
  ],
  ['more than the stock on an estimate', 'ask', checkQuantity('estimate', 11, 10)],
  ['more than the stock on a bill', 'enough', checkQuantity('bill', 11, 10)],
])('the stock check for %s gives "%s"', (_, expected, result) => {
  expect(result).toBe(expected);
});
