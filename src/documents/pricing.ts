import { priceRowOf } from '@/services/priceLists';
import type { DocumentLine } from './line';
import { convert, type Money } from './money';

type Priced = Pick<DocumentLine, 'price' | 'priceLists' | 'entered'>;

/** What a line costs in the document's currency unless somebody says otherwise. */
export function listPrice({ price, priceLists, entered }: Priced, money: Money): number {
  const row = priceRowOf(priceLists, money.priceList);
  if (row) return convert(Number(row.price), money.own, money);
  return entered ? convert(entered.price, entered.code, money) : price;
}

/** Without price rows a line remembers what was entered, and so keeps its worth in other currencies. */
export const withEntered = <Line extends Priced>(line: Line, money: Money): Line =>
  line.priceLists.length || (line.entered && line.price === listPrice(line, money))
    ? line
    : { ...line, entered: { price: line.price, code: money.code } };

/** Whether a line gives up its price for the list's. Whatever was typed, quoted or stored stays otherwise. */
function isRepriced({ priceLists }: Priced, before: Money, now: Money, followsRate: boolean): boolean {
  const row = priceRowOf(priceLists, now.priceList);
  const hasNewRate = before.rates[now.code] !== now.rates[now.code];
  return (
    before.code !== now.code ||
    row !== priceRowOf(priceLists, before.priceList) ||
    (hasNewRate && followsRate)
  );
}

export const repriceLine = <Line extends Priced>(
  line: Line,
  before: Money,
  now: Money,
  { followsRate = true } = {},
): Line => (isRepriced(line, before, now, followsRate) ? { ...line, price: listPrice(line, now) } : line);
