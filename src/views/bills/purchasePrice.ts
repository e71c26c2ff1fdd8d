import { confirm } from '@/core/dialogs';
import { type FailureRules, tryLoad } from '@/core/failures';
import { withLoading } from '@/core/loading';
import type { EnteredPrice, Product } from '@/documents/line';
import type { Pricing } from '@/documents/money';
import { isSameRecord } from '@/forms/fields';
import { label, type MessageKey } from '@/i18n';
import { getLatestBillWithItem } from './billsService';

/** Awaited, because the line's sheet opens next and would cover the alert. */
const showAndWait = (text: MessageKey) => ({ run: () => confirm({ message: label(text), yes: 'OK' }) });

const loadFailures: FailureRules = {
  code: { 429: showAndWait('tooManyRequest') },
  otherwise: showAndWait('ItWasAnErrorToTheLoadDataPleaseTryAgain'),
};

/**
 * The suggested price of a line: the one that was paid last, or the item's own price if it was never bought.
 * `undefined` for a category, or if the last price is unknown: then the line keeps its price.
 */
export async function purchasePrice(product: Product, pricing: Pricing): Promise<EnteredPrice | undefined> {
  if ('isACategory' in product) return undefined;
  const { companyCurrency, documentCurrency, round } = pricing;
  const bills = await tryLoad(
    withLoading('loading', () => getLatestBillWithItem(product.id)),
    loadFailures,
  );
  if (!bills) return undefined;
  const [bill] = bills;
  if (!bill) return { price: round(Number(product.price?.[0]?.price ?? 0)), code: companyCurrency };

  const bought = bill.purchases?.items?.find((line) => isSameRecord(line, product));
  if (!bought) return undefined;
  const price = Number(bought.price);
  const { currency } = bill;
  if (!currency || currency.code === companyCurrency) return { price, code: companyCurrency };
  // Converted at the rate of that purchase, unless the new bill is in the same currency.
  return currency.code === documentCurrency
    ? { price, code: documentCurrency }
    : { price: round(price * Number(currency.exchangeRate)), code: companyCurrency };
}
