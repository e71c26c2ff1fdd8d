import { beforeEach, expect, it } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import type { StoredDocument, StoredLine } from '../stored';
import { dollar, iva, pesos } from '../testContext';
import { balanceRows, notesOf, sumsOf } from './cards';

await startTranslations();

const company: CompanyDetails = {
  id: 1,
  applicationVersion: 'costaRica',
  currency: pesos,
  decimalPrecision: 2,
  multicurrency: true,
};

beforeEach(() => storage.write('ledmor_companyDetails', company));

const serviceTax = { id: 3, name: 'Servicio', percentage: '10' };
const line: StoredLine = { id: 7, name: 'Taza', price: '10', quantity: 3 };

const document = (items: Partial<StoredLine>[], more: Partial<StoredDocument> = {}): StoredDocument => ({
  id: 1,
  date: '2027-01-10',
  total: 99,
  items: items.map((item) => ({ ...line, ...item })),
  ...more,
});

it.each<[string, StoredDocument, string[]]>([
  ['every tax', document([{ tax: [iva, serviceTax] }]), ['30.00', '0.00', '30.00', '5.70', '3.00', '99.00']],
  [
    'one tax on several lines',
    document([{ tax: iva }, { price: 5, tax: [iva] }]),
    ['45.00', '0.00', '45.00', '8.55', '99.00'],
  ],
  [
    'a discount with its reason',
    document([
      { discount: { discount: '10', nature: 'x' } },
      { discount: 0, discountObject: { discount: 50 } },
    ]),
    ['60.00', '18.00', '42.00', '99.00'],
  ],
  [
    'amounts that rounding would lose',
    document([
      { price: 0.004, quantity: 1 },
      { price: 0.004, quantity: 1 },
    ]),
    ['0.01', '0.00', '0.01', '99.00'],
  ],
  [
    'the total in the company’s currency, every tax at its exact rate',
    document([{ price: 1.5, quantity: 1, tax: [{ ...iva, percentage: '12.5' }, serviceTax] }], {
      currency: { ...dollar, exchangeRate: '10.333' },
    }),
    ['1.50', '0.00', '1.50', '0.19', '0.15', '99.00', '18.99'],
  ],
])('adds up %s', (_, document, amounts) => {
  expect(sumsOf('invoice', document).map(({ amount }) => amount.replace(/^[^\d]+/, ''))).toEqual(amounts);
});

it('shows 0 without a minus after a discount of 100 %', () => {
  const gifts = document([{ price: 2.23, quantity: 3, discount: 100 }], { total: 0 });
  expect(sumsOf('invoice', gifts).map(({ amount }) => amount)).toEqual([
    '$6.69',
    '- $6.69',
    '$0.00',
    '$0.00',
  ]);
});

it('shows no total in the company’s currency if the company has only one currency', () => {
  const inDollars = document([{}], { currency: dollar });
  expect(sumsOf('invoice', inDollars, { ...company, multicurrency: false })).toHaveLength(4);
});

it('subtracts payments and retentions from the stored total', () => {
  const settled = { total: 100, retentions: [{}], retentionsTotalInCurrecyInvoice: '2.5', totalPaid: 40 };
  expect(balanceRows({ ...settled, balance: 57.5 }).map(({ amount }) => amount)).toEqual([
    '$100.00',
    '- $2.50',
    '- $40.00',
    '$57.50',
  ]);
});

it('shows comments even if there are no other notes', () => {
  expect(notesOf({ comments: [{ id: 1, comment: 'Llamar' }] })).toEqual([
    { heading: 'Comments', lines: ['- Llamar'] },
  ]);
});
