import { priceRowOf } from '@/services/priceLists';
import type { DocumentLine } from './line';
import { convert, type Pricing } from './money';

type Priced = Pick<DocumentLine, 'price' | 'priceLists' | 'enteredPrice'>;

/** What a line costs in the document's currency unless somebody says otherwise. */
export function listPrice({ price, priceLists, enteredPrice }: Priced, pricing: Pricing): number {
  const row = priceRowOf(priceLists, pricing.priceList);
  if (row) return convert(Number(row.price), pricing.companyCurrency, pricing);
  return enteredPrice ? convert(enteredPrice.price, enteredPrice.code, pricing) : price;
}

/** Without price rows a line remembers what was entered, and so keeps its worth in other currencies. */
export const rememberEnteredPrice = <Line extends Priced>(line: Line, pricing: Pricing): Line =>
  line.priceLists.length || (line.enteredPrice && line.price === listPrice(line, pricing))
    ? line
    : { ...line, enteredPrice: { price: line.price, code: pricing.documentCurrency } };

/** Whether a line gives up its price for the list's. Whatever was typed, quoted or stored stays otherwise. */
function isRepriced({ priceLists }: Priced, before: Pricing, now: Pricing, followsRate: boolean): boolean {
  const row = priceRowOf(priceLists, now.priceList);
  const hasNewRate = before.rates[now.documentCurrency] !== now.rates[now.documentCurrency];
  return (
    before.documentCurrency !== now.documentCurrency ||
    row !== priceRowOf(priceLists, before.priceList) ||
    (hasNewRate && followsRate)
  );
}

export const repriceLine = <Line extends Priced>(
  line: Line,
  before: Pricing,
  now: Pricing,
  { repricesOnRateChange = true } = {},
): Line =>
  isRepriced(line, before, now, repricesOnRateChange) ? { ...line, price: listPrice(line, now) } : line;
