/*
 * Extends the shared search fields with a select for the invoice status, whose first choice has an
 * empty value.
 */
import { invoiceStates } from '@/documents/detail/invoiceState';
import { searchFields } from '@/documents/searchFields';
import type { Field } from '@/forms/fields';
import { label, textOf } from '@/i18n';
import type { InvoiceSearchFilter } from './invoicesService';

/** The search fields of the list, besides the number. */
export const invoiceFilters: Field<{ record: InvoiceSearchFilter }>[] = [
  ...searchFields,
  {
    kind: 'select',
    path: 'status',
    label: 'status',
    // A function, so the texts are looked up when the options are requested, not at import.
    options: () => [
      { value: '', text: label('noneM') },
      ...Object.entries(invoiceStates).map(([value, name]) => ({ value, text: textOf(name) })),
    ],
  },
];
