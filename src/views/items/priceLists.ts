import type { Id } from '@/core/company';
import { type MessageKey, t } from '@/i18n';
import { getPriceLists, type PriceList, searchPriceLists } from '@/services/priceLists';
import type { ItemDraft } from './item';
import type { ItemPrice } from './itemsService';

type PriceType = Pick<ItemPrice, 'type' | 'value'>;

const typeNames: Record<PriceList['type'], MessageKey> = {
  amount: 'specificValue',
  percentage: 'percentage',
};

/** For example "porcentaje (10%)". */
export const priceTypeText = ({ type, value }: PriceType): string =>
  [type && t(typeNames[type]), value && `(${value}%)`].filter(Boolean).join(' ');

export const priceListText = (list: PriceList): string =>
  [list.name, list.main && t('main'), priceTypeText(list)].filter(Boolean).join(' - ');

/** The lists in which an item can have a special price. List 1 has the base price. */
export async function findPriceLists(text: string): Promise<PriceList[]> {
  const lists = await (text ? searchPriceLists(text) : getPriceLists());
  return lists.filter(({ id }) => String(id) !== '1');
}

export const priceInList = ({ priceLists }: ItemDraft, id?: Id): ItemPrice | undefined =>
  priceLists.find(({ idPriceList }) => String(idPriceList) === String(id));

/** The price in a percentage list: 90 for a base price of 100 and 10 %. `undefined` for other lists. */
export function percentagePrice(base: number | null, { type, value }: PriceType): number | undefined {
  const percentage = Number(value ?? 0);
  if (type !== 'percentage' || !percentage) return undefined;
  return Number(((base ?? 0) * (1 - percentage / 100)).toFixed(6));
}

/** The prices after a change of the base price, which affects only percentage lists. */
export const recalculatePrices = ({ priceLists, basePrice }: ItemDraft): ItemPrice[] =>
  priceLists.map((row) => ({ ...row, price: percentagePrice(basePrice, row) ?? row.price }));
