import { beforeEach, expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { openBalanceRow, type OpenDocument, reports, totalOf } from './openBalances';

await startTranslations();

const dollars = (exchangeRate?: string | number) => ({ code: 'USD', exchangeRate });
const open = (own: Partial<OpenDocument>): OpenDocument => ({
  id: 1,
  date: '2027-01-30',
  balance: 100,
  ...own,
});

beforeEach(() => {
  // In Greenwich it is tomorrow already.
  vi.setSystemTime('2027-01-31T03:00:00Z');
  storage.write('ledmor_companyDetails', {
    id: 1,
    applicationVersion: 'colombia',
    currency: { code: 'COP', symbol: '$' },
  });
});

it.each<[string, Partial<OpenDocument>[], number]>([
  ['nothing', [], 0],
  ['numbers and texts', [{}, { balance: '12.5' }], 112.5],
  ['another currency, by its own rate', [{ currency: dollars('3.14159') }], 314.16],
  [
    'each converted balance in whole cents',
    [
      { balance: 12.5, currency: dollars(3.3333) },
      { balance: 12.5, currency: dollars(3.3333) },
    ],
    83.34,
  ],
  ['the company’s own currency as it is', [{ currency: { code: 'COP' } }], 100],
  ['no document of a later day', [{}, { date: '2027-01-31' }], 100],
  ['no amount without a rate', [{}, { currency: dollars() }], NaN],
  ['no amount at a rate of nothing', [{ currency: dollars('0') }], NaN],
])('adds up %s', (_, documents, total) => {
  expect(totalOf(documents.map(open))).toBe(total);
});

it('shows what is open in the company’s currency, under the document’s number', () => {
  const bill = open({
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
