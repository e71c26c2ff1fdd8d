import dayjs from 'dayjs';
import type { Account } from '../accounts';
import type { JsonObject } from '../fields';
import { fullNumber, rounding, type SalesRecord, type SentSale } from '../records/salesRecord';
import { contacts } from './contacts';
import { items } from './items';
import { warehouses } from './lists';
import { type CurrencyCode, foreign, worth } from './money';
import { translatorFor } from './wording';

/** What is special about a demo document. */
export interface Sale {
  /** Since it was written. */
  days: number;
  /** By place: the first is a person, the second a company with a price list, a term and a seller. -1 is the last. */
  client?: number;
  /**
   * How many of which of the shop's goods, with a discount and with the part of the usual price that was agreed:
   * "2x4, 12x1-10%@0.8". Number 99 was deleted since.
   */
  goods: string;
  /** Its rate is today's, or differs from it by this factor. */
  currency?: [code: CurrencyCode, factor?: number];
  /** Its id, the first one's unless said. A company with one warehouse keeps everything there. */
  warehouse?: string;
  /** Laid over what such a document usually has. */
  more?: JsonObject;
}

/** A document as a screen would send it. */
export function saleOf(account: Account, sale: Sale): SentSale {
  const { days, client: place = 1, goods, currency, more } = sale;
  const translate = translatorFor(account);
  const clients = contacts(account).rows.filter(({ type }) => type?.includes('client'));
  const client = clients.at(place < 0 ? place : place - 1) ?? clients[0]!;
  const places = warehouses(account).rows;
  const date = dayjs().subtract(days, 'day');
  const money = currency && foreign(account, ...currency);
  const round = rounding(account);
  return {
    date: date.format('YYYY-MM-DD'),
    dueDate: date.add(Number(client.term?.days ?? 0), 'day').format('YYYY-MM-DD'),
    client,
    seller: client.seller,
    priceList: client.priceList,
    warehouse: places.find(({ id }) => id === sale.warehouse) ?? places[0],
    currency: money,
    items: goods.split(', ').map((text) => {
      const [, quantity, number, discount, agreed] = /^(\d+)x(\d+)(?:-(\d+)%)?(?:@(.+))?$/.exec(text) ?? [];
      const item = items(account).rows.find(({ id }) => id === number);
      const rows = item?.price ?? [{ price: worth(account, 6) }];
      const { price } = rows.find(({ idPriceList }) => idPriceList === client.priceList?.id) ?? rows[0]!;
      return {
        id: number ?? '',
        name: item?.name ?? translate('Bandeja surtida', 'Assorted tray'),
        description: item?.description,
        reference: item?.reference,
        productKey: item?.productKey,
        price: round((Number(price) * Number(agreed ?? 1)) / Number(money?.exchangeRate ?? 1)),
        quantity: quantity ?? 1,
        discount: { discount, nature: translate('Cliente frecuente', 'Regular customer') },
        tax: item?.tax,
      };
    }),
    ...more,
  };
}

/** Gives the documents, the oldest first, the last numbers that their series have used. */
export function numbered<T extends Pick<SalesRecord, 'numberTemplate'>>(
  account: Account,
  records: T[],
): (T & { id: string })[] {
  return records.map((record, index) => {
    const { numberTemplate: current } = record;
    const newer = records.slice(index).filter(({ numberTemplate }) => numberTemplate.id === current.id);
    const number = String(Number(current.number) - newer.length);
    const numberTemplate = { ...current, number, fullNumber: fullNumber(account, current.prefix, number) };
    return { ...record, id: String(index + 1), numberTemplate };
  });
}

/** Plain documents for lists of several pages, the newest with a hundred lines. */
export const manySales = (): Sale[] =>
  Array.from({ length: 70 }, (_, index) => {
    const goods = Array.from({ length: index === 69 ? 100 : 2 }, (_, line) => {
      return `${1 + (line % 4)}x${((index + line) % 69) + 1}`;
    });
    return { days: 2 * (70 - index), client: index % 2 ? 1 : 2, goods: goods.join(', ') };
  });
