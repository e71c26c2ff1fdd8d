/*
 * Describes the form for one line of an expense as data: its fields, its checks, and a total that
 * is worked out from the line being edited. A price of 0 is refused, but one of -50 passes.
 */
import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import { commonFields, type LineRules } from '@/documents/form/lineFields';
import { type LineContext, taxesOf } from '@/documents/line';
import { currencySymbolOf } from '@/documents/rows';
import type { Check } from '@/forms/checks';
import { label, type MessageKey } from '@/i18n';
import { lineTotal } from './totals';

const { product, tax, quantity } = commonFields;

/**
 * `message` comes after the spread, so the check and its alert have the same text.
 */
const checkWithAlert = (message: MessageKey, check: Partial<Check<LineContext>>): Check<LineContext> => ({
  ...check,
  message,
  showDialog: () => presentAlert(label(message), label('upsAProblemHasOccurred')),
});

/** The fields and checks of an expense's line. Its price may be negative, and it has no discount. */
export const lineRules: LineRules = {
  fields: [
    product,
    { kind: 'amount', numberKind: 'price', path: 'price', label: 'value', allowsNegative: true },
    tax,
    quantity,
    { kind: 'text', path: 'observations', label: 'observations' },
    {
      kind: 'info',
      label: 'total',
      // Uses the same `lineTotal` as the request's body, so the total shown follows the same
      // calculation as the one sent.
      text: ({ record, document }) =>
        filters.currency(
          lineTotal({ ...record, tax: taxesOf(record) }),
          currencySymbolOf(document.record.currencyTemp),
        ),
    },
  ],
  checks: [
    checkWithAlert('youMustChooseACategory', { required: 'name' }),
    checkWithAlert('categoryMustHaveAValue', { path: 'price', isInvalid: ({ record }) => !record.price }),
    checkWithAlert('theAmountMustBeGreaterThan0', {
      path: 'quantity',
      // Written as a negation so that text that isn't a number fails too: `NaN <= 0` would be
      // false and let it through.
      isInvalid: ({ record }) => !(Number(record.quantity) > 0),
    }),
  ],
};
