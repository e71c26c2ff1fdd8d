/*
 * Follows a document line through its life: read from a stored response, given a product, edited
 * in its sheet and sent back. Two sources of the country matter: reading a line uses the company
 * in storage, while sending it uses the country of the document context. Most expectations match
 * only part of a line, but arrays in them must match in full, so an extra tax fails.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import type { Item } from '@/views/items/itemsService';
import type { DocumentName } from './kinds';
import { copyLine, editedLine, lineBody, type LineDraft, lineOf, taxesOf, withProduct } from './line';
import { contextOf, cup, dollar, exempt, iva, line } from './testContext';

const category = { id: 5135, name: 'Servicios', description: 'Luz', depth: 2, isACategory: true } as const;

const inCountry = (applicationVersion: CountryVersion): void =>
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion });

// Resets the country before each test, so that the Costa Rican cases don't affect those that
// follow.
beforeEach(() => inCountry('colombia'));

const discountWithReason = { discount: 10, nature: 'Cliente' };

// The object wins over the number beside it: 5 with an object of 10 is read as 10. An object that
// is empty or has 0 doesn't count, so there the number 10 stays.
test.each([
  ['a text', 10, undefined, { discount: '10' }],
  ['an object', 10, 'Cliente', { discount: { ...discountWithReason, discount: '10' } }],
  ['a number and an object', 10, 'Cliente', { discount: 5, discountObject: discountWithReason }],
  ['a number and an empty object', 10, undefined, { discount: '10', discountObject: {} }],
  ['a number and an object with 0', 10, undefined, { discount: 10, discountObject: { discount: 0 } }],
  ['an object without a percentage', 0, undefined, { discount: {} }],
  ['null', 0, undefined, { discount: null }],
])(
  'in Costa Rica, a discount stored as %s is read as %i with the reason %s; if it is not 0, it is sent as an object',
  (_, discount, nature, stored) => {
    // The helper for lines takes no country, so it must be in storage before the line is read.
    inCountry('costaRica');
    const loaded = line(stored);
    expect(loaded).toMatchObject({ discount, nature });
    const sent = lineBody(loaded, contextOf('invoice', { country: 'costaRica' }));
    expect(sent.discount).toEqual(discount ? { discount, nature } : 0);
  },
);

test('in other countries, the discount is read from the number, not from the object beside it', () => {
  expect(line({ discount: 5, discountObject: discountWithReason })).toMatchObject({
    discount: 5,
    nature: undefined,
  });
});

const referenceWithType = { reference: 'TAZ', type: '01' };

// The type comes from the item, even if the texts differ: "XL" is sent with the item's type "01".
// A stored object is sent as it is, without a type from the item, and a line without a reference
// doesn't take over the item's.
test.each([
  ['a text', 'TAZ', referenceWithType, referenceWithType],
  ['a text that differs from the item’s', 'XL', referenceWithType, { reference: 'XL', type: '01' }],
  ['a text whose item was deleted', 'TAZ', undefined, { reference: 'TAZ' }],
  ['an object', { reference: 'OLD' }, referenceWithType, { reference: 'OLD' }],
  ['none', null, referenceWithType, {}],
])(
  'a reference that was stored as %s (%j), with %j in the item, is sent as %j',
  (_, reference, itemReference, sent) => {
    const loaded = line({ reference }, { reference: itemReference });
    expect(lineBody(loaded, contextOf('invoice', { country: 'costaRica' })).reference).toEqual(sent);
  },
);

test('a line is sent with its amounts, and its reference as text or object, depending on the country', () => {
  const loaded = line({ price: '2.5', quantity: '4', discount: '10', reference: 'TAZ', tax: iva });
  // 2.5 × 4 is a subtotal of 10, and the discount of 10 % leaves 9. The total is before tax,
  // although the line has one. Amounts that were stored as text are sent as numbers.
  const sent = {
    price: 2.5,
    quantity: 4,
    subtotal: 10,
    total: 9,
    tax: [iva],
    currencyPrice: { code: 'COP' },
  };
  expect(lineBody(loaded, contextOf('invoice'))).toMatchObject({ ...sent, reference: 'TAZ' });
  const dominican = contextOf('invoice', { country: 'republicaDominicana' });
  expect(lineBody(loaded, dominican)).toMatchObject({ ...sent, reference: { reference: 'TAZ' } });
});

describe('a chosen item', () => {
  // The base price of 10,000 becomes 2.5 in dollars, a rate of 4000. The price list gives its own
  // price of 9000 instead of the base price.
  test.each([
    ['at its base price', {}, 10_000],
    [
      'at the price of the list',
      { typed: { priceList: { id: '2', name: '', status: '', type: 'amount' } } },
      9000,
    ],
    ['in the currency of the document', { typed: { currencyTemp: dollar } }, 2.5],
  ] as const)('is added %s', (_, form, price) => {
    const discountedCup = { ...cup, discount: { discount: '5' } };
    expect(withProduct(undefined, discountedCup, contextOf('invoice', form))).toMatchObject({
      price,
      quantity: 1,
      discount: 5,
      description: 'Azul',
    });
  });

  test('replaces the item of a line, but the line keeps its quantity and discount', () => {
    // Everything that belongs to the old item differs from the cup, so leftovers show: the second
    // tax and the import number must go, while the key stays and the line keeps its place.
    const before = line({
      id: 9,
      quantity: 3,
      discount: 5,
      tax: [iva, exempt],
      importRequest: '10  24  3456  1234567',
    });
    const after = withProduct(before, cup, contextOf('invoice'));
    expect(after).not.toHaveProperty('importRequest');
    expect(after).toMatchObject({
      key: before.key,
      id: 7,
      quantity: 3,
      discount: 5,
      tax: [iva],
    });
  });

  const inactiveTax = { ...iva, id: 3, status: 'inactive' };
  const lists = { taxes: [exempt, inactiveTax] };
  const vatFreeCup = { ...cup, hasNoIvaDays: true };
  const [newDocument, storedDocument] = [{}, { stored: {} }];

  // On a day without VAT, the kind's `vatFreeTax` decides: a new invoice has "zero", a stored
  // invoice and a remission have "none", and an estimate has "itemTax". If the company's taxes are
  // missing, the item's tax can't be looked up among them and is kept.
  test.each<[string, DocumentName, object, Item, unknown[]]>([
    ['its first tax', 'invoice', newDocument, { ...cup, tax: [iva, exempt] }, [iva]],
    ['no inactive tax', 'invoice', { lists }, { ...vatFreeCup, tax: [inactiveTax] }, []],
    [
      "its own tax if the company's couldn't be loaded",
      'invoice',
      { lists: { taxes: undefined } },
      cup,
      [iva],
    ],
    ['a rate of 0 on a day without VAT', 'invoice', newDocument, vatFreeCup, [exempt]],
    [
      'a rate of 0 on a day without VAT, even if it has no tax',
      'invoice',
      newDocument,
      { ...vatFreeCup, tax: [] },
      [exempt],
    ],
    ['no tax on a day without VAT, on a stored invoice', 'invoice', storedDocument, vatFreeCup, []],
    ['no tax on a day without VAT, on a remission', 'remission', newDocument, vatFreeCup, []],
    ['its VAT on a day without VAT, on an estimate', 'estimate', newDocument, vatFreeCup, [iva]],
    ['its VAT on a day without VAT, if it is not marked as VAT-free', 'invoice', newDocument, cup, [iva]],
    ['its VAT on other days', 'invoice', { company: {} }, vatFreeCup, [iva]],
  ])('has %s', (_, name, form, item, tax) => {
    // The form is spread last, so a row can replace the company: an empty one turns the day
    // without VAT off.
    const document = contextOf(name, { company: { isActiveNoIvaDay: true }, ...form });
    expect(withProduct(undefined, item, document).tax).toEqual(tax);
  });

  const importField = {
    id: 1,
    name: 'Pedimento',
    type: 'boolean',
    key: 'importRequest',
    status: 'active',
  } as const;
  // This field is ticked on the item in every row, so a check that ignored the key would give the
  // unticked row an import number.
  const barcode = { ...importField, id: 2, key: 'barcode' };

  // The value can be a number or a text, and "0" must count as not ticked although it is a truthy
  // string. If the custom fields are missing, nothing says that the field is inactive, so the tick
  // is enough.
  test.each([
    ['ticked', true, '1', [barcode, importField]],
    ['ticked, and the custom fields could not be loaded', true, 1, undefined],
    ['ticked, but inactive', false, 1, [barcode, { ...importField, status: 'inactive' }]],
    ['not ticked', false, '0', [barcode, importField]],
  ])('whose custom field is %s has an import number: %s', (_, hasNumber, value, customFields) => {
    // The item's own copy of the field is active in all rows. Whether it is inactive comes from
    // the document's list.
    const imported = {
      ...cup,
      customFields: [
        { ...barcode, value: 1 },
        { ...importField, value },
      ],
    };
    const document = contextOf('invoice', { country: 'mexico', lists: { customFields } });
    expect(withProduct(undefined, imported, document).haveimportRequest).toBe(hasNumber);
  });

  test('on a bill has the price of its latest purchase, in the currency of the bill', () => {
    const document = contextOf('bill', { typed: { currencyTemp: dollar } });
    // 8000 pesos at 4000 per dollar are 2 dollars.
    const bought = withProduct(undefined, cup, document, { price: 8000, code: 'COP' });
    expect(bought).toMatchObject({ price: 2, discount: 0, observations: 'Azul', priceLists: [] });
    // Without a latest purchase, the line keeps its price of 2. The item's base price would be
    // 2.5.
    expect(withProduct(bought, cup, document).price).toBe(2);
  });

  test('can be a category, and then the line keeps its price and taxes', () => {
    const before: LineDraft = { ...line({ tax: [iva] }), price: 500 };
    const chosen = withProduct(before, category, contextOf('bill'));
    expect(chosen).toMatchObject({
      name: 'Servicios',
      typeItem: 'category',
      observations: 'Luz',
      price: 500,
      tax: [iva],
      priceLists: [],
    });
    // An expense puts the product's description in `description`, a bill in `observations`. So the
    // observations typed here must survive on an expense.
    const withObservations = { ...before, observations: 'Marzo' };
    expect(withProduct(withObservations, category, contextOf('expense'))).toMatchObject({
      description: 'Luz',
      observations: 'Marzo',
    });
  });
});

// The 15 digits are split into groups of 2, 2, 4 and 7, joined by two blanks.
test.each([
  ['a typed price is rounded', { price: 1234.567 }, { price: 1234.57 }],
  ['an empty discount is 0', { discount: null }, { discount: 0 }],
  ['no tax is an empty list', { tax: [null] }, { tax: [] }],
  [
    'the import number is grouped with blanks',
    { importRequestTemp: '102434561234567' },
    { importRequest: '10  24  3456  1234567' },
  ],
])('in an edited line, %s', (_, typed, edited) => {
  expect(editedLine({ record: { ...line(), ...typed }, document: contextOf('invoice') })).toMatchObject(
    edited,
  );
});

test('a tax that is selected twice counts once; if the first is changed back, the line has both taxes again, unless its product was replaced', () => {
  const document = contextOf('expense');
  const sheet = copyLine(line({ tax: [iva, exempt] }));
  // Now both entries are the exempt tax. Only the result of the edit drops the repeated one; the
  // sheet keeps its second entry, so changing the first back restores both.
  sheet.tax[0] = exempt;
  expect(editedLine({ record: sheet, document }).tax).toEqual([exempt]);
  // Must come before the loop: replacing the product fixes the taxes as they count now, one exempt
  // tax, so the loop's change leaves only the VAT.
  const withNewProduct = withProduct(sheet, category, document);
  for (const { tax } of [sheet, withNewProduct]) tax[0] = iva;
  expect([sheet, withNewProduct].map(taxesOf)).toEqual([[iva, exempt], [iva]]);
});

test('a price that the user has not edited keeps its decimals', () => {
  // The two lines have different prices, so the edited one must be compared with its own original
  // price, not with that of the first line.
  const lines = [line({ price: 5 }), line({ price: 0.123456 })];
  const document = contextOf('invoice', { typed: { lines } });
  expect(editedLine({ record: { ...lines[1]!, quantity: 2 }, document }).price).toBe(0.123456);
  const bill = contextOf('bill');
  // This line isn't among the document's lines, and still its price from the purchase isn't taken
  // for a typed one and rounded.
  const bought = withProduct(undefined, cup, bill, { price: 12.3456, code: 'COP' });
  expect(editedLine({ record: bought, document: bill }).price).toBe(12.3456);
});

test.each([
  ['10  24  3456  1234567', '102434561234567'],
  ['', undefined],
])('the field for the import number "%s" has the value %s', (importRequest, importRequestTemp) => {
  // An empty import number gives `undefined`, not an empty text.
  expect(line({ importRequest })).toMatchObject({ importRequestTemp });
});

test('a line whose item was deleted keeps its stored data', () => {
  const stored = { id: 9, name: 'Bandeja', price: '5', quantity: '2', tax: [null] };
  // Without an item, the amounts are still turned from text into numbers, the empty tax entry is
  // dropped, and the price lists are an empty list instead of missing.
  expect(lineOf(stored)).toMatchObject({
    price: 5,
    quantity: 2,
    tax: [],
    priceLists: [],
  });
});
