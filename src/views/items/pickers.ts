import { storage } from '@/core/storage';
import type { CategoryRow } from '@/lists/categoryRows';
import { pickRecord } from '@/lists/pickRecord';
import type { PickedItem } from './itemRow';
import {
  isForeign,
  type ItemDocumentKind,
  noValue,
  type PickerDocument,
  storeContext,
} from './pickerContext';

export type { PickerDocument } from './pickerContext';

/** An accounting category, which a bill's line can have in place of an item. */
export type PickedCategory = CategoryRow & { isACategory: true };

/** Shows the items with the document's prices. For a bill, the user can also choose a category. */
export function pickItem({
  for: documentKind,
  ...document
}: PickerDocument & { for: ItemDocumentKind }): Promise<PickedItem | PickedCategory | undefined> {
  storeContext(document);
  const { currency } = document;
  return pickRecord(
    { list: () => import('./ItemsPage.vue'), create: () => import('./ItemFormPage.vue') },
    { for: documentKind },
    { currencySymbol: isForeign(currency) ? (currency.symbol ?? `${currency.code} `) : undefined },
  );
}

/** Otherwise the next form would use this document's prices and repeat its searches. */
export function clearPickerContext(): void {
  storeContext({});
  storage.write('searchItemModalQuery', noValue);
  storage.write('searchContactModalQuery', noValue);
}
