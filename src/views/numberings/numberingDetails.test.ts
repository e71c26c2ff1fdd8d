/*
 * Checks what the detail page shows for number templates of several countries. Each row changes a
 * few properties of one base template, builds the rows with the country's loaded rules and
 * compares them as plain texts, in order. The number of the next document has its own function and
 * its own test.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { startTranslations } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import { loadNumberTemplateRules } from './countries';
import { nextNumberRows, numberTemplateRows } from './numberingDetails';

await startTranslations();

/**
 * Automatic, so a row has to switch `autoincrement` off to see that the prefix and the final
 * number disappear.
 */
const template: NumberTemplate = { id: 1, name: 'A', documentType: 'invoice', autoincrement: true };

// The expected list is complete: a final number of 0 must not appear, and neither may an empty
// row. The last two rows differ in the option alone, which drops the document type.
it.each<[CountryVersion, Partial<NumberTemplate>, string[], { hidesDocumentType?: boolean }?]>([
  [
    'mexico',
    { prefix: 'A', nextInvoiceNumber: '7', maxInvoiceNumber: 0 },
    ['Prefix: A', 'Automatic numbering'],
  ],
  ['mexico', { autoincrement: false, prefix: 'A', maxInvoiceNumber: 9 }, ['Manual numbering']],
  [
    'costaRica',
    { subDocumentType: 'EXPORT_INVOICE' },
    ['Document type: Factura de exportación', 'Automatic numbering'],
  ],
  [
    'peru',
    { documentType: 'transportationReceipt' },
    ['Document type: Transportation receipt', 'Automatic numbering'],
  ],
  [
    'peru',
    { documentType: 'saleTicket', invoiceText: 'Gracias' },
    ['Document type: Boleta de venta', 'Pie de boleta: Gracias', 'Automatic numbering'],
  ],
  [
    'peru',
    { documentType: 'remission', invoiceText: 'Gracias' },
    ['Document type: Remisión', 'Resolution: Gracias', 'Automatic numbering'],
  ],
  [
    'republicaDominicana',
    { documentType: 'bill', subDocumentType: { code: 'B11', name: 'Compras' }, branchOffice: 'Centro' },
    ['Document type: Conduce', 'Tipo: Compras', 'Sucursal: Centro', 'Automatic numbering'],
  ],
  [
    'argentina',
    { subDocumentType: 'INVOICE_X', isDefault: true },
    ['Document: Factura de venta', 'Document type: Factura tipo X', 'Favorite', 'Automatic numbering'],
  ],
  ['argentina', { documentType: 'contingency' }, ['Document: Punto de venta CAEA', 'Automatic numbering']],
  ['argentina', { documentType: 'contingency' }, ['Automatic numbering'], { hidesDocumentType: true }],
])('in %s, the detail page of a template with %o shows %o', async (country, changes, shown, options) => {
  const rows = numberTemplateRows(
    { ...template, ...changes },
    await loadNumberTemplateRules(country),
    options,
  );
  // Turns a row into "heading: line". A row without a heading, such as "Favorite", becomes its
  // line alone, because `filter` drops the missing heading before the join.
  const texts = rows.map(({ heading, lines }) =>
    [heading, ...lines.map((line) => (typeof line === 'string' ? line : line.text))]
      .filter(Boolean)
      .join(': '),
  );
  expect(texts).toEqual(shown);
});

it('shows the next number only if numbers are automatic and there is one', () => {
  expect(nextNumberRows({ ...template, nextInvoiceNumber: 7 })).toEqual([
    { label: 'Next number', amount: '7' },
  ]);
  // The text "0" is truthy, so this case depends on the numeric comparison.
  expect(nextNumberRows({ ...template, nextInvoiceNumber: '0' })).toEqual([]);
  expect(nextNumberRows({ ...template, nextInvoiceNumber: 7, autoincrement: false })).toEqual([]);
});
