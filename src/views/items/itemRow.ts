import { getCompanyCountry } from '@/core/company';
import { priceRowOf } from '@/services/priceLists';
import { referenceText } from './item';
import type { Item } from './itemsService';
import type { PickerContext } from './pickerContext';

export interface PickedItem extends Item {
  /** The price in the document that the item is chosen for. Missing if the item was just created. */
  priceToshow?: number;
}

/** The price isn't rounded, because documents round their lines and the list rounds what it shows. */
export const withDocumentPrice = (item: Item, { priceList, rate = 1 }: PickerContext): PickedItem => ({
  ...item,
  priceToshow: Number(priceRowOf(item.price, priceList)?.price) / rate,
});

/** The codes that distinguish items with the same name. */
export function codesText(item: Item, country = getCompanyCountry()): string {
  const reference = referenceText(item);
  return [
    country === 'mexico' && item.productKey && `Clave ${item.productKey}`,
    reference && `Ref. ${reference}`,
  ]
    .filter(Boolean)
    .join(' - ');
}
