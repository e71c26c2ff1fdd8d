import dayjs from 'dayjs';
import type { Account } from '../accounts';
import type { JsonObject } from '../fields';
import { fullNumber, rounding, type SalesRecord, type SentSale } from '../records/salesRecord';
import { contacts } from './contacts';
import { items } from './items';
import { warehouses } from './lists';
import { type CurrencyCode, foreignCurrency, fromDollars } from './money';
import { translatorFor } from './wording';

/** A demo document in short form. */
export interface Sale {
  daysAgo: number;
  /** Position among the clients: 1 is a person, 2 a company with price list, term and seller, -1 the last one. */
  client?: number;
  /**
   * "2x4, 12x1-10%@0.8" is 2 of item 4, and 12 of item 1 with a discount of 10% on 0.8 times its price. Item 99 no
   * longer exists.
   */
  goods: string;
  /** The exchange rate is the listed one times `factor`. */
  currency?: [code: CurrencyCode, factor?: number];
  /** The warehouse's id. The default is the first one. */
  warehouse?: string;
  overrides?: JsonObject;
}

/** The document as the app would send it. */
export function saleOf(account: Account, sale: Sale): SentSale {
  const { daysAgo, client: position = 1, goods, currency, overrides } = sale;
  const translate = translatorFor(account);
  const clients = contacts(account).rows.filter(({ type }) => type?.includes('client'));
  const client = clients.at(position < 0 ? position : position - 1) ?? clients[0]!;
  const allWarehouses = warehouses(account).rows;
  const date = dayjs().subtract(daysAgo, 'day');
  const documentCurrency = currency && foreignCurrency(account, ...currency);
  const round = rounding(account);
  return {
    date: date.format('YYYY-MM-DD'),
    dueDate: date.add(Number(client.term?.days ?? 0), 'day').format('YYYY-MM-DD'),
    client,
    seller: client.seller,
    priceList: client.priceList,
    warehouse: allWarehouses.find(({ id }) => id === sale.warehouse) ?? allWarehouses[0],
    currency: documentCurrency,
    items: goods.split(', ').map((text) => {
      const [, quantity, number, discount, priceFactor] =
        /^(\d+)x(\d+)(?:-(\d+)%)?(?:@(.+))?$/.exec(text) ?? [];
      const item = items(account).rows.find(({ id }) => id === number);
      const rows = item?.price ?? [{ price: fromDollars(account, 6) }];
      const { price } = rows.find(({ idPriceList }) => idPriceList === client.priceList?.id) ?? rows[0]!;
      return {
        id: number ?? '',
        name: item?.name ?? translate('Bandeja surtida', 'Assorted tray'),
        description: item?.description,
        reference: item?.reference,
        productKey: item?.productKey,
        price: round(
          (Number(price) * Number(priceFactor ?? 1)) / Number(documentCurrency?.exchangeRate ?? 1),
        ),
        quantity: quantity ?? 1,
        discount: { discount, nature: translate('Cliente frecuente', 'Regular customer') },
        tax: item?.tax,
      };
    }),
    ...overrides,
  };
}

/** Numbers the documents in their order. If the number template's next number is 124, the last one gets 123. */
export function assignNumbers<T extends Pick<SalesRecord, 'numberTemplate'>>(
  account: Account,
  records: T[],
): (T & { id: string })[] {
  return records.map((record, index) => {
    const { numberTemplate: current } = record;
    const remaining = records.slice(index).filter(({ numberTemplate }) => numberTemplate.id === current.id);
    const number = String(Number(current.number) - remaining.length);
    const numberTemplate = { ...current, number, fullNumber: fullNumber(account, current.prefix, number) };
    return { ...record, id: String(index + 1), numberTemplate };
  });
}

/** Documents for lists with several pages. The newest one has a hundred lines. */
export const manySales = (): Sale[] =>
  Array.from({ length: 70 }, (_, index) => {
    const goods = Array.from({ length: index === 69 ? 100 : 2 }, (_, line) => {
      return `${1 + (line % 4)}x${((index + line) % 69) + 1}`;
    });
    return { daysAgo: 2 * (70 - index), client: index % 2 ? 1 : 2, goods: goods.join(', ') };
  });
