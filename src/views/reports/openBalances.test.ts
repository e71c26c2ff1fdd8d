import { beforeEach, expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { openBalanceRow, type OpenDocument, reports, totalOf } from './openBalances';

await startTranslations();

const dollars = (exchangeRate?: string | number) => ({ code: 'USD', exchangeRate });
const documentOf = (overrides: Partial<OpenDocument>): OpenDocument => ({
  id: 1,
  date: '2027-01-30',
  balance: 100,
  ...overrides,
});

beforeEach(() => {
  // Still January 30 in Bogotá, where the tests run.
  vi.setSystemTime('2027-01-31T03:00:00Z');
  storage.write('ledmor_companyDetails', {
    id: 1,
    applicationVersion: 'colombia',
    currency: { code: 'COP', symbol: '$' },
  });
});

it.each<[string, Partial<OpenDocument>[], number]>([
  ['no documents', [], 0],
  ['balances that are numbers or texts', [{}, { balance: '12.5' }], 112.5],
  ['another currency with the document’s exchange rate', [{ currency: dollars('3.14159') }], 314.16],
  [
    'converted balances after rounding them to cents',
    [
      { balance: 12.5, currency: dollars(3.3333) },
      { balance: 12.5, currency: dollars(3.3333) },
    ],
    83.34,
  ],
  ['the company’s own currency without a rate', [{ currency: { code: 'COP' } }], 100],
  ['only documents until today', [{}, { date: '2027-01-31' }], 100],
  ['another currency without a rate to NaN', [{}, { currency: dollars() }], NaN],
  ['another currency with a rate of 0 to NaN', [{ currency: dollars('0') }], NaN],
])('adds up %s', (_, documents, total) => {
  expect(totalOf(documents.map(documentOf))).toBe(total);
});

it('shows the balance in the company’s currency and the number if there is one', () => {
  const bill = documentOf({
    provider: { name: 'Central' },
    numberTemplate: { prefix: 'FC', number: '12' },
    currency: dollars(4000),
  });
  expect(openBalanceRow(reports.payable, bill, false)).toEqual({
    title: 'Central',
    lines: ['Supplier invoice: FC12', '30/01/2027'],
    amount: '$400,000.00',
  });
  expect(openBalanceRow(reports.payable, { ...bill, numberTemplate: { number: '' } }, false).lines).toEqual([
    '30/01/2027',
  ]);
});
