/*
 * Builds the cards of the detail page for one base invoice with small changes per country, and
 * compares the title, the stamp text and the summary lines. The company details are written to
 * storage before the cards are built, and the country's own detail rules are loaded for each row.
 * The rows list only the lines that vary, while the due date and the cost center are added in the
 * test itself.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { startTranslations } from '@/i18n';
import { loadInvoiceRules } from './countries';
import { invoiceCards } from './invoiceCards';
import type { Invoice } from './invoicesService';

// The expected texts are translated ones, so the translations have to be loaded before a test
// builds its cards.
await startTranslations();

/**
 * Prefix "F1" and number "7" make "F17" in most rows. Peru's lines join them with a hyphen, as
 * "F1-7".
 */
const invoice: Invoice = {
  id: 1,
  status: 'open',
  date: '2027-01-10',
  dueDate: '2027-01-31',
  client: { id: 1, name: 'Ana' },
  numberTemplate: { id: 1, prefix: 'F1', number: '7', documentType: 'invoice' },
  items: [],
  total: 0,
  costCenter: { id: 1, name: 'Norte' },
  stamp: { legalStatus: 'STAMPED_AND_ACCEPTED' },
};

/**
 * The changes are merged at the top level only, so a changed number template replaces the whole
 * object. That's why the ticket copies the prefix and number, and why rows with just an id and a
 * number have neither prefix nor document type.
 */
const ticket: Partial<Invoice> = {
  numberTemplate: { ...invoice.numberTemplate, documentType: 'saleTicket' },
};

const cardsOf = async (country: CountryVersion, changes: Partial<Invoice>) => {
  const dictionary = { specializedInvoice: 'factura' } as object;
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: country, dictionary } as never);
  return invoiceCards({ ...invoice, ...changes }, (await loadInvoiceRules(country)).detail);
};

// The columns are the country, the changes, the title, the stamp text and the varying lines, with
// the line for the number first. A Peruvian document without a type has neither a title nor such a
// line.
it.each<[CountryVersion, Partial<Invoice>, string, string | undefined, string[]]>([
  ['spain', {}, 'Factura F17', 'Comprobante aceptado', ['Factura: F17']],
  ['republicaDominicana', {}, 'Factura F17', 'Comprobante aceptado', ['Factura: F17']],
  [
    'colombia',
    { type: 'EXPORT', paymentForm: 'CASH', deliveryTerm: 'FOB' },
    'Factura F17',
    'Comprobante aceptado',
    [
      'Factura: F17',
      'Invoice type: Factura de exportación',
      'Payment type: Contado',
      'Terms of delivery: Franco a bordo',
    ],
  ],
  [
    'peru',
    { ...ticket, paymentMethod: 'CREDIT' },
    'Sale ticket F1-7',
    'Comprobante aceptado',
    ['Sale ticket: F1-7', 'Forma de pago: Crédito'],
  ],
  ['peru', { numberTemplate: { id: 1, number: '7' } }, '', 'Comprobante aceptado', []],
  [
    'mexico',
    { ...ticket, paymentType: 'PUE', cfdiUse: 'G03' },
    'Sale ticket F17',
    'Comprobante aceptado',
    ['Sale ticket F17', 'Payment method: Single exhibition', 'Gastos en general'],
  ],
  ['mexico', { numberTemplate: { id: 1, number: '7' } }, 'Factura 7', 'Comprobante aceptado', ['Factura 7']],
  [
    'costaRica',
    { contingency: {}, saleCondition: 'CREDIT', economicActivity: '11401', stamp: null },
    'Factura F17',
    '',
    [
      'Factura de contingencia F1-7',
      'Condition of sale: Crédito',
      'Economic activity: 11401 - Cultivo de café',
    ],
  ],
  [
    'costaRica',
    { saleCondition: '02', paymentMethod: 'collection-by-third' },
    'Factura F17',
    'Comprobante aceptado',
    ['Factura: F17', 'Condition of sale: Crédito', 'Payment method: Recaudado por terceros'],
  ],
  [
    'argentina',
    { saleConcept: 'SERVICES', startDateService: '2027-01-01', endDateService: '2027-01-05' },
    'Factura F17',
    'Comprobante aceptado',
    ['Factura: F17', 'Concept: Servicios', 'Service period: 01/01/2027 - 05/01/2027'],
  ],
  [
    'panama',
    { type: 'EXPORT', saleCondition: 'CASH' },
    'Factura F17',
    'Comprobante aceptado',
    ['Factura: F17', 'Tipo de factura: Exportación', 'Forma de pago: Contado'],
  ],
])(
  'in %s, the detail page of an invoice with %o shows "%s", "%s" and %o',
  async (country, changes, title, stamp, lines) => {
    const cards = await cardsOf(country, changes);
    expect([cards.title, cards.stamp]).toEqual([title, stamp]);
    const due = { text: 'Expiration date: 31/01/2027', tone: 'danger' };
    const [number, ...extraTexts] = lines;
    // The due date stands between the number and the country's extra lines, and the cost center
    // comes last. If there is no number line, the empty array disappears in flat(), so the due
    // date comes first.
    expect(cards.summary.lines).toEqual([number ?? [], due, ...extraTexts, 'Cost center: Norte'].flat());
  },
);
