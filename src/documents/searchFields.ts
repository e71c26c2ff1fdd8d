import type { Field } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import type { InvoiceSearchFilter } from '@/views/invoices/invoicesService';

/** What lists of documents can be searched by, beside the number. The other party has its word. */
export const searchFieldsFor = (party: MessageKey): Field<{ record: InvoiceSearchFilter }>[] => [
  { kind: 'text', path: 'client', label: party },
  { kind: 'day', path: 'startDate', label: 'creationDate' },
  { kind: 'day', path: 'endDate', label: 'expirationDate' },
];

export const searchFields = searchFieldsFor('client');
