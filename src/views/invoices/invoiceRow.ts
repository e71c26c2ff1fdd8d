import { isNonEmptyText } from '@/components/details';
import { type CountryVersion, getCompanyCountry, getCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import { documentCurrencySymbol, type DocumentRow } from '@/documents/detail/cards';
import { invoiceState } from '@/documents/detail/invoiceState';
import { typeAndNumber } from '@/documents/typeAndNumber';
import { ucfirst } from '@/i18n';
import type { Invoice } from './invoicesService';

interface StampStatus {
  /** The text for a response of the tax authority. */
  text: (legalStatus: string) => string;
  /** Whether an invoice without a stamp still needs one. */
  awaitsStamp: (invoice: Invoice) => boolean;
}

/** The countries whose list shows whether invoices are stamped. */
const stampStatuses: Partial<Record<CountryVersion, StampStatus>> = {
  costaRica: {
    text: (legalStatus) => ucfirst(filters.legalStatusListCRI(legalStatus)),
    awaitsStamp: ({ numberTemplate }) => numberTemplate.documentType !== 'provisionalDocument',
  },
  republicaDominicana: {
    text: filters.legalStatusListDOM,
    awaitsStamp: ({ numberTemplate }) => Boolean(numberTemplate.isElectronic),
  },
};

function stampLine(invoice: Invoice): string | undefined {
  const stampStatus = stampStatuses[getCompanyCountry()];
  if (!stampStatus || !getCompanyDetails()?.settings?.canStampInvoices) return undefined;
  const { stamp } = invoice;
  const waitingText = !stamp && stampStatus.awaitsStamp(invoice) ? 'Por emitir' : '';
  const text = stamp?.legalStatus ? stampStatus.text(stamp.legalStatus) : waitingText;
  return text && `Estado de emisión: ${text}`;
}

/** An invoice in the list, or in the results of a search (`isSearchResult`). */
export const invoiceRow = (invoice: Invoice, { isSearchResult = false } = {}): DocumentRow => ({
  title: invoice.client?.name ?? '',
  lines: [
    typeAndNumber(invoice, { isSearchResult }),
    stampLine(invoice),
    filters.dateFormat(invoice.date),
  ].filter(isNonEmptyText),
  amount: filters.currency(invoice.total, documentCurrencySymbol(invoice)),
  state: invoiceState(invoice.status),
});
