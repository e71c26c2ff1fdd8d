/*
 * Checks how the texts recognised on a receipt become an amount, a date and a vendor's name. Each
 * test passes typed texts to `readScan` and looks at one field of the result. The tables record
 * the rules for unclear input, such as separators, the order of day and month, and unreadable
 * text.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { readScan } from './scan';

// Fakes just `Date`, so real timers go on working. Today is then fixed, which the text with only a
// time needs, as it is read as today's date.
beforeAll(() => void vi.useFakeTimers({ now: new Date('2027-03-09T12:00:00'), toFake: ['Date'] }));
afterAll(() => void vi.useRealTimers());

const rows = (typeText: string, texts: string[]) =>
  texts.map((valueDetectionText) => ({ typeText, valueDetectionText }));

// An amount paid wins over a total: 120, not 150. Three digits after a separator are thousands, so
// "$ 23.750" is 23750.
test.each<[paid: string[], totals: string[], amount: number]>([
  [['$ 45.90'], ['$ 45.90', '$ 45.90'], 45.9],
  [['$ 120.00'], ['$ 150.00'], 120],
  [['$ 10.00', '$ 20.00'], ['20.00', '$ 20.00'], 20],
  // Of several texts, only one that looks like money is used.
  [['USD 20', '$ 30.50'], [], 30.5],
  [['USD 20', '20,5'], [], 0],
  [[], ['7 items', '$ 23.750'], 23750],
  [[], ['7 items', '1.250,75€'], 1250.75],
  [[], ['1,250.75'], 1250.75],
  // A single text is always used.
  [[], ['COP 45.900'], 45900],
  [[], ['S/. 120.00'], 120],
  [[], ['B/. 12.50'], 12.5],
  [[], ['120.00 S/.'], 120],
  [[], ['Total: 120.00.'], 120],
  [[], ['45,90'], 45.9],
  [[], ['1.250.000,00'], 1250000],
  [[], ['1,250'], 1250],
  // Only two digits after a separator are cents.
  [[], ['12.5'], 125],
  // Not an amount: the number at its beginning is used.
  [[], ['1.2.34'], 1.2],
  [[], ['gratis'], 0],
  [[], [], 0],
])('a receipt with the amounts paid %j and the totals %j has the amount %d', (paid, totals, amount) => {
  // The tax must never be taken as the amount. The totals come before the amounts paid, so the
  // preference for the latter can't result from their position.
  const texts = [...rows('TAX', ['9.99']), ...rows('TOTAL', totals), ...rows('AMOUNT_PAID', paid)];
  expect(readScan(texts, 'colombia').total).toBe(amount);
});

// A number above 12 can't be a month, so "10/23/2023" is read with the month first even outside
// the USA. A day that doesn't exist, such as 31 February, gives an empty date.
test.each<[text: string, date: string, country?: CountryVersion]>([
  ['2023-10-06', '2023-10-06'],
  ['06/10/2023', '2023-10-06'],
  ['06.10.23 14:05', '2023-10-06'],
  ['14:05:59 6-10-2023', '2023-10-06'],
  // In the USA, the month comes first, if that is possible.
  ['06/10/2023', '2023-06-10', 'usa'],
  ['23/10/2023', '2023-10-23', 'usa'],
  ['10/23/2023', '2023-10-23'],
  ['2023/10/06T08:00', '2023-10-06'],
  ['October 6, 2023', '2023-10-06'],
  ['06 Oct 2023', '2023-10-06'],
  ['Fri, Oct. 06/23', '2023-10-06'],
  ['9:41 PM', '2027-03-09'],
  ['31/02/2023', ''],
  ['06 marzo 2023', ''],
  ['ayer', ''],
  ['', ''],
])('"%s" is read as the date "%s"', (text, date, country = 'colombia') => {
  expect(readScan(rows('INVOICE_RECEIPT_DATE', [text]), country).date).toBe(date);
});

test('the vendor’s name is the first text that is marked as NAME or VENDOR_NAME', () => {
  // The address comes first but has another type, and the space after "La 14" has to be trimmed.
  const texts = [...rows('ADDRESS', ['Calle 9']), ...rows('VENDOR_NAME', ['La 14 ']), ...rows('NAME', ['X'])];
  expect(readScan(texts, 'colombia').vendorName).toBe('La 14');
});
