import { type CountryVersion, getCompanyCountry } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import type { InvoiceNumberTemplate } from '@/views/invoices/invoicesService';
import { documentNumber } from './documentNumber';

const labels: Record<string, MessageKey | undefined> = {
  invoice: 'specializedInvoice',
  saleTicket: 'saleTicket',
};

/** The countries whose lists label sale tickets as such, not as invoices: always, or not in search results. */
const showsTicketLabel: Partial<Record<CountryVersion, 'always' | 'notInSearch'>> = {
  peru: 'always',
  mexico: 'notInSearch',
};

/** The type and number of an invoice in a list. `undefined` if the type has no label. */
export function numberLine(
  { numberTemplate }: { numberTemplate: Partial<InvoiceNumberTemplate> },
  { isSearchResult = false } = {},
): string | undefined {
  const rule = showsTicketLabel[getCompanyCountry()];
  const showsType = rule === 'always' || (rule === 'notInSearch' && !isSearchResult);
  const type = showsType ? labels[numberTemplate.documentType ?? ''] : 'specializedInvoice';
  return type && `${label(type)}: ${documentNumber(numberTemplate, { padded: false })}`;
}
