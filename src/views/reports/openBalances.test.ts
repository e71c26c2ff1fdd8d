/*
 * Checks which documents count towards the total of a report, how their balances are converted and
 * rounded, and what a row shows. The clock and the company are set before each test, because the
 * code under test reads both: the date decides what is already owed, and the company's currency
 * decides what is foreign.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { openBalanceRow, type OpenDocument, reports, totalOf } from './openBalances';

await startTranslations();

const dollars = (exchangeRate?: string | number) => ({ code: 'USD', exchangeRate });
/**
 * By default a document of 100 in the company's currency, dated on the tests' "today", so it
 * counts.
 */
const documentOf = (overrides: Partial<OpenDocument>): OpenDocument => ({
  id: 1,
  date: '2027-01-30',
  balance: 100,
  ...overrides,
});

beforeEach(() => {
  // Still January 30 in Bogotá, the time zone of the tests.
  vi.setSystemTime('2027-01-31T03:00:00Z');
  // With COP as the company's currency, the documents in USD are foreign.
  storage.write('ledmor_companyDetails', {
    id: 1,
    applicationVersion: 'colombia',
    currency: { code: 'COP', symbol: '$' },
  });
});

it.each<[string, number, Partial<OpenDocument>[]]>([
  ['no documents', 0, []],
  ['a balance that is a number and one that is a text', 112.5, [{}, { balance: '12.5' }]],
  ['a balance in dollars with an exchange rate', 314.16, [{ currency: dollars('3.14159') }]],
  [
    'converted balances, each rounded to cents,',
    83.34,
    [
      { balance: 12.5, currency: dollars(3.3333) },
      { balance: 12.5, currency: dollars(3.3333) },
    ],
  ],
  ['a balance in the company’s own currency', 100, [{ currency: { code: 'COP' } }]],
  ['documents of today and tomorrow', 100, [{}, { date: '2027-01-31' }]],
  ['pesos, and dollars without an exchange rate,', NaN, [{}, { currency: dollars() }]],
  ['a balance in dollars with a rate of 0', NaN, [{ currency: dollars('0') }]],
])('the total of %s is %d', (_, total, documents) => {
  // The rounding row gives 12.5 × 3.3333 = 41.66625, so 41.67 twice makes 83.34, while rounding
  // only the sum would give 83.33. `toBe` also accepts `NaN` as equal to `NaN`.
  expect(totalOf(documents.map(documentOf))).toBe(total);
});

it('shows the balance in the company’s currency, and the document’s number if it has one', () => {
  const bill = documentOf({
    provider: { name: 'Central' },
    numberTemplate: { prefix: 'FC', number: '12' },
    currency: dollars(4000),
  });
  // The amount is 100 × 4000, in the company's currency.
  expect(openBalanceRow(reports.payable, bill, false)).toEqual({
    title: 'Central',
    lines: ['Supplier invoice: FC12', '30/01/2027'],
    amount: '$400,000.00',
  });
  // An empty number removes the whole line and leaves no gap before the date.
  expect(openBalanceRow(reports.payable, { ...bill, numberTemplate: { number: '' } }, false).lines).toEqual([
    '30/01/2027',
  ]);
});
