import { pickFound } from '@/components/pickRow';
import { getCompanyCountry } from '@/core/company';
import { tryLoad } from '@/core/failures';
import { storage } from '@/core/storage';
import { type ChoiceField, choices, type RecordField } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label } from '@/i18n';
import { type ProductKeyOption, searchProductKeys } from '@/services/productKeys';
import { getAllUnits } from '@/services/units';
import type { ItemCheck, ItemContext, ItemField, NamedCode, SentItem } from '../item';
import { findProductKey } from '../itemDetails';

/** Fields, checks and steps of the body that several countries have. */

type Chosen = ChoiceField<ItemContext>;
type Picked = RecordField<ItemContext>;

/** All units of the country, for a select. */
export const unitList = {
  units: () => getAllUnits(getCompanyCountry(), storage.read('userLanguage')),
};

/** What stands for a unit until its name has come. */
export const unitWord = (key?: string): string | undefined => (key === 'unit' ? label('unit') : key);

export const unitField = (overrides: Partial<Chosen> = {}): ItemField => ({
  kind: 'select',
  path: 'inventory.unit',
  label: 'unit',
  showAsRequired: () => true,
  options: (context) => choices(context.lists.units, 'value', 'key') ?? (() => retryList(context, 'units')),
  fallbackText: ({ record }) => record.unit ?? unitWord(record.inventory.unit),
  ...overrides,
});

export const isNotInventoried = ({ record }: ItemContext): boolean => !record.isInventariable;

/** What is kept in stock needs its unit everywhere. */
export const needsUnit: ItemCheck = {
  required: 'inventory.unit',
  when: isNotInventoried,
  message: 'RememberToSelectTheUnitOfTheItem',
};

const named = (key: string, name: string): NamedCode => ({ key, name, toJSON: () => key });

/** Shows a stored code, alone until the service has found its name. */
export function showCode(
  { record }: ItemContext,
  path: 'unitTemp' | 'productKeyTemp',
  key: string | undefined,
  find: (key: string) => Promise<string | undefined>,
): void {
  if (!key) return;
  record[path] = named(key, key);
  // The name belongs to this code, even if another is chosen before it comes.
  const code = record[path];
  void tryLoad(find(key)).then((name = key) => (code.name = name));
}

/** Lets the user choose from a table of codes that the service searches. */
export const pickCode =
  <Row extends { key: string }>(
    find: (text: string, context: ItemContext) => Promise<readonly Row[]>,
    text: (row: Row) => string,
  ): Picked['pick'] =>
  async (context): Promise<NamedCode | undefined> => {
    // Who changes an item may know the code by heart.
    const isMeant = context.stored && (({ key }: Row, query: string) => key === query);
    const row = await pickFound((query) => find(query, context), text, isMeant);
    return row && named(row.key, text(row));
  };

export const productKeyField = (
  overrides: Partial<Picked> = {},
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

export const openProductKey = (context: ItemContext): void =>
  showCode(context, 'productKeyTemp', context.stored?.productKey, () => findProductKey(context.stored!));

export const sentProductKey = ({ record, stored }: ItemContext): Partial<SentItem> => ({
  productKeyTemp: undefined,
  productkeyString: record.productKeyTemp?.name,
  productKey: record.productKeyTemp?.key ?? (stored?.productKey ? '' : undefined),
});
