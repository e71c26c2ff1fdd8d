import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { commonFields, type LineRules } from '@/documents/form/lineFields';
import { type LineContext, taxesOf } from '@/documents/line';
import { currencySymbolOf } from '@/documents/rows';
import type { Check } from '@/forms/checks';
import { label, type MessageKey } from '@/i18n';
import { lineTotal } from './totals';

const { product, tax, quantity } = commonFields;

const refusal = (message: MessageKey, check: Partial<Check<LineContext>>): Check<LineContext> => ({
  ...check,
  message,
  showDialog: () => presentAlert(label(message), label('upsAProblemHasOccurred')),
});

/** What the sheet of a concept asks for: a value, which may be negative, and no discount. */
export const lineRules: LineRules = {
  fields: [
    product,
    { kind: 'amount', number: 'price', path: 'price', label: 'value', negative: true },
    tax,
    quantity,
    { kind: 'text', path: 'observations', label: 'observations' },
    {
      kind: 'info',
      label: 'total',
      text: ({ record, document }) =>
        filters.currency(
          lineTotal({ ...record, tax: taxesOf(record) }),
          currencySymbolOf(document.record.currencyTemp),
        ),
    },
  ],
  checks: [
    refusal('youMustChooseACategory', { required: 'name' }),
    refusal('categoryMustHaveAValue', { path: 'price', isInvalid: ({ record }) => !record.price }),
    refusal('theAmountMustBeGreaterThan0', {
      path: 'quantity',
      isInvalid: ({ record }) => !(Number(record.quantity) > 0),
    }),
  ],
};
