import { isNonEmptyText } from '@/components/details';
import { type CountryVersion, getCompanyCountry, getCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { documentCurrencySymbol, type DocumentRow } from '@/documents/detail/cards';
import { invoiceState } from '@/documents/detail/invoiceState';
import { numberLine } from '@/documents/numberLine';
import { ucfirst } from '@/i18n';
import type { Invoice } from './invoicesService';

interface Emission {
  /** What the tax authority's answer is called. */
  text: (legalStatus: string) => string;
  /** Whether an invoice without an answer is still to be issued. */
  waits: (invoice: Invoice) => boolean;
}

/** Where the list tells whether an invoice was issued. */
const emissions: Partial<Record<CountryVersion, Emission>> = {
  costaRica: {
    text: (legalStatus) => ucfirst(filters.legalStatusListCRI(legalStatus)),
    waits: ({ numberTemplate }) => numberTemplate.documentType !== 'provisionalDocument',
  },
  republicaDominicana: {
    text: filters.legalStatusListDOM,
    waits: ({ numberTemplate }) => Boolean(numberTemplate.isElectronic),
  },
};

function emissionLine(invoice: Invoice): string | undefined {
  const emission = emissions[getCompanyCountry()];
  if (!emission || !getCompanyDetails()?.settings?.canStampInvoices) return undefined;
  const { stamp } = invoice;
  const waiting = !stamp && emission.waits(invoice) ? 'Por emitir' : '';
  const text = stamp?.legalStatus ? emission.text(stamp.legalStatus) : waiting;
  return text && `Estado de emisión: ${text}`;
}

/** An invoice in the list, or among the rows that were searched for. */
export const invoiceRow = (invoice: Invoice, { found = false } = {}): DocumentRow => ({
  title: invoice.client?.name ?? '',
  lines: [numberLine(invoice, { found }), emissionLine(invoice), filters.dateFormat(invoice.date)].filter(
    isNonEmptyText,
  ),
  amount: filters.currency(invoice.total, documentCurrencySymbol(invoice)),
  state: invoiceState(invoice.status),
});
