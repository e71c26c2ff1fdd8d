import { getApplicationVersion } from '@/core/company';
import { loadReference } from '@/core/failures';
import { storage } from '@/core/storage';
import { retryList } from '@/forms/countries';
import { type ChosenField, choices, type PickedField } from '@/forms/fields';
import { pickFound } from '@/lists/pickRow';
import { type ProductKeyOption, searchProductKeys } from '@/services/productKeys';
import { getAllUnits } from '@/services/units';
import type { ItemCheck, ItemContext, ItemField, NamedCode, SentItem } from '../item';
import { findProductKey } from '../itemDetails';

/** Fields, checks and steps of the body that several countries have. */

type Chosen = ChosenField<ItemContext>;
type Picked = PickedField<ItemContext>;

/** All units of the country, for a select. */
export const unitList = {
  units: () => getAllUnits(getApplicationVersion(), storage.read('userLanguage')),
};

export const unitField = (own: Partial<Chosen> = {}): ItemField => ({
  kind: 'select',
  path: 'inventory.unit',
  label: 'unit',
  mark: () => true,
  options: ({ lists }) => choices(lists.units, 'value', 'key'),
  kept: ({ record }) => record.unit ?? record.inventory.unit,
  closed: (context) => retryList(context, 'units'),
  ...own,
});

export const isNotInventoried = ({ record }: ItemContext): boolean => !record.isInventariable;

/** What is kept in stock needs its unit everywhere. */
export const needsUnit: ItemCheck = {
  needs: 'inventory.unit',
  when: isNotInventoried,
  says: 'RememberToSelectTheUnitOfTheItem',
};

/** A stored code with the name that the service finds for it; without one it stands alone. */
export const named = async (
  key: string | undefined,
  find: (key: string) => Promise<string | undefined>,
): Promise<NamedCode | undefined> =>
  key ? { key, name: (await loadReference(find(key))) ?? key } : undefined;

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
    return row && { key: row.key, name: text(row) };
  };

export const productKeyField = (
  own: Partial<Picked> = {},
  find = (text: string, { version }: ItemContext): Promise<readonly ProductKeyOption[]> =>
    searchProductKeys(text, version),
): ItemField => ({
  kind: 'record',
  path: 'productKeyTemp',
  label: 'productOrServiceCode',
  mark: ({ company }) => company?.settings?.stampVersion === '3.3',
  pick: pickCode(find, ({ key, name }) => `${key} - ${name}`),
  ...own,
});

export async function openProductKey({ record, stored }: ItemContext): Promise<void> {
  record.productKeyTemp = await named(stored?.productKey, () => findProductKey(stored!));
}

export const sentProductKey = ({ record, stored }: ItemContext): Partial<SentItem> => ({
  productKeyTemp: undefined,
  productkeyString: record.productKeyTemp?.name,
  productKey: record.productKeyTemp?.key ?? (stored && ''),
});
