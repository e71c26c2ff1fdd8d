/*
 * Builds list rows for several countries and compares their lines and amounts. The row code takes
 * no country as an argument, so the helper writes the company details to storage before it builds
 * a row.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { invoiceRow } from './invoiceRow';
import type { Invoice, InvoiceNumberTemplate } from './invoicesService';

// Must finish before the cases run, because they expect translated texts.
await startTranslations();

const numberTemplate: InvoiceNumberTemplate = {
  id: 1,
  prefix: 'B01',
  number: '7',
  documentType: 'saleTicket',
  isElectronic: true,
};

/**
 * `changes` is spread last and only one level deep, so a case that changes one property of the
 * template has to repeat the others.
 */
const row = (applicationVersion: CountryVersion, changes: Partial<Invoice>, isSearchResult = false) => {
  // Without `canStampInvoices`, no country would get the stamp line.
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion, settings: { canStampInvoices: true } });
  const invoice = { status: 'open', date: '2027-01-10', total: 5, numberTemplate, ...changes };
  return invoiceRow(invoice as Invoice, { isSearchResult });
};

// A legal status takes precedence over "Por emitir", which needs a missing stamp and a template
// that awaits one. The provisional document has neither, so its empty stamp line is filtered out.
it.each<[CountryVersion, Partial<Invoice>, string[]]>([
  ['colombia', {}, ['Invoice: B017']],
  ['republicaDominicana', {}, ['Invoice: B017', 'Estado de emisión: Por emitir']],
  ['republicaDominicana', { numberTemplate: { ...numberTemplate, isElectronic: false } }, ['Invoice: B017']],
  [
    'costaRica',
    { stamp: { legalStatus: 'STAMPED_AND_REJECTED' } },
    ['Invoice: B017', 'Estado de emisión: Rechazada'],
  ],
  [
    'costaRica',
    { numberTemplate: { ...numberTemplate, documentType: 'provisionalDocument' } },
    ['Invoice: B017'],
  ],
  ['peru', {}, ['Sale ticket: B01-7']],
  ['peru', { numberTemplate: { ...numberTemplate, documentType: 'remission' } }, []],
  ['mexico', {}, ['Sale ticket: B017']],
])('in %s, the row of an invoice with %o shows %o', (country, changes, lines) => {
  expect(row(country, changes).lines).toEqual([...lines, '10/01/2027']);
});

it('names a Mexican sale ticket "invoice" in search results', () => {
  expect(row('mexico', {}, true).lines[0]).toBe('Invoice: B017');
  expect(row('peru', {}, true).lines[0]).toBe('Sale ticket: B01-7');
});

it('shows foreign currencies with their symbol', () => {
  expect(row('colombia', { currency: { code: 'EUR', symbol: '€' } }).amount).toBe('€5.00');
});
