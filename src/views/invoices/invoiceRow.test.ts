import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { invoiceRow } from './invoiceRow';
import type { Invoice, InvoiceNumbering } from './invoicesService';

await startTranslations();

const numbering: InvoiceNumbering = {
  id: 1,
  prefix: 'B01',
  number: '7',
  documentType: 'saleTicket',
  isElectronic: true,
};

const row = (applicationVersion: CountryVersion, own: Partial<Invoice>, found = false) => {
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion, settings: { canStampInvoices: true } });
  const invoice = { status: 'open', date: '2027-01-10', total: 5, numberTemplate: numbering, ...own };
  return invoiceRow(invoice as Invoice, { found });
};

it.each<[CountryVersion, Partial<Invoice>, string[]]>([
  ['colombia', {}, ['Invoice: B017']],
  ['republicaDominicana', {}, ['Invoice: B017', 'Estado de emisión: Por emitir']],
  ['republicaDominicana', { numberTemplate: { ...numbering, isElectronic: false } }, ['Invoice: B017']],
  [
    'costaRica',
    { stamp: { legalStatus: 'STAMPED_AND_REJECTED' } },
    ['Invoice: B017', 'Estado de emisión: Rechazada'],
  ],
  ['costaRica', { numberTemplate: { ...numbering, documentType: 'provisionalDocument' } }, ['Invoice: B017']],
  ['peru', {}, ['Sale ticket: B01-7']],
  ['peru', { numberTemplate: { ...numbering, documentType: 'remission' } }, []],
  ['mexico', {}, ['Sale ticket: B017']],
])('in %s a row of %o says %o', (country, own, lines) => {
  expect(row(country, own).lines).toEqual([...lines, '10/01/2027']);
});

it('calls a Mexican ticket an invoice where it was searched for', () => {
  expect(row('mexico', {}, true).lines[0]).toBe('Invoice: B017');
  expect(row('peru', {}, true).lines[0]).toBe('Sale ticket: B01-7');
});

it('shows foreign money with its sign', () => {
  expect(row('colombia', { currency: { code: 'EUR', symbol: '€' } }).amount).toBe('€5.00');
});
