import { type CountryVersion, getCompanyCountry } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import type { InvoiceNumbering } from '@/views/invoices/invoicesService';
import { documentNumber } from './documentNumber';

const words: Record<string, MessageKey | undefined> = {
  invoice: 'specializedInvoice',
  saleTicket: 'saleTicket',
};

/** Where lists call a sale ticket by its name: always, or unless it was searched for. */
const tellsTickets: Partial<Record<CountryVersion, 'always' | 'unlessFound'>> = {
  peru: 'always',
  mexico: 'unlessFound',
};

/** What an invoice is called in a list, with its number. Some documents have no such line. */
export function numberLine(
  { numberTemplate }: { numberTemplate: Partial<InvoiceNumbering> },
  { found = false } = {},
): string | undefined {
  const tells = tellsTickets[getCompanyCountry()];
  const isTold = tells === 'always' || (tells === 'unlessFound' && !found);
  const word = isTold ? words[numberTemplate.documentType ?? ''] : 'specializedInvoice';
  return word && `${label(word)}: ${documentNumber(numberTemplate, { padded: false })}`;
}
