/*
 * Builds the amounts shown beside the payment form. `documentRows` shows what is stored for a
 * document, while `paymentRows` shows what the draft would pay, so typing an amount changes only
 * the latter. `summariesOf` joins both into one card or keeps them apart, depending on the number
 * of documents.
 */
import type { AmountRow } from '@/components/details';
import { filters } from '@/core/filters';
import type { NumberLike } from '@/documents/stored';
import { currencySymbolOf, taxName } from '@/documents/rows';
import { label, sentence, t } from '@/i18n';
import type { PayableDocument } from './allocation';
import {
  amountInCompanyCurrency,
  currencyOf,
  documentsOf,
  type PaymentContext,
  totalAmountOf,
} from './payment';

/** The stored amounts of a document, without the user's changes. */
function documentRows(document: PayableDocument, context: PaymentContext): AmountRow[] {
  const { total, retentionsTotal, totalPaid, balance } = document;
  const formatAmount = (amount?: NumberLike) =>
    filters.currency(amount, currencySymbolOf(currencyOf(context)));
  const withheldLabel = sentence(t('total'), t('retentions'));
  // The row for retentions appears only if their total isn't zero. The paid row is there even for
  // a document without payments, as a minus and a zero amount.
  return [
    { label: label('total'), amount: formatAmount(total) },
    ...(Number(retentionsTotal ?? 0)
      ? [{ label: withheldLabel, amount: formatAmount(retentionsTotal) }]
      : []),
    { label: label('paid'), amount: `- ${formatAmount(totalPaid ?? 0)}` },
    { label: label('toPay'), amount: formatAmount(balance) },
  ];
}

/** The retentions and the total of the payment on the form. */
function paymentRows(context: PaymentContext): AmountRow[] {
  const { record, companyCurrency } = context;
  const formatAmount = (amount: number) => filters.currency(amount, currencySymbolOf(currencyOf(context)));
  // Allocations for new instalments have no list of retentions and add nothing here.
  const retentions = record.allocations.flatMap((allocation) => allocation.retentions ?? []);
  const receivedLabel = sentence(t('total'), t('ReceivedValue'));
  const companyAmount = amountInCompanyCurrency(context);
  // Retentions are listed with a minus sign, but the total below them is the sum of the
  // allocations' amounts and isn't reduced here. The converted row is left out only for
  // `undefined`, so an amount of 0 in another currency still shows it.
  return [
    ...(retentions.length ? [{ label: sentence(t('retentions'), t('applied')), amount: '' }] : []),
    ...retentions.map((retention) => ({
      label: taxName(retention),
      amount: `- ${formatAmount(retention.amount)}`,
    })),
    { label: receivedLabel, amount: formatAmount(totalAmountOf(record)) },
    ...(companyAmount === undefined
      ? []
      : [
          {
            label: `${receivedLabel} ${companyCurrency}`,
            amount: filters.currency(companyAmount),
            isConverted: true,
          },
        ]),
  ];
}

interface Summary {
  heading?: string;
  amountGroups: AmountRow[][];
}

/** A card for each document. If there are several, the payment has its own card below them. */
export function summariesOf(context: PaymentContext): Summary[] {
  // Three instalments of one invoice make one card, because `documentsOf` returns their document
  // once.
  const documents = documentsOf(context.record).map((document) => ({
    heading: `${context.direction.documentLabel(document)} #${document.numberTemplate?.number ?? ''}`,
    amountGroups: [documentRows(document, context)],
  }));
  // A new payment needs at least one allocation here, because its currency is read from the first
  // one's document.
  const payment = paymentRows(context);
  const [only, ...others] = documents;
  if (only && !others.length) return [{ ...only, amountGroups: [...only.amountGroups, payment] }];
  return [...documents, { amountGroups: [payment] }];
}
