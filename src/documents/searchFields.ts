import type { Field } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import type { InvoiceSearchFilter } from '@/views/invoices/invoicesService';

/** The search fields of document lists, besides the number. `party` is the label for the client or provider. */
export const searchFieldsFor = (party: MessageKey): Field<{ record: InvoiceSearchFilter }>[] => [
  { kind: 'text', path: 'client', label: party },
  { kind: 'day', path: 'startDate', label: 'creationDate' },
  // The service compares `endDate` with the due date.
  { kind: 'day', path: 'endDate', label: 'expirationDate' },
];

export const searchFields = searchFieldsFor('client');
