import { beforeEach, describe, expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import type { Item } from '@/views/items/itemsService';
import type { DocumentName } from './kinds';
import { editedLine, type LineDraft, lineBody, lineOf, openedLine, taxesOf, withItem } from './line';
import { contextOf, cup, dollar, exempt, iva, line } from './testContext';

const account = { id: 5135, name: 'Servicios', description: 'Luz', depth: 2, isACategory: true } as const;

const inCountry = (applicationVersion: CountryVersion): void =>
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion });

beforeEach(() => inCountry('colombia'));

const reasoned = { discount: 10, nature: 'Cliente' };

test.each([
  ['a text', { discount: '10' }, 10, undefined],
  ['a record', { discount: { ...reasoned, discount: '10' } }, 10, 'Cliente'],
  ['a record beside the number', { discount: 5, discountObject: reasoned }, 10, 'Cliente'],
  ['the number beside an empty record', { discount: '10', discountObject: {} }, 10, undefined],
  ['the number beside a record of 0', { discount: 10, discountObject: { discount: 0 } }, 10, undefined],
  ['a record without a percentage', { discount: {} }, 0, undefined],
  ['nothing', { discount: null }, 0, undefined],
])('a discount is read from %s, and sent as Costa Rica wants it', (_, stored, discount, nature) => {
  inCountry('costaRica');
  const read = line(stored);
  expect(read).toMatchObject({ discount, nature });
  const sent = lineBody(read, contextOf('invoice', { country: 'costaRica' }));
  expect(sent.discount).toEqual(discount ? { discount, nature } : 0);
});

test('elsewhere a record beside a discount says nothing', () => {
  expect(line({ discount: 5, discountObject: reasoned })).toMatchObject({ discount: 5, nature: undefined });
});

const coded = { reference: 'TAZ', type: '01' };

test.each([
  ['a text', 'TAZ', coded, coded],
  ['a text that was typed', 'XL', coded, { reference: 'XL', type: '01' }],
  ['a text whose item is gone', 'TAZ', undefined, { reference: 'TAZ' }],
  ['a record', { reference: 'OLD' }, coded, { reference: 'OLD' }],
  ['none', null, coded, {}],
])('a reference that was stored as %s is sent with what its item says of it', (_, reference, own, sent) => {
  const read = line({ reference }, { reference: own });
  expect(lineBody(read, contextOf('invoice', { country: 'costaRica' })).reference).toEqual(sent);
});

test('a line is sent with what it comes to, and its reference as its country has it', () => {
  const read = line({ price: '2.5', quantity: '4', discount: '10', reference: 'TAZ', tax: iva });
  const sent = {
    price: 2.5,
    quantity: 4,
    subtotal: 10,
    total: 9,
    tax: [iva],
    currencyPrice: { code: 'COP' },
  };
  expect(lineBody(read, contextOf('invoice'))).toMatchObject({ ...sent, reference: 'TAZ' });
  const dominican = contextOf('invoice', { country: 'republicaDominicana' });
  expect(lineBody(read, dominican)).toMatchObject({ ...sent, reference: { reference: 'TAZ' } });
});

describe('a chosen item', () => {
  test.each([
    ['at its base price', {}, 10_000],
    [
      'at the price of the list',
      { typed: { priceList: { id: '2', name: '', status: '', type: 'amount' } } },
      9000,
    ],
    ['in the currency of the document', { typed: { currencyTemp: dollar } }, 2.5],
  ] as const)('enters %s', (_, form, price) => {
    const reduced = { ...cup, discount: { discount: '5' } };
    expect(withItem(undefined, reduced, contextOf('invoice', form))).toMatchObject({
      price,
      quantity: 1,
      discount: 5,
      description: 'Azul',
    });
  });

  test('takes the place of another one, which leaves its quantity and discount', () => {
    const before = line({
      id: 9,
      quantity: 3,
      discount: 5,
      tax: [iva, exempt],
      importRequest: '10  24  3456  1234567',
    });
    const after = withItem(before, cup, contextOf('invoice'));
    expect(after).not.toHaveProperty('importRequest');
    expect(after).toMatchObject({
      key: before.key,
      id: 7,
      quantity: 3,
      discount: 5,
      tax: [iva],
    });
  });

  const former = { ...iva, id: 3, status: 'inactive' };
  const lists = { taxes: [exempt, former] };
  const marked = { ...cup, hasNoIvaDays: true };
  const [sale, correction] = [{}, { stored: {} }];

  test.each<[string, DocumentName, object, Item, unknown[]]>([
    ['its first tax', 'invoice', sale, { ...cup, tax: [iva, exempt] }, [iva]],
    ['no tax that is out of force', 'invoice', { lists }, { ...marked, tax: [former] }, []],
    ["its own where the company's didn't come", 'invoice', { lists: { taxes: undefined } }, cup, [iva]],
    ['a rate of 0 on a day without VAT', 'invoice', sale, marked, [exempt]],
    ['the same where it has none', 'invoice', sale, { ...marked, tax: [] }, [exempt]],
    ['no VAT then on a corrected invoice', 'invoice', correction, marked, []],
    ['no VAT then on a remission', 'remission', sale, marked, []],
    ['its VAT then on an estimate', 'estimate', sale, marked, [iva]],
    ['its VAT then if it is not marked', 'invoice', sale, cup, [iva]],
    ['its VAT on other days', 'invoice', { company: {} }, marked, [iva]],
  ])('has %s', (_, name, form, item, tax) => {
    const document = contextOf(name, { company: { isActiveNoIvaDay: true }, ...form });
    expect(withItem(undefined, item, document).tax).toEqual(tax);
  });

  const mark = { id: 1, name: 'Pedimento', type: 'boolean', key: 'importRequest', status: 'active' } as const;
  const barcode = { ...mark, id: 2, key: 'barcode' };

  test.each([
    ['ticked', '1', [barcode, mark], true],
    ['ticked, and the fields are unknown', 1, undefined, true],
    ['ticked in a field that was closed', 1, [barcode, { ...mark, status: 'inactive' }], false],
    ['not ticked', '0', [barcode, mark], false],
  ])('asks for its import number where its mark is %s', (_, value, customFields, isAsked) => {
    const imported = {
      ...cup,
      customFields: [
        { ...barcode, value: 1 },
        { ...mark, value },
      ],
    };
    const document = contextOf('invoice', { country: 'mexico', lists: { customFields } });
    expect(withItem(undefined, imported, document).haveimportRequest).toBe(isAsked);
  });

  test('on a bill costs what was paid for it last, and stays worth that', () => {
    const document = contextOf('bill', { typed: { currencyTemp: dollar } });
    const bought = withItem(undefined, cup, document, { price: 8000, code: 'COP' });
    expect(bought).toMatchObject({ price: 2, discount: 0, observations: 'Azul', priceLists: [] });
    expect(withItem(bought, cup, document).price).toBe(2);
  });

  test('can be an account, which says neither price nor tax', () => {
    const before: LineDraft = { ...line({ tax: [iva] }), price: 500 };
    const chosen = withItem(before, account, contextOf('bill'));
    expect(chosen).toMatchObject({
      name: 'Servicios',
      typeItem: 'category',
      observations: 'Luz',
      price: 500,
      tax: [iva],
      priceLists: [],
    });
    const noted = { ...before, observations: 'Marzo' };
    expect(withItem(noted, account, contextOf('expense'))).toMatchObject({
      description: 'Luz',
      observations: 'Marzo',
    });
  });
});

test.each([
  ['a typed price is rounded', { price: 1234.567 }, { price: 1234.57 }],
  ['an empty discount is 0', { discount: null }, { discount: 0 }],
  ['no tax was chosen', { tax: [null] }, { tax: [] }],
  [
    'digits of an import',
    { importRequestTemp: '102434561234567' },
    { importRequest: '10  24  3456  1234567' },
  ],
])('a sheet leaves a line behind: %s', (_, typed, left) => {
  expect(editedLine({ record: { ...line(), ...typed }, document: contextOf('invoice') })).toMatchObject(left);
});

test('a tax that the line has already counts once, and stays when the former first is chosen again', () => {
  const document = contextOf('expense');
  const sheet = openedLine(line({ tax: [iva, exempt] }));
  sheet.tax[0] = exempt;
  expect(editedLine({ record: sheet, document }).tax).toEqual([exempt]);
  const other = withItem(sheet, account, document);
  for (const { tax } of [sheet, other]) tax[0] = iva;
  expect([sheet, other].map(taxesOf)).toEqual([[iva, exempt], [iva]]);
});

test('a price that nobody typed keeps its decimals', () => {
  const lines = [line({ price: 5 }), line({ price: 0.123456 })];
  const document = contextOf('invoice', { typed: { lines } });
  expect(editedLine({ record: { ...lines[1]!, quantity: 2 }, document }).price).toBe(0.123456);
  const bill = contextOf('bill');
  const bought = withItem(undefined, cup, bill, { price: 12.3456, code: 'COP' });
  expect(editedLine({ record: bought, document: bill }).price).toBe(12.3456);
});

test.each([
  ['10  24  3456  1234567', '102434561234567'],
  ['', undefined],
])('of the import number "%s" the sheet shows %s', (importRequest, importRequestTemp) => {
  expect(line({ importRequest })).toMatchObject({ importRequestTemp });
});

test('a line whose item is gone still has all that was stored', () => {
  const stored = { id: 9, name: 'Bandeja', price: '5', quantity: '2', tax: [null] };
  expect(lineOf(stored)).toMatchObject({
    price: 5,
    quantity: 2,
    tax: [],
    priceLists: [],
  });
});
