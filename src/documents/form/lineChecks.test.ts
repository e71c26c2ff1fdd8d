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
  ['mexico', { importRequestTemp: '' }, undefined, 'saleTicket'],
])('in %s a line with %j', (version, typed, refusal, documentInvoice = 'invoice') => {
  const document = contextOf('invoice', { country: version as 'colombia', typed: { documentInvoice } });
  const problem = firstProblem({ record: { ...line(), ...typed }, document }, lineChecks);
  expect(problem?.message).toBe(refusal && label(refusal as 'price'));
});

test.each([
  ['SERVICES', 'unit', onlyServices],
  ['SERVICES', 'service', undefined],
  ['PRODUCTS', 'service', noServices],
  ['PRODUCTS', 'unit', undefined],
  ['PRODUCTS_SERVICES', 'unit', undefined],
  ['SERVICES', undefined, undefined],
] as const)('a sale of %s and an item by the %s', (saleConcept, unit, refusal) => {
  const document = contextOf('invoice', { country: 'argentina', typed: { saleConcept } });
  const record = line({}, { ...cup, inventory: { unit } });
  expect(firstProblem({ record, document }, lineChecks)?.message).toBe(refusal && label(refusal));
});

const shop = { id: 2, name: '', status: 'active', initialQuantity: 0 };

/** The answer for so many, of which there are so many, with what the document has of the item already. */
function answer(
  name: DocumentName,
  quantity: number,
  availableQuantity?: number | null,
  {
    negativeSale = false,
    others = [] as number[],
    stored = undefined as object | undefined,
    warehouse = undefined as Warehouse | undefined,
    places = undefined as Record<number, number> | undefined,
  } = {},
) {
  const warehouses =
    places && Object.entries(places).map(([id, own]) => ({ ...shop, id, availableQuantity: own }));
  const item = { ...cup, inventory: { availableQuantity, negativeSale, warehouses } };
  const lines = others.map((one) => line({ quantity: one }, item));
  const document = contextOf(name, { typed: { lines, warehouse }, stored });
  const record = stored ? { ...lines[0]!, quantity } : line({ quantity }, item);
  return checkStock({ record, document });
}

const issued = { status: 'open', items: [{ id: '7', name: '', price: 1, quantity: '3' }] };

test.each([
  ['all there is', answer('invoice', 10, 10), 'enough'],
  ['half a piece more', answer('invoice', 10.5, 10), 'refuse'],
  ['more, which is allowed', answer('invoice', 10.5, 10, { negativeSale: true }), 'ask'],
  ['none of nothing', answer('invoice', 0, null), 'enough'],
  ['none of less than nothing', answer('invoice', 0, -2), 'refuse'],
  ['something without a stock', answer('invoice', 99), 'enough'],
  ['what another line leaves', answer('invoice', 7, 10, { others: [3] }), 'enough'],
  ['more than another line leaves', answer('invoice', 8, 10, { others: [3] }), 'refuse'],
  [
    'what an issued invoice has taken, too',
    answer('invoice', 13, 10, { others: [3], stored: issued }),
    'enough',
  ],
  ['more than that', answer('invoice', 14, 10, { others: [3], stored: issued }), 'refuse'],
  [
    'what a draft would have taken',
    answer('invoice', 13, 10, { others: [3], stored: { ...issued, status: 'draft' } }),
    'refuse',
  ],
  [
    'what it has taken out of another warehouse',
    answer('invoice', 11, 10, {
      others: [3],
      stored: issued,
      warehouse: shop,
    }),
    'refuse',
  ],
  [
    'what its warehouse has',
    answer('invoice', 2, 52, { warehouse: shop, places: { 1: 50, 2: 2 } }),
    'enough',
  ],
  [
    'what only another one has',
    answer('invoice', 3, 52, { warehouse: shop, places: { 1: 50, 2: 2 } }),
    'refuse',
  ],
  [
    'what its warehouse never had',
    answer('invoice', 1, 50, { warehouse: shop, places: { 1: 50 } }),
    'refuse',
  ],
  ['more on an estimate', answer('estimate', 11, 10), 'ask'],
  ['more on a bill', answer('bill', 11, 10), 'enough'],
])('%s', (_, given, expected) => {
  expect(given).toBe(expected);
});
