import { priceRowOf } from '@/services/priceLists';
import type { DocumentLine } from './line';
import { convert, type Pricing } from './money';

/**
 * Prices follow the document's currency, exchange rate and price list. With 1 USD = 4000 COP:
 *
 * - A cup costs 10,000 COP in the price list. The user types 7 instead. If the document changes to dollars, the cup
 *   costs 2.50 USD; back in pesos, 10,000 COP. The typed price is lost, because the price list has a price.
 * - Lines of bills have no price list. The user types 99.99 COP, which is 0.02 USD. Back in pesos, it is 99.99 again,
 *   because prices are converted from `enteredPrice`: from 0.02 USD, it would be 80.
 */

type Priced = Pick<DocumentLine, 'price' | 'priceLists' | 'enteredPrice'>;

/** The price list's price or else the entered one, in the document's currency. */
export function defaultPrice({ price, priceLists, enteredPrice }: Priced, pricing: Pricing): number {
  const listed = priceRowOf(priceLists, pricing.priceList);
  if (listed) return convert(Number(listed.price), pricing.companyCurrency, pricing);
  return enteredPrice ? convert(enteredPrice.price, enteredPrice.code, pricing) : price;
}

/** Stores the price of a line without a price list as its `enteredPrice`, unless it was only converted. */
export const withEnteredPrice = <Line extends Priced>(line: Line, pricing: Pricing): Line =>
  line.priceLists.length || (line.enteredPrice && line.price === defaultPrice(line, pricing))
    ? line
    : { ...line, enteredPrice: { price: line.price, code: pricing.documentCurrency } };

function isPriceOutdated(
  { priceLists }: Priced,
  before: Pricing,
  now: Pricing,
  repricesOnRateChange: boolean,
): boolean {
  const hasNewRate = before.rates[now.documentCurrency] !== now.rates[now.documentCurrency];
  return (
    before.documentCurrency !== now.documentCurrency ||
    priceRowOf(priceLists, before.priceList) !== priceRowOf(priceLists, now.priceList) ||
    (hasNewRate && repricesOnRateChange)
  );
}

/** Replaces the price after a change that affects this line. Otherwise typed and stored prices stay. */
export const repriceLine = <Line extends Priced>(
  line: Line,
  before: Pricing,
  now: Pricing,
  { repricesOnRateChange = true } = {},
): Line =>
  isPriceOutdated(line, before, now, repricesOnRateChange)
    ? { ...line, price: defaultPrice(line, now) }
    : line;
