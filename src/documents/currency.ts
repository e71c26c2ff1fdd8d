import { askAmount } from '@/forms/askAmount';
import { sentence, t } from '@/i18n';
import type { Currency } from '@/services/currencies';

/**
 * The company's currency and the active ones with a rate. A stored document's currency comes first, with the document's
 * rate.
 */
export function currencyChoices(
  currencies: readonly Currency[],
  companyCurrency: Currency,
  stored?: Currency | null,
): Currency[] {
  const others = currencies.filter(
    ({ code, status, exchangeRate }) =>
      code !== companyCurrency.code && status === 'active' && Number(exchangeRate) > 0,
  );
  if (!stored || stored.code === companyCurrency.code) return [companyCurrency, ...others];
  return [stored, companyCurrency, ...others.filter(({ code }) => code !== stored.code)];
}

/** Lets the user correct a rate. Returns a copy of the currency with it, or `undefined` after "Cancel". */
export async function askRate(
  currency: Currency,
  companyCurrency: string,
  error = '',
): Promise<Currency | undefined> {
  const rate = await askAmount({
    kind: 'rate',
    header: sentence(t('edit'), t('rate')),
    message: `${error} 1 ${currency.code} = `.trimStart(),
    label: companyCurrency,
  });
  if (rate === undefined) return undefined;
  if (rate && rate > 0) return { ...currency, exchangeRate: String(rate) };
  return askRate(
    currency,
    companyCurrency,
    `${sentence(t('rate'), t('mustBeANumericalValueGreaterThanZero'))}.`,
  );
}
