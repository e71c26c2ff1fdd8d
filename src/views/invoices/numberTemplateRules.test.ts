/*
 * Checks which number templates an invoice can use, which one is preselected and which type a
 * stored invoice gets, under the rules of several countries. A country's overrides are loaded and
 * merged over the default rules, then `numberTemplatesFor` filters the shared list and
 * `selectDefault` picks from what is left. A default that the invoice can't use is therefore never
 * a candidate.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { NumberTemplate } from '@/services/numberTemplates';
import { loadInvoiceRules } from './countries';
import {
  completeNumberTemplate,
  type InvoiceType,
  numberTemplatesFor,
  withDefaultRules,
} from './numberTemplateRules';

const template = (id: number, more: Partial<NumberTemplate> = {}): NumberTemplate => ({
  id,
  name: `Serie ${id}`,
  documentType: 'invoice',
  status: 'active',
  ...more,
});

/**
 * Template 3 is a default but inactive, so only an invoice that already has it may show it.
 * Template 5 is for exports: Costa Rica keeps it apart, while the other countries here offer it
 * with the ordinary ones.
 */
const templates = [
  template(1),
  template(2, { isDefault: true }),
  template(3, { isDefault: true, status: 'inactive' }),
  template(4, { documentType: 'saleTicket' }),
  template(5, { subDocumentType: 'EXPORT_INVOICE' }),
  template(6, { documentType: 'provisionalDocument' }),
];
const withoutDefault = templates.filter(({ isDefault }) => !isDefault);

const rulesOf = async (country: CountryVersion) =>
  withDefaultRules((await loadInvoiceRules(country)).numberTemplateRules);

// Mexico goes by position and takes 1 although 2 is the default. Without a default, Spain selects
// nothing, while Peru and Costa Rica fall back to the first usable template.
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
  'in %s, an invoice with %j can use the number templates %j and gets %s, or %s if none is the default',
  async (country, invoiceType, ids, selected, selectedWithoutDefault) => {
    const rules = await rulesOf(country);
    const usable = numberTemplatesFor(templates, invoiceType, rules);
    expect(usable.map(({ id }) => id)).toEqual(ids);
    expect(rules.selectDefault(usable)?.id).toBe(selected);
    const usableWithoutDefault = numberTemplatesFor(withoutDefault, invoiceType, rules);
    expect(rules.selectDefault(usableWithoutDefault)?.id).toBe(selectedWithoutDefault);
  },
);

test('a stored invoice keeps its number and number template, even if the template is inactive', () => {
  // The string id '3' has to match the list's numeric 3. Name and status then come from the list,
  // prefix and number from the invoice.
  const stored = completeNumberTemplate({ id: '3', prefix: 'F', number: '12' }, templates);
  expect(stored).toMatchObject({ name: 'Serie 3', status: 'inactive', prefix: 'F', number: 12 });
  const usable = numberTemplatesFor(templates, { documentInvoice: 'invoice' }, withDefaultRules(), stored);
  expect(usable.map(({ id }) => id)).toEqual([1, 2, 5, '3']);
});

test.each<[CountryVersion, number, InvoiceType]>([
  ['mexico', 4, { documentInvoice: 'saleTicket' }],
  ['spain', 1, { documentInvoice: 'invoice' }],
  ['costaRica', 5, { documentInvoice: 'invoice', invoiceTypeCRI: 'EXPORT' }],
  ['costaRica', 6, { documentInvoice: 'provisionalDocument', invoiceTypeCRI: undefined }],
])('in %s, a stored invoice with number template %i has the type %j', async (country, id, invoiceType) => {
  const rules = await rulesOf(country);
  const template = templates.find((candidate) => candidate.id === id)!;
  // `toEqual` treats an undefined property like a missing one, so the last row accepts a type with
  // or without the key `invoiceTypeCRI`.
  expect(rules.readInvoiceType(template, {})).toEqual(invoiceType);
});
