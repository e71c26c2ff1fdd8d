import { confirm } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { type FailureRules, tryLoad } from '@/core/failures';
import type { EnteredPrice, Product } from '@/documents/line';
import type { Pricing } from '@/documents/money';
import { isSameRecord } from '@/forms/fields';
import { label, type MessageKey } from '@/i18n';
import { getLatestBillWithItem } from './billsService';

/** Waits for the answer: the line's sheet opens next and would cover it. */
const acknowledged = (text: MessageKey) => ({ run: () => confirm({ message: label(text), yes: 'OK' }) });

const unread: FailureRules = {
  code: { 429: acknowledged('tooManyRequest') },
  otherwise: acknowledged('ItWasAnErrorToTheLoadDataPleaseTryAgain'),
};

/**
 * What a line is entered with: the price that was paid last, or the usual one of an item that was never bought.
 * Nothing where nobody knows better: the price stays then.
 */
export async function purchasePrice(product: Product, pricing: Pricing): Promise<EnteredPrice | undefined> {
  if ('isACategory' in product) return undefined;
  const { companyCurrency, documentCurrency, round } = pricing;
  const bills = await tryLoad(
    withLoading('loading', () => getLatestBillWithItem(product.id)),
    unread,
  );
  if (!bills) return undefined;
  const [bill] = bills;
  if (!bill) return { price: round(Number(product.price?.[0]?.price ?? 0)), code: companyCurrency };

  const bought = bill.purchases?.items?.find((line) => isSameRecord(line, product));
  if (!bought) return undefined;
  const price = Number(bought.price);
  const { currency } = bill;
  if (!currency || currency.code === companyCurrency) return { price, code: companyCurrency };
  // At the rate of that day, unless this bill is in the same currency.
  return currency.code === documentCurrency
    ? { price, code: documentCurrency }
    : { price: round(price * Number(currency.exchangeRate)), code: companyCurrency };
}
