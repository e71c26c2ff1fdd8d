/*
 * Checks which series number an invoice in each country, which one a new invoice starts with, and
 * what a stored invoice's series says of its type. The tests run the real country overrides on top
 * of the default rules, against one small list of series. Filtering comes first and the choice
 * second, so the expected ids also fix the order that `defaultOrFirst` depends on.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { NumberTemplate } from '@/services/numberTemplates';
import { invoiceCountry } from './countries';
import { completeNumberTemplate, type InvoiceType, numberTemplatesFor, withDefaultRules } from './numberings';

const series = (id: number, more: Partial<NumberTemplate> = {}): NumberTemplate => ({
  id,
  name: `Serie ${id}`,
  documentType: 'invoice',
  status: 'active',
  ...more,
});

const templates = [
  series(1),
  series(2, { isDefault: true }),
  series(3, { isDefault: true, status: 'inactive' }),
  series(4, { documentType: 'saleTicket' }),
  series(5, { subDocumentType: 'EXPORT_INVOICE' }),
  series(6, { documentType: 'provisionalDocument' }),
];
/**
 * Leaves 1, 4, 5 and 6. Since 2 is the only active default, this is what brings out each country's
 * fallback.
 */
const withoutDefault = templates.filter(({ isDefault }) => !isDefault);

const rulesOf = async (country: CountryVersion) =>
  withDefaultRules((await invoiceCountry(country)).numberTemplateRules);

// The last two columns are the choice with and without a default. For Spain they are 2 and
// undefined, for Peru 2 and 1; Mexico gives 1 both times, because it ignores the default.
test.each<[CountryVersion, InvoiceType, number[], number | undefined, number | undefined]>([
  ['spain', { documentInvoice: 'invoice' }, [1, 2, 5], 2, undefined],
  ['mexico', { documentInvoice: 'invoice' }, [1, 2, 5], 1, 1],
  ['peru', { documentInvoice: 'invoice' }, [1, 2, 5], 2, 1],
  ['peru', { documentInvoice: 'saleTicket' }, [4], 4, 4],
  ['costaRica', { documentInvoice: 'invoice' }, [1, 2], 2, 1],
  ['costaRica', { documentInvoice: 'invoice', invoiceTypeCRI: 'EXPORT' }, [5], 5, 5],
  ['costaRica', { documentInvoice: 'invoice', invoiceTypeCRI: 'SALE_TICKET' }, [4], 4, 4],
  ['costaRica', { documentInvoice: 'provisionalDocument' }, [6], 6, 6],
])(
  'in %s %j can have the series %j and starts with %s, or %s',
  async (country, document, ids, first, otherwise) => {
    const rules = await rulesOf(country);
    const offered = numberTemplatesFor(templates, document, rules);
    expect(offered.map(({ id }) => id)).toEqual(ids);
    expect(rules.selectDefault(offered)?.id).toBe(first);
    // The optional chaining matters for Spain, where nothing is selected once the default is gone.
    expect(rules.selectDefault(numberTemplatesFor(withoutDefault, document, rules))?.id).toBe(otherwise);
  },
);

test('a stored invoice keeps its number, also in a series that is no longer in use', () => {
  const stored = completeNumberTemplate({ id: '3', prefix: 'F', number: '12' }, templates);
  expect(stored).toMatchObject({ name: 'Serie 3', status: 'inactive', prefix: 'F', number: 12 });
  const offered = numberTemplatesFor(templates, { documentInvoice: 'invoice' }, withDefaultRules(), stored);
  // Series 3 is inactive and fails the filter, so it is in the result only as the stored one,
  // which is put last and keeps its string id.
  expect(offered.map(({ id }) => id)).toEqual([1, 2, 5, '3']);
});

test.each<[CountryVersion, number, InvoiceType]>([
  ['mexico', 4, { documentInvoice: 'saleTicket' }],
  ['spain', 1, { documentInvoice: 'invoice' }],
  ['costaRica', 5, { documentInvoice: 'invoice', invoiceTypeCRI: 'EXPORT' }],
  ['costaRica', 6, { documentInvoice: 'provisionalDocument', invoiceTypeCRI: undefined }],
])('in %s the series %i tells what its invoices are', async (country, id, document) => {
  // The rules read the type from the series alone here, as the stored invoice passed with it is
  // empty.
  const rules = await rulesOf(country);
  expect(
    rules.readInvoiceType(
      templates.find((one) => one.id === id)!,
      {},
    ),
  ).toEqual(document);
});
