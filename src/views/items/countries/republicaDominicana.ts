import { optionalRow } from '@/components/details';
import { choices, filterChoices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label } from '@/i18n';
import type { ItemContext, ItemCountryRules, ItemField } from '../item';
import type { ItemDetailRules } from '../itemDetails';
import { isInventoried } from '../stock';
import { unitField, unitList, unitText } from './shared';

/** The reference type is always "None", because users can't choose one in this country. */
const detail: ItemDetailRules = {
  codes: ({ reference, productKey }) => [
    ...optionalRow(label('referenceType'), reference && label('noneM')),
    ...optionalRow(label('productKey'), productKey),
  ],
};

/** Products and services have different units. The stored unit stays if it suits the type. */
function unitFor({ record, stored, lists }: ItemContext): string | undefined {
  const units = lists.units?.filter(({ itemType }) => itemType === record.itemType);
  return (units?.find(({ key }) => key === stored?.inventory?.unit) ?? units?.[0])?.key;
}

const itemType: ItemField = {
  kind: 'segment',
  path: 'itemType',
  label: 'ProductService',
  options: () => (['product', 'service'] as const).map((type) => ({ value: type, text: label(type) })),
  async onChange(context) {
    const { record, stored } = context;
    if (record.itemType === 'service') record.isInventariable = false;
    else if (isInventoried(stored)) record.isInventariable = true;
    await retryList(context, 'units');
    record.inventory.unit = unitFor(context);
  },
};

const unit = unitField({
  showAsRequired: undefined,
  options(context) {
    const { itemType, inventory } = context.record;
    const { units } = context.lists;
    if (!itemType) return [];
    if (!units) return () => retryList(context, 'units');
    return filterChoices(choices(units, 'value', 'key'), inventory.unit, (unit) =>
      units.some((row) => row.key === unit && row.itemType === itemType),
    );
  },
  fallbackText: ({ record }) => (record.itemType ? unitText(record.inventory.unit) : undefined),
});

export default {
  // In a modal, the user has to choose, because the document may need a product or a service.
  initialValues: (asModal) => (asModal ? {} : { itemType: 'product' }),
  adaptStoredRecord({ record }) {
    record.itemType ??= 'product';
  },
  lists: unitList,
  fields: { aboveName: [itemType], unit: [unit] },
  body: ({ record }) => ({ reference: record.reference }),
  detail,
} satisfies ItemCountryRules as ItemCountryRules;
