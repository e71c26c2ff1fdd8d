import { pickFromSearch } from '@/components/pickRow';
import { getCompanyCountry } from '@/core/company';
import { tryLoad } from '@/core/failures';
import { storage } from '@/core/storage';
import { type ChoiceField, choices, type RecordField } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label } from '@/i18n';
import { type ProductKeyOption, searchProductKeys } from '@/services/productKeys';
import { getAllUnits } from '@/services/units';
import type { ItemCheck, ItemContext, ItemField, NamedCode, SentItem } from '../item';
import { findProductKeyText } from '../itemDetails';

/** All units of the country, for a select. */
export const unitList = {
  units: () => getAllUnits(getCompanyCountry(), storage.read('userLanguage')),
};

/** The text for a unit until its name is loaded. */
export const unitText = (key?: string): string | undefined => (key === 'unit' ? label('unit') : key);

export const unitField = (overrides: Partial<ChoiceField<ItemContext>> = {}): ItemField => ({
  kind: 'select',
  path: 'inventory.unit',
  label: 'unit',
  showAsRequired: () => true,
  options: (context) => choices(context.lists.units, 'value', 'key') ?? (() => retryList(context, 'units')),
  fallbackText: ({ record }) => record.unit ?? unitText(record.inventory.unit),
  ...overrides,
});

export const isNotInventoried = ({ record }: ItemContext): boolean => !record.isInventariable;

/** Inventoried items need a unit in every country: see `stockChecks`. */
export const unitRequired: ItemCheck = {
  required: 'inventory.unit',
  when: isNotInventoried,
  message: 'RememberToSelectTheUnitOfTheItem',
};

const toNamedCode = (key: string, name: string): NamedCode => ({ key, name, toJSON: () => key });

/** Shows a stored code at once, and its name when that is loaded. */
export function showCode(
  { record }: ItemContext,
  path: 'unitTemp' | 'productKeyTemp',
  key: string | undefined,
  find: (key: string) => Promise<string | undefined>,
): void {
  if (!key) return;
  record[path] = toNamedCode(key, key);
  // The name belongs to this code, even if the user has chosen another one in the meantime.
  const code = record[path];
  void tryLoad(find(key)).then((name = key) => (code.name = name));
}

/** Lets the user search a table of codes. */
export const pickCode =
  <Row extends { key: string }>(
    find: (text: string, context: ItemContext) => Promise<readonly Row[]>,
    text: (row: Row) => string,
  ): RecordField<ItemContext>['pick'] =>
  async (context): Promise<NamedCode | undefined> => {
    // Only for stored items, a code that is typed in full is selected at once.
    const isExactMatch = context.stored && (({ key }: Row, query: string) => key === query);
    const row = await pickFromSearch((query) => find(query, context), text, isExactMatch);
    return row && toNamedCode(row.key, text(row));
  };

export const productKeyField = (
  overrides: Partial<RecordField<ItemContext>> = {},
  find = (text: string, { country }: ItemContext): Promise<readonly ProductKeyOption[]> =>
    searchProductKeys(text, country),
): ItemField => ({
  kind: 'record',
  path: 'productKeyTemp',
  label: 'productOrServiceCode',
  showAsRequired: ({ company }) => company?.settings?.stampVersion === '3.3',
  pick: pickCode(find, ({ key, name }) => `${key} - ${name}`),
  ...overrides,
});

export const showProductKey = (context: ItemContext): void =>
  showCode(context, 'productKeyTemp', context.stored?.productKey, () => findProductKeyText(context.stored!));

export const productKeyBody = ({ record, stored }: ItemContext): Partial<SentItem> => ({
  productKeyTemp: undefined,
  productkeyString: record.productKeyTemp?.name,
  // An empty key removes the stored one.
  productKey: record.productKeyTemp?.key ?? (stored?.productKey ? '' : undefined),
});
