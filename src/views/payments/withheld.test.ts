import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { StoredLine } from '@/documents/stored';
import { taxTypesOf, withheldAmount } from './withheld';

const iva = { id: 1, name: 'IVA', percentage: '19.00', type: 'IVA', status: 'active' };
const reduced = { ...iva, id: 2, percentage: '5.00' };
const consumption = { id: 3, name: 'ICO', percentage: 8, type: 'ICO', status: 'active' };
const former = { id: 4, name: 'Timbre', percentage: 1, type: 'TIMBRE', status: 'inactive' };

const line = (price: number, own?: Partial<StoredLine>): StoredLine => ({
  id: 7,
  name: 'Taza',
  price,
  quantity: 1,
  ...own,
});

/** 1,000 after discounts, with 190 and 50 of VAT. */
const items = [line(1250, { quantity: '0.8', tax: [iva] }), line(2000, { discount: '50', tax: reduced })];

it.each<[string, string | undefined, number | string, StoredLine[], number, CountryVersion?, 'unread'?]>([
  ['all taxes of its type', 'IVA', '15.00', items, 36],
  ['such taxes without the list of the company, too', 'IVA', 15, items, 36, undefined, 'unread'],
  ['nothing, where no line has such a tax', 'ICO', 10, items, 0],
  ['the price, where the company has no such tax', 'FUENTE', 2.5, items, 50],
  ['the price, where such a tax is out of force', 'TIMBRE', 2.5, items, 50],
  ['the price, without a type', undefined, 2.5, items, 50],
  ['the price for two thirds of the Mexican VAT', 'IVA', '10.660', items, 213.2, 'mexico'],
  ['the tax for other parts of the Mexican VAT', 'IVA', '10.67', items, 25.61, 'mexico'],
  ['the price after a reasoned discount', 'RENTA', 2, [line(100, { discount: { discount: 10 } })], 1.8],
  ['half a cent, upwards', 'RENTA', 1, [line(100.5)], 1.01],
])('is withheld on %s', (_, type, percentage, lines, amount, country = 'colombia', unread) => {
  const retention = { id: 9, name: 'Retención', percentage, type };
  const taxes = unread ? undefined : [iva, consumption, former];
  expect(withheldAmount(retention, { items: lines }, { taxes, country })).toBe(amount);
});

it('two rates of VAT are one type of tax', () => {
  const both = line(100, { tax: [iva, consumption] });
  expect(taxTypesOf({ items: [...items, both] })).toEqual([{ type: 'IVA' }, { type: 'ICO' }]);
});
