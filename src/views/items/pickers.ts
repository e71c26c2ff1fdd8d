import { storage } from '@/core/storage';
import type { PlacedCategory } from '@/lists/categoryRows';
import { pickRecord } from '@/lists/pickRecord';
import type { PickedItem } from './itemRow';
import { isForeign, type ItemsFor, nothing, type PickerHost, storeContext } from './pickerContext';

export type { PickerHost } from './pickerContext';

/** An account that a bill's line can be booked to without an item. */
export type PickedCategory = PlacedCategory & { isACategory: true };

/** Lets the user choose what a document's line is about, at the document's prices; for a bill also an account. */
export function pickItem({
  for: kind,
  ...host
}: PickerHost & { for: ItemsFor }): Promise<PickedItem | PickedCategory | undefined> {
  storeContext(host);
  const { currency } = host;
  return pickRecord(
    { list: () => import('./ItemsPage.vue'), create: () => import('./ItemFormPage.vue') },
    { for: kind },
    { currencySymbol: isForeign(currency) ? (currency.symbol ?? `${currency.code} `) : undefined },
  );
}

/** For a document's form that begins or ends: its prices and searches are not the next one's. */
export function clearPickerContext(): void {
  storeContext({});
  storage.write('searchItemModalQuery', nothing);
  storage.write('searchContactModalQuery', nothing);
}
