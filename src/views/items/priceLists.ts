import type { Id } from '@/core/company';
import { type MessageKey, t } from '@/i18n';
import { getPriceLists, type PriceList, searchPriceLists } from '@/services/priceLists';
import type { ItemDraft } from './item';
import type { ItemPrice } from './itemsService';

/** How a list comes to its prices. */
type Kind = Pick<ItemPrice, 'type' | 'value'>;

const kinds: Record<PriceList['type'], MessageKey> = { amount: 'specificValue', percentage: 'percentage' };

/** "porcentaje (10%)" */
export const kindText = ({ type, value }: Kind): string =>
  [type && t(kinds[type]), value && `(${value}%)`].filter(Boolean).join(' ');

export const listText = (list: PriceList): string =>
  [list.name, list.main && t('main'), kindText(list)].filter(Boolean).join(' - ');

/** The lists that an item can have a price of its own in. The first is that of the base price. */
export async function findPriceLists(text: string): Promise<PriceList[]> {
  const lists = await (text ? searchPriceLists(text) : getPriceLists());
  return lists.filter(({ id }) => String(id) !== '1');
}

/** What the item costs in a list, if it has a price of its own there. */
export const rowOf = ({ priceLists }: ItemDraft, id?: Id): ItemPrice | undefined =>
  priceLists.find(({ idPriceList }) => String(idPriceList) === String(id));

/** What a percentage list makes of the base price; a list of another kind has to be asked for its price. */
export function priceFrom(base: number | null, { type, value }: Kind): number | undefined {
  const percentage = Number(value ?? 0);
  if (type !== 'percentage' || !percentage) return undefined;
  return Number(((base ?? 0) * (1 - percentage / 100)).toFixed(6));
}

/** The lists after the base price has changed. */
export const repriced = ({ priceLists, basePrice }: ItemDraft): ItemPrice[] =>
  priceLists.map((row) => ({ ...row, price: priceFrom(basePrice, row) ?? row.price }));
