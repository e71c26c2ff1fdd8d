import { getCompanyCountry } from '@/core/company';
import { priceRowOf } from '@/services/priceLists';
import { referenceText } from './item';
import type { Item } from './itemsService';
import type { PickerContext } from './pickerContext';

/** An item with what it costs in the document that it is chosen for. One made for it comes without. */
export interface PickedItem extends Item {
  priceToshow?: number;
}

/** Not rounded: a document rounds its lines, and the screen what it shows. */
export const priced = (item: Item, { priceList, rate = 1 }: PickerContext): PickedItem => ({
  ...item,
  priceToshow: Number(priceRowOf(item.price, priceList)?.price) / rate,
});

/** What tells items of one name apart. */
export function codesOf(item: Item, country = getCompanyCountry()): string {
  const reference = referenceText(item);
  return [
    country === 'mexico' && item.productKey && `Clave ${item.productKey}`,
    reference && `Ref. ${reference}`,
  ]
    .filter(Boolean)
    .join(' - ');
}
