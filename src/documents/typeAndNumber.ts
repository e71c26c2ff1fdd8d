import { type CountryVersion, getCompanyCountry } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import type { InvoiceNumberTemplate } from '@/views/invoices/invoicesService';
import { documentNumber } from './documentNumber';

const labels: Record<string, MessageKey | undefined> = {
  invoice: 'specializedInvoice',
  saleTicket: 'saleTicket',
};

/** The countries whose lists distinguish sale tickets from invoices. Other lists call both "invoice". */
const countriesWithTypes: Partial<Record<CountryVersion, 'always' | 'exceptInSearch'>> = {
  peru: 'always',
  mexico: 'exceptInSearch',
};

/** The type and number of an invoice in a list. `undefined` if the type has no label. */
export function typeAndNumber(
  { numberTemplate }: { numberTemplate: Partial<InvoiceNumberTemplate> },
  { isSearchResult = false } = {},
): string | undefined {
  const rule = countriesWithTypes[getCompanyCountry()];
  const showsType = rule === 'always' || (rule === 'exceptInSearch' && !isSearchResult);
  const type = showsType ? labels[numberTemplate.documentType ?? ''] : 'specializedInvoice';
  return type && `${label(type)}: ${documentNumber(numberTemplate, { padded: false })}`;
}
