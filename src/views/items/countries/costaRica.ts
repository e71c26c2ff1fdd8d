/*
 * Adds a reference type, a tariff heading, a product code and a unit to the item form, and shows
 * the codes in the details. The reference type depends on the reference: its field appears, and
 * its check applies, once a reference is entered.
 */
import { codeSets } from '@/codes/sets';
import { optionalRow } from '@/components/details';
import { filters } from '@/core/filters';
import { codeChoices } from '@/forms/fields';
import { label } from '@/i18n';
import type { ItemCheck, ItemContext, ItemCountryRules, ItemField } from '../item';
import type { ItemDetailRules } from '../itemDetails';
import {
  isNotInventoried,
  productKeyBody,
  productKeyField,
  showProductKey,
  unitField,
  unitList,
  unitRequired,
} from './shared';

const detail: ItemDetailRules = {
  // The reference can be plain text, which has no type. `typeof null` is "object", too, hence the
  // `?.`.
  codes: ({ reference, tariffHeading, productKey }) => [
    ...optionalRow(
      label('referenceType'),
      typeof reference === 'object' && filters.referenceTypeCRI(reference?.type),
    ),
    ...optionalRow(label('tariffHeading'), tariffHeading),
    ...optionalRow(label('productOrServiceCode'), productKey),
  ],
};

const hasReference = ({ record }: ItemContext): boolean => Boolean(record.reference.reference);

const referenceType: ItemField = {
  kind: 'select',
  path: 'reference.type',
  label: 'referenceType',
  // This only marks the field. The check below enforces it, and not for inventoried items.
  showAsRequired: () => true,
  when: hasReference,
  options: () => codeChoices(codeSets.referenceTypeCRI),
};

/** Inventoried items skip these checks. */
const checks: ItemCheck[] = [
  {
    required: 'reference.type',
    when: (context) => isNotInventoried(context) && hasReference(context),
    message: 'RememberThatIfYouEnterAnReferenceSelectAReferenceRate',
  },
  {
    when: (context) => isNotInventoried(context) && Boolean(context.record.tariffHeading),
    path: 'tariffHeading',
    // Needs exactly 12 letters, digits or underscores: "190590900000" passes, "19059090000" has
    // 11, and "1905-9090000" has 12 characters but contains a hyphen.
    isInvalid: ({ record }) => !/^\w{12}$/.test(record.tariffHeading!),
    message: 'tariffHeadingTextValidation',
  },
  unitRequired,
];

export default {
  adaptStoredRecord: showProductKey,
  lists: unitList,
  fields: {
    belowReference: [referenceType],
    belowPrice: [{ kind: 'text', path: 'tariffHeading', label: 'tariffHeading' }, productKeyField()],
    unit: [unitField()],
  },
  checks,
  // Sends the reference as an object, so that its type goes with it.
  body: (context) => ({ ...productKeyBody(context), reference: context.record.reference }),
  detail,
} satisfies ItemCountryRules as ItemCountryRules;
