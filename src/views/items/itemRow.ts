import { getApplicationVersion } from '@/core/company';
import { priceRowOf } from '@/services/priceLists';
import { referenceText } from './item';
import type { Item, ItemPrice } from './itemsService';
import type { PickerContext } from './pickerContext';

/** An item with what it costs in the document that it is chosen for. One made for it comes without. */
export interface PickedItem extends Item {
  priceToshow?: number;
  /** The item's base price, in the company's currency. */
  priceIncurrencyInitial?: ItemPrice;
}

/** Not rounded: a document rounds its lines, and the screen what it shows. */
export function priced(item: Item, { priceList, rate = 1 }: PickerContext): PickedItem {
  const base = item.price?.[0];
  return {
    ...item,
    priceToshow: Number(priceRowOf(item.price, priceList)?.price) / rate,
    priceIncurrencyInitial: base && { ...base },
  };
}

/** What tells items of one name apart. */
export function codesOf(item: Item, country = getApplicationVersion()): string {
  const reference = referenceText(item);
  return [
    country === 'mexico' && item.productKey && `Clave ${item.productKey}`,
    reference && `Ref. ${reference}`,
  ]
    .filter(Boolean)
    .join(' - ');
}
