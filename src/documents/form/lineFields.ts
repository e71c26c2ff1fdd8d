/*
 * Describes the inputs in a line's sheet as data: each field names a path in the record, and its
 * functions get the record together with its document. What differs between documents is read from
 * the document's kind and from the rules of its country. Product, tax and quantity are kept apart
 * in an object so that other field lists can reuse them, and the full list places them among its
 * own fields.
 */
import type { Check } from '@/forms/checks';
import { choices, type Field } from '@/forms/fields';
import { label, sentence, t } from '@/i18n';
import type { Tax } from '@/services/taxes';
import { countryLineRules } from '../countryLineRules';
import { isActive } from '../document';
import type { LineContext } from '../line';
import { noTax, taxName } from '../rows';
import { reloadTaxes } from './documentLists';
import { canHaveImportNumbers } from './lineChecks';

/**
 * An existing reason keeps the field visible after the discount is set to 0, so the text can still
 * be seen and cleared.
 */
const showsDiscountReason = ({ record, document }: LineContext): boolean =>
  Boolean(countryLineRules(document.country).needsDiscountReason && (record.discount || record.nature));

const isOfSale = ({ document }: LineContext): boolean => document.kind.isSale;

/** The fields and checks of a line's sheet. */
export interface LineRules {
  fields: readonly Field<LineContext>[];
  checks: readonly Check<LineContext>[];
}

/** The fields that all lines have. */
export const commonFields = {
  product: {
    kind: 'slot',
    slot: 'product',
    path: 'name',
    label: ({ document }) => label(document.kind.labels.line),
  },
  tax: {
    // Only the first tax can be edited. Others stay.
    kind: 'select',
    path: 'tax.0',
    label: 'tax',
    // Without loaded taxes, this returns a function that loads them again instead of a list. An
    // empty list still offers the choice of no tax.
    options({ document }) {
      const { taxes } = document.lists;
      if (!taxes) return () => reloadTaxes(document);
      return [{ value: null, text: noTax() }, ...choices<Tax>(taxes.filter(isActive), taxName)];
    },
    // Reads the line's own tax, not the lists, so it can also name a tax that is inactive or not
    // loaded.
    fallbackText: ({ record: { tax } }) => (tax[0] ? taxName(tax[0]) : noTax()),
  },
  quantity: { kind: 'amount', numberKind: 'quantity', path: 'quantity', label: 'quantity', steps: true },
} satisfies Record<string, Field<LineContext>>;

export const lineFields: Field<LineContext>[] = [
  commonFields.product,
  { kind: 'text', path: 'description', label: 'description', when: isOfSale },
  { kind: 'text', path: 'reference.reference', label: 'reference', when: isOfSale },
  {
    kind: 'amount',
    numberKind: 'price',
    path: 'price',
    label: 'price',
    locked: ({ document }) => !document.kind.canEditPrice(),
  },
  {
    kind: 'amount',
    numberKind: 'discount',
    path: 'discount',
    label: ({ document }) => `${label(countryLineRules(document.country).discountLabel ?? 'discount')} (%)`,
    locked: ({ document }) => !document.kind.canEditDiscount(),
  },
  {
    kind: 'multiline',
    path: 'nature',
    label: () => sentence(t('reasonDiscount'), t('ofTheDiscount'), t('discount')),
    when: showsDiscountReason,
  },
  commonFields.tax,
  commonFields.quantity,
  {
    kind: 'digits',
    path: 'importRequestTemp',
    label: 'importRequest',
    // Both are needed: a document that can have import numbers, and a line whose item is marked
    // for one.
    when: ({ record, document }) => canHaveImportNumbers(document) && Boolean(record.haveimportRequest),
  },
  {
    kind: 'text',
    path: 'observations',
    label: 'observations',
    when: (context) => !isOfSale(context),
  },
];
