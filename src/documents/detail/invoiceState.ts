import { getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { type Message, textOf, ucfirst } from '@/i18n';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { DocumentRow } from './cards';

export const invoiceStates: Record<Invoice['status'], Message> = {
  open: 'openInvoice',
  closed: 'closedInvoice',
  void: () => ucfirst(getDictionary().voidInvoice),
  draft: 'draftInvoice',
};

export const invoiceState = (status: Invoice['status']): DocumentRow['state'] =>
  invoiceStates[status] && { text: textOf(invoiceStates[status]), tone: filters.statusColor(status) };
