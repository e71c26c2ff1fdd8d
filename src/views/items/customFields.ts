import dayjs, { type Dayjs } from 'dayjs';
import { isEmpty } from '@/forms/checks';
import { sentence, t } from '@/i18n';
import type { CustomField } from '@/services/customFields';
import type { ItemCheck, ItemContext, ItemField } from './item';
import { asNumber, type Item, type ItemCustomField } from './itemsService';

export type CustomValue = ItemCustomField['value'];

/** These custom fields are shown among the main fields of the form. */
const mainFieldKeys = ['barcode', 'importRequest'];

const withoutMainFields = (fields: readonly CustomField[]): CustomField[] =>
  fields.filter(({ key = '' }) => !mainFieldKeys.includes(key));

const belongsTo = ({ id, key }: ItemCustomField, field: CustomField): boolean =>
  id === undefined ? key === field.key : String(id) === String(field.id);

/** The fields that the form shows: none for a stored item without values, so that a save adds no values. */
export const shownFields = (fields: readonly CustomField[], stored?: Item): CustomField[] =>
  stored && !stored.customFields?.length ? [] : fields.filter(({ status }) => status === 'active');

const formatDay = (date: Dayjs): string => date.format('YYYY-MM-DD');

/** Returns "2027-12-25" for "25/12/2027", "25-12-2027" or "2027-12-25". */
function dayOf(text: string): string | undefined {
  const yearFirst = text.replace(/^(\d\d)[/-](\d\d)[/-](\d{4}).*/, '$3-$2-$1');
  const date = dayjs(yearFirst.replace(/^(\d{4}-\d\d-\d\d).*/, '$1'));
  return date.isValid() ? formatDay(date) : undefined;
}

const isRequired = ({ settings }: CustomField): boolean => Boolean(settings?.isRequired);

/** The stored value, or the company's default. An optional value that was cleared stays empty. */
function initialValueOf(field: CustomField, item?: Item): CustomValue {
  const { type, defaultValue } = field;
  const stored = item?.customFields?.find((entry) => belongsTo(entry, field));
  const usesDefault = isEmpty(stored?.value) && (!stored || isRequired(field));
  const value = usesDefault ? defaultValue : stored?.value;
  // Without a date, a new item gets today's, and a stored item none.
  if (type === 'date') return dayOf(String(value ?? '')) ?? (item ? null : formatDay(dayjs()));
  // Any default ticks the checkbox, even "0".
  if (type === 'boolean') return Boolean(value);
  if (isEmpty(value)) return null;
  return type === 'int' || type === 'decimal' ? asNumber(value) : value;
}

/** The initial values, by field id. */
export const customValues = (fields: readonly CustomField[], stored?: Item): Record<string, CustomValue> =>
  Object.fromEntries(withoutMainFields(fields).map((field) => [field.id, initialValueOf(field, stored)]));

/** The item's barcode or import request. `undefined` if the company doesn't use that field. */
export const storedValueOf = (key: string, fields: readonly CustomField[], stored?: Item): CustomValue =>
  fields.some((field) => field.key === key)
    ? stored?.customFields?.find((entry) => entry.key === key)?.value
    : undefined;

export const hasCustomField =
  (key: string) =>
  ({ lists }: ItemContext): boolean =>
    lists.customFields.some((field) => field.key === key);

/** Includes stored values of fields that the form doesn't show. */
export function customFieldsBody({ record, stored, lists }: ItemContext): ItemCustomField[] {
  const { custom, barcode, importRequest } = record;
  const fields = lists.customFields;
  return [
    ...withoutMainFields(fields).map((field) => ({ ...field, value: custom[field.id] ?? null })),
    ...(stored?.customFields ?? []).filter((entry) => !fields.some((field) => belongsTo(entry, field))),
    ...(barcode ? [{ key: 'barcode', value: barcode }] : []),
    ...(importRequest ? [{ key: 'importRequest', value: true }] : []),
  ];
}

const pathOf = ({ id }: CustomField) => `custom.${id}` as const;

function formFieldsOf(field: CustomField): ItemField[] {
  const common = { path: pathOf(field), label: () => field.name, showAsRequired: () => isRequired(field) };
  switch (field.type) {
    case 'text':
      return [{ ...common, kind: 'text' }];
    case 'int':
    case 'decimal':
      return [{ ...common, kind: 'amount', numberKind: 'stockOrCustomField', allowsNegative: true }];
    case 'date':
      return [{ ...common, kind: 'day' }];
    case 'boolean':
      return [{ ...common, kind: 'checkbox' }];
    case 'optionsList':
      return [
        {
          ...common,
          kind: 'select',
          options: () => (field.options ?? []).map((option) => ({ value: option, text: option })),
          clearable: !isRequired(field),
          // The company may have removed the stored option.
          fallbackText: ({ record }) => record.custom[field.id] as string,
        },
      ];
    default:
      return [];
  }
}

export const customFormFields = (fields: readonly CustomField[]): ItemField[] =>
  withoutMainFields(fields).flatMap(formFieldsOf);

/** The alert names all missing fields, the error at a field only that field. */
export function customChecks(fields: readonly CustomField[]): ItemCheck[] {
  const required = withoutMainFields(fields).filter(isRequired);
  // An unticked checkbox and a 0 count as missing, too.
  const isMissing = ({ record }: ItemContext, { id }: CustomField) => !record.custom[id];
  const textOf = ({ name }: CustomField) => sentence(t('thisField'), name, t('isRequired'));
  const alertMessage = (context: ItemContext) =>
    required
      .filter((field) => isMissing(context, field))
      .map(textOf)
      .join('. ');
  return required.map((field) => ({
    path: pathOf(field),
    isInvalid: (context) => isMissing(context, field),
    message: () => textOf(field),
    alertMessage,
  }));
}
