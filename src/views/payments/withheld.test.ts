/*
 * Checks which base a retention is calculated on, the taxes of its type or the price, and how the
 * result is rounded. It also checks that taxes are grouped by type. The cases share two lines that
 * together cost 2,000 and carry 240 of VAT.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { StoredLine } from '@/documents/stored';
import { taxTypesOf, withheldAmount } from './withheld';

const iva = { id: 1, name: 'IVA', percentage: '19.00', type: 'IVA', status: 'active' };
/**
 * Missing from the company's list below, yet its 50 counts towards the 36 in the first case, since
 * taxes are matched by type.
 */
const reduced = { ...iva, id: 2, percentage: '5.00' };
const consumption = { id: 3, name: 'ICO', percentage: 8, type: 'ICO', status: 'active' };
const former = { id: 4, name: 'Timbre', percentage: 1, type: 'TIMBRE', status: 'inactive' };

const line = (price: number, overrides?: Partial<StoredLine>): StoredLine => ({
  id: 7,
  name: 'Taza',
  price,
  quantity: 1,
  ...overrides,
});

/** Each line costs 1,000 after its discount, plus 190 or 50 of VAT. */
const items = [line(1250, { quantity: '0.8', tax: [iva] }), line(2000, { discount: '50', tax: reduced })];

// 15% of the 240 of VAT is 36, and 2.5% of the 2,000 is 50. For Mexico, 10.66% applies to the
// price and gives 213.2, while 10.67% applies to the tax: 25.608, rounded to 25.61. The last case
// gives 1.005, which binary fractions store slightly too low, so simple rounding could return 1.
it.each<[string, string | undefined, number | string, StoredLine[], number, CountryVersion?, 'noList'?]>([
  ['all taxes of its type', 'IVA', '15.00', items, 36],
  ['all taxes of its type if the company’s list is missing', 'IVA', 15, items, 36, undefined, 'noList'],
  ['nothing if no line has a tax of its type', 'ICO', 10, items, 0],
  ['the price if the company has no tax of its type', 'FUENTE', 2.5, items, 50],
  ['the price if the tax of its type is inactive', 'TIMBRE', 2.5, items, 50],
  ['the price if it has no type', undefined, 2.5, items, 50],
  ['the price for two thirds of the Mexican VAT', 'IVA', '10.660', items, 213.2, 'mexico'],
  ['the tax for other percentages of the Mexican VAT', 'IVA', '10.67', items, 25.61, 'mexico'],
  ['the price after a discount in an object', 'RENTA', 2, [line(100, { discount: { discount: 10 } })], 1.8],
  ['the price, with half a cent rounded up', 'RENTA', 1, [line(100.5)], 1.01],
])(
  'a retention is calculated from %s',
  (_, type, percentage, lines, amount, country = 'colombia', noList) => {
    const retention = { id: 9, name: 'Retención', percentage, type };
    // `undefined` stands for a list that couldn't be loaded, which differs from a list without the
    // type.
    const taxes = noList ? undefined : [iva, consumption, former];
    expect(withheldAmount(retention, { items: lines }, { taxes, country })).toBe(amount);
  },
);

it('two rates of VAT are one type of tax', () => {
  const both = line(100, { tax: [iva, consumption] });
  // The types come in the order in which they first appear, although VAT occurs on three lines.
  expect(taxTypesOf({ items: [...items, both] })).toEqual([{ type: 'IVA' }, { type: 'ICO' }]);
});
